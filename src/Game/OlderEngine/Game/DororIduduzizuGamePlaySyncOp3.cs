using System.Numerics;
using Starlume.Engine;
using Zelltone.Rovevazaz;

namespace Starlume;

/// <summary>
/// One game of the older engine: its state, score, stars and continues. The board (<see cref="InGameUIControllerSyncOp3"/>) shows
/// it and reports what the player does. A game is prepared by <see cref="PrepareNewGame"/> and begins with the start tile.
/// </summary>
public partial class DororIduduzizuGamePlaySyncOp3 : Component
{
    public const int TILE_COLUMN = 4;

    /// <summary>Between a continue and the moment from which a tap resumes the game.</summary>
    private const float ContinueDelay = 0.5f;

    /// <summary>The first note's base position.</summary>
    protected static readonly Vector2 dafaultspawnPos = new(0, -1140);

    /// <summary>What is shown until the game starts.</summary>
    public Node? tilesContainer;

    /// <summary>Belongs to the interface that is hidden during play.</summary>
    public Node? uiCamera;

    /// <summary>Says that the endless mode is open.</summary>
    public Node? endLessIcon;

    /// <summary>Says that a daily quest was completed.</summary>
    public Node? questFinishIcon;

    /// <summary>The row of stars and crowns. It moves up a little to its place when one is added.</summary>
    public Node? StarLocationControler;
    public Pop? animStarDisplay;
    public Node[] starList = [];
    public Node[] crownList = [];
    public SpriteNumberGeneric? scoreDisplay;
    public Pop? animScoreDisplay;
    public InfoTile? infoTile;

    private Vector2 cacheStarLocation;
    private Tween? _continuing;

    public enum GameState { Invalid, Initialized, Playing, Paused, GameOver, Continue, AutoPlay, Tutorial }

    /// <summary>A game was lost; not raised in battles.</summary>
    public event Action? OnGameOver;

    /// <summary>The last one created.</summary>
    public static DororIduduzizuGamePlaySyncOp3? m_Instance { get; private set; }

    public GameState gameState { get; private set; }
    public bool isInit { get; private set; }

    /// <summary>Continues used in this game.</summary>
    public int numContinue { get; protected set; }

    /// <summary>The song plays itself, and nothing is counted.</summary>
    public bool isListenThisSong { get; set; }

    public GameState CurrentState
    {
        get => gameState;
        set
        {
            gameState = value;
            if (uiCamera.Alive()) uiCamera.Active = !IsRunning;
            Board.IfAlive()?.ShowWhereToTap(value == GameState.Continue);
        }
    }

    public GameState CurrentGameStage
    {
        get => CurrentState;
        set => CurrentState = value;
    }

    public bool IsRunning => gameState is GameState.Playing or GameState.AutoPlay;

    /// <summary>How many notes a new game begins with.</summary>
    protected virtual int NotesAtStart => 10;

    protected virtual InGameUIControllerSyncOp3 Board => InGameUIControllerSyncOp3.Instance;

    private static bool IsOnline => GlobalService.Instance.PlayMode == GAME_PLAY_MODE.ONLINE;

    public override void OnCreate() => m_Instance = this;

    public override void OnStart()
    {
        Board.Setup(this);
        isInit = true;
        if (StarLocationControler.Alive()) cacheStarLocation = StarLocationControler.Position;
    }

    public override void OnFrame()
    {
        Board.OnProcessInputControl();
        if (IsRunning) Board.ProcessUpdate();
    }

    /// <summary>A minimised game waits for a tap before it goes on; a battle goes on as its screen decides.</summary>
    public override void OnAppPause(bool paused)
    {
        if (IsOnline)
        {
            if (paused && gameState != GameState.GameOver) PauseGame();
        }
        else if (gameState == GameState.Playing && paused)
        {
            PauseGame();
        }
        else if (gameState == GameState.Paused)
        {
            ContinueGame(afterPausing: true);
        }
    }

    public void PrepareNewGame()
    {
        ResetGame();
        SpawnTiles();
    }

    public void SpawnTiles()
    {
        for (var i = 0; i < NotesAtStart; i++) GenerateNextTile2();
    }

    public virtual void ResetGame()
    {
        var session = GlobalService.Instance;
        _continuing?.Kill();
        foreach (var icon in starList) icon.Active = false;
        foreach (var icon in crownList) icon.Active = false;
        if (endLessIcon.Alive()) endLessIcon.Active = false;
        if (questFinishIcon.Alive()) questFinishIcon.Active = false;
        numContinue = 0;
        MessageBus.Annouce(new Message(MessageBusType.ActionPhaseBG, 0));
        if (session.IsChallengeMode) infoTile.IfAlive()?.SetScoreInfo();
        else infoTile.IfAlive()?.SetSongInfo(session.CurrentSongPlay?.songName ?? "", BestScore);
        numTileGenerated = 0;
        if (scoreDisplay.Alive())
        {
            scoreDisplay.Node.Active = true;
            scoreDisplay.RenderNumber(0);
        }

        isListenThisSong = false;
        Counter.Clear();
        Board.ResetForNewGame();
        if (tilesContainer.Alive()) tilesContainer.Active = session.PlayMode == GAME_PLAY_MODE.NORMAL || session.IsChallengeMode;
        Garbage.Collect();
    }

    /// <summary>Begins the game, or resumes it after a continue.</summary>
    public virtual void OnStartGame(bool isOnline)
    {
        _continuing?.Kill();
        if (isListenThisSong)
        {
            if (scoreDisplay.Alive()) scoreDisplay.Node.Active = false;
            SetAutoPlayUI();
        }

        CurrentState = isListenThisSong ? GameState.AutoPlay : GameState.Playing;
        if (tilesContainer.Alive()) tilesContainer.Active = false;
        ReportStart(isOnline);
        AnalyticsHelper.AddFirebaseSegmentTimeStart();
    }

    public void StartGame() => CurrentState = GameState.Playing;
    public void PauseGame() => CurrentState = GameState.Paused;
    public void TutorialGame() => CurrentState = GameState.Tutorial;

    /// <summary>The game is lost, but the player still sees why.</summary>
    public void ChangeStatusToGameOver()
    {
        Board.canTouch = false;
        CurrentState = GameState.GameOver;
    }

    public void ProcessGameOverEvent()
    {
        OnGameOver?.Invoke();
        CurrentState = GameState.GameOver;
    }

    public void SetAutoPlayUI() => MessageBus.Annouce(new Message(MessageBusType.ActionPhaseBG, 5));

    protected virtual void ReportStart(bool isOnline)
    {
        var session = GlobalService.Instance;
        if (session.IsInTutorialForNewUser) AnalyticsHelper.LogNormalAnalytic("FN Song Start Tutorial", "From", "Origin");
        else if (isOnline) AnalyticsHelper.LogNormalAnalytic("FN Song Start All", "From", "Online");
        else if (session.isInChartList) AnalyticsHelper.LogNormalAnalytic("FN Song Start All", "From", "ChartList");
        else if (session.PlayMode != GAME_PLAY_MODE.TRIALTHEMES) AnalyticsHelper.LogNormalAnalytic("FN Song Start All", "From", "Single");
    }
}
