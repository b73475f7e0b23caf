using Starlume.Engine;

namespace Starlume;

/// <summary>The start of a game and its end.</summary>
public sealed partial class GamePlaySceneController
{
    private bool isOver;

    /// <summary>When the song started.</summary>
    private DateTime startPlayTime;

    /// <summary>Only who plays with shields may leave a game by the back key.</summary>
    public override void OnKeyBack() => coreGamePlay.ShowQuitShield();

    public override void OnAppPause(bool paused)
    {
        if (!paused && !coreGamePlay.isEnded && coreGamePlay.IsPausedByInterupt()) coreGamePlay.Continue();
    }

    /// <summary>Ends the game for good and opens the result.</summary>
    public void EndGame(string reason)
    {
        if (isOver) return;
        isOver = true;
        LogV2.Log("EndGame: " + reason);
        coreGamePlay.Stop();
        ImageFactory.FlushMemory();
        QuestManager.CountQuest(QuestType.AchieveScore, Counter.score, incremental: false);
        QuestManager.CountQuest(QuestType.PerfectStreak, Counter.perfect_streak, incremental: false);
        Prefs.SetFloat("WordHunt_Duration", Prefs.GetFloat("WordHunt_Duration") + Counter.time_played);
        SmoothSwichScene.Instance.Show(true, 0.2f);
        SceneManager.Instance.OpenScene(Scenes.ResultUI);
        if (!ABTestManager.Instance.IsInKidMode)
            PlayerDataService.Instance.ArrangeSongBasedOnData();
    }

    private void RegisterEvents()
    {
        RegisterLoading();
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
        if (loop > 0) return;
        startPlayTime = Clock.Now;
        AdsHelperV2.HideBanner(force: true);
    }

    private void OnEndGame(Message message)
    {
        AdsHelperV2.HideBanner();
        EndGame(message.data as string ?? "no_reason");
    }
}
