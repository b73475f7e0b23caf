using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz;

/// <summary>What the screens of the older engine share: they load the song, tell how that goes, and hand the board to the player.</summary>
public abstract class OlderGameScreen : SSController, IOlderGameScreen
{
    public LevelLoader levelLoader = null!;
    public DororIduduzizuGamePlaySyncOp3 gamelogic = null!;

    /// <summary>0 to 1.</summary>
    public UiImage progressbar = null!;
    public UiText lbMessage = null!;

    // Shown after an error
    public Node backButton = null!;
    public Node retryButton = null!;

    public enum UIState { Initialized, Downloading, DownloadError, ParsingLevelData, ParseError, TransitioningToGamePlay }

    public UIState currentState { get; private set; }
    public int numContinue => gamelogic.numContinue;

    protected static InGameUIControllerSyncOp3 Board => InGameUIControllerSyncOp3.Instance;

    /// <summary>A lost game may go on: the player was playing, may continue, and is not in a tutorial or a challenge.</summary>
    protected bool MayContinue =>
        !gamelogic.isListenThisSong && gamelogic.CanContinue() && Prefs.GetInt("OFF_ADS_TUTORIAL", 1) == 1
        && !StarlumeGameplayData.IsChallengeMode();

    public override void OnCreate()
    {
        base.OnCreate();
        // The next game begins with a new board.
        IsCache = false;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        levelLoader.OnSongParsed += OnSongParsed;
        levelLoader.OnDownloadSongError += OnSongDownloadError;
        levelLoader.OnDownloadSongProgress += OnSongDownloading;
        gamelogic.OnGameOver += OnGameOver;
        UntilDisabled(() =>
        {
            levelLoader.OnSongParsed -= OnSongParsed;
            levelLoader.OnDownloadSongError -= OnSongDownloadError;
            levelLoader.OnDownloadSongProgress -= OnSongDownloading;
            gamelogic.OnGameOver -= OnGameOver;
        });
        DailyQuestService.Instance.ResetSession();
        if (Headset.IsPluggedIn) DailyQuestService.Instance.ReportDailyQuest([new(DAILYQUEST_PARAM.HEADPHONE, 1)], newSession: false);
        ChangeState(UIState.Initialized);
        levelLoader.Node.Active = true;
        DownloadAndParseLevel();
    }

    /// <summary>The cover of the last change of screens goes.</summary>
    public override void OnShow() => SmoothSwichScene.Instance.Show(false);

    public void ChangeState(UIState state)
    {
        currentState = state;
        RefreshUI(state);
    }

    public void RefreshUI(UIState state)
    {
        if (state == UIState.TransitioningToGamePlay) return;
        var hasFailed = state is UIState.DownloadError or UIState.ParseError;
        backButton.Active = retryButton.Active = hasFailed;
        progressbar.Node.Parent!.Active = !hasFailed;
        lbMessage.Node.Active = true;
        lbMessage.SetKey(hasFailed ? "126" : state == UIState.ParsingLevelData ? "91" : "90");
    }

    public void DownloadAndParseLevel()
    {
        ChangeState(UIState.Downloading);
        if (GlobalService.Instance.CurrentSongPlay is { } song) levelLoader.DownLoadAndCacheSongData(song);
        else OnSongDownloadError("There is no song.");
    }

    [Bindable]
    public void OnRetryButtonClicked() => DownloadAndParseLevel();

    [Bindable]
    public virtual void OnHomeButtonClicked() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);

    public void OnSongDownloading(float progress) => progressbar.FillAmount = progress;

    public void OnSongDownloadError(string error)
    {
        LogV2.Log("Song download failed with error: " + error);
        ChangeState(UIState.DownloadError);
    }

    public abstract void OnSongParsed(bool isSucceed);
    public abstract void OnGameOver();
    public abstract void ContinueGame(bool afterPause);
    public abstract void EndGame();

    /// <summary>Prepares the board; returns false if that was done before.</summary>
    protected bool PrepareGame()
    {
        if (currentState == UIState.TransitioningToGamePlay) return false;
        ChangeState(UIState.TransitioningToGamePlay);
        gamelogic.PrepareNewGame();
        Board.gameStarted = true;
        Board.canTouch = true;
        return true;
    }
}
