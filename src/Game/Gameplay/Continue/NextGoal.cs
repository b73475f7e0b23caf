namespace Starlume;

public enum GoalKind { Tournament, Highscore, Leaderboard }

/// <summary>What a player who has just lost could reach by going on.</summary>
/// <param name="Number">The score to beat; for the player's own best, the points that are missing.</param>
/// <param name="Place">From 1; 0 for the player's own best.</param>
public sealed record NextGoal(GoalKind Kind, int Number, int Place = 0)
{
    private const int LowestWorldRank = 199;

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>The first rule that has a goal wins. A child competes with nobody else.</summary>
    public static NextGoal? Find(string songId, int score) => ABTestManager.Instance.IsInKidMode
        ? OwnBest(songId, score)
        : InTournament(score) ?? OwnBest(songId, score) ?? Worldwide(songId, score) ?? AmongFriends(songId, score);

    private static NextGoal? InTournament(int score)
    {
        if (!Tournament.IsRunning || TournamentPopup.ranks is not { } ranks || Array.Find(ranks, Tournament.IsOwn) is not { } mine)
            return null;
        var next = ranks.Where(rank => rank.score > mine.score && rank.score > score && rank.score * 0.9 <= score).MinBy(
            rank => rank.score);
        return next == null ? null : new(GoalKind.Tournament, next.score, Array.IndexOf(ranks, next) + 1);
    }

    private static NextGoal? OwnBest(string songId, int score) =>
        Profile.GetPlayerSongData(songId, out var record) && Math.Max(record.score, record.scoreMult) - score is > 0 and var missing
            ? new(GoalKind.Highscore, missing)
            : null;

    private static NextGoal? Worldwide(string songId, int score) =>
        LevelRankingService.Instance is { globalLeaderboardWithMultiplier: { index_me: >= 2 and <= LowestWorldRank } list } service
        && service.GlobalLeaderboardSong == songId && list.data?.ElementAtOrDefault(list.index_me - 2) is { } above
        && above.score * 0.8 > score
            ? new(GoalKind.Leaderboard, above.score, list.index_me - 1)
            : null;

    private static NextGoal? AmongFriends(string songId, int score)
    {
        var friends = LevelRankingService.Instance.infoAllSong.GetListPlayerBySongId(songId);
        var index = friends.FindLastIndex(friend => friend.RankedScore > score && friend.RankedScore * 0.5 <= score);
        return index < 0 ? null : new(GoalKind.Leaderboard, friends[index].RankedScore, index + 1);
    }
}
