using Starlume.Engine;

namespace Starlume;

/// <summary>A row of a player board as it is shown.</summary>
/// <param name="Rank">-1 while it is not known.</param>
/// <param name="RankPercentage">The place as a fraction of the board.</param>
public readonly record struct LeaderboardItemViewModel(
    int Rank, float RankPercentage, string Username, string AvatarId, string CountryCode, int Level,
    int Star, int Crown, int Score, int UniqueSongPlayed, bool IsSelf, LeaderboardSortCriteria LeaderboardSortCriteria)
{
    /// <summary>Replaces the shipped avatar.</summary>
    public string? PictureUrl { get; init; }
}

/// <summary>A row of a player board ("Ranking/BoardRow"): the shipped avatar and the one total that the board is sorted by.</summary>
public sealed class LeaderboardItem : RankRow
{
    private const int HighestNumber = 999;
    private const float ShareSize = 20;
    private const float NumberSize = 24;

    public UiText level = null!;
    public UiText metric = null!;
    public UiImage metricIcon = null!;

    public void SetLeaderboardItemViewModel(LeaderboardItemViewModel row)
    {
        var picture = PictureView.On(avatar);
        picture.defaultSprite = ResourcesManager.Instance.GetAvatar(row.AvatarId);
        picture.Show(row.PictureUrl);
        ShowFlag(ResourcesManager.Instance.GetCountryFlag(row.CountryCode));
        lblUserName!.Text = row.Username;
        level.SetKey("ui.level_number", row.Level);
        metric.Text = $"{Total(row)}";
        SortCriterion.Of(row.LeaderboardSortCriteria).ShowOn(metricIcon);
        var share = row.Rank switch
        {
            < 1 => SocialSdk.HasOthers ? "Top\n99%" : "–",
            > HighestNumber => $"Top\n{MathF.Round(row.RankPercentage * 100, MidpointRounding.AwayFromZero)}%",
            _ => null,
        };
        ShowRank(row.Rank, share);
        lbIndex.Size = share == null ? NumberSize : ShareSize;
        vsMe.Set(row.IsSelf ? 1 : 0, animated: false);
    }

    private static int Total(LeaderboardItemViewModel row) => row.LeaderboardSortCriteria switch
    {
        LeaderboardSortCriteria.CrownCount => row.Crown,
        LeaderboardSortCriteria.HighestScore => row.Score,
        LeaderboardSortCriteria.UniqueSongCount => row.UniqueSongPlayed,
        _ => row.Star,
    };
}
