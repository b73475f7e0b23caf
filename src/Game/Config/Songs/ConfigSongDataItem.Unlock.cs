namespace Starlume;

/// <summary>How the song is unlocked and what it costs.</summary>
public partial class ConfigSongDataItem
{
    /// <summary>The unlock type once it was read or set; <see cref="Types_S"/> returns it.</summary>
    public SongTypes? types_S;

    public SongTypes Types_S
    {
        get
        {
            if (types_S is { } known)
                return known;
            if (string.IsNullOrEmpty(types_Str))
                return SongTypes.NONE;
            types_S = Enum.Parse<SongTypes>(types_Str);
            return types_S.Value;
        }
    }

    public bool UnlockWithVideo => Types_S == SongTypes.UNLOCK_BY_VIDEO;

    public string songTypeAnalyticsName => (types_Str ?? "").ToLowerInvariant()
        .Replace("pack_popular_nor", "pack_popular")
        .Replace("pack_video", "unlock_by_video")
        .Replace("pack_diamond", "ruby")
        .Replace("pack_coin", "coin");

    internal bool IsSoldForCoins => Types_S is SongTypes.COIN or SongTypes.PACK_COIN;

    internal bool IsSoldForDiamonds => Types_S is SongTypes.RUBY or SongTypes.PACK_DIAMOND;

    public bool IsSongPack() => Types_S is SongTypes.PACK or SongTypes.PACK_POPULAR or SongTypes.PACK_POPULAR_NOR;

    /// <summary>Makes the song one that a player level unlocks, or a video.</summary>
    public void SetUnlockType(SongTypes type, int level)
    {
        levelUnlock = level;
        types_S = type;
        types_Str = type.ToString();
    }

    /// <summary>Whether the song has an offer of its own, or else that of the weekly ranking.</summary>
    public bool IsSafe()
    {
        ApplyChartSale();
        return offer > 0f;
    }

    /// <summary>Takes over the sale of the weekly ranking, once that has arrived.</summary>
    public void ApplyChartSale()
    {
        if (isCheckInChart || ChartRankingManager.Instance.data == null) return;
        isCheckInChart = true;
        if (offer <= 0f && (IsSoldForCoins || IsSoldForDiamonds) && ConfigManager.Instance.configsFrb.saleSongInChart)
            offer = ChartRankingManager.Instance.SongInTopChart(id);
    }

    /// <summary>The price after the offer, in the currency that the song is sold for; 0 when it is not for sale.</summary>
    public int GetPriceWithOffer()
    {
        var price = IsSoldForDiamonds ? priceRuby : IsSoldForCoins ? priceCoin : 0;
        // An offer above 1 must not pay the player.
        return (int)MathF.Ceiling(Math.Max(0, price - offer * price));
    }
}
