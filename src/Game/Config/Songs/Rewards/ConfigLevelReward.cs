namespace Starlume;

/// <summary>What a player may claim on reaching a level.</summary>
public class ConfigLevelRewardModel
{
    [Column(0)] public int level;
    [Column(1)] public int diamond;
    [Column(2)] public int coin;
    [Column(3)] public int song;
    [Column(4, WhenEmpty = 0)] public int continue_item;
}

/// <summary>The table of level rewards, in rising order of their levels.</summary>
public class ConfigLevelReward : GConfigDataTable<ConfigLevelRewardModel>
{
    /// <summary>States of a row as <see cref="PlayerDataService.GetStateLevelReward"/> tells them.</summary>
    public const int Reached = 1;
    public const int Claimed = 2;

    private List<int>? data;

    public ConfigLevelReward()
        : base(nameof(ConfigLevelReward))
    {
    }

    public int indexRewardNeedChache { get; set; } = -1;

    public ConfigLevelRewardModel? GetLevelRewardByLevel(int level) => FindRecordByIndex(nameof(ConfigLevelRewardModel.level), level);

    public List<int> GetDataLevel() => data ??= [.. records.Select(row => row.level)];

    public bool GetABTestActiveLevelReward() => true;

    /// <summary>Rewards up to that level.</summary>
    public int GetTotalRByLevel(int level) => UpTo(level).Count();

    /// <summary>Rewards up to that level that wait to be claimed.</summary>
    public int GetTotalRewardUnlocked(int level) => UpTo(level).Count(row => StateOf(row) == Reached);

    /// <summary>The row that the list of rewards shows first, so that only a few claimed ones stand before the next.</summary>
    public int GetIndexBycacheLevelItemRewardShow(int level)
    {
        var shown = ConfigManager.Instance.configsFrb.cacheLevelItemRewardShow;
        if (shown == 0)
            return int.MaxValue;
        for (var i = GetTotalRByLevel(level) - 1; i >= 0; i--)
        {
            if (StateOf(records[i]) == Claimed && --shown == 0)
                return i;
        }
        return 0;
    }

    /// <summary>
    /// Rows of the level <paramref name="target"/> that stand before the level <paramref name="other"/>, or 0 when that is not below
    /// it.
    /// </summary>
    public int GetDistanBetweenLevel(int target, int other)
    {
        if (other >= target)
            return 0;
        var last = records.FindIndex(row => row.level == other);
        return records.Take(last < 0 ? count : last + 1).Count(row => row.level == target);
    }

    protected override void OnDataLoaded()
    {
        RebuildIndexField<int>(nameof(ConfigLevelRewardModel.level));
        RebuildIndexField<int>(nameof(ConfigLevelRewardModel.diamond));
    }

    private static int StateOf(ConfigLevelRewardModel row) => PlayerDataService.Instance.GetStateLevelReward(row.level);

    private IEnumerable<ConfigLevelRewardModel> UpTo(int level) => records.TakeWhile(row => row.level <= level);
}
