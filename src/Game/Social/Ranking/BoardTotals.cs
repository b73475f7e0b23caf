namespace Starlume;

/// <summary>The player's totals as boards count them: without the player's own songs, which nobody else can play.</summary>
public readonly record struct BoardTotals(int Star, int Crown, float Score, int UniqueSongPlayed)
{
    public static BoardTotals Of(PlayerDataModel profile) => Of(profile.SongData);

    public static BoardTotals Of(Dictionary<string, PlayerSongModel> records) =>
        OfAll([.. records.Values.Where(song => IsRanked(song.id))]);

    /// <summary>With the player's own songs, as only the player sees them.</summary>
    public static BoardTotals OfAll(ICollection<PlayerSongModel> songs) => new(
        songs.Sum(song => Math.Clamp(song.star, 0, 3)),
        songs.Sum(song => Math.Clamp(song.crown, 0, 3)),
        songs.Sum(song => (float)Math.Max(0, song.score)),
        songs.Count(song => song.score > 0));

    public static bool IsRanked(int songId) => songId < LocalSong.START_ID;

    /// <summary>The best score of a song that boards compare: with the multiplier while that is in use; 0 without a record.</summary>
    public static int BestOf(PlayerDataModel profile, string songKey)
    {
        if (!profile.GetPlayerSongData(songKey, out var record)) return 0;
        // Records from before there were multipliers.
        if (record.scoreMult == 0 && record.score > 0) record.scoreMult = record.score;
        return Math.Max(0, MultiplierSystem.Instance.IsUsingMultiplier ? record.scoreMult : record.score);
    }
}
