namespace Starlume;

/// <summary>What missions count. The numbers are stored.</summary>
public enum QuestType
{
    CollectCrown = 1,
    CollectStar = 2,
    PlaySong = 3,
    PlaySongCrown = 4,
    PlayNewSong = 5,
    ReachAny3Stars = 6,
    ReachAny3Crowns = 7,
    AchieveScore = 11,
    AchieveNewHighscore = 12,
    PerfectStreak = 13,
    Wishlist = 15,
    Login = 16,
}

/// <summary>The player's missions. There is no pack of them yet, so that nothing counts.</summary>
public static class QuestManager
{
    public static PlayerQuests listPlayerQuests { get; } = new();

    /// <summary>The missions have changed since their notice was last shown.</summary>
    public static bool isChanged { get; set; }

    /// <summary>Adds the amount to every open mission of that type, or raises it to the amount.</summary>
    public static void CountQuest(QuestType type, float amount, bool incremental)
    {
    }

    /// <summary>A song of the artist was begun, which may be what a mission asks for.</summary>
    public static void CheckQuestForArtist(string artistId)
    {
    }
}

/// <summary>The player's current pack of missions.</summary>
public sealed class PlayerQuests
{
    public int CompletedCount => 0;
    public bool IsCompleted => false;
}
