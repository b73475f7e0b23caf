/*
 * Answers quest lookups by id and by day group through indices that OnDataLoaded rebuilds at the
 * end of each load.
 */
namespace Starlume;

/// <summary>The table of daily quests.</summary>
public class ConfigDailyQuest : GConfigDataTable<ConfigDailyQuestItem>
{
    public ConfigDailyQuest()
        : base(nameof(ConfigDailyQuest))
    {
    }

    public ConfigDailyQuestItem? GetQuestItemById(int id) => FindRecordByIndex(nameof(ConfigDailyQuestItem.id), id);

    /// <summary>The quests of a day group, those for the lowest level first.</summary>
    public List<ConfigDailyQuestItem> GetQuestsByDay(string dayGroup)
    {
        // A group the index does not know becomes an empty list, but before any row is loaded
        // there is no index and the lookup throws.
        var quests = FindRecordsByIndex(nameof(ConfigDailyQuestItem.dayGroup), dayGroup) ?? [];
        // Sort is not stable, so quests with equal levelUnlock may come out in either order.
        quests.Sort(CompareQuestInLevel);
        return quests;
    }

    public static int CompareQuestInLevel(ConfigDailyQuestItem a, ConfigDailyQuestItem b) => a.levelUnlock.CompareTo(b.levelUnlock);

    protected override void OnDataLoaded()
    {
        // The key types must match those of the lookups above, or the search throws.
        RebuildIndexField<int>(nameof(ConfigDailyQuestItem.id));
        RebuildIndexField<string>(nameof(ConfigDailyQuestItem.dayGroup));
    }
}
