using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The course of a battle on its screen: it waits until everybody is ready, starts the game, tells the server the player's score
/// and loss, and hands over to the result. The other files of this class hold the room's messages and the ways out.
/// </summary>
public sealed partial class OnlineHandleManager : ClientHandler
{
    /// <summary>The shortest time between two messages with a score, in seconds.</summary>
    public const float MAX_TIME_SYNC_SCORE = 0.35f;

    /// <summary>The status of <see cref="CallSync"/> that tells of the player's loss.</summary>
    private const int Lost = 2;

    /// <summary>Between the end of the loss on the board and the result.</summary>
    private const float SecondsBeforeResult = 0.5f;

    public WaittingPanelControll waittingPlayerCtrl = null!;
    public CountDownController countdown = null!;
    public PlayerInGameController ingameCtrl = null!;
    public ResultOnlineControllerSyncOp3 result = null!;
    public Node winEffect = null!;

    // For a player who watches the others
    public Node backBtn = null!;
    public Node emoticonBtn = null!;
    public Node emoChoices = null!;

    /// <summary>Keeps touches from the board while the result is hidden.</summary>
    public Node preventClick = null!;

    private bool isAppHasPause;
    private bool isRoomFinish;
    private bool _isStarted;

    /// <summary>A message already leads the player away.</summary>
    private bool noNeedToCallBackToMM;

    /// <summary>A new score waits to be sent.</summary>
    private bool startSendingSync;
    private float lastSync;
    private ROOM_TYPE roomType;

    /// <summary>The first place is being celebrated; a loss no longer counts.</summary>
    public static bool isWinning { get; private set; }

    private bool IsCustom => roomType == ROOM_TYPE.NORMAL;

