using Starlume.Engine;

namespace Starlume;

/// <summary>The start of a game and its end.</summary>
public sealed partial class GamePlaySceneController
{
    private const string WordHuntTimeKey = "WordHunt_Duration";

    private bool isOver;

    /// <summary>When the song started.</summary>
    private DateTime startPlayTime;

    /// <summary>Asks whether to leave the game, or takes the way out of what covers the board.</summary>
    public override void OnKeyBack()
    {
        if (isOver) return;
        // A slow server must not hold anybody who has changed their mind, except on the way to the first lesson.
        var isWaiting = !isSetUp && PlayerDataService.Instance.isTutorialDone;
        if (isWaiting || buttonsGroup.ActiveInHierarchy) OnClick_Home();
        else if (trialCtrl.HasEnded) trialCtrl.ReturnSongList();
        else if (GlobalService.Instance.isSkipCheckPointOnboarding) skipToCheckpoint.ButtonExit_OnClick();
        else if (isSetUp) coreGamePlay.ShowQuitShield();
    }

    /// <summary>Closing the window gives the game up. No result screen will open, so what was won is settled here.</summary>
    public override void OnAppQuit()
    {
        if (!coreGamePlay.HasBegun) return;
        if (!isOver) Conclude("user_quit");
        var isTrial = GlobalService.Instance.PlayMode == GAME_PLAY_MODE.TRIALTHEMES;
        if (!isTrial && !PlayerDataService.Instance.IsInForceTutorial()) GameResult.Settle();
    }

    /// <summary>
    /// Ends the game for good and opens the result; the home screen after the forced tutorial, and when the song was left before its
    /// start.
    /// </summary>
    public void EndGame(string reason)
    {
        if (isOver) return;
        Conclude(reason);
        SmoothSwichScene.Instance.Show(true, 0.2f);
        // The first run ends with a result, also with an empty one.
        var isLeftBeforeStart = !coreGamePlay.HasBegun && PlayerDataService.Instance.isTutorialDone;
        if (isLeftBeforeStart || trialCtrl.Node.Active || PlayerDataService.Instance.IsInForceTutorial()) BackToMainMenu();
        else SceneManager.Instance.OpenScene(Scenes.ResultUI);
    }

    /// <summary>Stops the board and counts the game.</summary>
    private void Conclude(string reason)
    {
        isOver = true;
        LogV2.Log("EndGame: " + reason);
        coreGamePlay.Stop();
        FPSTracker.DisableTracker();
        ImageFactory.FlushMemory();
        Garbage.Collect();
        var player = PlayerDataService.Instance;
        if (player.IsInForceTutorial())
        {
            Prefs.SetInt(GameConsts.ForcedTutorialKey, 0);
            Prefs.Save();
            return;
        }

        QuestManager.CountQuest(QuestType.AchieveScore, Counter.score, incremental: false);
        QuestManager.CountQuest(QuestType.PerfectStreak, Counter.perfect_streak, incremental: false);
        coreGamePlay.session?.Stop(reason);
        EventSongEnd();
        if (player.isTutorialDone && !ABTestManager.Instance.IsInKidMode) player.ArrangeSongBasedOnData();
        Prefs.SetFloat(WordHuntTimeKey, Prefs.GetFloat(WordHuntTimeKey) + Counter.time_played);
        AnalyticsHelper.AddFirebaseSegmentTimeEnd();
        AnalyticsHelper.AddPlayTime(Counter.time_played, isBattle: false);
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        RegisterCheckpoints();
        GamePlayLoseLogic.OnGameLose += ProgressWhenGameLose;
        coreGamePlay.OnGameStart += OnGameStarted;
        this.Listen(MessageBusType.EndGame, OnEndGame);
        this.Listen(MessageBusType.DonePredownloadSong, OnPredownloadDone);
        UntilDisabled(() =>
        {
            GamePlayLoseLogic.OnGameLose -= ProgressWhenGameLose;
            AdsV2.eventHook -= HandleEventAdsWhenShowEndlessPopup;
            coreGamePlay.OnGameStart -= OnGameStarted;
        });
    }

    private void OnGameStarted(int loop)
    {
        if (!coreGamePlay.HasBegun)
        {
            StartRoutine(HideThemeChoices());
            AnalyticsHelper.AddFirebaseSegmentTimeStart();
        }

        onboardingCrownObject.Active = false;
        if (loop > 0 || coreGamePlay.IsPlayingTutorialSong) return;
        startPlayTime = Clock.Now;
        EventSongStart();
        coreGamePlay.ShowBannerWhenStart = false;
        AdsHelperV2.HideBanner(force: true);
        bannerLayout.IfAlive()?.ResetLayout();
    }

    private void OnEndGame(Message message)
    {
        AdsHelperV2.HideBanner();
        EndGame(message.data as string ?? "no_reason");
    }
}
