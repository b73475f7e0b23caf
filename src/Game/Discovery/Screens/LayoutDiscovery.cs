using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The discovery page. It shows one of its rows, a grid, a song list and the search, as <see cref="DiscoveryPlace"/> says.
/// </summary>
public sealed class LayoutDiscovery : Component
{
    private const float FadeSeconds = 0.25f;
    private const float SettleSeconds = 0.45f;

    private static readonly MessageBusType[] ContentChanges =
    [
        MessageBusType.SongListChanged, MessageBusType.ResetSongsList, MessageBusType.AlbumChanged, MessageBusType.SwitchGameMode,
        MessageBusType.LanguageChanged, MessageBusType.ProductPurchased, MessageBusType.ActiveVipPassByDay,
    ];

    public DiscoveryScrollview scrollview = null!;
    public DiscoveryGrid grid = null!;
    public DiscoverySongList songs = null!;
    public SearchLayout search = null!;

    private bool _isStale;

    /// <summary>Only a tile's lock or count has changed, so an open song list is left as it is.</summary>
    private bool _areTilesStale;

    /// <summary>The grid or the list that the page has filled last.</summary>
    private object? _filled;

    internal static void LogSongClick(SongCardUGUI card, ConfigSongDataItem song)
    {
        GlobalService.Instance.CurrentSongPlayType = "discovery";
        if (song.Types_S is SongTypes.LEVEL or SongTypes.UNLOCK_BY_VIDEO or SongTypes.RUBY or SongTypes.COIN or SongTypes.VIP)
            QVNAnalyticsHelper.SongClick(song.songName, song.Types_S.ToString(), UGUI_Home.selectedSongTab);
    }

    public override void OnCreate()
    {
        PlayerDataService.Instance.initDiscovery = true;
        search.Changed += () => ShowPlace(animates: false);
        search.ArtistChosen += ChooseFromSearch;
        // These also come while another tab hides the page.
        this.Listen(MessageBusType.ClearStateDiscovery, Clear, Until.Destroyed);
        this.Listen<MergeSceneType>(MessageBusType.OnChangeSceneType, OnTab, Until.Destroyed);
        this.Listen<object[]>(MessageBusType.ShowCategory, OnShowCategory, Until.Destroyed);
    }

    public override void OnEnable()
    {
        _isStale = true;
        foreach (var change in ContentChanges) this.Listen(change, () => _isStale = true);
        this.Listen(MessageBusType.OnBuySong, OnTilesChanged);
        DayPass.Ended += OnTilesChanged;
        UntilDisabled(() => DayPass.Ended -= OnTilesChanged);
        this.Listen(MessageBusType.OnDiscoverySearch, search.Open);
        this.Listen(MessageBusType.TryNowPlaylist, () => StartRoutine(CheckTryNow()));
        if (PlaylistManager.Instance is not { } playlists) return;
        playlists.OnPlaylistChanged += OnPlaylistChanged;
        UntilDisabled(() => playlists.OnPlaylistChanged -= OnPlaylistChanged);
    }

    /// <summary>The page is filled only here, so that a home that opens on another tab does not pay for it.</summary>
    public override void OnLateFrame()
    {
        if (!_isStale && !(_areTilesStale && DiscoveryPlace.List == null)) return;
        _isStale = false;
        _areTilesStale = false;
        _filled = null;
        scrollview.Rebuild();
        var text = PlayerDataService.Instance.SearchText;
        if (text.Length == 0 && search.HasText) search.Close();
        else if (text != search.Text && text.Length > 0) search.Restore(text);
        ShowPlace(animates: false);
    }

    /// <summary>Closes the search, a suggested list, the song list or the grid, whichever comes first, and else leads home.</summary>
    [Bindable]
    public void PressedBackKey()
    {
        if (search.IsOpen)
        {
            search.Close();
            return;
        }

        var searched = DiscoveryPlace.List?.Search ?? "";
        if (!DiscoveryPlace.Back()) MessageBus.Annouce(new Message(MessageBusType.SetSceneType, MergeSceneType.HOME));
        else if (searched.Length > 0) search.Restore(searched);
        else ShowPlace(animates: true);
    }

    public void ScrollShard() => Reveal(DiscoveryKind.SHARD);

