using Starlume.Engine;

namespace Starlume;

/// <summary>Shows, after a loss, how little was missing to the player's best score.</summary>
public sealed class NextRankHint : Component
{
    public UiNumber textNextScore = null!;

    /// <param name="best">The player's best score of the song.</param>
    public void Show(int best)
    {
        textNextScore.Value = best - Counter.score;
        Node.Active = ABTestManager.Instance.ABTestNextEvolution.isUsingReviveScreen && best > Counter.score;
    }
}
