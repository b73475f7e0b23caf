using Starlume;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Zelltone.Rovevazaz.Online;

/// <summary>
/// What the two battle screens of the older engine share. They show the room as the server tells it, but report no score to it.
/// </summary>
public abstract class OlderBattleScreen : OlderGameScreen
{
    /// <summary>Who is ready.</summary>
    public WaittingPanelControll waitForPlayer = null!;
    public CountDownController countdown = null!;
    public PlayerInGameController inGamePlayerControll = null!;

    /// <summary>The room is over: a loss opens no result.</summary>
    public bool onFinishRom { get; set; }

    /// <summary>The program was minimised during this battle.</summary>
    public bool isAppHasPause { get; private set; }

    /// <summary>The game runs, or would if the program were not minimised.</summary>
    private bool _isPlaying;

    /// <summary>The panel has its own ways out.</summary>
    protected abstract bool IsResultOpen { get; }

    public override void OnEnable()
    {
        isAppHasPause = false;
        base.OnEnable();
        this.Listen(MessageBusType.OnMeDieOnline, OnMeDie);
        this.Listen(MessageBusType.Evt_Online_Disconnect, OnServerDisconnect);
        AnalyticsHelper.LogNormalAnalytic("Battle Mode click");
    }

    /// <summary>The others play on, so a game that was minimised only waits for a tap.</summary>
    public override void OnAppPause(bool paused)
    {
        isAppHasPause |= paused;
        if (!paused && _isPlaying && gamelogic.gameState == GameState.Paused) ContinueGame(afterPause: true);
    }

    /// <summary>Leaves the server too; nothing of the room reaches the screen any more.</summary>
    public void LeaveRoom()
    {
        waitForPlayer.Close();
        Enabled = false;
    }

    public override void OnHomeButtonClicked()
    {
        LeaveRoom();
        base.OnHomeButtonClicked();
    }

    public void RefreshListPlayer() => waitForPlayer.RefreshSyncUI();

    public override void OnSongParsed(bool isSucceed)
    {
        if (!isSucceed)
        {
            ChangeState(UIState.ParseError);
            return;
        }

        levelLoader.Hide();
        RefreshListPlayer();
    }

    /// <summary>Everybody is ready: lays the board out and counts down, once.</summary>
    public virtual void BeginBattle()
    {
        waitForPlayer.Node.Active = false;
        var isFirst = PrepareGame();
        if (isFirst) StartNewGame();
        inGamePlayerControll.Node.Active = true;
        inGamePlayerControll.Setup();
        inGamePlayerControll.Refresh();
        if (isFirst) countdown.StartCountDown(CountDownCompleted, showSongNameAndAuthor: true);
    }

    public virtual void CountDownCompleted()
    {
        countdown.Node.Active = false;
        _isPlaying = true;
        Board.gameplay.OnStartGame(isOnline: true);
    }

    public override void OnGameOver()
    {
        if (MayContinue) SceneManager.Instance.OpenPopup(Scenes.ContinuePopupABApr1, this);
        else Board.gameStarted = false;
    }

    public override void ContinueGame(bool afterPause) => gamelogic.ContinueGame(afterPause);

    public override void EndGame() { }

    protected virtual void StartNewGame() => AnalyticsHelper.LogNormalAnalytic("Battle Mode play");

    protected virtual void OnMeDie()
    {
        _isPlaying = false;
        AnalyticsHelper.LogNormalAnalytic("FN Song End All", "From", "Online");
        AnalyticsHelper.AddFirebaseSegmentTimeEnd();
    }

    protected virtual void OnServerDisconnect() => EndFromOutside("188");

    /// <summary>Stops the game, says why, and leads home.</summary>
    protected void EndFromOutside(string key)
    {
        StopGame();
        if (!IsResultOpen) BattleNotice.Show(key, OnHomeButtonClicked);
    }

    protected void StopGame()
    {
        _isPlaying = false;
        countdown.Cancel();
        Board.ForceStopSound();
        gamelogic.PauseGame();
    }
}
