using System.Collections;
using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz.Online;

/// <summary>The battle screen of the oldest engine. It has no backdrop, and <see cref="OldestRoom"/> steers it.</summary>
public sealed class OnlMainGameController : OlderBattleScreen
{
    public ResultOnlineController result = null!;

    // For the winner
    public Node winnerPanel = null!;
    public Particles effectwin = null!;

    protected override bool IsResultOpen => result.Node.ActiveInHierarchy;

    public override void OnEnable()
    {
        result.Node.Active = false;
        base.OnEnable();
    }

    public override void CountDownCompleted()
    {
        base.CountDownCompleted();
        AnalyticsHelper.LogTimeReadySongToBattleReady();
    }

    /// <summary>Celebrates the player who is left, and ends the game.</summary>
    public IEnumerator IEFinishGame()
    {
        const float seconds = 3;
        winnerPanel.Active = true;
        effectwin.Play();
        AudioEffectManager.Instance.PlayOnlineWin();
        yield return Wait.Seconds(seconds);
        winnerPanel.Active = false;
        StopGame();
        result.OnFinish();
    }

    protected override void StartNewGame()
    {
        NYXAAnalytics.SetBattleModePlay();
        base.StartNewGame();
    }

    protected override void OnMeDie()
    {
        if (!onFinishRom) result.Setup();
        base.OnMeDie();
    }
}
