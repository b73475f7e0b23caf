/*
 * Turns the running season's reward tiers into localized texts, one entry in promotions for each
 * tier after the first three. EnterSeason sets seasonRewards and SeasonDuration first, then has
 * the list built if it is empty; a change of language rebuilds it. Describe words a single reward.
 */
using System.Text;
using Starlume.Engine;

namespace Starlume;

// What the tiers of a season win, in words.
public sealed partial class APIRankingController
{
    public const string formatDash = "- {0}\n";

    private const int FirstTier = 3;
    private const int TopRanks = 10;
    private const int DaysPerWeek = 7;

    /// <summary>One text for each tier from the fourth on. Built once in a run.</summary>
    public List<PromotionText> promotions = [];

    public void SetupPromotion()
    {
        // With three tiers or fewer, the texts already in the list stay.
        if (seasonRewards.Count <= FirstTier) return;
        promotions.Clear();
        for (var tier = FirstTier; tier < seasonRewards.Count; tier++)
        {
            var (reward, previous) = (seasonRewards[tier], seasonRewards[tier - 1].rank);
            var isLast = tier == seasonRewards.Count - 1;
            // A tier's rank is its last place. After a tier ending at 3, one ending at 10 gets 1
            // to 10 plus the line for the top 3; the next starts at 11.
            var first = !isLast && reward.rank <= TopRanks ? 1 : previous + 1;
            promotions.Add(new()
            {
                rank = first,
                rewardIdx = promotions.Count,
                title = isLast ? Localization.Get("918", previous) : Localization.Get("913", first, reward.rank),
                // The tiers above have better prizes, and no text of their own.
                content =
                    Describe(reward) + (first < previous ? string.Format(null, formatDash, Localization.Get("season.top", previous)) : ""),
            });
        }
    }

    public string Describe(SeasonReward reward, bool withCoins = false)
    {
        var text = new StringBuilder();
        // Whole weeks, rounded down: 30 days give 4.
        if (!string.IsNullOrEmpty(reward.rank_frame)) AddLine("914", SeasonDuration / DaysPerWeek);
        foreach (var kind in (reward.avatar ?? []).GroupBy(BattleAvatars.KindOf)) AddLine("915", kind.Key, kind.Count());
        if (reward.vip_pass_day > 0) AddLine("916", reward.vip_pass_day);
        // EnterSeason zeroes diamonds and coins, so promotions built from its tiers lack this
        // line.
        if (reward.diamond > 0) AddLine("917", reward.diamond);
        if (withCoins && reward.coin > 0) AddLine("925", reward.coin);
        return text.ToString();

        void AddLine(string key, params object[] values) => text.AppendFormat(formatDash, Localization.Get(key, values));
    }
}
