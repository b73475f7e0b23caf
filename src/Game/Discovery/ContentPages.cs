using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>Fetches the content service's songs of an album, a genre, an artist or a search, page by page.</summary>
public sealed class ContentPages
{
    private const int PageSize = 50;

    private readonly Action<ContentPages> _fetch;
    private readonly Action<List<ConfigSongDataItem>> _onPage;
    private string _token = "";
    private bool _isOver;

    /// <summary>Earlier answers are kept on the device, and have not been asked for yet.</summary>
    private bool _hasKeptSongs;

    private ContentPages(Action<ContentPages> fetch, Action<List<ConfigSongDataItem>> onPage)
    {
        _fetch = fetch;
        _onPage = onPage;
    }

    public static bool IsAvailable => IsAllowed && Device.IsOnline;

    public bool IsLoading { get; private set; }

    /// <summary>The service has songs that kid mode must not offer.</summary>
    private static bool IsAllowed => QVNSDK.IsInitialized && !ABTestManager.Instance.IsInKidMode;

    private static QVNHelper Service => QVNHelper.Instance;

    /// <param name="onPage">May get songs again that it had before; after a failure it gets none.</param>
    public static ContentPages Of(DiscoveryEntry entry, Action<List<ConfigSongDataItem>> onPage) =>
        new(pages => pages.Fetch(entry), onPage) { _hasKeptSongs = true };

    public static ContentPages OfSearch(string keyword, Action<List<ConfigSongDataItem>> onPage) =>
        new(pages => Service.SearchSong(keyword, pages._token, pages.Fail, pages.ReceiveSearch), onPage);

    /// <summary>
    /// Asks for the next page, unless one is on its way or the last has come. Offline, what the device has kept comes once.
    /// </summary>
    public void More()
    {
        if (IsLoading || _isOver || !IsAllowed || !(Device.IsOnline || _hasKeptSongs)) return;
        IsLoading = true;
        _hasKeptSongs &= Device.IsOnline;
        _fetch(this);
    }

    /// <summary>An answer that is on its way is dropped.</summary>
    public void Cancel() => _isOver = true;

    private void Fetch(DiscoveryEntry entry)
    {
        var id = entry.ContentId;
        if (id.Length == 0 && entry.Kind == DiscoveryKind.GENRE) Service.SearchByGenre(entry.Id, _token, Fail, ReceiveSearch);
        else if (id.Length == 0) Receive([], isLast: true);
        else if (entry.Kind == DiscoveryKind.ARTIST) Service.GetSongsByArtistId(id, PageSize, (_, _, error) => ReceiveCached(id, error));
        else Service.GetSongByPlaylist(id, PageSize, (_, _, error) => ReceiveCached(id, error));
    }

    private void ReceiveCached(string id, string? error)
    {
        var known = Service.CachePlaylists.GetValueOrDefault(id);
        Receive(known ?? [], isLast: error != null || known is not { isCompleted: false });
    }

    private void ReceiveSearch(List<ConfigSongDataItem> songs, int total, string nextPageToken, string keyword)
    {
        Service.CheckSongSearchForCache(songs);
        _token = nextPageToken;
        Receive(songs, isLast: nextPageToken.Length == 0);
    }

    private void Fail(string error) => Receive([], isLast: true);

    private void Receive(List<ConfigSongDataItem> songs, bool isLast)
    {
        IsLoading = false;
        if (_isOver) return;
        // Offline nothing is the last: the service may be back before the page is left.
        _isOver = isLast && Device.IsOnline;
        _onPage(songs);
    }
}
