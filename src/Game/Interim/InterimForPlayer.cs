// What the player's data ask of others; see Interim.cs.
namespace Starlume.Interim;

internal static class LeaderboardServices
{
    public static void StartLeaderboardSync()
    {
    }
}

internal static class APIRankingController
{
    public static void UpdateScore(string? tournament, int gain)
    {
    }
}

internal enum QuestType
{
    AchieveScore = 11,
    AchieveNewHighscore = 12,
    PerfectStreak = 13,
}

internal static class QuestManager
{
    /// <summary>
    /// Accepts a quest's progress and drops it, so nothing is counted.
    /// </summary>
    public static void CountQuest(QuestType type, float amount, bool incremental)
    {
    }
}

internal static class UnlockSongToFreePlayController
{
    /// <summary>
    /// A constant answer: nothing can switch free play on here.
    /// </summary>
    public static bool IsFreePlayAllSong => false;
}

internal sealed class ChartRankingManager
{
    public static ChartRankingManager Instance { get; } = new();

    /// <summary>
    /// Null, not an empty list, so a caller must check it before going through the songs.
    /// </summary>
    public List<ChartDataParseItem>? data => null;

    /// <summary>
    /// Gives 0 for every id.
    /// </summary>
    public float SongInTopChart(int songId) => 0f;
}
