using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the <see cref="NextGoal"/> on the sheet of buttons or beside the revive tiles.</summary>
public sealed class NextRankHint : Component
{
    public UiText textMilestone = null!;
    public UiNumber textNextScore = null!;
    public Node highscoreIcon = null!;

    /// <summary>The disc that carries a place.</summary>
    public UiImage nextRankImage = null!;
    public UiNumber textRank = null!;

    /// <summary>The disc's colours in a tournament: the places 1, 2 and 3, up to 10, and all others.</summary>
    public Color[] tournamentBadges = [];
    public Color leaderboardRankIcon;

    /// <summary>It stands in the half of the screen that the perfect line leaves free.</summary>
    public bool followsLine;

    public void Show(ConfigSongDataItem? song)
    {
        var isOn = ABTestManager.Instance.ABTestNextEvolution.isUsingReviveScreen;
        var goal = isOn && song != null ? NextGoal.Find(song.GetCorrectSongId(), Counter.score) : null;
        Node.Active = goal != null;
        if (goal == null) return;
        highscoreIcon.Active = goal.Kind == GoalKind.Highscore;
        nextRankImage.Node.Active = !highscoreIcon.Active;
        nextRankImage.Color = goal.Kind == GoalKind.Tournament ? tournamentBadges[RankBadge.GroupOf(goal.Place)] : leaderboardRankIcon;
        textRank.Value = goal.Place;
        textMilestone.SetKey(highscoreIcon.Active ? "To Next Highscore" : "To next rank");
        textNextScore.Value = goal.Number;
        if (!followsLine) return;
        var core = GamePlayCore.Instance;
        var isLineLow = core.cam.WorldToScreen(core.perfectLine.WorldPosition).Y < (int)Screen.Height / 2;
        Node.Rect!.AnchoredPosition = new Vector2(0, Math.Abs(Node.Rect.AnchoredPosition.Y) * (isLineLow ? 1 : -1));
    }
}
