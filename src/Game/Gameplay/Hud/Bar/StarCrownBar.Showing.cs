using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>How the bar is laid out over the lanes, and when it is seen.</summary>
public sealed partial class StarCrownBar
{
    /// <summary>Above the popup that a lost game opens.</summary>
    private const int DepthOfLoss = Overlays.AboveFirstShade;

    private int depth;

    private void Init()
    {
        bDisableEndlessMode = !PlayerDataService.Instance.isTutorialDone || PlaylistManager.IsPlayingPlaylistMode
            || AnalyticsHelper.GetAccumulatedCount("song_unlock", 1) < SongsBeforeEndless;
        LayOut(bDisableEndlessMode ? Stars : StarPoints.Length);
        if (game.Node.GetInChildren<StarCrown3DController>() is { } flight)
            flight.listTargetSprite = Array.ConvertAll(StarPoints, point => point.Node);
        HideGlows();
        checkpointGO.Active = false;
    }

    /// <summary>
    /// A game from a checkpoint is played for crowns, also by players to whom the endless mode is not offered yet: for those of one
    /// loop.
    /// </summary>
    private void ShowCrowns(int star, int score)
    {
        if (percentSegments.Count == StarPoints.Length) return;
        LayOut(Array.Find(Checkpoints.EndsOfLoops, end => end > star) is > 0 and var end ? end : StarPoints.Length);
        CheckAndInitCheckpoints(star, playReach: false);
    }

    /// <param name="count">Points on the empty bar.</param>
    private void LayOut(int count)
    {
        var unit = Screen.Height / (2 * game.cam.OrthographicSize);
        var lanes = game.right.WorldPosition.X - game.left.WorldPosition.X;
        var width = (lanes - (count > Stars ? MarginWithCrowns : MarginWithStars)) * unit;
        BackgroundProgress.Rect.Width = FillProgress.Rect.Width = width;
        percentSegments.Clear();
        for (var i = 0; i < StarPoints.Length; i++)
        {
            var point = StarPoints[i];
            point.Node.Active = i < count;
            point.Sprite = i < Stars ? NormalStar : NormalCrown;
            if (i >= count) continue;
            percentSegments.Add((i + 1f) / count);
            point.Rect.AnchoredPosition = new Vector2(width * (percentSegments[i] - 0.5f), 0);
        }

        SetFill(0);
    }

    private void Show() => view.Node.Active = true;

    private void ShowForLoop(int loop) => Show();

    private void Hide() => view.Node.Active = false;

    /// <summary>What was still to be won is marked over the offer to go on.</summary>
    private void ShowLoss()
    {
        if (GlobalService.Instance.PlayMode == GAME_PLAY_MODE.TRIALTHEMES)
        {
            Hide();
            return;
        }

        (depth, view.Depth) = (view.Depth, DepthOfLoss);
        for (var i = currentStar; i < percentSegments.Count; i++)
        {
            RemainEffects[i].Position = StarPoints[i].Node.Position;
            RemainEffects[i].Active = true;
        }
    }

    private void HideLoss()
    {
        if (view.Depth == DepthOfLoss) view.Depth = depth;
        HideGlows();
    }

    private void HideGlows()
    {
        foreach (var glow in RemainEffects) glow.Active = false;
    }
}
