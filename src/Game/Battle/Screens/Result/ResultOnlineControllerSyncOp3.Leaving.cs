using System.Collections;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

// The ways out of the panel.
public sealed partial class ResultOnlineControllerSyncOp3
{
    /// <summary>The server needs a moment before it takes the player again.</summary>
    private const float ReconnectSeconds = 0.5f;

    private const string ThemeOfSingleGame = "STAGENEW";

    /// <summary>The player wants another quick match, and is not held up by hints.</summary>
    private bool isRankReplayClicked;

    /// <summary>Ends when the host goes on: the next screen may take a while to come.</summary>
    private Routine? _idle;

    [Bindable]
    public void CloseResult()
    {
        LogV2.Log("[ResultOnline][CloseResult] call leave room");
        OnProgressRecordWinLose(() =>
        {
            LeaveServer();
            if (IsQuickMatch) BattleNotice.GoHome();
            else DelayReconnectSocket(MutiplayerMode.CustomMatch);
        });
        OnlineAnalyticHelper.LogEventOnlineWithType(OnlineAnalyticHelper.ONLINEMODE_EXIT, !IsQuickMatch);
    }

    /// <summary>Goes to the list of rooms, or looks for another quick match.</summary>
    public void DelayReconnectSocket(MutiplayerMode mode) => Tween.Call(Node, ReconnectSeconds, () =>
    {
        if (mode == MutiplayerMode.CustomMatch) SceneManager.Instance.OpenScene(Scenes.RoomPlayer);
        else SceneManager.Instance.OpenScene(Scenes.Lobby, ROOM_TYPE.RANK);
    }).RealTime();

    [Bindable]
    public void OnReplay()
    {
        isRankReplayClicked |= IsQuickMatch;
        if (!IsConnected())
        {
            Outcome?.RecordAndSaveDataOnline();
            PlayerDataService.Instance.ForceSave(true);
            BattleNotice.GoHome();
            ToastMessage.Instance.ShowText(Localization.Get("188"));
            return;
        }

        OnlineAnalyticHelper.LogEventOnlineWithType(OnlineAnalyticHelper.ONLINEMODE_REPLAY, !IsQuickMatch);
        if (IsQuickMatch) OnProgressRecordWinLose(static () => SceneManager.Instance.OpenScene(Scenes.Lobby, ROOM_TYPE.RANK));
        else if (Outcome is { IsOver: true }) OnProgressRecordWinLose(ReturnToRoom);
        else SceneManager.Instance.OpenPopup(Scenes.MessageOnlinePopup, Localization.Get("439"));
    }

    /// <summary>Plays the same song alone.</summary>
    [Bindable]
    public void PlaySongWithNormal() => OnProgressRecordWinLose(() =>
    {
        LeaveServer();
        Tween.Call(Node, 0.1f, GoToGame).RealTime();
    });

    public void GoToGame()
    {
        if (Song is not { } song) return;
        SmoothSwichScene.Instance.MoveToGamePlay();
        new SongStart(song) { Theme = ThemeOfSingleGame }.Choose();
    }

    /// <summary>A host who stays on the result keeps the others waiting, and loses the room after a while.</summary>
    public void DisconnectMasterIfThrow() => _idle = StartRoutine(LoseRoomLater());

    private IEnumerator LoseRoomLater()
    {
        yield return Wait.Seconds(ConfigManager.Instance.configs.throwTimeOnline);
        LeaveServer();
        OnProgressRecordWinLose(null);
        BattleNotice.End("190", () => DelayReconnectSocket(MutiplayerMode.CustomMatch));
    }

    private void ReturnToRoom()
    {
        if (IsOwner())
        {
            FetchDataRoom(answer =>
            {
                LogV2.Log(answer == ResponseType.Ok ? "Fetch room data ok" : "Fetch room data fail");
                // Time stands still in a minimised window, but not on the server, which may have given the seat away.
                if (answer == ResponseType.Ok) SceneManager.Instance.OpenScene(Scenes.Lobby, ROOM_TYPE.NORMAL);
                else OnRejoined(answer);
            });
            return;
        }

        JoinRoom(Outcome?.Room.unique_id ?? "", PlayerDataService.Instance.CurrentRoomBattlePass, OnRejoined);
    }

    private void OnRejoined(ResponseType answer)
    {
        if (answer != ResponseType.Ok)
        {
            CheckInternet(hasInternet => OnlineAnalyticHelper.LogEventOnlineError(answer, currentRequestType, null, hasInternet));
            BattleNotice.Show(answer switch
            {
                ResponseType.Room_Not_Exist => "437",
                ResponseType.Room_Playing => "433",
                ResponseType.Room_Full => "432",
                ResponseType.Wrong_Password => "819",
                _ => "438",
            }, () =>
            {
                LeaveServer();
                DelayReconnectSocket(MutiplayerMode.CustomMatch);
            });
            return;
        }

        OnlineAnalyticHelper.location = OnlineAnalyticHelper.LOCATION.in_room_cm;
        if (Room?.list_player_view is { Count: 1 }) AnalyticsHelper.LogNormalAnalytic("MP Room");
        OnlineAnalyticHelper.LogEventOnlineWithResult(
            OnlineAnalyticHelper.ONLINEMODE_CM_JOINROOM,
            Room == null ? OnlineAnalyticHelper.STATE_EVENT.fail : OnlineAnalyticHelper.STATE_EVENT.successful);
        if (Room != null) SceneManager.Instance.OpenScene(Scenes.Lobby, ROOM_TYPE.NORMAL);
    }

    private void LeaveServer()
    {
        if (olnController.Alive()) olnController.CloseConnection();
        else Close();
    }
}
