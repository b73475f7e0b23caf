/*
 * Turns the server's room messages into steps of the battle. Readiness swaps the waiting panel for
 * the live board and starts the countdown, which ends in StartGame. The finish message works out
 * the player's place and leads to Finish, after a celebration for a first place with points; a
 * kick or a room error goes through LeaveAfter instead. isRoomFinish and noNeedToCallBackToMM let
 * each of these two endings run only once.
 */
namespace Starlume;

// What the server tells of the room.
public sealed partial class OnlineHandleManager
{
    public override void OnRoomSyncStatus(RoomServerData room)
    {
        if (!_isStarted && !countdown.Node.Active) waittingPlayerCtrl.RefreshSyncUI();
    }

    public override void OnRoomReadyToPlay()
    {
        // The countdown's node is active while it counts, and _isStarted holds once StartGame has
        // run, so a repeated message can't restart a running game.
        if (_isStarted || countdown.Node.Active) return;
        ingameCtrl.Node.Active = true;
        ingameCtrl.Setup();
        ingameCtrl.Refresh();
        waittingPlayerCtrl.Node.Active = false;
        countdown.StartCountDown(StartGame, showSongNameAndAuthor: true);
        OnlineAnalyticHelper.location = OnlineAnalyticHelper.LOCATION.actionphase;
        OnlineAnalyticHelper.LogWaitingTime();
        AnalyticsHelper.LogOnline("MP Player Battle Start", "");
        AnalyticsHelper.LogTimeReadySongToBattleReady();
        AnalyticsHelper.LogBattlePlayerInfo(PlayerDataService.Instance.GetPlayerData().Level, Room?.songData?.songId ?? 0);
    }

    public override void OnRoomSyncBehavior(RoomServerData room)
    {
        // While the player has hidden the result to watch others, the live cards are refreshed
        // instead.
        if (result is { isSetup: true, Node.ActiveInHierarchy: true }) result.RefreshUI();
        else ingameCtrl.Refresh();
    }

    public override void OnRoomFinish(RoomServerData room)
    {
        if (isRoomFinish) return;
        isRoomFinish = true;
        // After the player's own loss, OnMeDie has set the result up and logged this already.
        if (_isStarted && !result.isSetup) AnalyticsHelper.AddFirebaseSegmentTimeEnd();
        Unsubscribe();
        countdown.Cancel();
        waittingPlayerCtrl.Node.Active = false;
        MessageBus.Annouce(new Message(MessageBusType.StopAllEmotes));
        ingameCtrl.Refresh();
        var players = room.list_player_view ?? [];
        var place = players.FindIndex(player => player.sid == Sid);
        // A player whom the list lacks is last and earns nothing.
        var score = place < 0 ? 0 : players[place].score;
        // FindIndex gave -1; with three players listed the place becomes 3, zero-based, behind
        // places 0 to 2.
        if (place < 0) place = players.Count;
        if (score > 0) RewardShard(place);
        if (score > 0 && place == 0) StartRoutine(CelebrateWin(score));
        else Finish(place);
    }

    public override void OnPlayerWasKicked(ReasonKickOut reason)
    {
        LogV2.LogError($"reason: {reason}");
        OnlineAnalyticHelper.LogServerKick();
        AnalyticsHelper.LogNormalAnalyticParamInt("OnRoomKickout", "Quantity", 1);
        LeaveAfter("190", static () => AnalyticsHelper.LogNormalAnalytic("MP_Disconnect_User"));
    }

    public override void OnRoomErrorToPlay() => LeaveAfter("189", null);

    /// <summary>The room goes on without the player: ends the game here, and tells it.</summary>
    private void LeaveAfter(string key, Action? log)
    {
        if (noNeedToCallBackToMM) return;
        // Set before the game stops, since OnDisconnected checks it too and would otherwise show a
        // second message.
        noNeedToCallBackToMM = true;
        StopGame();
        BattleNotice.End(key, () =>
        {
            log?.Invoke();
            if (IsCustom)
            {
                result.DelayReconnectSocket(MutiplayerMode.CustomMatch);
                return;
            }

            CloseConnection();
            BattleNotice.GoHome();
        });
    }

    private void Finish(int place)
    {
        // Who had lost before has reported the end already.
        if (_isStarted && !result.isSetup) GamePlayCore.Instance.session?.Stop("battle_finished");
        GamePlayCore.Instance.Stop();
        winEffect.Active = false;
        ShowSpectatorButtons();
        result.OnFinish(place);
    }

    /// <summary>The game ends here without the server's word. What had begun counts.</summary>
    private void StopGame()
    {
        Unsubscribe();
        countdown.Cancel();
        waittingPlayerCtrl.Node.Active = false;
        GamePlayCore.Instance.Freeze();
        // Records nothing unless StartGame has run, so a room lost during the countdown doesn't
        // count.
        SettleOutcome();
    }
}
