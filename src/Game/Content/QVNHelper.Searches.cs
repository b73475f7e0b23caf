using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>A page of a search.</summary>
/// <param name="total">The matches on all pages.</param>
/// <param name="nextPageToken">Empty after the last page.</param>
/// <param name="keyword">The keyword or genre that was searched.</param>
public delegate void OnSearchSuccessDelegate<T>(List<T> configSongDataItems, int total, string nextPageToken, string keyword);

/// <summary>
/// Searches and song fetches. A record that cannot be read fails its whole page in a search by keyword or genre, and is skipped in
/// a fetch by ids.
/// </summary>
public partial class QVNHelper
{
    public const string RECO_SONG_IDS = "reco_song_ids";
    public const string OTHER_GENRE = "other";
    public const string FIELD_EXTRA = "songParams,version,length";
    public const int LIMIT = 100;

    // Texts with which a record becomes a song.
    public const string SEPERATOR_ARTIST = ", ";
    public const string ORIGINAL_BY = "Original By ";
    public const string ORIGINAL = "Original";
    public const string FULL = "Full";
    public const string FULL_VERSION = "(Full Version)";
    public const string SHORT_VERSION = "(Short Version)";
    public const string PARAM_GENRE = "genre";

    private const string ByPopularity = "song_popularity:DESC";
    private const string NoInternet = "no internet";
    private const string NoData = "no data";

    private bool _isSearching;
    private Action? _currentSearch;

    private static bool CanAsk => QVNSDK.IsInitialized && Device.IsOnline;

    /// <summary>Queues a keyword search. One runs at a time, and only the newest waits: one that it replaces gets no callback.</summary>
    public void SearchSong(string keyword, string page, Action<string>? onError, OnSearchSuccessDelegate<ConfigSongDataItem>? onSuccess) =>
        _currentSearch = () => C_SearchSong(keyword, page, onError, onSuccess);

    public override void OnFrame()
    {
        if (_isSearching || _currentSearch is not { } search) return;
        _currentSearch = null;
        search();
    }

    /// <summary>The genre "other" finds what has none of the configured genres. Offline, the songs cached for the genre answer.</summary>
    public void SearchByGenre(string keyword, string pageToken, Action<string>? onError,
        OnSearchSuccessDelegate<ConfigSongDataItem>? onSuccess)
    {
        if (keyword == OTHER_GENRE)
        {
            var genres = (GenreController.SortedGenre ?? []).Select(info => info.genre).Where(genre => genre != OTHER_GENRE);
            SearchExcludeGenres([.. genres], pageToken, onError, onSuccess);
            return;
        }

        SearchGenre(
            () => Sdk.SearchSong_ByGenre(keyword), keyword, pageToken, onError, onSuccess,
            record => ConfigSongDataItem.ConvertFromQvnDataForGenre(record, keyword));
    }

    public void SearchExcludeGenres(
        List<string> excludedGenres, string pageToken, Action<string>? onError, OnSearchSuccessDelegate<ConfigSongDataItem>? onSuccess)
    {
        var conditions = excludedGenres.Where(genre => genre.Length > 0)
            .Select(genre => $"music_genres!={char.ToUpperInvariant(genre[0])}{genre[1..]}");
        var where = string.Join(',', conditions).Replace("Rnb", "RnB").Replace("Edm", "EDM");
        SearchGenre(() => Sdk.SearchSong("").Where(where), OTHER_GENRE, pageToken, onError, onSuccess, ToSong);
    }

    public void GetSongsByIds(
        List<string> ids, Action<string>? errorCallback, OnSearchSuccessDelegate<ConfigSongDataItem>? successCallback, int limit)
    {
        // A request without ids would be answered with the whole catalogue.
        if (ids.TrueForAll(string.IsNullOrEmpty))
        {
            successCallback?.Invoke([], 0, "", "");
            return;
        }

        Run(Sdk.SearchSong_ByIds(ids).Limit(limit), Logged("", errorCallback), page =>
        {
            var songs = ToReadableSongs(page);
            CheckSongSearchForCache(songs);
            successCallback?.Invoke(songs, page.total, page.paging.next, "");
        });
    }

