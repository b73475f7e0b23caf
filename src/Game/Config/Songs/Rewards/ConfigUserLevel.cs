namespace Starlume;

/// <summary>One player level: what it takes to leave it, and what reaching it gives.</summary>
public class ConfigUserLevelItem
{
    [Column(0)] public int level;

    /// <summary>Experience of all levels up to this one.</summary>
    [Column(1)] public int expTotal;
    [Column(2)] public int expNextToLevelUp;
    [Column(3)] public int rewardCoin;
    [Column(4)] public int rewardRuby;
    [Column(5)] public string rewardSong = "";
    public int maxTurn = 15;
}

/// <summary>The table of player levels.</summary>
public class ConfigUserLevel : GConfigDataTable<ConfigUserLevelItem>
{
    public ConfigUserLevel()
        : base(nameof(ConfigUserLevel))
    {
    }

    public ConfigUserLevelItem? GetConfigUserByLevel(int level) => FindRecordByIndex(nameof(ConfigUserLevelItem.level), level);

    public int GetMaxLevelInConfig() => isEmpty ? 0 : records.Max(row => row.level);

    protected override void OnDataLoaded() => RebuildIndexField<int>(nameof(ConfigUserLevelItem.level));
}
