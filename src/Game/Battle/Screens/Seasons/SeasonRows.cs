namespace Starlume;

/// <summary>Puts a season's players and what their places win together.</summary>
public static class SeasonRows
{
    private const int LastPlace = 100;

    private static List<PromotionText> Tiers => APIRankingController.Instance.promotions;

    /// <summary>What a place wins. Places below the board's end win what the last tier does.</summary>
    public static PromotionText GetPromotionData(int rank) => rank < 1 || Tiers.Count == 0 ? RankingBattleModeModel.Unranked
        : rank > LastPlace ? Tiers[^1]
        : Tiers.FindLast(tier => tier.rank <= rank) ?? Tiers[0];

    /// <summary>One row for each player, with the player's tier.</summary>
    public static List<RankingBattleModeModel> WithTiers(IEnumerable<UserRankingModel> players) => [.. players.Select((player, index) =>
    {
        var row = RankingBattleModeModel.Of(player, index + 1);
        row.promotionData = GetPromotionData(row.rank);
        return row;
    })];

    /// <summary>The older form: each tier has a row of its own above its first player, and the last one ends a full board.</summary>
    public static List<RankingBattleModeModel> WithPromotions(IReadOnlyList<UserRankingModel> players)
    {
        var waiting = new Queue<PromotionText>(Tiers);
        var rows = new List<RankingBattleModeModel>();
        AddPromotion();
        for (var place = 1; place <= players.Count; place++)
        {
            if (place != players.Count && waiting.TryPeek(out var next) && next.rank == place) AddPromotion();
            rows.Add(RankingBattleModeModel.Of(players[place - 1], place));
        }

        if (players.Count == LastPlace) AddPromotion();
        return rows;

        void AddPromotion()
        {
            if (waiting.TryDequeue(out var promotion)) rows.Add(RankingBattleModeModel.Of(promotion));
        }
    }
}
