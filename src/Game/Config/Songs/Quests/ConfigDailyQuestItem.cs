namespace Starlume;

/// <summary>What a daily quest counts. The table names the members.</summary>
public enum DAILYQUEST_PARAM
{
    PLAY_STAR = 0,
    FINISH_SONG = 1,
    COMBO = 2,
    SONG_RATE = 3,
    HEADPHONE = 4,
    HIT_PERFECT = 5,
    SCORE = 6,
    STAR_SONG = 7,
    BATTLE_WIN = 8,
    PLAY_SONG_DIFFERENT = 9,
    PLAY_SONG_STAR = 10,
}

/// <summary>How what was counted is held against the quest's value.</summary>
public enum TYPEPARAM
{
    COMPARE = 0,
    ADD = 1,
    GREATER_OR_EQUAL = 2,
}

/// <summary>How a quest shows its progress.</summary>
public enum TYPESHOWUI
{
    NONE = 0,
    ONE = 1,
    NUMBER = 2,
}

/// <summary>One quest of a day group.</summary>
public class ConfigDailyQuestItem
{
    [Column(0)] public string dayGroup = "";
    [Column(1)] public int id;
    [Column(2)] public string description = "";
    [Column(3)] public string paramEffect = "";
    [Column(4)] public int paramValue;
    [Column(5)] public string typeParam = "";
    [Column(6)] public string typeShowUI = "";
    [Column(7)] public int rubyReward;
    [Column(8)] public int expReward;

    /// <summary>Player level from which the quest is offered.</summary>
    [Column(9)] public int levelUnlock;
    [Column(10, Optional = true)] public string customData = "";

    public TYPEPARAM GetTypeParam() => typeParam.ToUpperInvariant() switch
    {
        nameof(TYPEPARAM.COMPARE) => TYPEPARAM.COMPARE,
        nameof(TYPEPARAM.GREATER_OR_EQUAL) => TYPEPARAM.GREATER_OR_EQUAL,
        _ => TYPEPARAM.ADD,
    };

    public TYPESHOWUI GetTypeShowUI() => typeShowUI.ToUpperInvariant() switch
    {
        nameof(TYPESHOWUI.ONE) => TYPESHOWUI.ONE,
        nameof(TYPESHOWUI.NUMBER) => TYPESHOWUI.NUMBER,
        _ => TYPESHOWUI.NONE,
    };

    /// <exception cref="ArgumentException">The row names nothing that can be counted.</exception>
    public DAILYQUEST_PARAM GetQuestType() => Enum.Parse<DAILYQUEST_PARAM>(paramEffect);
}
