/*
 * Lets the player pick songs for one playlist and adds them to the store when Done is pressed. The
 * list first shows the catalogue; a typed text replaces it with matches known on the device and,
 * online and outside kid mode, starts a paged search that goes on as the list nears its end.
 * _keyword, _pageToken, _received and _isEndOfList describe that search and start afresh with a
 * new one. Picks gather in _selectedIds, which drives the buttons' states, the shown count and the
 * question Back asks.
 */
using System.Numerics;
using kesso.UI;
using Starlume.Engine;
using static Starlume.AddSongCardView;
using static Starlume.PlaylistEventTracking;

namespace Starlume;

/// <summary>The page on which songs are picked for one playlist: from the catalogue, and online also from the content service.</summary>
public sealed class SearchSongToAddViewController : PlaylistPage
{
    /// <summary>The scroll position at which the next page is fetched; 0 is the end of the list.</summary>
    private const float NearEnd = 0.01f;

    public UiText title = null!;
    public UiText quantity = null!;
    public SearchField search = null!;
    public UiList list = null!;
    public Node buttonDone = null!;
    public Node nothingFound = null!;

    /// <summary>
    /// In the order of picking; ButtonAdd_OnClick keeps out ids that the playlist already has.
    /// </summary>
    private readonly List<string> _selectedIds = [];
    private Playlist _model = null!;
    private List<SearchResultItem> _allSongs = [];
    private List<SearchResultItem> _rows = [];

    /// <summary>What the content service is searched for; empty while its answers are not wanted.</summary>
    private string _keyword = "";
    private string _pageToken = "";
    /// <summary>
    /// Songs as the service sent them, counted before RowsOf drops duplicates, to compare with its
    /// total.
    /// </summary>
    private int _received;
    private bool _isEndOfList;
    /// <summary>
    /// Lets Back tell a finished page from an abandoned one, as _selectedIds is still filled after
    /// Done.
    /// </summary>
    private bool _isDone;

    private bool ShowsTooltip => FlagOption("showTooltip");

    public static void Create(string playlistId, Action? onClosed) =>
        Open<SearchSongToAddViewController>(new() { ["playlistId"] = playlistId }, onClosed);

    public static void Create(string playlistId, bool showTooltip, Action? onClosed) =>
        Open<SearchSongToAddViewController>(new() { ["playlistId"] = playlistId, ["showTooltip"] = showTooltip }, onClosed);

    public static string SuggestByWord(string text) => SearchQuery.SuggestByWord(text);

    public override void OnInitialized()
    {
        if (Store.GetPlaylistById(TextOption("playlistId")) is not { } playlist)
        {
            Close();
            return;
        }

        _model = playlist;
        title.Text = playlist.Name;
        ShowSelection();
        _allSongs = RowsOf(ConfigManager.Instance.ConfigSongDataSummary.listSongDataSimple.Values);
        _rows = _allSongs;
        list.Show(_rows.Count, OnGetItemByIndex);
        Listen(search.onValueChanged, OnSearchTextfieldChange, Until.Destroyed);
        Listen(list.Scroll.Changed, ScrollRect_OnValueChanged, Until.Destroyed);
    }

