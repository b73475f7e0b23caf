namespace Starlume;

/// <summary>Play history, favourites, and sums over all songs.</summary>
public partial class PlayerDataModel
{
    private const int LIMIT_LIST_SONG_PLAYED = 120;

    private bool sessionRemoveOidSong;

    /// <summary>The play history, newest first. Reading it orders and shortens the stored list.</summary>
    public List<SongHistoryData> ListSongPlayed
    {
        get => SongsPlayed = [.. SongsPlayed.OrderByDescending(song => song.lastTimePlayed).Take(LIMIT_LIST_SONG_PLAYED)];
        set => SongsPlayed = value;
    }

    /// <summary>The play history as it is stored.</summary>
    internal List<SongHistoryData> SongsPlayed
    {
        get => IsInKidMode ? listSongPlayedKid : listSongPlayed;
        private set
        {
            if (IsInKidMode)
                listSongPlayedKid = value;
            else
                listSongPlayed = value;
        }
    }

    /// <summary>Adds or removes a favourite; true only when the song was added.</summary>
    public bool SetFavorite(ConfigSongDataItem? song, bool isTrue, string from)
    {
        if (song is null)
            return false;
        var favourites = GetListIdSongFavourite();
        var key = song.GetCorrectSongId();
        var changed = favourites.Contains(key) != isTrue;
        if (changed)
        {
            if (isTrue)
                favourites.Add(key);
            else
                favourites.Remove(key);
            AnalyticsHelper.LogAnalyticDic(isTrue ? "Favorite_chose" : "Favorite_remove",
                new() { ["from"] = from, ["song"] = song.songName });
            MessageBus.Annouce(new Message(MessageBusType.FavoriteChanged));
        }
        NeedSave();
        return changed && isTrue;
    }

    public bool IsFavorite(string key) => GetListIdSongFavourite().Contains(key);

    public List<string> GetListIdSongFavourite() => IsInKidMode ? favoriteKid : favorite;

    public int GetTotalStar() => BoardTotals.OfAll(SongData.Values).Star;
    public int GetTotalCrown() => BoardTotals.OfAll(SongData.Values).Crown;
    public float GetTotalScore() => BoardTotals.OfAll(SongData.Values).Score;
    public int GetTotalUniqueSongPlayed() => BoardTotals.OfAll(SongData.Values).UniqueSongPlayed;

    /// <summary>The player's worth in the level ranking, where own songs count nothing.</summary>
    public long GetTotalRanking()
    {
        CheckRemoveOldSong();
        return BoardTotals.Of(this).Crown * 10000 + Level * 100;
    }

    /// <summary>
    /// Drops the records of songs that left the catalogue, once in a run. Without a catalogue nothing is known to have left it.
    /// </summary>
    public void CheckRemoveOldSong()
    {
        if (sessionRemoveOidSong || !ConfigManager.Instance.configs.ENABLE_REMOVE_OLDSONGS)
            return;
        if (ConfigManager.Instance.configSongData is not { isEmpty: false } catalogue)
            return;
        sessionRemoveOidSong = true;
        var known = catalogue.GetAllIdSongs().ToHashSet();
        foreach (var (key, song) in SongData.Where(
            entry => entry.Value.id < LocalSong.START_ID && !known.Contains(entry.Value.GetCorrectId())).ToList())
        {
            SongData.Remove(key);
            NeedSave();
        }
    }
}
