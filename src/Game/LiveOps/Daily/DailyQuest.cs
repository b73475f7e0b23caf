namespace Starlume;

/// <summary>One report of progress.</summary>
/// <param name="_value">An amount; the song's id for <see cref="DAILYQUEST_PARAM.PLAY_SONG_DIFFERENT"/>.</param>
public readonly record struct ReportQuestModel(DAILYQUEST_PARAM _param, int _value);

/// <summary>The saved quests of one day.</summary>
public sealed class DailyQuestDay
{
    /// <summary>A day number; 0 before the first day.</summary>
    public int day;

    public List<DailyQuest> quests = [];
}

/// <summary>The player's progress in one row of the table of daily quests.</summary>
public sealed class DailyQuest
{
    public int id;
    public int target;
    public int progress;
    public bool claimed;

    /// <summary>The songs that have counted, when the quest asks for different ones.</summary>
    public List<int> songs = [];

    public ConfigDailyQuestItem Row => ConfigManager.Instance.configDailyQuest!.GetQuestItemById(id)!;
    public bool IsLocked => PlayerDataService.Instance.GetPlayerData().Level < Row.levelUnlock;
    public bool IsCompleted => progress >= target;
    public bool IsClaimable => IsCompleted && !claimed;

    public QuestGoal Goal
    {
        get
        {
            var emblem = Row.GetQuestType() switch
            {
                DAILYQUEST_PARAM.PLAY_STAR or DAILYQUEST_PARAM.STAR_SONG or DAILYQUEST_PARAM.PLAY_SONG_STAR => "star",
                DAILYQUEST_PARAM.FINISH_SONG or DAILYQUEST_PARAM.PLAY_SONG_DIFFERENT or DAILYQUEST_PARAM.HEADPHONE => "song",
                DAILYQUEST_PARAM.BATTLE_WIN => "trophy",
                _ => "bolt",
            };
            var (done, of) = Row.GetTypeShowUI() switch
            {
                TYPESHOWUI.NUMBER => (progress, target),
                TYPESHOWUI.ONE => (IsCompleted ? 1 : 0, 1),
                _ => (0, 0),
            };
            return new(emblem, Row.description, target, done, of, IsCompleted);
        }
    }

    /// <summary>Applies a reported value; returns whether the progress grew.</summary>
    internal bool Apply(int value)
    {
        var reached = Row.GetTypeParam() switch
        {
            _ when Row.GetQuestType() == DAILYQUEST_PARAM.PLAY_SONG_DIFFERENT => AddSong(value),
            TYPEPARAM.ADD => progress + value,
            TYPEPARAM.COMPARE => value == target ? target : 0,
            _ => value,
        };
        if (reached <= progress) return false;
        progress = Math.Min(target, reached);
        return true;
    }

    private int AddSong(int song)
    {
        if (!songs.Contains(song)) songs.Add(song);
        return songs.Count;
    }
}