    public override void OnAnimationEnded(bool isMoveIn)
    {
        if (!isMoveIn || !ShowsTooltip) return;
        Toast("trynow.playlist.addsong");
        AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.add_song_playlist);
    }

    public override void Back()
    {
        if (_isDone)
        {
            if (ShowsTooltip) AnalyticsHelper.LogTutorialButtonClick(FeatureScreen.add_song_playlist);
            Close();
            return;
        }

        if (ShowsTooltip) AnalyticsHelper.LogTutorialExitClick(FeatureScreen.add_song_playlist);
        if (_selectedIds.Count > 0) AskToDiscard(Leave);
        else Leave();
    }

    public void OnSearchTextfieldChange(string text)
    {
        // Cleared first, so that an answer to the previous text no longer matches and scrolling
        // asks for nothing.
        _keyword = "";
        if (string.IsNullOrWhiteSpace(text))
        {
            ShowRows(_allSongs, fromTop: true);
            return;
        }

        var found = SongListSearchCache.SearchSongByAll.Search(text);
        // Offline, this second local search stands in for the request below.
        if (!IsInKidMode && !Device.IsOnline) found.AddRange(SongListSearchCache.SearchQvnByAll.Search(text));
        // At once, so that a slow or failing service does not hold back what is known here.
        ShowRows(RowsOf(found), fromTop: true);
        if (IsInKidMode || !Device.IsOnline) return;
        SongListSearchCache.ClearDataSearchQvn();
        _keyword = SearchQuery.Normalise(text);
        _pageToken = "";
        _received = 0;
        _isEndOfList = false;
        SearchWithQvn();
    }

    public void ScrollRect_OnValueChanged(Vector2 position)
    {
        if (position.Y <= NearEnd && !_isEndOfList && _keyword.Length > 0) SearchWithQvn();
    }

    public void ButtonAdd_OnClick(AddSongCardView card, string songId)
    {
        var songName = card.Model?.songName;
        // The order matters: taking back a pick comes before the limit, so it works when the
        // playlist is full. With a limit of, say, 50, 48 stored songs and 2 picks, 48 + 2 < 50 is
        // false and a third pick is refused.
        if (_model.IsSongInPlaylist(songId))
        {
            TellFullOrPresent();
        }
        else if (_selectedIds.Remove(songId))
        {
            LogRemoveSongPlaylist(Location.playlist_menu, songName, _model.Name);
        }
        else if (_model.Count + _selectedIds.Count < Store.LimitSongsPerPlaylist)
        {
            _selectedIds.Add(songId);
            LogAddSongPlaylistChose(Location.playlist_menu, songName, _model.Name);
        }
        else
        {
            TellFullOrPresent();
            LogAddSongLimitReached();
        }

        // Also done after a refusal, so the button shows the song's real state whatever the tap
        // did.
        card.SetStateButtonAdd(StateOf(songId));
        ShowSelection();
    }

    [Bindable]
    public void ButtonDone_OnClick()
    {
        if (!IsOnTop) return;
        // Set before Back, which would otherwise ask whether to discard the picks just stored.
        _isDone = true;
        LogAddSongPlaylistDone();
        foreach (var id in _selectedIds) Store.AddSongToPlaylist(_model.Id, id);
        Toast("playlist.addedSongToPlaylist", _selectedIds.Count, _model.Name);
        LogAddPopupShown();
        Back();
    }

    /// <summary>One row for each content id. A song without one cannot be named in a playlist.</summary>
    private static List<SearchResultItem> RowsOf(IEnumerable<ConfigSongDataSimple> songs) =>
    [
        .. songs.Where(song => song.qvnId.Length > 0 && (!IsInKidMode || LocalSongs([song.qvnId]).Count > 0))
            .DistinctBy(song => song.qvnId).Select(SearchResultItem.Of),
    ];

    /// <summary>
    /// Reached only when leaving without Done; after Done, Back closes the page directly.
    /// </summary>
    private void Leave()
    {
        OnboardingManager.Instance.IsTryNowPlaylist = false;
        Close();
    }

    private StateButtonAdd StateOf(string songId) =>
        _model.IsSongInPlaylist(songId) ? StateButtonAdd.CannotAdd
        : _selectedIds.Contains(songId) ? StateButtonAdd.Added : StateButtonAdd.CanAdd;

    private void ShowSelection()
    {
        quantity.Text = SongCount(_model.Count + _selectedIds.Count);
        buttonDone.Active = _selectedIds.Count > 0;
    }

    private void ShowRows(List<SearchResultItem> rows, bool fromTop)
    {
        _rows = rows;
        nothingFound.Active = rows.Count == 0;
        list.SetCount(rows.Count, fromTop);
    }

    private Node? OnGetItemByIndex(UiList rows, int index)
    {
        if (_rows.ElementAtOrDefault(index)?.dataSong is not { } simple) return null;
        // The catalogue's full record is preferred; a song it does not have is converted from its
        // short form.
        var song = ConfigManager.Instance.ConfigSongDataSummary.GetSongDataItem(simple.ID)
            ?? QVNHelper.Instance.GetSongDataFromSimple(simple);
        if (song == null) return null;
        var card = rows.NewRow("SongCard").Need<AddSongCardView>();
        card.Model = song;
        card.OnButtonAddClick = ButtonAdd_OnClick;
        card.SetStateButtonAdd(StateOf(song.qvnID));
        return card.Node;
    }

    private void SearchWithQvn()
    {
        var askedPage = _pageToken;
        QVNHelper.Instance.SearchSong(_keyword, askedPage, null, (songs, total, nextPage, keyword) =>
        {
            // Scrolling may ask for a page again while it is on its way; counted twice, it would end the list early.
            if (IsDestroyed || keyword != _keyword || askedPage != _pageToken || _isEndOfList) return;
            _pageToken = nextPage;
            _received += songs.Count;
            // With a total of 45 and pages of 20, _received goes 20, 40, 45 and the third page
            // ends the list. A missing token ends it too, even when fewer came.
            _isEndOfList = _received >= total || string.IsNullOrEmpty(nextPage);
            QVNHelper.Instance.CheckSongSearchForCache(songs);
            // Rows already shown come first, and RowsOf keeps the first of equal ids, so they win
            // over the service's and keep their places.
            var all = _rows.Select(row => row.dataSong!).Concat(songs.Select(song => (ConfigSongDataSimple)song));
            // Only the first page, asked for with an empty token, scrolls to the top; later ones
            // keep the player's place.
            ShowRows(RowsOf(all), fromTop: askedPage.Length == 0);
        });
    }
}
