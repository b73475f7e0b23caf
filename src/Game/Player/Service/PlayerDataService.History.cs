/*
 * Keeps the play history in the profile, with counters per artist, difficulty, genre and album
 * that the NumPlayedBy and GetSorted methods read. For one play, CaculateCategoryPosition has to
 * run before AddSongPlayed: it counts only a song that the history lacks, and AddSongPlayed enters
 * it there. A song dropped from the full history therefore counts as new when it is played again.
 */
using System.Globalization;

namespace Starlume;

/// <summary>
/// What the player has played: the history, and how often each artist, genre, album and difficulty was played for the first time.
/// </summary>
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
        // A replay only renews the time and leaves the entry where it stands, so the list's order
        // does not tell which play is oldest.
        if (history.Find(song => song.IsSong(songID, qvnID)) is { } known)
        {
            known.lastTimePlayed = seconds;
        }
        else
        {
            // One entry leaves for each that enters: at 121 songs the oldest goes, and the count
            // is 121 again.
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
        // Done on each call, ahead of the history check, so a replayed song also moves to the back
        // of both lists.
        MoveToEnd(OnlinePos, song);
        MoveToEnd(PopularPos, song);
        var profile = GetPlayerData();
        if (profile.SongsPlayed.Exists(played => played.IsSong(song.id, song.qvnID)))
            return;
        // The album further down is counted in kid mode too.
        if (!ABTestManager.Instance.IsInKidMode)
        {
            if (song.artistId.Length > 0)
                CountOne(profile.countArtist, song.artistId);
            if (song.difficulty >= 0)
                CountOne(profile.countDifficulty, song.difficulty.ToString(CultureInfo.InvariantCulture));
            // Only the first entry of SortedGenre found within the song's genre is counted: with
            // "rock" listed ahead of "pop", "Pop Rock" counts for "rock". The comparison is
            // case-sensitive, so an entry with capitals cannot match the lowered text.
            var genre = song.genre.ToLowerInvariant();
            if (GenreController.SortedGenre?.Find(info => info.genre.Length > 0 && genre.Contains(info.genre)) is { } known)
                CountOne(profile.countGenre, known.genre);
        }
        // packid wins when it is at least 1. With packid 0 and fakePackid 7, album 7 is counted;
        // with both below 1, none is.
        var album = song.packid >= 1 ? song.packid : song.fakePackid;
        if (album >= 1)
            CountOne(profile.countAlbums, album);
        profile.NeedSave();
    }

    public PlayerSongModel? GetSongData(ConfigSongDataItem song) =>
        GetPlayerData().GetPlayerSongData(song.GetCorrectSongId(), out var record) ? record : null;

    public int GetTotalStarWithSongId(ConfigSongDataItem song) => GetSongData(song)?.star ?? 0;

    public List<KeyValuePair<string, int>> GetSortedGenrePlayed() => Sorted(GetPlayerData().countGenre);

    public List<KeyValuePair<string, int>> GetSortedArtistPlayed() => Sorted(GetPlayerData().countArtist);

    public List<KeyValuePair<int, int>> GetSortedAlbumPlayed() => Sorted(GetPlayerData().countAlbums);

    public int NumPlayedByGenre(string genre) => GetPlayerData().countGenre.GetValueOrDefault(genre);

    public int NumPlayedByArtist(string artist) => GetPlayerData().countArtist.GetValueOrDefault(artist);

    public int NumPlayedByAlbum(int album) => GetPlayerData().countAlbums.GetValueOrDefault(album);

    /// <summary>
    /// The key must be formatted as in CaculateCategoryPosition, or the count reads as 0.
    /// </summary>
    public int NumPlayedByDifficulty(int difficulty) =>
        GetPlayerData().countDifficulty.GetValueOrDefault(difficulty.ToString(CultureInfo.InvariantCulture));

    public void ClearSongData() => GetPlayerData().ClearPlayerSongs();

    public void ClearRecommendSongPlay() => GetPlayerData().DailyMix_ListSong = [];

    public void ClearRecommendSongPlayed() => GetPlayerData().DailyMix_ListSongPlayed = [];

    public void AddSongRecommendPlayed(int songId)
    {
        var played = GetPlayerData().DailyMix_ListSongPlayed;
        if (played.Contains(songId))
            LogV2.LogError("is added");
        else
            played.Add(songId);
    }

    /// <summary>The most played first; equal counts keep their order.</summary>
    private static List<KeyValuePair<TKey, int>> Sorted<TKey>(Dictionary<TKey, int> counts)
        where TKey : notnull =>
        [.. counts.OrderByDescending(count => count.Value)];

    /// <summary>
    /// Remove gives false for a song that the list lacks, so such a song is not added.
    /// </summary>
    private static void MoveToEnd(List<ConfigSongDataItem> songs, ConfigSongDataItem song)
    {
        if (songs.Remove(song))
            songs.Add(song);
    }

    private static void CountOne<TKey>(Dictionary<TKey, int> counts, TKey key)
        where TKey : notnull =>
        counts[key] = counts.GetValueOrDefault(key) + 1;
}
