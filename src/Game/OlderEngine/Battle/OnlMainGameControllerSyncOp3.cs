/*
 * Runs a battle from bus messages: OnEnable subscribes, a ready room leads to BeginBattle, and the
 * base class counts down and starts the game. From then on the room's news refreshes the players
 * shown in the game, or the result once that is set up. A loss sets up the result, while a
 * disconnect, a kick or a room error stops the game through EndFromOutside, which shows its notice
 * only if no result is open.
 */
using Starlume;
using Starlume.Engine;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Zelltone.Rovevazaz.Online;

/// <summary>The battle screen of the older engine. It hears of the room through the message bus.</summary>
public sealed class OnlMainGameControllerSyncOp3 : OlderBattleScreen
{
    public ResultOnlineControllerSyncOp3 result = null!;

    /// <summary>Parent of the backdrop; it moves with the view.</summary>
    public Node themesParent = null!;

    protected override bool IsResultOpen => result.Node.ActiveInHierarchy;

    public override void OnSet(object? data)
    {
        base.OnSet(data);
        InitThemes();
        SSSceneManager.Instance?.DestroyInactiveScenes([Name]);
        // The flag is written and saved only while it is 0, so later battles skip the write.
        if (Prefs.GetInt(PopupSessionController.BattleInvitationKey) != 0) return;
        Prefs.SetInt(PopupSessionController.BattleInvitationKey, 1);
        Prefs.Save();
    }

    public void InitThemes() => BackdropLoader.Load(themesParent, Board.noteCamera);

    public override void OnEnable()
    {
        result.Node.Active = false;
        base.OnEnable();
        this.Listen(MessageBusType.Evt_Room_Sync_Status, OnRoomSyncStatus);
        this.Listen(MessageBusType.Evt_Room_Ready_To_Play, BeginBattle);
        this.Listen(MessageBusType.Evt_SyncBehaviorToRoom, OnRoomSyncBehavior);
        this.Listen(MessageBusType.Evt_Kick_out, OnRoomKickout);
        this.Listen(MessageBusType.Evt_Room_Error_To_Play, OnRoomErrorToPlay);
        Prefs.SetInt(NotificationsManager.BattleKey, 0);
    }

    public override void OnSongParsed(bool isSucceed)
    {
        if (isSucceed) AnalyticsHelper.LogOnline("MP Player Song Ready", "");
        base.OnSongParsed(isSucceed);
        // After a failed parse the base has moved the screen to its error state, so readiness is
        // not logged.
        if (!isSucceed) return;
        AnalyticsHelper.LogOnline("MP Player Ready Play", "");
        AnalyticsHelper.LogTimeMoveToGPToReadySong();
    }

    public override void BeginBattle()
    {
        base.BeginBattle();
        AnalyticsHelper.LogOnline("MP Player Battle Start", "");
    }

    public override void CountDownCompleted()
    {
        // The game can be over before the countdown ends. The base would then mark it as playing
        // and start the board, so only the countdown is hidden.
        if (gamelogic.gameState == GameState.GameOver) countdown.Node.Active = false;
        else base.CountDownCompleted();
    }

    /// <summary>Closes the result; until then the back key does nothing.</summary>
    public override void OnKeyBack()
    {
        if (SSSceneManager.Instance is { M_IsBusy: true } || SceneManager.Instance.GetIsLoadingShield()) return;
        if (IsResultOpen && result.CanBack()) result.CloseResult();
    }

    protected override void OnMeDie()
    {
        // With the result already set up, a repeated message ends here and is not logged twice.
        if (result.isSetup) return;
        // Even when no result is set up, the base call below must run: it marks the game as no
        // longer playing, so returning to a minimised program does not resume it.
        if (!onFinishRom) result.Setup();
        AnalyticsHelper.LogOnline("MP Player die", "");
        base.OnMeDie();
        AnalyticsHelper.LogNormalAnalytic("MP_Custom_finish");
    }

    protected override void OnServerDisconnect()
    {
        LogV2.Log("OnServerDisconnect:1");
        base.OnServerDisconnect();
    }

    /// <summary>The panel shows itself, so it is left alone once the battle has begun.</summary>
    private void OnRoomSyncStatus()
    {
        if (currentState != UIState.TransitioningToGamePlay) RefreshListPlayer();
    }

    private void OnRoomSyncBehavior()
    {
        if (result.isSetup) result.RefreshUI();
        else inGamePlayerControll.Refresh();
    }

    private void OnRoomErrorToPlay() => EndFromOutside("189");

    private void OnRoomKickout()
    {
        AnalyticsHelper.LogNormalAnalyticParamInt("OnRoomKickout", "Quantity", 1);
        EndFromOutside("190");
    }
}
