namespace Starlume;

/// <summary>
/// The search indexes: the catalogue, the songs known from the content service, the playlists, and the songs of one playlist.
/// </summary>
public static class SongListSearchCache
{
    private static SearchIndex<ConfigSongDataSimple>? _catalogue;
    private static (ConfigSongDataSummary? Summary, int Version) _source;
    private static SearchIndex<ConfigSongDataSimple>? _contentService;
    private static SearchIndex<ConfigSongDataItem>? _playlistSongs;

    /// <summary>Every song of the catalogue, by singer and name. It follows a change of the catalogue.</summary>
    public static SearchIndex<ConfigSongDataSimple> SearchSongByAll
    {
        get
        {
            CheckInitSearchData();
            return _catalogue!;
        }
    }

    /// <summary>
    /// The songs of the content service's search cache, as it was at the first use after <see cref="ClearDataSearchQvn"/>.
    /// </summary>
    public static SearchIndex<ConfigSongDataSimple> SearchQvnByAll =>
        _contentService ??= new(QVNHelper.Instance.cacheSearchSong.Values.Select(song => (ConfigSongDataSimple)song), NameOf);

    /// <summary>The playlists by name. They are few, so it is built for each use and never misses a new name.</summary>
    public static SearchIndex<Playlist> SearchPlaylist => new(PlaylistManager.Instance?.Playlists ?? [], playlist => playlist.Name);

    public static void CheckInitSearchData(bool force = false)
    {
        var summary = ConfigManager.Instance.ConfigSongDataSummary;
        if (!force && _catalogue != null && _source == (summary, summary.Version)) return;
        _catalogue = new(summary.listSongDataSimple.Values, NameOf);
        _source = (summary, summary.Version);
        ClearDataSearchQvn();
    }

    public static void ClearDataSearchQvn() => _contentService = null;

    /// <summary>The index of the open playlist's songs; <paramref name="reInit"/> builds it anew from <paramref name="songs"/>.</summary>
    public static SearchIndex<ConfigSongDataItem> SearchSongInPlaylistByAll(IEnumerable<ConfigSongDataItem> songs, bool reInit = false)
    {
        if (reInit || _playlistSongs == null) _playlistSongs = new(songs, song => $"{song.singerName} {song.songName}");
        return _playlistSongs;
    }

    private static string NameOf(ConfigSongDataSimple song) => $"{song.singerName} {song.songName}";
}