    /// <summary>A song by its content id.</summary>
    public void GetSong(string id, Action<string>? onFail, Action<ConfigSongDataItem>? onSuccess)
    {
        if (!CanAsk || id.Length == 0)
        {
            onFail?.Invoke(CanAsk ? NoData : NoInternet);
            return;
        }

        Run(Sdk.SearchSong_ByIds([id]), onFail, page =>
        {
            if (page.total == 0 || page.data.Length == 0) onFail?.Invoke(NoData);
            else if (TryRead(page.data[0], exception => onFail?.Invoke(Describe(exception))) is { } song) onSuccess?.Invoke(song);
        });
    }

    /// <summary>The songs that the record of a song recommends. It fails with "no data" when the record names none.</summary>
    public void GetRecommendSongsById(string id, Action<string>? onFail, OnSearchSuccessDelegate<ConfigSongDataItem>? onSuccess)
    {
        if (!CanAsk)
        {
            onFail?.Invoke(NoInternet);
            return;
        }

        Sdk.GetSong(id, onFail, song =>
        {
            if (string.IsNullOrEmpty(song?.id)) onFail?.Invoke("No song returned");
            else if (Array.Find(song.song_params, pair => pair.key == RECO_SONG_IDS) is not { value.Length: > 0 } ids)
                onFail?.Invoke(NoData);
            else GetSongsByIds([.. ids.value.Split(';')], onFail, onSuccess, LIMIT);
        }, FIELD_EXTRA);
    }

    private static void Run(ISearchSongAction search, Action<string>? onError, Action<SearchSongResponse> onSuccess) =>
        search.ExtraFields(FIELD_EXTRA).OnError(onError).OnSuccess(onSuccess).Run();

    private static Action<string> Logged(string prefix, Action<string>? onError) => error =>
    {
        LogV2.LogWarning(prefix + error);
        onError?.Invoke(error);
    };

    private static Action<string> LoggedSearch(Action<string>? onError) => Logged("kesso Error search genre: ", onError);

    private static ConfigSongDataItem ToSong(SongData record) => (ConfigSongDataItem)record;

    private static string Describe(Exception exception) => $"{exception.Message}. {exception.StackTrace}";

    private static ConfigSongDataItem? TryRead(SongData record, Action<Exception> onError)
    {
        try
        {
            return ToSong(record);
        }
        catch (Exception exception)
        {
            onError(exception);
            return null;
        }
    }

    /// <summary>Logs and skips the records that cannot be read.</summary>
    private static List<ConfigSongDataItem> ToReadableSongs(SearchSongResponse page, Func<SongData, Exception, string>? describe = null) =>
    [
        .. page.data
            .Select(record => TryRead(record, exception => LogV2.LogError(describe?.Invoke(record, exception) ?? Describe(exception))))
            .OfType<ConfigSongDataItem>(),
    ];

    private void C_SearchSong(string keyword, string pageToken, Action<string>? onError,
        OnSearchSuccessDelegate<ConfigSongDataItem>? onSuccess)
    {
        _isSearching = true;
        Run(Sdk.SearchSong(keyword).PageToken(pageToken).OrderBy(ByPopularity), OnError, page =>
        {
            _isSearching = false;
            onSuccess?.Invoke([.. page.data.Select(ToSong)], page.total, page.paging.cursors.after, keyword);
        });

        void OnError(string error)
        {
            _isSearching = false;
            LoggedSearch(onError)(error);
        }
    }

    private void SearchGenre(
        Func<ISearchSongAction> search, string genre, string pageToken, Action<string>? onError,
        OnSearchSuccessDelegate<ConfigSongDataItem>? onSuccess, Func<SongData, ConfigSongDataItem> convert)
    {
        if (!Device.IsOnline)
        {
            var cached = GetSongsForDiscovery(genre);
            onSuccess?.Invoke(cached, cached.Count, "", genre);
            return;
        }

        Run(search().PageToken(pageToken).OrderBy(ByPopularity), LoggedSearch(onError), page =>
        {
            var songs = page.data.Select(convert).ToList();
            CheckSongSearchDiscovery(songs, genre);
            onSuccess?.Invoke(songs, page.total, page.paging.cursors.after, genre);
        });
    }
}
