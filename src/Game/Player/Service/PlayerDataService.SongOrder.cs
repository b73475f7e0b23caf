using System.Globalization;

namespace Starlume;

/// <summary>Orders of songs that follow from what the player has played.</summary>
public partial class PlayerDataService
{
    /// <summary>The catalogue's songs by artist.</summary>
    public readonly Dictionary<string, List<ConfigSongDataItem>> TotalSongArtist = [];

    /// <summary>The first-played songs stand on top already.</summary>
    public bool genreSelectRearrange;

    /// <summary>The popular songs, those that were played last.</summary>
    public List<ConfigSongDataItem> PopularPos { get; private set; } = [];

    /// <summary>The same for the songs of the battle mode.</summary>
    public List<ConfigSongDataItem> OnlinePos { get; private set; } = [];

    /// <summary>Makes the orders, once the song lists and the profile stand.</summary>
    public void BuildCacheCategoryPosition()
    {
        var config = ConfigManager.Instance;
        PopularPos = PlayedLast(config.configSongData?.positions ?? []);
        OnlinePos = PlayedLast(config.ConfigOnlineSong?.records ?? []);
        TotalSongArtist.Clear();
        foreach (var song in (config.configSongData?.records ?? []).Where(song => song.artistId.Length > 0))
        {
            if (!TotalSongArtist.TryGetValue(song.artistId, out var songs))
                TotalSongArtist[song.artistId] = songs = [];
            songs.Add(song);
        }
        // The way out of kid mode does not load the artists again.
        if (ABTestManager.Instance.IsInKidMode)
            return;
        // Artists without a song here can still have some in the content service.
        config.configArtistDiscovery?.records.RemoveAll(
            artist => !TotalSongArtist.ContainsKey(artist.id) && string.IsNullOrWhiteSpace(artist.qvnId));
    }

    /// <summary>Puts the songs that the player played first on top of the song list and opens them, once in a run.</summary>
    public void ArrangeSongBasedOnData()
    {
        var profile = GetPlayerData();
        var pinned = ConfigManager.Instance.configsFrb.TutorialFlow is { freeRecmd: true } ? 2 : 1;
        if (genreSelectRearrange || ConfigManager.Instance.configSongData is not { } table || profile.PlayerSongCount < pinned)
            return;
        genreSelectRearrange = true;
        var first = profile.SyncLocalData.songFirstPlayed;
        List<ConfigSongDataItem> songs;
        if (first.Count > 1)
        {
            // A song can have been recorded twice, as by a tutorial that is skipped in the middle.
            songs = [.. first.Select(key => FindSong(table, key)).OfType<ConfigSongDataItem>().Distinct()];
        }
        else
        {
            songs = [.. profile.SongData.Keys.Take(pinned).Select(key => FindSong(table, key)).OfType<ConfigSongDataItem>()];
            first.Clear();
            first.AddRange(songs.Select(song => song.qvnID.Length > 0 ? song.qvnID : song.GetCorrectSongId()));
        }
        foreach (var song in songs)
            song.SetUnlockType(SongTypes.LEVEL, 1);
        table.records.RemoveAll(songs.Contains);
        table.records.InsertRange(0, songs);
    }

    /// <summary>Another song list has come, on which the first songs must be put again.</summary>
    public void ResetCommonVar() => genreSelectRearrange = false;

    /// <summary>The song of this day as the profile remembers it.</summary>
    public ConfigSongDataItem? GetTodaySOTD()
    {
        var profile = GetPlayerData();
        if (profile.FirstDateSOTD is not { } first
            || !profile.sotdList.TryGetValue((TimeManager.Instance.GameTime.Date - first.Date).Days, out var stored))
            return null;
        var (id, qvnId) = GlobalService.ReadSongOfDay(stored);
        return QVNHelper.Instance.GetSongDataFromCache(id, qvnId);
    }

    /// <summary>The player's songs by stars, without those that are completed.</summary>
    public List<(int Id, string QvnId)> GetMostProgressSong() =>
        [.. GetPlayerData().PlayerSongs.Where(song => song.star <= 5).OrderByDescending(song => song.star).Select(
            song => (song.id, song.qvnId))];

    private static ConfigSongDataItem? FindSong(ConfigSongData table, string key) =>
        int.TryParse(key, CultureInfo.InvariantCulture, out var id) ? table.GetSongDataItemById(id) : table.GetSongDataItemById(0, key);

    private List<ConfigSongDataItem> PlayedLast(List<ConfigSongDataItem> songs)
    {
        var played = GetPlayerData().SongsPlayed.Where(entry => entry.songID > 0)
            .Select(entry => songs.Find(song => song.id == entry.songID)).OfType<ConfigSongDataItem>().Distinct().Reverse().ToList();
        return [.. songs.Except(played), .. played];
    }
}
