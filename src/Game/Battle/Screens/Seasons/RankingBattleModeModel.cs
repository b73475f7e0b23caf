namespace Starlume;

/// <summary>The kinds of rows of a season's board.</summary>
public enum ERankBMItem { RankItem = 0, Promotion = 1, Loading = 2 }

/// <summary>One row of a season's board.</summary>
public sealed class RankingBattleModeModel
{
    public ERankBMItem typeItem;

    /// <summary>What the player's tier wins; without a tier its rank is -1.</summary>
    public PromotionText promotionData = Unranked;

    /// <summary>0 without a place.</summary>
    public int rank;

    /// <summary>The player's account, or a promotion's title.</summary>
    public string id = "";

    /// <summary>The player's name, or a promotion's text.</summary>
    public string name = "";

    /// <summary>The battle avatar; empty shows the account's picture.</summary>
    public string avatar = "";
    public int level;
    public int battlePoints;
    public string country = "";
    public bool isVip;

    public static PromotionText Unranked { get; } = new() { rank = -1 };

    public static RankingBattleModeModel Of(UserRankingModel player, int rank) => new()
    {
        rank = rank,
        id = player.facebook_id,
        name = player.facebook_name,
        avatar = player.avatarType,
        level = player.level,
        battlePoints = player.battle_points,
        country = player.country,
        isVip = player.is_vip,
    };

    public static RankingBattleModeModel Of(PromotionText promotion) =>
        new() { typeItem = ERankBMItem.Promotion, promotionData = promotion, id = promotion.title, name = promotion.content };
}
