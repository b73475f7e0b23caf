using Starlume.Engine;

namespace Starlume;

/// <summary>What a player board is sorted by. The numbers are stored.</summary>
public enum LeaderboardSortCriteria { StarCount = 0, CrownCount = 1, HighestScore = 2, UniqueSongCount = 3 }

/// <summary>The board behind a criterion, and how it is shown.</summary>
public sealed record SortCriterion(string Metric, string Label, string Icon, Color Color)
{
    public static SortCriterion Of(LeaderboardSortCriteria criteria) => criteria switch
    {
        LeaderboardSortCriteria.CrownCount => new(LeaderboardServices.MetricCrown, "Sort by Crowns", "crown", Look.Lilac),
        LeaderboardSortCriteria.HighestScore => new(LeaderboardServices.MetricScore, "Sort by Total Score", "trophy", Look.Orange),
        LeaderboardSortCriteria.UniqueSongCount => new(LeaderboardServices.MetricUniqueSong, "Sort by Song Played", "music", Look.Aqua),
        _ => new(LeaderboardServices.MetricStar, "Sort by Stars", "star", Look.Gold),
    };

    public void ShowOn(UiImage image)
    {
        image.Icon = Icon;
        image.Color = Color;
    }
}

/// <summary>Keeps the chosen criterion from one launch to the next.</summary>
public sealed class LeaderboardSortSelectionManager : MonoSingleton<LeaderboardSortSelectionManager>
{
    public const string KeyCurrentSortCriteria = "KeyCurrentLeaderboardSortSelection";

    /// <summary>Also raised when the current criterion is chosen again.</summary>
    public Signal<LeaderboardSortCriteria> OnSortCriteriaChanged { get; } = new();

    public LeaderboardSortCriteria CurrentSortCriteria
    {
        get => (LeaderboardSortCriteria)Prefs.GetInt(KeyCurrentSortCriteria) is var stored && Enum.IsDefined(stored) ? stored : default;
        set
        {
            Prefs.SetInt(KeyCurrentSortCriteria, (int)value);
            Prefs.Save();
            OnSortCriteriaChanged.Raise(value);
        }
    }
}

/// <summary>The button that opens the sort popup; it shows the current criterion.</summary>
public sealed class LeaderboardSortSelectionButton : Component
{
    public UiImage icon = null!;

    public override void OnEnable()
    {
        Listen(LeaderboardSortSelectionManager.Instance.OnSortCriteriaChanged, RenderUI);
        RenderUI(LeaderboardSortSelectionManager.Instance.CurrentSortCriteria);
    }

    public void RenderUI(LeaderboardSortCriteria criteria) => SortCriterion.Of(criteria).ShowOn(icon);
}
