namespace Starlume;

/// <summary>The results of one typed text: the artists, then the songs on this device, then those that the content service adds.</summary>
public sealed class SongSearch
{
    private const int ReportedResults = 5;

    private readonly List<ConfigArtistDiscoveryItem> _artists;
    private readonly HashSet<(int, string)> _known = [];
    private int _firstSongRow;

    public SongSearch(string text, SearchIndex<ConfigArtistDiscoveryItem> artists)
    {
        Text = text.Trim();
        _artists = artists.Search(text);
        if (_artists.Count > 0)
        {
            Rows.Add(new() { myType = SearchResultType.Label, label = "discovery.artists" });
            Rows.Add(new() { myType = _artists.Count > 1 ? SearchResultType.ListArtist : SearchResultType.Artist, dataArtists = _artists });
        }

        var summary = ConfigManager.Instance.ConfigSongDataSummary;
        // Songs of the battle list and shard songs are not played from an ordinary card.
        Add(SongListSearchCache.SearchSongByAll.Search(text)
            .Where(song => song.songConfigType is SongConfigType.Main or SongConfigType.Genre && summary.isSongAvailable(song.ID)));
        if (!ContentPages.IsAvailable && !ABTestManager.Instance.IsInKidMode) Add(SongListSearchCache.SearchQvnByAll.Search(text));
    }

    public string Text { get; }
    public List<SearchResultItem> Rows { get; } = [];

    public static ConfigSongDataItem? SongOf(ConfigSongDataSimple song) =>
        ConfigManager.Instance.ConfigSongDataSummary.GetSongDataItem(song.ID) ?? QVNHelper.Instance.GetSongDataFromSimple(song);

    /// <summary>The place of a song's row among the songs, from 1.</summary>
    public int PositionOf(int row) => row - _firstSongRow + 1;

    /// <summary>Appends the songs that are not listed yet.</summary>
    public void Add(IEnumerable<ConfigSongDataSimple> songs)
    {
        foreach (var song in songs)
        {
            if (!_known.Add(song.ID > 0 ? (song.ID, "") : (0, song.qvnId))) continue;
            if (_known.Count == 1)
            {
                Rows.Add(new() { myType = SearchResultType.Label, label = "discovery.songs" });
                _firstSongRow = Rows.Count;
            }

            Rows.Add(SearchResultItem.Of(song));
        }
    }

    public void Log(SearchFinishAction action)
    {
        var songs = Rows.Select(row => row.dataSong).OfType<ConfigSongDataSimple>()
            .Select(song => (Id: "song:" + PlayerSongModel.KeyOf(song.ID, song.qvnId), Name: song.songName));
        var top = _artists.Select(artist => (Id: "artist:" + artist.id, Name: artist.name)).Concat(songs).Take(ReportedResults).Index()
            .ToList();
        AnalyticsHelper.LogSongSearch(
            Text, action, _artists.Count + _known.Count,
            top.ToDictionary(result => $"result_name_pos_{result.Index + 1}", result => result.Item.Name),
            top.ToDictionary(result => $"result_id_pos_{result.Index + 1}", result => result.Item.Id));
    }
}