    public ROOM_TYPE GetRoomType() => roomType;

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.OnMeDieOnline, OnMeDie);
        IncreaseScoreInGame.OnScoreChange += OnScoreChange;
        GamePlayLoseLogic.OnGameLose += ProgressWhenGameLose;
        isAppHasPause = startSendingSync = false;
        AnalyticsHelper.LogNormalAnalytic("Battle Mode click");
        Prefs.SetInt(NotificationsManager.BattleKey, 0);
        lastSync = MAX_TIME_SYNC_SCORE;
        if (Room is not { } room) return;
        roomType = room.RoomType;
        result.Outcome = new BattleOutcome(room, Sid);
    }

    public override void OnDisable()
    {
        base.OnDisable();
        Unsubscribe();
        isWinning = false;
        if (World.IsRunning) SettleOutcome();
    }

    public override void OnAppQuit() => SettleOutcome();

    /// <summary>A lead in time is not lost: after a pause, changes are sent at once until it is used up.</summary>
    public override void OnFrame()
    {
        if (!startSendingSync || lastSync < MAX_TIME_SYNC_SCORE)
        {
            lastSync += Clock.Delta;
            return;
        }

        startSendingSync = false;
        lastSync -= MAX_TIME_SYNC_SCORE;
        SyncScore(Counter.score);
    }

    public override void OnAppPause(bool paused) => isAppHasPause |= paused;

    /// <summary>The song and its theme are ready on this side.</summary>
    public void OnSongParsed()
    {
        // The room was lost meanwhile, and a message leads the player away.
        if (noNeedToCallBackToMM) return;
        AnalyticsHelper.LogOnline("MP Player Song Ready", "");
        AnalyticsHelper.LogOnline("MP Player Ready Play", "");
        Ready2Play();
        AnalyticsHelper.LogTimeMoveToGPToReadySong();
        waittingPlayerCtrl.RefreshSyncUI();
    }

    /// <summary>The score is read when it is sent.</summary>
    public void OnScoreChange(int score) => startSendingSync = true;

    public void CallSync(int gameStatus)
    {
        if (gameStatus == Lost) PlayerDie(Counter.score);
        else startSendingSync = true;
    }

    /// <summary>The board has shown the player's loss.</summary>
    public void ProgressWhenGameLose()
    {
        if (GlobalService.Instance.CurrentSongPlay is { } song)
            AnalyticsHelper.LogSongFail(song, ableToRevive: false, GamePlaySceneController.reasonGameLose, "battle_mode");
        Tween.Call(this, SecondsBeforeResult, () =>
        {
            if (isRoomFinish) return;
            CallSync(Lost);
            MessageBus.Annouce(new Message(MessageBusType.OnMeDieOnline));
        });
    }

    public void OnMeDie()
    {
        MessageBus.Annouce(new Message(MessageBusType.StopAllEmotes));
        if (result.isSetup) return;
        GamePlayCore.Instance.session?.Stop("saga_failed");
        result.Setup();
        AnalyticsHelper.LogOnline("MP Player die", "");
        if (GlobalService.Instance.IsNewUser) AnalyticsHelper.LogNormalAnalytic("FN Song End All", "From", "Online");
        if (IsCustom) AnalyticsHelper.LogNormalAnalytic("MP_Custom_finish");
        AnalyticsHelper.AddFirebaseSegmentTimeEnd();
        Unsubscribe();
        ShowSpectatorButtons();
    }

    /// <summary>The board is set up, and all start at the same moment.</summary>
    private void StartGame()
    {
        _isStarted = true;
        countdown.Node.Active = false;
        AnalyticsHelper.AddFirebaseSegmentTimeStart();
        var player = PlayerDataService.Instance;
        if (GlobalService.Instance.CurrentSongPlay is { } song && !player.IsTapStarted(song.id, song.qvnID))
        {
            AnalyticsHelper.LogSongTapStartUnique(song, "normal");
            player.SetTapStarted(song.id, song.qvnID);
        }

        GamePlayCore.Instance.StartGame();
        GamePlayCore.Instance.session?.Start();
        if (ABTestManager.Instance.ABTestNextEvolution.isUsingMission)
            QuestManager.CountQuest(IsCustom ? QuestType.PlayCustomMatch : QuestType.PlayQuickMatch, 1, true);
        NYXAAnalytics.SetBattleModePlay();
        OnlineAnalyticHelper.LogEventOnlineWithType(OnlineAnalyticHelper.ONLINEMODE_SONGSTART, IsCustom);
        LogCountSongStartOnline();
    }

    /// <summary>Some battle starts of a device are also reported with their number.</summary>
    private void LogCountSongStartOnline()
    {
        var number = Prefs.GetInt(OnlineAnalyticHelper.PREF_ONLINEMODE_SONGSTART_COUNTER, 1);
        if (OnlineAnalyticHelper.LOG_ONLINEMODE_SONGSTART_LIST.Contains(number))
            OnlineAnalyticHelper.LogEventOnlineWithType($"{OnlineAnalyticHelper.ONLINEMODE_SONGSTART}_{number}", IsCustom);
        Prefs.SetInt(OnlineAnalyticHelper.PREF_ONLINEMODE_SONGSTART_COUNTER, number + 1);
        Prefs.SaveSoon();
    }

    /// <summary>A game that was left in any other way than by the result counts all the same.</summary>
    private void SettleOutcome()
    {
        if (!_isStarted || result.Outcome is not { } outcome) return;
        outcome.IsOver |= isRoomFinish;
        if (!outcome.RecordAndSaveDataOnline()) return;
        SendRecord(needUpdateAll: false);
        PlayerDataService.Instance.ForceSave(true);
    }

    private void ShowSpectatorButtons()
    {
        backBtn.Active = true;
        emoticonBtn.Active = ABTestManager.Instance.ABTestNextEvolution.isUsingEmoticon;
    }

    /// <summary>Neither the score nor a loss counts any more.</summary>
    private void Unsubscribe()
    {
        IncreaseScoreInGame.OnScoreChange -= OnScoreChange;
        GamePlayLoseLogic.OnGameLose -= ProgressWhenGameLose;
        startSendingSync = false;
    }

    private IEnumerator CelebrateWin(int score)
    {
        const float seconds = 3;
        isWinning = true;
        // The last taps may not have reached the server, which has decided.
        if (!result.isSetup) IncreaseScoreInGame.SetScore(score);
        // The result may be open already.
        result.runningScoreObj.Active = false;
        AudioEffectManager.Instance.PlayOnlineWin();
        winEffect.Active = true;
        yield return Wait.Seconds(seconds);
        isWinning = false;
        Finish(place: 0);
    }
}
