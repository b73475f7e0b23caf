/*
 * Runs a search over songs and artists whose state follows the text in its field: _search is null
 * for a blank text and holds the result rows otherwise. A typed text goes through OnTyped, which
 * builds results at once and restarts the pause. When the pause has run out, OnFrame creates the
 * ContentPages, and Append adds the songs they deliver. NewRow draws rows on demand and asks for
 * another page near the end. The layout enabled last is kept in _shown, through which
 * LogSongSearch reports how a search ended.
 */
using kesso.UI;
using Starlume.Engine;

namespace Starlume;

/// <summary>The search: a field, and results that follow each key. The content service is asked once the typing pauses.</summary>
public sealed class SearchLayout : Component
{
    private const float PauseSeconds = 0.35f;
    private const int Lookahead = 10;
    private const string TrackedName = "search";

    private static SearchLayout? _shown;

    public SearchField box = null!;
    public UiList results = null!;
    public UiText nothing = null!;
    public Node empty = null!;

    /// <summary>Stands for the page's own content while nothing is typed, where the search is a page by itself.</summary>
    public Node? idle;

    /// <summary>
    /// Null means out of date; OnTyped builds it again when a text next needs it, and later keys
    /// reuse it.
    /// </summary>
    private SearchIndex<ConfigArtistDiscoveryItem>? _artists;
    private SongSearch? _search;
    private ContentPages? _pages;
    private float _pause;
    /// <summary>
    /// Set by NewRow, Append and the end of the pause; OnFrame answers it with at most one request
    /// a frame.
    /// </summary>
    private bool _needsMore;

    // The present text was reported: that it is searched for, and how that ended
    private bool _isEntered;
    private bool _isLogged;

    /// <summary>The search was opened or closed, or its results came or went.</summary>
    public event Action? Changed;

    /// <summary>An artist was chosen, with the position from 1. Without a handler the discovery page is opened.</summary>
    public event Action<DiscoveryEntry, int>? ArtistChosen;

    public bool IsOpen
    {
        get;
        private set
        {
            // Only a real change is tracked, so setting the same value again stores or removes
            // nothing.
            if (field != value) Track(value);
            field = value;
        }
    }

    public bool HasText => _search != null;
    public string Text => box.inputField.Text;

    /// <summary>Reports the end of the search that is shown, once for each text.</summary>
    public static void LogSongSearch(SearchFinishAction action)
    {
        if (_shown is not { IsDestroyed: false, _isLogged: false, _search: { } search }) return;
        _shown._isLogged = true;
        search.Log(action);
    }

    /// <summary>
    /// Registers NewRow once with no rows; from then on ShowRows only has to change the count.
    /// </summary>
    public override void OnCreate() => results.Show(0, NewRow);

    public override void OnEnable()
    {
        _shown = this;
        _artists = null;
        // An open search stays open while disabled, but OnDisable has ended its tracking, so it
        // starts again here.
        if (IsOpen) Track(true);
        Listen<string>(box.onValueChanged, OnTyped);
        Listen(results.Scroll.Changed, position => PlayerDataService.Instance.PosSearch = position);
        this.Listen(MessageBusType.SongListChanged, Repeat);
        this.Listen(MessageBusType.SwitchGameMode, Repeat);
        SongCardUGUI.RefreshWhenChanged(this, results);
        this.Listen(MessageBusType.ResetSongsList, results.Refresh);
    }

    public override void OnDisable()
    {
        _pages?.Cancel();
        if (IsOpen) Track(false);
    }

    public override void OnFrame()
    {
        if (!IsOpen && box.inputField.IsFocused) Begin();
        else if (IsOpen && !HasText && !box.IsOpen) Close();
        if (_search is not { } search) return;
        // The step to zero or below happens once for each text, because the first test fails
        // afterwards. A new key sets the time back to 0.35 seconds.
        if (_pause > 0 && (_pause -= Clock.RealDelta) <= 0)
        {
            if (!_isEntered) AnalyticsHelper.LogSearchEnter(search.Text);
            _isEntered = true;
            _pages = ContentPages.OfSearch(SearchQuery.Normalise(search.Text), Append);
            // Asks for the first page. What NewRow asked for during the pause was dropped, as
            // there were no pages yet.
            _needsMore = true;
        }

        if (_needsMore) _pages?.More();
        _needsMore = false;
    }

    /// <summary>Opens the search and gives its field the keys.</summary>
    public void Open()
    {
        if (!IsOpen) Begin();
        box.OnSelect();
    }

    /// <summary>Shows an earlier search again, where it was left.</summary>
    public void Restore(string text)
    {
        // Read before the text is put back, because OnTyped resets the scroll position and the
        // scroll listener stores each change in PosSearch.
        var position = PlayerDataService.Instance.PosSearch;
        IsOpen = true;
        Changed?.Invoke();
        box.Restore(text);
        results.Scroll.Position = position;
        // Must come last, since OnTyped clears both flags. A restored search was reported before
        // and is not reported again.
        _isEntered = _isLogged = true;
    }

