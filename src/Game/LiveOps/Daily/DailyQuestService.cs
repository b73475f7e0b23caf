using static Starlume.DAILYQUEST_PARAM;

namespace Starlume;

/// <summary>
/// The quests of the weekday: counts them, pays them, and keeps them in the profile, where a claim and its reward are one write.
/// </summary>
public sealed class DailyQuestService : Singleton<DailyQuestService>
{

    private const int AllStars = 3;

    private readonly Dictionary<DAILYQUEST_PARAM, int> _reports = [];
    private readonly List<DailyQuest> _completed = [];

    /// <summary>A quest was completed in this game.</summary>
    public bool isNewCompleted { get; private set; }

    public IReadOnlyList<DailyQuest> Quests =>
        Day.quests.FindAll(quest => IsCountable(ConfigManager.Instance.configDailyQuest?.GetQuestItemById(quest.id)));
    public bool IsAnyClaimable => Quests.Any(quest => quest.IsClaimable);
    public bool HasUnseenCompletions => _completed.Count > 0 && !ABTestManager.Instance.IsInKidMode;

    /// <summary>When the next quests come.</summary>
    public DateTime End => DateOnly.FromDayNumber(Day.day + 1).ToDateTime(TimeOnly.MinValue);

    /// <summary>The profile holds the quests of an earlier day, or none.</summary>
    public bool IsNewDayDue => ConfigManager.Instance.configDailyQuest != null && QuestManager.Today > Day.day;

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    private static DailyQuestDay Day => Profile.SyncLocalData.dailyQuests ??= new();

    /// <summary>A game begins: what is reported in it counts anew.</summary>
    public void ResetSession()
    {
        _reports.Clear();
        isNewCompleted = false;
    }

    /// <summary>Starts the quests of a later day, and pays what was completed but not claimed. An earlier date changes nothing.</summary>
    public void CheckNewDay()
    {
        if (!IsNewDayDue) return;
        foreach (var quest in Quests) Claim(quest);
        var rows = RowsOf(TimeManager.Instance.GameTime).Where(IsCountable);
        Profile.SyncLocalData.dailyQuests = new() { day = QuestManager.Today, quests = [.. rows.Select(Begin)] };
        _completed.Clear();
        Save();
    }

    /// <summary>Applies reports to today's quests. An amount that adds up is taken only a limited number of times in one game.</summary>
    public void ReportDailyQuest(List<ReportQuestModel> questReport, bool newSession)
    {
        if (newSession) ResetSession();
        if (ABTestManager.Instance.IsInKidMode || Quests.Count == 0) return;
        var hasChanged = false;
        foreach (var (param, value) in questReport)
        {
            _reports[param] = _reports.GetValueOrDefault(param) + 1;
            var isRepeated = _reports[param] > ConfigManager.Instance.configs.limmitReportQuestInOneSession;
            foreach (var quest in Quests.Where(quest => !quest.IsCompleted && !quest.IsLocked && quest.Row.GetQuestType() == param))
            {
                if ((isRepeated && quest.Row.GetTypeParam() == TYPEPARAM.ADD) || !quest.Apply(value)) continue;
                hasChanged = true;
                if (!quest.IsCompleted) continue;
                isNewCompleted = true;
                _completed.Add(quest);
            }
        }

        if (!hasChanged) return;
        Save();
        MessageBus.Annouce(new Message(MessageBusType.UpdateQuest));
    }

    /// <summary>Reports the game that <see cref="Counter"/> holds.</summary>
    public void ReportGame(ConfigSongDataItem song)
    {
        // What a checkpoint has brought along was counted when it was won.
        var stars = Counter.star > Counter.startStar ? Math.Min(Counter.star, AllStars) : 0;
        List<ReportQuestModel> reports =
        [
            new(PLAY_STAR, Math.Max(0, stars - Counter.startStar)), new(STAR_SONG, stars), new(COMBO, Counter.perfect_streak),
            new(HIT_PERFECT, Counter.pefect), new(SCORE, Counter.score),
        ];
        if (stars > 0) reports.Add(new(PLAY_SONG_DIFFERENT, song.id));
        if (Checkpoints.Reached(Counter.star) > Counter.startStar)
            reports.AddRange(
                [new(FINISH_SONG, 1), new(PLAY_SONG_STAR, 1), new(SONG_RATE, 100 * Counter.pefect / Math.Max(1, Counter.tile_hit))]);
        if (Headset.IsPluggedIn) reports.Add(new(HEADPHONE, 1));
        ReportDailyQuest(reports, newSession: false);
    }

    /// <summary>Returns the quests that were completed since the last call.</summary>
    public List<DailyQuest> TakeCompletions()
    {
        List<DailyQuest> completed = [.. _completed];
        _completed.Clear();
        return completed;
    }

    /// <summary>Pays a completed quest, once. Returns the row of the level that its experience has reached, if any.</summary>
    public ConfigUserLevelItem? Claim(DailyQuest quest)
    {
        if (!quest.IsClaimable || !Quests.Contains(quest)) return null;
        quest.claimed = true;
        var player = PlayerDataService.Instance;
        player.AddRuby(quest.Row.rubyReward, false);
        LogActionService.Instance.logRubyReceive(quest.Row.rubyReward, RubyReceiveType.From_Quest);
        var level = LevelUps.Pay(player.GetPlayerData().AddExpLevel(quest.Row.expReward, needForce: false, addDouble: false));
        player.ForceSave(true);
        GlobalService.Instance.SyncLocalData();
        MessageBus.Annouce(new Message(MessageBusType.OnClaimQuest));
        MessageBus.Annouce(new Message(MessageBusType.UpdateQuest));
        return level;
    }

    /// <summary>The groups "Monday", "Monday2" and so on take turns, a week each.</summary>
    private static List<ConfigDailyQuestItem> RowsOf(DateTime date)
    {
        const int daysPerWeek = 7;
        var table = ConfigManager.Instance.configDailyQuest!;
        var groups = new List<List<ConfigDailyQuestItem>> { table.GetQuestsByDay($"{date.DayOfWeek}") };
        while (table.GetQuestsByDay($"{date.DayOfWeek}{groups.Count + 1}") is { Count: > 0 } group) groups.Add(group);
        return groups[DateOnly.FromDateTime(date).DayNumber / daysPerWeek % groups.Count];
    }

    private static bool IsCountable(ConfigDailyQuestItem? row) => row is { paramValue: > 0 }
        && Enum.IsDefined(typeof(DAILYQUEST_PARAM), row.paramEffect) && (row.GetQuestType() != BATTLE_WIN || MissionKind.HasBattles);

    private static DailyQuest Begin(ConfigDailyQuestItem row) => new()
    {
        id = row.id,
        target = row.paramValue * (row.GetQuestType() == SCORE ? MultiplierSystem.Instance.CurrentMultiplier : 1),
    };

    private static void Save()
    {
        Profile.NeedSave();
        PlayerDataService.Instance.Save();
    }
}
