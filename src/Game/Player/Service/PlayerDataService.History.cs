using System.Globalization;

namespace Starlume;

/// <summary>What the player has played: the history, and how often each artist, genre, album and difficulty was new to him.</summary>
public partial class PlayerDataService
{
    /// <summary>The history drops the song that was not played for longest when it grows beyond this.</summary>
    private const int MostSongsPlayed = 121;

    /// <summary>Enters a play into the history.</summary>
    public void AddSongPlayed(int songID, string qvnID)
    {
        var profile = GetPlayerData();
        var history = profile.SongsPlayed;
        var seconds = (long)(GlobalService.Instance.GetCurrentServerTimeWithTimeZone() - DateTime.UnixEpoch).TotalSeconds;
        if (history.Find(song => song.IsSong(songID, qvnID)) is { } known)
        {
            known.lastTimePlayed = seconds;
        }
        else
        {
            if (history.Count >= MostSongsPlayed)
                history.Remove(history.MinBy(song => song.lastTimePlayed)!);
            history.Add(new SongHistoryData(songID, qvnID, seconds));
        }
        profile.LastSongPlayNewID = (songID, qvnID);
        profile.NeedSave();
    }

    /// <summary>Counts a song's artist, difficulty, genre and album when it is played for the first time.</summary>
    public void CaculateCategoryPosition(ConfigSongDataItem song)
    {
        var profile = GetPlayerData();
        if (profile.SongsPlayed.Exists(played => played.IsSong(song.id, song.qvnID)))
            return;
        if (!ABTestManager.Instance.IsInKidMode)
        {
            if (song.artistId.Length > 0)
                CountOne(profile.countArtist, song.artistId);
            if (song.difficulty >= 0)
                CountOne(profile.countDifficulty, song.difficulty.ToString(CultureInfo.InvariantCulture));
        }
        var album = song.packid >= 1 ? song.packid : song.fakePackid;
        if (album >= 1)
            CountOne(profile.countAlbums, album);
        profile.NeedSave();
    }

    public PlayerSongModel? GetSongData(ConfigSongDataItem song) =>
        GetPlayerData().GetPlayerSongData(song.GetCorrectSongId(), out var record) ? record : null;

    public int GetTotalStarWithSongId(ConfigSongDataItem song) => GetSongData(song)?.star ?? 0;

    private static void CountOne<TKey>(Dictionary<TKey, int> counts, TKey key)
        where TKey : notnull =>
        counts[key] = counts.GetValueOrDefault(key) + 1;
}
