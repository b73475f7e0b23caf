using Starlume.Engine;

namespace Starlume;

/// <summary>What a mission, a tournament or the word hunt gives. The numbers are stored.</summary>
public enum QuestRewardType
{
    INVALID = 0,
    SONG_SHARD = 1,
    MULTIPLIER = 2,
    CHECKPOINT = 3,
    SHIELD = 4,
    INF_MULTIPLIER = 5,
    INF_CHECKPOINT = 6,
    INF_SHIELD = 7,
    VIP = 8,
    SONGS = 9,
}

/// <summary>One reward and how much of it.</summary>
public sealed class QuestReward
{
    private const int SecondsPerMinute = 60;
    private const int HoursPerDay = 24;

    // By the number of the type, from 1
    private static readonly (string Emblem, string Name, string Description)[] Looks =
    [
        ("shard", "booster.shards", "booster.shards.text"),
        ("bolt", "booster.multiplier", "1146"),
        ("flag", "booster.checkpoint", "1140"),
        ("shield", "booster.shield", "1144"),
        ("bolt", "booster.multiplier", "1146"),
        ("flag", "booster.checkpoint", "1140"),
        ("shield", "booster.shield", "1144"),
        ("crown", "booster.vip", "booster.vip.text"),
        ("song", "reward.songs", "reward.yours"),
    ];

    public QuestRewardType type;

    /// <summary>Pieces; minutes for boosters without limit, days for membership.</summary>
    public int quantity;

    /// <summary>In the player's language, by the number of the type minus 1.</summary>
    public static string[] RewardNames => [.. Looks.Select((_, index) => Of((QuestRewardType)(index + 1), 1).Name)];

    /// <summary>The paths of the icons, by the number of the type minus 1.</summary>
    public static IEnumerable<string> Emblems => Looks.Select(look => "emblems/" + look.Emblem);

    public bool IsUnlimited => type is QuestRewardType.INF_MULTIPLIER or QuestRewardType.INF_CHECKPOINT or QuestRewardType.INF_SHIELD;

    /// <summary>It is a real reward, of a feature that is switched on, and the player has a use for it.</summary>
    public bool IsAvailable => quantity > 0 && type switch
    {
        QuestRewardType.SONG_SHARD => SongShards.Locked.Count > 0,
        QuestRewardType.MULTIPLIER or QuestRewardType.INF_MULTIPLIER => MultiplierSystem.Instance.IsUsingMultiplier,
        _ => type != QuestRewardType.INVALID && Enum.IsDefined(type),
    };

    public Sprite Icon => IsPaidInCoins ? BuiltIn.Need<Sprite>("emblems/coin") : ImageFactory.rewardSprites[(int)type - 1];

    public string Name => Localization.Get(IsPaidInCoins ? "ui.coins" : Looks[(int)type - 1].Name) is var name && IsUnlimited
        ? Localization.Get("booster.unlimited", name)
        : name;

    /// <summary>The quantity with its unit, as a text key and its argument.</summary>
    public (string Key, int Value) Amount =>
        IsUnlimited ? ("reward.minutes", quantity)
        : type == QuestRewardType.VIP ? ("quest.hours", quantity * HoursPerDay)
        : ("quest.times", IsPaidInCoins ? quantity * RewardSongs.CoinsPerMissingSong : quantity);

    /// <summary>No song is left to give.</summary>
    private bool IsPaidInCoins => type == QuestRewardType.SONGS && !RewardSongs.AreLeft;

    public static QuestReward Of(QuestRewardType type, int quantity) => new() { type = type, quantity = quantity };

    public string GetDescription() => Localization.Get(IsPaidInCoins ? "reward.coins_instead" : Looks[(int)type - 1].Description);

    /// <summary>Gives it to the player. The source is for the analytics.</summary>
    public void Reward(string source)
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        var boosters = profile.Inventory;
        switch (type)
        {
            // Dealt before the last shard song was won.
            case QuestRewardType.SONG_SHARD when !IsAvailable && SongShards.Needed > 0:
                PlayerDataService.Instance.AddCoin(quantity * RewardSongs.CoinsPerMissingSong / SongShards.Needed);
                break;
            case QuestRewardType.SONG_SHARD:
                profile.SyncLocalData.CurrentSongShard += quantity;
                AnalyticsHelper.LogSongShardReceived(quantity, source);
                break;
            case QuestRewardType.MULTIPLIER:
                boosters.boostMultiplier += quantity;
                break;
            case QuestRewardType.CHECKPOINT:
                boosters.boostCheckpoint += quantity;
                break;
            case QuestRewardType.SHIELD:
                boosters.boostShield += quantity;
                break;
            case QuestRewardType.INF_MULTIPLIER:
                boosters.infMultiplier += quantity * SecondsPerMinute;
                break;
            case QuestRewardType.INF_CHECKPOINT:
                boosters.infCheckpoint += quantity * SecondsPerMinute;
                break;
            case QuestRewardType.INF_SHIELD:
                boosters.infShield += quantity * SecondsPerMinute;
                break;
            case QuestRewardType.VIP:
                profile.ActiveVipPassByDay(quantity * HoursPerDay);
                AnalyticsHelper.LogNormalAnalytic("VIP_activate", "reward", source == "word_hunt" ? source : "mission");
                break;
            case QuestRewardType.SONGS:
                RewardSongs.Win(quantity, source == "word_hunt" ? REWARD_FOR.WORD_HUNT : REWARD_FOR.MISSION, source);
                break;
            default:
                LogV2.LogWarning($"Nothing gives the reward {type}.");
                return;
        }
        profile.NeedSave();
    }
}
