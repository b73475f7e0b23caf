/*
 * Builds the song page from two lists: _songs holds the songs of the chosen category, and _rows
 * tells what each row shows, a song's index or a negative code. A choice goes from Choose through
 * the tab bar's change event to Open and on to ShowSongs, which refills both lists and then sets
 * the row count. The list asks NewRow for a node, and NewRow decodes the number. Messages about
 * changed songs lead to ShowSongs again. The tabs are first filled in OnStart, so code that may
 * run earlier tests or waits for them.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The home's first page: the catalogue by category, one card a song.</summary>
public sealed partial class UGUI_Home : Component
{
    private const string Row = "ItemSong4";
    private const int BannerRow = -1;
    private const int PromoRow = -2;
    private const string UnlockedTab = "unlocked";

    /// <summary>The row of the player's own music; its songs count down from here.</summary>
    private const int OwnMusicRow = -3;

    /// <summary>The rows of <see cref="FeatureRow.All"/> count up from here.</summary>
    private const int FirstFeatureRow = int.MinValue;

    /// <summary>Rows above the player's own music.</summary>
    private const int OwnMusicPlace = 4;

    public UiList list = null!;
    public TabBar tabs = null!;
    public Node empty = null!;

    /// <summary>An inactive node that holds the templates of other features' rows.</summary>
    public Node featureRows = null!;

    /// <summary>
    /// Holds the tabs in the same order as the tab bar, since an index of one is used in the other.
    /// </summary>
    private readonly List<FilterTab> _tabs = [];
    private List<ConfigSongDataItem> _songs = [];
    private string _promoLayout = "";

    /// <summary>For each row the index of its song, or one of the other kinds of rows.</summary>
    private readonly List<int> _rows = [];

    /// <summary>Id of the chosen category.</summary>
    public static string selectedSongTab
    {
        // The value is kept outside the page, so a newly built page can open the category that was
        // chosen last.
        get => AnalyticsContext.SelectedSongTab;
        private set => AnalyticsContext.SelectedSongTab = value;
    }

    public override void OnEnable()
    {
        this.Listen(MessageBusType.ResetSongsList, SongsChanged);
        this.Listen(MessageBusType.SongListChanged, SongsChanged);
        this.Listen(MessageBusType.LocalSongDataChanged, OwnSongAdded);
        this.Listen(MessageBusType.SwitchGameMode, CatalogueSwitched);
        this.Listen(MessageBusType.RefreshSongList, SongsChanged);
        this.Listen(MessageBusType.OnRefreshSonglist, SongsChanged);
        this.Listen(MessageBusType.ProductPurchased, SongsChanged);
        DayPass.Follow(this, () => ShowSongs(keepsPlace: true));
        SongCardUGUI.RefreshWhenChanged(this, list);
        this.Listen(MessageBusType.MoveToTab, MoveToTab);
        ListenForHints();
        var session = GlobalService.Instance;
        session.OnSetSOTD += SongOfTheDayChanged;
        UntilDisabled(() => session.OnSetSOTD -= SongOfTheDayChanged);
        this.Listen(MessageBusType.Mega_ClaimTime, ShowUnlockedSongs);
        this.Listen(MessageBusType.Mega_ResetSongCard, SongsChanged);
        // Before OnStart there are no tabs and nothing to refresh. On a later enable the song of
        // the day may have changed while its handler was detached.
        if (_tabs.Count > 0) ShowSongs(keepsPlace: true);
    }

    public override void OnDisable()
    {
        if (!World.IsRunning || _tabs.Count == 0) return;
        // The height is stored upside down and turned back in OnStart: 0.25 is saved as 0.75 and
        // restored as 1 - 0.75 = 0.25.
        PlayerDataService.Instance.PosHomeTab = new(0, 1 - list.Scroll.Position.Y);
    }

    public override void OnStart()
    {
        list.Show(0, NewRow);
        foreach (var filter in ConfigManager.Instance.configsFrb.filterTabs) AddTab(filter);
        if (_tabs.Count == 0) AddTab(new FilterTab { id = "all", title = "list.all" });
        AddUnlockedTab();
        // Choose only sets the bar's index and leaves the opening to this handler, so it has to be
        // attached before the first Choose. The place is restored after that, because Open resets
        // the scroll position.
        tabs.Changed.Add(index => Open(_tabs[index]));
        var place = PlayerDataService.Instance.PosHomeTab;
        if (!Choose(selectedSongTab)) Choose(_tabs[0].id);
        // Each game takes the page away; it comes back as it was left.
        else list.Scroll.Position = new(0, 1 - place.Y);
        ShowUnlockedSongs();
    }

    /// <summary>While every song is free, the list has a category for that.</summary>
    private void AddUnlockedTab()
    {
        if (UnlockSongToFreePlayController.IsFreePlayAllSong && !_tabs.Exists(tab => tab.id == UnlockedTab))
            AddTab(new FilterTab { id = UnlockedTab, title = "ui.free" });
    }

    /// <summary>Free hours that were just won lead to their category.</summary>
    private void ShowUnlockedSongs()
    {
        // Without tabs the flag stays set, so a win announced too early is still honoured by the
        // call at the end of OnStart.
        if (_tabs.Count == 0 || !GlobalService.Instance.forceShowUnlockTab) return;
        GlobalService.Instance.forceShowUnlockTab = false;
        AddUnlockedTab();
        Choose(UnlockedTab);
    }

    /// <summary>Follows the path "SONG_LIST/x", where x is a category or a song's id, once the list is ready.</summary>
    public void Navigate(NavigateData request) => StartRoutine(NavigateWhenReady(request));

    private IEnumerator NavigateWhenReady(NavigateData request)
    {
        yield return Wait.Until(() => _tabs.Count > 0);
        // Needs exactly two parts with a second that isn't empty. A category wins over a song with
        // the same id.
        var isFound = request.paths is ["SONG_LIST", { Length: > 0 } target] && (Choose(target) || ScrollToSong(target));
        if (!isFound) LogV2.LogWarning("The song list has no such place.", verbose: true);
        Helpers.Callback(isFound ? request.onSuccess : request.onFail);
    }

    private bool ScrollToSong(string key)
    {
        // A key the catalogue doesn't know ends here, before the player's category is changed.
        if (ConfigManager.Instance.configSongData?.records.Exists(IsMeant) != true) return false;
        // Choose refills _songs by way of Open, so the index is looked up only afterwards. It can
        // still be missing from the first category; then the result is false, though the tab has
        // changed.
        if (!_songs.Exists(IsMeant)) Choose(_tabs[0].id);
        var index = _songs.FindIndex(IsMeant);
        // Inserted rows shift the songs: with only a promotion on top, song 0 stands in row 1.
        if (index >= 0) list.ScrollTo(_rows.IndexOf(index));
        return index >= 0;

        bool IsMeant(ConfigSongDataItem song) => song.qvnID == key || song.GetCorrectSongId() == key;
    }

    private void AddTab(FilterTab filter)
    {
        tabs.Add(filter.title ?? "", filter.id);
        _tabs.Add(filter);
    }

    /// <summary>Opens a category by its id; false when there is none.</summary>
    private bool Choose(string? id)
    {
        // Case is ignored. A null id, as MoveToTab passes for data that isn't a string, matches
        // only a tab without an id.
        var index = _tabs.FindIndex(tab => string.Equals(tab.id, id, StringComparison.OrdinalIgnoreCase));
        if (index < 0) return false;
        tabs.Index = index;
        return true;
    }

    private void Open(FilterTab filter)
    {
        // Has to read the old category before it is overwritten: the first opening, with none
        // chosen yet, makes no sound.
        if (selectedSongTab.Length > 0) AudioEffectManager.Instance.PlayTabChange();
        selectedSongTab = filter.id ?? "";
        ShowSongs(keepsPlace: false);
    }

    private void ShowSongs(bool keepsPlace)
    {
        // The spread makes a list of its own, so moving the song of the day doesn't reorder the
        // catalogue's list.
        _songs = [.. ConfigManager.Instance.configSongData?.GetSongListFilter2(selectedSongTab) ?? []];
        BringSongOfTheDay();
        empty.Active = _songs.Count == 0;
        _rows.Clear();
        _rows.AddRange(Enumerable.Range(0, _songs.Count));
        // Only the first category gets extra rows, and none in kid mode. The order counts:
        // promotions go in before the own music, and feature rows come last so that they can step
        // over the player's songs.
        if (selectedSongTab == _tabs.FirstOrDefault()?.id && !ABTestManager.Instance.IsInKidMode)
        {
            AddPromotions();
            AddOwnMusic();
            AddFeatureRows();
        }

        // Comes last, since NewRow reads _rows and _songs by index as soon as the list asks for
        // rows.
        list.SetCount(_rows.Count, resetPosition: !keepsPlace);
    }

    private void AddPromotions()
    {
        // The banner goes in first, so a promotion pushes it down by one: index 2 ends up in row
        // 3. An index at or past the end shows no banner.
        if (ConfigManager.Instance.configsFrb.banner_home is { enable: true, index: >= 0 } banner && banner.index < _rows.Count)
            _rows.Insert(banner.index, BannerRow);
        if (AlbumPromoFeature.Current is not { } promotion) return;
        _promoLayout = Template.TryFind(promotion.layoutType) != null ? promotion.layoutType : AlbumPromoFeature.DefaultLayout;
        AddRowTemplate(_promoLayout, Template.Find(_promoLayout));
        _rows.Insert(0, PromoRow);
    }

    private void AddFeatureRows()
    {
        foreach (var (index, row) in FeatureRow.All.Index())
        {
            if (row.Place > _rows.Count || row.Template is not { } template || !row.IsDue()) continue;
            // The player's own songs stay together below their pack.
            var place = row.Place;
            while (place < _rows.Count && _rows[place] < OwnMusicRow) place++;
            _rows.Insert(place, FirstFeatureRow + index);
            AddRowTemplate(row.Name, template);
        }
    }

    private void AddRowTemplate(string name, Template template)
    {
        // ShowSongs runs many times, but a template is built only once per name.
        if (list.Templates.Exists(known => known.Name == name)) return;
        var source = template.Build(featureRows);
        source.Name = name;
        source.Active = false;
        list.Templates.Add(source);
    }

    private void AddOwnMusic()
    {
        if (LocalSong.LocalSongPackData is not { } pack) return;
        var songs = pack.isExpanded ? pack.songDataItems.Count : 0;
        // A pack with two songs gives -3, -4, -5 when expanded and only -3 when folded. A short
        // list takes them at its end.
        _rows.InsertRange(Math.Min(OwnMusicPlace, _rows.Count), Enumerable.Range(0, songs + 1).Select(i => OwnMusicRow - i));
    }

    /// <summary>The song of the day has a place of its own near the top.</summary>
    private void BringSongOfTheDay()
    {
        var session = GlobalService.Instance;
        var place = _songs.FindIndex(song => session.IsSongOfTheDay(song.qvnID, song.id));
        if (place < 0) return;
        var ofTheDay = _songs[place];
        _songs.RemoveAt(place);
        // The count is taken after the removal: of 10 songs 9 are left, so a position of 20
        // becomes 9, the end.
        _songs.Insert(Math.Clamp(session.sotdPosition, 0, _songs.Count), ofTheDay);
    }

    /// <summary>
    /// The feature range has to be tested before the own songs, because both lie below OwnMusicRow.
    /// For own songs -4 gives -3 + 4 - 1 = 0, the pack's first song.
    /// </summary>
    private Node NewRow(UiList list, int index) => _rows[index] switch
    {
        BannerRow => NewBanner(index),
        PromoRow => NewPromotion(),
        OwnMusicRow => NewOwnMusic(),
        < FirstFeatureRow / 2 and var row => list.NewRow(FeatureRow.All[row - FirstFeatureRow].Name),
        < OwnMusicRow and var row => NewOwnSong(OwnMusicRow - row - 1),
        var song => NewCard(song),
    };

    private Node NewOwnMusic()
    {
        var pack = list.NewRow(nameof(LocalSongPack)).Need<LocalSongPack>();
        pack.Refresh();
        return pack.Node;
    }

    private Node NewOwnSong(int index)
    {
        var card = list.NewRow(nameof(LocalSongPackItem)).Need<LocalSongPackItem>();
        card.Fill(LocalSong.LocalSongPackData!.songDataItems[index]);
        return card.Node;
    }

    private void OwnSongAdded() => StartRoutine(ShowNewOwnSong());

    /// <summary>The new song stands below its pack's row, which may be the last one in view.</summary>
    private IEnumerator ShowNewOwnSong()
    {
        // The frame of the import is busy with saving.
        yield return null;
        ShowSongs(keepsPlace: true);
        // The index is -1 when the open category has no pack row; then there is nothing to scroll
        // to.
        if (_rows.IndexOf(OwnMusicRow) is not (> 0 and var place)) yield break;
        list.ScrollTo(place - 1, 0.25f);
        // Waits as long as the scroll takes, so that the row below the pack can be in view when it
        // is looked up.
        yield return Wait.Seconds(0.25f);
        if (list.RowAt(place + 1)?.Find("PlayOwn") is { } play) UiFocus.Select(play);
    }

    private Node NewBanner(int index)
    {
        var config = ConfigManager.Instance.configsFrb.banner_home;
        var banner = list.NewRow("SongBanner").Need<SongBanner>();
        // A blank address leaves the banner's Url as it stands.
        if (!string.IsNullOrWhiteSpace(config.GetUrl)) banner.Url = config.GetUrl;
        banner.SetClickEventPram(new() { ["tab_id"] = config.tabId, ["position"] = index });
        return banner.Node;
    }

    private Node NewPromotion()
    {
        var card = list.NewRow(_promoLayout).Need<CrossPromoCard>();
        card.Refresh();
        return card.Node;
    }

    private Node NewCard(int index)
    {
        var row = list.NewRow(Row);
        var card = row.Need<SongCardUGUI>();
        // Counts from 1 within the category's songs, so inserted rows don't change it.
        card.tempPos = index + 1;
        card.from = "";
        card.Model = _songs[index];
        // Removing the handler first keeps a card that is handed out again from reporting one
        // click twice; removing an absent handler does nothing.
        card.OnSongPlayClicked -= OnSongClicked;
        card.OnSongPlayClicked += OnSongClicked;
        return row;
    }

    private void SongOfTheDayChanged(GlobalService session, (int Id, string QvnId)? song) => ShowSongs(keepsPlace: true);
    private void SongsChanged() => ShowSongs(keepsPlace: true);

    /// <summary>The other catalogue may have no song of the chosen category.</summary>
    private void CatalogueSwitched()
    {
        if (_tabs.Count > 0) Choose(_tabs[0].id);
        // Refills the list from the top even if the first category was already the chosen one.
        ShowSongs(keepsPlace: false);
    }

    private void MoveToTab(Message message) => Choose(message.data as string);
}
