using Starlume.Engine;

namespace Starlume;

/// <summary>Sends the requests of the room list's screen and acts on their answers. It stands beside the screen's controller.</summary>
public sealed class RoomPlayerHandler : ClientHandler
{
    private const string OtherErrorKey = "438";

    /// <summary>The number of rooms, for testers.</summary>
    public UiText roomNum = null!;

    private MultiPlayerJoinRoomHandler multiPlayer = null!;

    private Tween? _limit;

    public override void OnCreate() => multiPlayer = Node.Need<MultiPlayerJoinRoomHandler>();

    public override void OnDisable()
    {
        base.OnDisable();
        StopWaiting();
    }

    /// <summary>A room is being created or joined; another request has to wait for the answer.</summary>
    public bool IsBusy { get; private set; }

    public bool IsLogined() => IsConnected() && isLogin;

    public void RequestRoomList()
    {
        var limit = Tween.Call(this, MultiPlayerJoinRoomHandler.AnswerSeconds, () => FailToList(ResponseType.Unknow)).RealTime();
        GetAvailableRoomList(list =>
        {
            limit.Kill();
            if (IsDestroyed) return;
            if (list.result_code != (int)ResponseType.Ok)
            {
                FailToList((ResponseType)list.result_code);
                return;
            }

            multiPlayer.roomlist.EventRoomList(list);
            roomNum.Text = $"{list.room_list?.Count ?? 0}";
            roomNum.Node.Active = GMTool.isShowDebugLine;
        });
    }

    /// <summary>Without an answer the last list stays.</summary>
    public void RefreshRoomList() => GetAvailableRoomList(list =>
    {
        if (!IsDestroyed && list.result_code == (int)ResponseType.Ok) multiPlayer.roomlist.Refresh(list);
    });

    public void CreateGameRoom(string room_name, string password)
    {
        if (!Begin(() => FailToCreate(Localization.Get(OtherErrorKey)))) return;
        CreateRoom(room_name, password, result =>
        {
            End();
            if (result != ResponseType.Ok || Room == null)
            {
                FailToCreate(null);
                return;
            }

            OnlineAnalyticHelper.LogEventOnlineWithResult(OnlineAnalyticHelper.ONLINEMODE_CM_CREATEROOM,
                OnlineAnalyticHelper.STATE_EVENT.successful);
            EnterRoom();
        });
    }

    /// <param name="fromPopUpJoin">The player typed the number or the password.</param>
    /// <param name="callback">Runs when the answer has come. The caller limits the wait for it.</param>
    public void JoinGameRoom(string unique_id, string password, bool fromPopUpJoin, Action callback)
    {
        if (!Begin(static () => { })) return;
        JoinRoom(unique_id, password, result =>
        {
            End();
            callback();
            if (result != ResponseType.Ok || Room == null)
            {
                FailToJoin(result);
                return;
            }

            PlayerDataService.Instance.CurrentRoomBattlePass = password;
            OnlineAnalyticHelper.LogEventOnlineWithResult(OnlineAnalyticHelper.ONLINEMODE_CM_JOINROOM,
                OnlineAnalyticHelper.STATE_EVENT.successful);
            EnterRoom();
        });
    }

    /// <summary>Shows a text, or without one the code, and stays on the list.</summary>
    public void OnConnectionError(string? text, ResponseType code) =>
        BattleNotice.ShowError(text ?? BattleNotice.WithCode("850", (int)code));

    public override void OnDisconnected()
    {
        UnregisterEvent();
        StopWaiting();
        CheckInternet(hasInternet => BattleNotice.Show(hasInternet ? "312" : "142", BattleNotice.GoHome));
    }

    public override void OnServerMaintain()
    {
        UnregisterEvent();
        StopWaiting();
        Close();
        BattleNotice.Show("193", BattleNotice.GoHome);
    }

    /// <summary>Returns false while another request waits. A server that does not answer gives the player back the controls.</summary>
    private bool Begin(Action onSilence)
    {
        if (IsBusy) return false;
        IsBusy = true;
        _limit = Tween.Call(this, MultiPlayerJoinRoomHandler.AnswerSeconds, () =>
        {
            IsBusy = false;
            onSilence();
        }).RealTime();
        return true;
    }

    private void End()
    {
        IsBusy = false;
        _limit?.Kill();
    }

    /// <summary>Nothing more is awaited: no late message may take the place of the one that leads home.</summary>
    private void StopWaiting()
    {
        IsBusy = false;
        Tween.Kill(this);
        multiPlayer.StopAllRoutines();
    }

    private void FailToList(ResponseType result)
    {
        multiPlayer.roomlist.ShowNoAnswer();
        OnConnectionError(Localization.Get(OtherErrorKey), result);
    }

    private void FailToCreate(string? text)
    {
        OnlineAnalyticHelper.LogEventOnlineWithResult(OnlineAnalyticHelper.ONLINEMODE_CM_CREATEROOM, OnlineAnalyticHelper.STATE_EVENT.fail);
        OnConnectionError(text, ResponseType.Unknow);
    }

    private void EnterRoom()
    {
        // A link has led away meanwhile.
        if (!IsWorking)
        {
            Close();
            return;
        }

        OnlineAnalyticHelper.SetCurrentLocation(OnlineAnalyticHelper.LOCATION.in_room_cm);
        if (Room?.list_player_view?.Count == 1) AnalyticsHelper.LogNormalAnalytic("MP Room");
        SceneManager.Instance.OpenScene(Scenes.Lobby, ROOM_TYPE.NORMAL);
    }

    private void FailToJoin(ResponseType result)
    {
        var (key, reason) = result switch
        {
            ResponseType.Room_Not_Exist => ("437", result),
            ResponseType.Room_Playing => ("433", result),
            ResponseType.Room_Full => ("432", result),
            ResponseType.Wrong_Password => ("819", result),
            _ => (OtherErrorKey, ResponseType.Unknow),
        };
        var request = currentRequestType;
        if (result != ResponseType.Ok)
            CheckInternet(hasInternet => OnlineAnalyticHelper.LogEventOnlineError(reason, request, null, hasInternet));
        OnlineAnalyticHelper.LogEventOnlineWithResult(OnlineAnalyticHelper.ONLINEMODE_CM_JOINROOM, OnlineAnalyticHelper.STATE_EVENT.fail);
        OnConnectionError(Localization.Get(key), reason);
    }
}
