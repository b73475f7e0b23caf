using System.Collections;
using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz;

/// <summary>
/// The screen on which one player plays a song in the older engine, from the loading to the result. It has no id of its own: see
/// <see cref="Open"/>.
/// </summary>
public sealed class MainGameSceneControllerSyncOp3 : OlderGameScreen
{
    /// <summary>Parent of the backdrop; it moves with the view.</summary>
    public Node themesParent = null!;

    /// <summary>The practice before a first song; testers switch it on.</summary>
    public Node? tutorial;

    /// <summary>Of the testers' switch.</summary>
    internal const string TutorialKey = "gm_older_tutorial";

    /// <summary>Seconds for the loader to say that it is ready.</summary>
    private const float StartDelay = 0.2f;

    private string command = "";

    /// <summary>Plays the session's song.</summary>
    public static void Open()
    {
        // A screen that is on would stay as it is.
        if (SceneTree.Find<MainGameSceneControllerSyncOp3>() is { IsWorking: true }) SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
        SceneManager.Instance.OpenUnlisted(ConfigManager.Instance.configs.useBackupGamePlay ? "MainGameOldest" : "MainGameSyncOp3");
    }

    /// <param name="data">"continue" resumes a paused game.</param>
    public override void OnSet(object? data)
    {
        base.OnSet(data);
        InitThemes();
        command = data as string ?? "";
        if (command == "continue") ContinueGame(afterPause: true);
        command = "";
        SSSceneManager.Instance?.DestroyInactiveScenes([Name]);
        PlayerDataService.Instance.UpdateRealRewardAdsWhenPlaySong();
    }

    public void InitThemes()
    {
        BackdropLoader.Load(themesParent, Board.noteCamera);
        MessageBus.Annouce(new Message(MessageBusType.finishInitThemes));
    }

    public override void OnSongParsed(bool isSucceed)
    {
        if (isSucceed) StartRoutine(StartWhenReady());
        else ChangeState(UIState.ParseError);
    }

    public void StartNewGame()
    {
        LogV2.Log("StartNewGame");
        if (currentState == UIState.TransitioningToGamePlay) return;
        if (GlobalService.Instance.CurrentSongPlay is { } song) AnalyticsHelper.LogSongStart(song, "normal");
        GamePlaySceneController.RememberRecord();
        PrepareGame();
        levelLoader.Hide();
        if (!tutorial.Alive() || Prefs.GetInt(TutorialKey) != 1) return;
        tutorial.Active = true;
        Board.startObj!.Node.Active = gamelogic.tilesContainer!.Active = gamelogic.uiCamera!.Active = false;
    }

    public override void OnGameOver()
    {
        if (GlobalService.Instance.PlayMode == GAME_PLAY_MODE.TRIALTHEMES)
        {
            Board.EffectStopTrialThemes();
        }
        else if (MayContinue)
        {
            if (Prefs.GetInt(ContinuePopUpControllerSyncOp3.SwitchKey) == 1)
                SceneManager.Instance.OpenPopupByName("ContinuePopUpSyncOp3", this);
            else SceneManager.Instance.OpenPopup(Scenes.ContinuePopupABApr1, this);
        }
        else
        {
            Board.gameStarted = false;
            EndGame();
        }
    }

    public override void ContinueGame(bool afterPause)
    {
        SceneManager.Instance.SceneLocation = SceneLocationForAnalytics.gameplay;
        Board.canTouch = true;
        gamelogic.ContinueGame(afterPause);
    }

    public override void EndGame()
    {
        SmoothSwichScene.Instance.Show(true, 0.2f);
        OnFinishlazy();
        var session = GlobalService.Instance;
        if (session.IsInTutorialForNewUser)
        {
            AnalyticsHelper.LogNormalAnalytic("FN Song End Tutorial");
        }
        else
        {
            AnalyticsHelper.LogNormalAnalytic("FN Song End All", "From", session.isInChartList ? "ChartList" : "Single");
            session.isInChartList = false;
        }

        AnalyticsHelper.AddFirebaseSegmentTimeEnd();
    }

    public void OnFinishlazy() => SceneManager.Instance.OpenScene(Scenes.ResultUI, this);

    /// <summary>Leaves at once while the song loads, however long that takes.</summary>
    public override void OnKeyBack()
    {
        if (currentState != UIState.TransitioningToGamePlay) OnHomeButtonClicked();
        else Board.KeyBackInGame();
    }

    /// <summary>Closing the window gives the game up. No result screen will open, so what was won is settled here.</summary>
    public override void OnAppQuit()
    {
        if (Counter.score > 0 && GlobalService.Instance.PlayMode != GAME_PLAY_MODE.TRIALTHEMES) GameResult.Settle();
    }

    /// <summary>A theme's code for testers, chosen by a preference.</summary>
    public static string GMThemesChange() => Prefs.GetInt("phasethemes") switch { 2 => "ROCK_THEMES", 3 => "BLUE_SKY", _ => "NORMAL" };

    private IEnumerator StartWhenReady()
    {
        yield return Wait.EndOfFrame;
        yield return Wait.Seconds(StartDelay);
        StartNewGame();
    }
}
