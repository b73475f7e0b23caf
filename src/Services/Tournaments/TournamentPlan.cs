using System.Globalization;

namespace Starlume.Services;

/// <summary>"content/Server/tournaments.json": when tournaments run and what they give.</summary>
/// <param name="Start">The start of tournament 1.</param>
/// <param name="EveryDays">The days from one start to the next.</param>
/// <param name="Days">The length of a tournament; the rest of the time is a break.</param>
/// <param name="Names">They take turns. "_" stands for a blank.</param>
/// <param name="Ranks">What the first places give, by their last rank.</param>
/// <param name="Milestones">What crowns give, by their number.</param>
internal sealed record TournamentPlan(
    DateTimeOffset Start, int EveryDays, int Days, string[] Names, TournamentTier[] Ranks, TournamentMilestone[] Milestones)
{
    private const string Prefix = "cup|";

    /// <summary>The last tournament that has begun; 0 before the first.</summary>
    public int NumberAt(DateTimeOffset time) => Math.Max(0, (int)Math.Floor((time - Start).TotalDays / EveryDays) + 1);

    public DateTimeOffset StartOf(int number) => Start.AddDays((number - 1.0) * EveryDays);
    public DateTimeOffset EndOf(int number) => StartOf(number).AddDays(Days);
    public string NameOf(int number) => Names[(number - 1) % Names.Length];

    public static string IdOf(int number) => Prefix + number.ToString(CultureInfo.InvariantCulture);

    /// <summary>0 for an id that no tournament has.</summary>
    public static int NumberOf(string id) => id.StartsWith(Prefix, StringComparison.Ordinal)
        && int.TryParse(id.AsSpan(Prefix.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number) && IdOf(number) == id
            ? number : 0;

    /// <summary>Empty for a place without a reward.</summary>
    public TournamentPrize[] RewardFor(int rank) => Ranks.FirstOrDefault(tier => rank <= tier.To)?.Reward ?? [];
}

/// <param name="To">The tier's last rank.</param>
internal sealed record TournamentTier(int To, TournamentPrize[] Reward);

/// <summary>Named as on the wire.</summary>
/// <param name="totalStar">The crowns that it takes.</param>
internal sealed record TournamentMilestone(int milestone, int totalStar, TournamentPrize[] reward);

/// <summary>Named as on the wire.</summary>
/// <param name="type">The number of the game's kind of reward.</param>
internal sealed record TournamentPrize(int type, int quantity);
