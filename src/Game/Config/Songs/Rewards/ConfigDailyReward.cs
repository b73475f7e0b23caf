/*
 * Holds the reward calendar, one row per day, found through an index on the day that is rebuilt
 * after each load. The row's flags are worked out from its amounts at every read, so they need no
 * upkeep.
 */
namespace Starlume;

/// <summary>One day in the calendar of daily rewards.</summary>
public class ConfigDailyRewardModel
{
    [Column(0)] public int day;
    [Column(1)] public int coin;
    [Column(2)] public int diamond;
    [Column(3)] public int song;
    [Column(4)] public int hightlight;
    /// <summary>
    /// An empty cell reads as 0 here, while in the number columns before it an empty cell fails the
    /// text.
    /// </summary>
    [Column(5, WhenEmpty = 0)] public int continue_item;

    public bool isHighLight => hightlight > 0;

    public bool isSong => song > 0;

    public bool isDiamond => diamond > 0;

    /// <summary>
    /// Excludes isBigCoin: 99 coins are a plain reward, 100 a big one, and 0 neither.
    /// </summary>
    public bool isCoin => coin is > 0 and < 100;

    public bool isBigCoin => coin >= 100;
}

/// <summary>The calendar of daily rewards.</summary>
public class ConfigDailyReward : GConfigDataTable<ConfigDailyRewardModel>
{
    public ConfigDailyReward()
        : base(nameof(ConfigDailyReward))
    {
    }

    public ConfigDailyRewardModel? GetDailyRewardWithDay(int day) => FindRecordByIndex(nameof(ConfigDailyRewardModel.day), day);

    /// <summary>
    /// Hands out the table's own list, so a change by the caller changes the table.
    /// </summary>
    public List<ConfigDailyRewardModel> GetTotalReward() => records;

    protected override void OnDataLoaded() => RebuildIndexField<int>(nameof(ConfigDailyRewardModel.day));
}
