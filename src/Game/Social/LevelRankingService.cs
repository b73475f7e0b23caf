namespace Starlume;

/// <summary>Stub of the ranking by level: it never answers.</summary>
public static class LevelRankingService
{
    public static void GetGlobalRankingData(int start, int count, int type, Action onDone) { }

    public static void SyncNewFromServer(Action<bool>? onComplete) { }

    public static AllSongRanking infoAllSong { get; } = new();
}

/// <summary>The records of the player and of friends, by song.</summary>
public sealed class AllSongRanking
{
    public Dictionary<string, List<InfoPlayerInSong>> DicSong { get; } = [];

    /// <summary>Best first.</summary>
    public List<InfoPlayerInSong> GetListPlayerBySongId(string songId) => DicSong.GetValueOrDefault(songId) ?? [];
}

/// <summary>One player's record of a song.</summary>
public sealed class InfoPlayerInSong
{
    public string player_id = "";
}