    [Bindable]
    public void Close()
    {
        if (!IsOpen) return;
        // Reports while _search still exists. The blank text below then adds no second report, and
        // its Changed event tells the page that the search has closed.
        LogSongSearch(SearchFinishAction.close_search_bar_or_navigate_away);
        IsOpen = false;
        box.OnCancel();
        OnTyped("");
    }

    private static void Track(bool isShown)
    {
        if (isShown) ScenePopupTracking.StoreCurrentPopup(TrackedName);
        else ScenePopupTracking.RemoveCurrentPopup(TrackedName);
    }

    private void Begin()
    {
        IsOpen = true;
        Changed?.Invoke();
        DiscoveryPlace.LeaveSection();
        AnalyticsHelper.LogSearchEngagement();
        SongListSearchCache.CheckInitSearchData();
        SongListSearchCache.ClearDataSearchQvn();
    }

    private void Repeat()
    {
        _artists = null;
        if (!HasText) return;
        // The text is the same and only the data behind it changed, so what was reported about it
        // stays reported.
        var reported = (_isEntered, _isLogged);
        OnTyped(Text);
        (_isEntered, _isLogged) = reported;
    }

    private void OnTyped(string text)
    {
        // A text can be blank without being empty: "_" becomes a space, which leaves no words and
        // so no queries.
        var isBlank = SearchQuery.Queries(text).Length == 0;
        // Needs the old _search, so it comes before the new one is assigned.
        if (isBlank) LogSongSearch(SearchFinishAction.clear_search_bar);
        IsOpen |= !isBlank;
        PlayerDataService.Instance.SearchText = isBlank ? "" : text;
        // Songs for the previous text must not be added to the new results.
        _pages?.Cancel();
        _pages = null;
        _pause = PauseSeconds;
        _isEntered = _isLogged = false;
        _search = isBlank ? null : new SongSearch(text, _artists ??= new(DiscoveryCatalogue.OfferedArtists(), artist => artist.name));
        results.Node.Active = HasText;
        idle.IfAlive()?.Active = !HasText;
        if (HasText) results.Scroll.Position = new(0, 1);
        ShowRows();
        Changed?.Invoke();
    }

    private void Append(List<ConfigSongDataItem> songs)
    {
        if (_search is not { } search) return;
        // If no row was added, NewRow does not run and cannot ask for more. The next page is then
        // asked for here, provided that the last row is in use or there are no rows at all.
        var before = search.Rows.Count;
        search.Add(songs.Select(song => (ConfigSongDataSimple)song));
        if (search.Rows.Count > before) ShowRows();
        else _needsMore = results.RowAt(before - 1).Alive() || before == 0;
    }

    private void ShowRows()
    {
        results.SetCount(_search?.Rows.Count ?? 0);
        // Shown only for a real text without results; with a blank text _search is null and this
        // stays off.
        empty.Active = _search is { Rows.Count: 0 };
        if (empty.Active) nothing.SetKey("list.search_none", _search!.Text);
    }

    private Node? NewRow(UiList list, int index)
    {
        var item = _search!.Rows[index];
        // With 30 rows, making the row at index 20 asks for the next page, since 20 + 10 reaches
        // 30.
        _needsMore |= index + Lookahead >= _search.Rows.Count;
        switch (item.myType)
        {
            case SearchResultType.Label:
                var label = list.NewRow("Label");
                label.Need<UiText>().Key = item.label;
                return label;
            case SearchResultType.Artist:
                var row = list.NewRow("Artist").Need<SearchArtistRow>();
                var artist = DiscoveryCatalogue.EntryOf(item.dataArtists![0]);
                row.Fill(artist, () => ChooseArtist(artist, 1));
                return row.Node;
            case SearchResultType.ListArtist:
                var strip = list.NewRow("Artists").Need<DiscoveryStrip>();
                strip.Fill(null, item.dataArtists!.ConvertAll(DiscoveryCatalogue.EntryOf), ChooseArtist);
                return strip.Node;
            default:
                return SongSearch.SongOf(item.dataSong!) is { } song ? NewCard(song, _search.PositionOf(index)) : null;
        }
    }

    private Node NewCard(ConfigSongDataItem song, int position)
    {
        var card = results.NewRow("ItemSong4").Need<SongCardUGUI>();
        card.tempPos = position;
        card.from = "search";
        card.Model = song;
        // Rows are reused, so the handler is removed first; otherwise one click would be handled
        // several times.
        card.OnSongPlayClicked -= ChooseSong;
        card.OnSongPlayClicked += ChooseSong;
        return card.Node;
    }

    private static void ChooseSong(SongCardUGUI card, ConfigSongDataItem song)
    {
        LogSongSearch(SearchFinishAction.interact_with_search_result);
        LayoutDiscovery.LogSongClick(card, song);
    }

    private void ChooseArtist(DiscoveryEntry artist, int position)
    {
        // Comes before the handler, because the discovery page closes the search there, and
        // closing would otherwise be reported as how it ended.
        LogSongSearch(SearchFinishAction.interact_with_search_result);
        if (ArtistChosen != null) ArtistChosen(artist, position);
        else MessageBus.Annouce(new Message(MessageBusType.JumpToDiscovery, new object[] { artist.Kind, artist.Id, "" }));
    }
}
