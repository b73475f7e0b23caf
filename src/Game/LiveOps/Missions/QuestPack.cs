namespace Starlume;

/// <summary>What missions count. The numbers are stored.</summary>
public enum QuestType
{
    INVALID = 0,
    CollectCrown = 1,
    CollectStar = 2,
    PlaySong = 3,
    PlaySongCrown = 4,
    PlayNewSong = 5,
    ReachAny3Stars = 6,
    ReachAny3Crowns = 7,
    PlayQuickMatch = 8,
    WinQuickMatch = 9,
    PlayCustomMatch = 10,
    AchieveScore = 11,
    AchieveNewHighscore = 12,
    PerfectStreak = 13,
    HaveSongsInArtistAlbum = 14,
    Wishlist = 15,
    Login = 16,
    PlayNewSongInDays = 17,
    ReachAny3StarsInDays = 18,
    PlayHotTagSong = 19,
    PlayNewTagSong = 20,
    Reach3Stars = 21,
    Reach3Crowns = 22,
}

/// <summary>The player's current missions and their common reward. It is part of the profile.</summary>
public sealed class QuestPack
{
    public List<Quest> quests = [];
    public List<QuestReward> rewards = [];

    public int NumCompleted => quests.Count(quest => quest.IsCompleted);
    public bool IsCompleted => quests.Count > 0 && NumCompleted == quests.Count;
}

/// <summary>One mission.</summary>
public sealed class Quest
{
    public QuestType type;
    public int requirement;
    public int count;

    /// <summary>The id of the song or the artist, for the kinds that name one.</summary>
    public string subject = "";

    /// <summary>The day number of the last step, for the kinds that count days.</summary>
    public int lastDay;

    public bool IsCompleted => count >= requirement;
}