    /// <summary>Points at the search on the first visit, or goes on with the tour of the playlists.</summary>
    public IEnumerator CheckShowOnboarding()
    {
        var hints = OnboardingManager.Instance;
        if (hints.IsTryNowPlaylist || Prefs.Has(OnboardingManager.PREF_ONBOARDING_DISCOVERY)) yield break;
        yield return Wait.Seconds(SettleSeconds);
        if (!IsWorking || search.IsOpen || !scrollview.rows.Node.Active || Overlays.Any) yield break;
        Prefs.SetInt(OnboardingManager.PREF_ONBOARDING_DISCOVERY, 1);
        hints.Append(
            search.box.Node, Localization.Get("discovery.hint"), (int)OnboardingManager.TOOLTIPPOS.BOTTOM,
            onShow: static () => AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.search), onHighlightClick: search.Open);
    }

    /// <summary>
    /// Opens the grid of a kind or, with an id, that tile. Returns false, and changes nothing, when there is no such place.
    /// </summary>
    public bool ShowCategory(DiscoveryKind kind, string? id, string? songId, bool skipAnim)
    {
        var entries = DiscoveryCatalogue.EntriesOf(kind);
        var index = string.IsNullOrEmpty(id) ? 0 : entries.FindIndex(entry => entry.Id != DiscoveryCatalogue.Create && entry.IsCalled(id));
        if (index < 0 || entries.Count == 0) return false;
        Clear();
        // What is pending would fill the list again and lose the song.
        if (IsWorking) OnLateFrame();
        if (string.IsNullOrEmpty(id)) DiscoveryPlace.OpenGrid(kind);
        else Open(entries[index], index + 1, searched: "");
        ShowPlace(!skipAnim, string.IsNullOrEmpty(songId) ? null : songId);
        return true;
    }

    /// <param name="position">Of the tile, from 1.</param>
    public void Choose(DiscoveryEntry entry, int position)
    {
        search.Close();
        Open(entry, position, searched: "");
        ShowPlace(animates: true);
    }

    public void SeeAll(DiscoveryKind kind)
    {
        search.Close();
        if (kind == DiscoveryKind.ALBUM) AnalyticsHelper.LogBottomClickWithAccum("discover.album.seeall");
        DiscoveryPlace.OpenGrid(kind);
        ShowPlace(animates: true);
    }

    private static void Open(DiscoveryEntry entry, int position, string searched)
    {
        if (entry.Kind == DiscoveryKind.ALBUM && ABTestManager.Instance.IsInKidMode
            && int.TryParse(entry.Id, CultureInfo.InvariantCulture, out var pack))
            KidModeEventTracking.LogDiscoverPlaylistClick(pack);
        if (entry.Kind == DiscoveryKind.PLAYLIST) PlaylistTiles.Choose(entry);
        else if (entry.Kind == DiscoveryKind.SHARD) ShardSongs.Choose(entry, position);
        else DiscoveryPlace.OpenList(new(entry, position) { Search = searched });
    }

    private void ChooseFromSearch(DiscoveryEntry artist, int position)
    {
        Open(artist, position, search.Text);
        search.Close();
    }

    private void ShowPlace(bool animates, string? songId = null)
    {
        if (!IsWorking) return;
        var place = search.IsOpen ? null : (object?)DiscoveryPlace.List ?? DiscoveryPlace.Grid;
        if (place != _filled) MessageBus.Annouce(new Message(MessageBusType.ForceStopPreview, true));
        search.Node.Active = place == null;
        scrollview.rows.Node.Active = place == null && !search.HasText;
        grid.Node.Active = place is BackupGridDiscovery;
        songs.Node.Active = place is BackupSongListDiscovery;
        if (place == _filled) return;
        _filled = place;
        if (place is BackupGridDiscovery tiles) grid.Show(tiles);
        else if (place is BackupSongListDiscovery list) songs.Show(list, songId);
        if (animates) FadeIn((place == null ? scrollview.rows.Node : grid.Node.Active ? grid.Node : songs.Node).Need<UiGroup>());
    }

    private void FadeIn(UiGroup view)
    {
        Tween.Kill(this, complete: true);
        view.Alpha = 0;
        Tween.To(this, () => view.Alpha, alpha => view.Alpha = alpha, 1, FadeSeconds).RealTime();
    }

    private DiscoveryStrip? Reveal(DiscoveryKind kind)
    {
        Clear();
        if (!IsWorking) return null;
        OnLateFrame();
        return scrollview.ScrollTo(kind);
    }

    private IEnumerator CheckTryNow()
    {
        if (!OnboardingManager.Instance.IsTryNowPlaylist || Reveal(DiscoveryKind.PLAYLIST) is not { } strip) yield break;
        strip.tiles.ScrollTo(0);
        yield return Wait.Seconds(SettleSeconds);
        if (strip.tiles.RowAt(0) is { } create) PlaylistTiles.PointAtCreate(create);
    }

    private void Clear()
    {
        if (search.IsWorking) search.Close();
        DiscoveryPlace.Clear();
        _isStale = true;
    }

    /// <summary>A page that is left forgets its place, but keeps its look while it slides away.</summary>
    private void OnTab(MergeSceneType tab)
    {
        if (tab == MergeSceneType.DISCOVERY)
        {
            _isStale |= _filled != null && DiscoveryPlace.Grid == null && DiscoveryPlace.List == null;
            if (IsWorking) StartRoutine(CheckTryNow());
            return;
        }

        if (search.IsWorking) search.Close();
        DiscoveryPlace.Clear();
    }

    /// <summary>The items are the kind or its name, a tile's id, and a song's id; the last two may be empty.</summary>
    private void OnShowCategory(object[] items)
    {
        if (items is [var name, var id, var song] && Enum.TryParse<DiscoveryKind>($"{name}", out var kind) && Enum.IsDefined(kind))
            ShowCategory(kind, $"{id}", $"{song}", skipAnim: false);
    }

    private void OnPlaylistChanged(PlaylistManager store, PlaylistManager.PlaylistEventArgs change) => OnTilesChanged();

    private void OnTilesChanged() => _areTilesStale = true;
}
