namespace Starlume;

/// <summary>The leaderboards of songs and of friends. None is reached yet.</summary>
public static class LeaderboardServices
{
    /// <summary>Sends the player's records when they changed.</summary>
    public static void StartLeaderboardSync()
    {
    }
}
