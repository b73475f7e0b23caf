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

    public QuestRewardType type;

    /// <summary>Pieces; minutes for boosters without limit, days for membership.</summary>
    public int quantity;

    /// <summary>Gives it to the player. The source is for the analytics.</summary>
    public void Reward(string source)
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        var boosters = profile.Inventory;
        switch (type)
        {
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
