/*
 * Coordinates the custom-room screen between the room list, the login and the handler that talks
 * to the server. Opening it shows the list's waiting state and starts the login, which is given
 * the list's own request as its callback. That request comes back through this class to the
 * handler, which hands the answer to the list. Creating and joining take the same way, but a join
 * also covers the list and keeps its own time limit here.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The screen of the custom rooms: it logs the player in, lists the open rooms, and leads into one.</summary>
public sealed class MultiPlayerJoinRoomHandler : SSController
{
    /// <summary>How long the server may take to answer.</summary>
    public const float AnswerSeconds = 10;

    /// <summary>Lies over the list while a room is being joined.</summary>
    public Node loading = null!;
    public RoomListController roomlist = null!;
    public RoomPlayerHandler waitingRoomHandler = null!;
    public BattleModeLogin modeLogin = null!;

    private bool isBackClicked;

    public override void OnSet(object? data)
    {
        isBackClicked = false;
        loading.Active = false;
        AnalyticsHelper.LogNormalAnalytic("MP Open Online");
        OnlineAnalyticHelper.SetCurrentLocation(OnlineAnalyticHelper.LOCATION.room_list);
        // The waiting state comes first; RequestRoomList sets it again, and then shows the create
        // and join buttons if the player is logged in.
        roomlist.WaittingForLogin();
        modeLogin.ConnectBattleMode(MutiplayerMode.CustomMatch, roomlist.RequestRoomList);
    }

    public bool IsLogined() => waitingRoomHandler.IsLogined();

    public void OnRequestRoomList()
    {
        LogV2.Log("OnRequestRoomList");
        waitingRoomHandler.RequestRoomList();
    }

    /// <summary>
    /// Nothing is covered or timed here, because CreateGameRoom sets its own limit and reports its
    /// own failure.
    /// </summary>
    public void OnCreateRoom(string room_name, string password)
    {
        LogV2.Log("OnCreateRoom");
        OnlineAnalyticHelper.SetCurrentLocation(OnlineAnalyticHelper.LOCATION.create_room_cm);
        waitingRoomHandler.CreateGameRoom(room_name, password);
    }

    /// <param name="fromPopUpJoin">The player typed the number or the password.</param>
    public void OnJoinCustomRoom(string unique_id, string password, bool fromPopUpJoin)
    {
        // The second click of a double one
        if (waitingRoomHandler.IsBusy) return;
        ShowJoining(true);
        // JoinGameRoom passes an empty action for silence, so only this routine tells the player
        // after 10 seconds without an answer. It starts before the request because the callback
        // below has to stop it.
        var limit = StartRoutine(IELoading(
            () =>
            {
                waitingRoomHandler.OnConnectionError(Localization.Get("438"), ResponseType.Unknow);
                OnlineAnalyticHelper.LogEventOnlineWithResult(OnlineAnalyticHelper.ONLINEMODE_CM_JOINROOM,
                    OnlineAnalyticHelper.STATE_EVENT.fail);
                ShowJoining(false);
                roomlist.RequestRoomList();
            },
            AnswerSeconds));
        OnlineAnalyticHelper.SetCurrentLocation(OnlineAnalyticHelper.LOCATION.join_room_cm);
        // The callback runs on success and failure alike, before the result is checked, so the
        // list is back before an error shows.
        waitingRoomHandler.JoinGameRoom(unique_id, password, fromPopUpJoin, () =>
        {
            limit.Stop();
            ShowJoining(false);
        });
    }

    [Bindable]
    public void GoExitBtnTap()
    {
        AnalyticsHelper.LogNormalAnalytic("MP Player Leave Room");
        modeLogin.SwitchSceneWithAB_MoveOnlineTo_MM();
        OnlineAnalyticHelper.LogEventOnlineWithResult(OnlineAnalyticHelper.ONLINEMODE_CM_SEARCHINGPLAYER,
            OnlineAnalyticHelper.STATE_EVENT.exit);
    }

    [Bindable]
    public override void OnKeyBack()
    {
        if (isBackClicked || !IsManagerFree) return;
        // Stays set until the next OnSet, so a repeated back key does not leave twice.
        isBackClicked = true;
        GoExitBtnTap();
    }

    /// <summary>
    /// Counts real time; stopping the routine earlier means the action never runs.
    /// </summary>
    public static IEnumerator IELoading(Action action, float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        action();
    }

    private void ShowJoining(bool isOn)
    {
        loading.Active = isOn;
        roomlist.Node.Active = !isOn;
    }
}
