namespace Starlume;

/// <summary>Tells others of the player's games: the boards, the tournament, the weekly chart and the day's challenges.</summary>
public static class ScoreReports
{
    /// <summary>A child's games are not for others, and nobody else can play the player's own songs.</summary>
    public static bool Counts(int songId) => BoardTotals.IsRanked(songId) && !ABTestManager.Instance.IsInKidMode;

    /// <summary>The song's record has changed, which its first start does too.</summary>
    /// <param name="gained">By how much the best score has grown.</param>
    public static void SendRecord(int songId, string songKey, int gained)
    {
        if (!Counts(songId)) return;
        if (gained > 0) Tournament.AddScore(gained);
        LeaderboardServices.Instance.StartLeaderboardSync();
        LevelRankingService.OnRecordChanged(songKey);
    }

    /// <summary>A game has ended, and its record was sent.</summary>
    public static void SendGame(ConfigSongDataItem song, int score, bool isNewBest)
    {
        if (!Counts(song.id)) return;
        ChartRankingManager.Instance.ReportPlay(song);
        ChallengeScores.Report(score);
        if (isNewBest) GlobalService.Instance.UpdateBestScore(song.id, song.qvnID, score);
    }
}
