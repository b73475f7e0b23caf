using System.Globalization;

namespace Starlume.Services;

/// <summary>"content/Server/seasons.json": when seasons run and what they give.</summary>
/// <param name="Start">The start of season 1.</param>
/// <param name="Days">The length of every season.</param>
/// <param name="AvatarSets">Seasons take turns with this many sets of avatars; "{0}" in an avatar's id is the number of the set.</param>
/// <param name="Rewards">The tiers by rising rank; the last one is for everybody else.</param>
internal sealed record SeasonPlan(DateTimeOffset Start, int Days, int AvatarSets, SeasonTier[] Rewards)
{
    private const int MostAvatarIdLength = 64;

    public int NumberAt(DateTimeOffset time) => Math.Max(1, (int)Math.Floor((time - Start).TotalDays / Days) + 1);

    public DateTimeOffset StartOf(int season) => Start.AddDays((season - 1.0) * Days);

    public IEnumerable<SeasonTier> RewardsOf(int season) => Rewards.Select(tier => With(tier, (season - 1) % AvatarSets + 1));

    public SeasonTier RewardFor(int season, int rank) =>
        RewardsOf(season).FirstOrDefault(tier => rank <= tier.rank) ?? RewardsOf(season).Last();

    public IEnumerable<string> AllAvatars() =>
        Enumerable.Range(1, AvatarSets).SelectMany(RewardsOf).SelectMany(tier => tier.avatar).Distinct();

    /// <summary>The medal that belongs to a frame, or empty.</summary>
    public string MedalOf(string frame) =>
        Rewards.Select(tier => tier.rank_frame.Split(',')).FirstOrDefault(parts => parts[0] == frame)?.ElementAtOrDefault(1) ?? "";

    /// <summary>Other games make an address of it.</summary>
    public static string PictureId(string id) =>
        id.Length <= MostAvatarIdLength && id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-') ? id : "";

    private static SeasonTier With(SeasonTier tier, int set) =>
        tier with { avatar = [.. tier.avatar.Select(id => string.Format(CultureInfo.InvariantCulture, id, set))] };
}

/// <summary>What a tier wins; the members are named as on the wire.</summary>
/// <param name="rank">The tier's last rank.</param>
/// <param name="rank_frame">The ids of the frame and of the medal, joined by a comma.</param>
internal sealed record SeasonTier(int rank, string rank_frame, string[] avatar, int diamond, int coin, int vip_pass_day = 0)
{
    // The game's list of rewards has no row for songs.
    public int[] songs { get; } = [];
}
