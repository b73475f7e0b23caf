/*
 * Plays through the discovery page as a user would, by taps, typed text and the back key, and
 * checks where the steps lead. xUnit builds a new instance for each test, so each starts with its
 * own GameDriver that has already entered the tab, and Dispose ends it. Shown boils the visible
 * parts down to a short text such as "rows", "grid Albums" or the name of an entry, and Back
 * presses Escape and returns that text. Input takes effect over game time, so many steps are
 * followed by Settle, Run, Until or WaitFor before the result is read. Songs, settings and the
 * current place are reached through singletons such as ConfigManager.Instance.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;
using static Starlume.Game.Tests.Discovery.DiscoverySamples;

namespace Starlume.Game.Tests.Discovery;

public sealed class DiscoveryPageTests : IDisposable
{
    private readonly GameDriver _game = new();

    public DiscoveryPageTests() => Enter(_game);

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Looked up anew at each use, so it still finds the page after a change of scene has replaced
    /// it.
    /// </summary>
    private static LayoutDiscovery Page => GameDriver.Find<LayoutDiscovery>();

    /// <summary>What the page shows; a second view at the same time would be named too.</summary>
    private static string Shown => ConfigManager.Instance.CurrentSceneType != MergeSceneType.DISCOVERY ? "home" : string.Concat(
        Page.scrollview.rows.Node.Active ? "rows" : "",
        Page.search.results.Node.ActiveInHierarchy ? "search " + Page.search.Text : "",
        Page.grid.Node.Active ? "grid " + Page.grid.title.Text : "",
        Page.songs.Node.Active ? DiscoveryPlace.List!.Entry.Name : "");

    /// <summary>
    /// Sorted by tempPos, so that Cards[0] is the first song of the list whatever the order of the
    /// nodes in the tree.
    /// </summary>
    private static List<SongCardUGUI> Cards => [.. Page.Node.AllInChildren<SongCardUGUI>().OrderBy(card => card.tempPos)];

    private static void Send(MessageBusType type, object? data = null) => MessageBus.Annouce(new Message(type, data));

    /// <summary>
    /// Takes the first tile with this label in the whole scene, and throws if there is none.
    /// </summary>
    private void TapTile(string name) => _game.Tap(SceneTree.FindAll<DiscoveryTile>().First(tile => tile.label.Text == name).Node);

    private string Back()
    {
        _game.Press("Escape");
        return Shown;
    }

    [Fact]
    public void The_back_key_closes_the_search_a_suggestion_the_list_and_the_grid_and_then_leads_home()
    {
        // Goes three levels deep, from the grid of albums to an album and on to a search, so that
        // the back key has something to undo at each level.
        _game.Tap("ALBUM/SeeAll");
        TapTile("Quiet Night");
        Assert.Equal(ConfigManager.Instance.configSongPack!.GetPackById(4)!.SongIDs, Cards.Select(card => card.Model.IdToString));
        // Puts the list at a known place, which has to be the same after the search has opened and
        // closed over it.
        Page.songs.rows.Scroll.Position = new(0, 0);
        _game.Settle();
        TapTile("Around the Campfire");
        // The place is a chain of steps with their positions: see_all at 0, the album at 4, the
        // song at 1. The 2 at the end is the number passed in.
        Assert.Equal(
            "discovery.(1)albums.(0)see_all.(4)quiet_night.(1)around_the_campfire.2", GlobalService.Instance.GetDetailSongLoc(2, ""));
        _game.Tap("DiscoverTab");
        _game.Type("SearchInput", "ode");

        Assert.Equal("search", ScenePopupTracking.GetCurrentScenePopup());
        // The items of the array are evaluated from left to right, so Shown is read before the
        // first press and each Back closes one more level: first the suggestion, then the search.
        Assert.Equal(["search ode", "Around the Campfire", "Quiet Night"], new[] { Shown, Back(), Back() });
        Assert.Equal(0, Page.songs.rows.Scroll.Position.Y, 0.02);
        Assert.Equal(["grid Albums", "rows"], new[] { Back(), Back() });
        Assert.False(GlobalService.Instance.IsShowingDiscoveryList());
        Assert.Equal("discover", ScenePopupTracking.GetCurrentScenePopup());
        Assert.Equal("home", Back());
        Assert.Equal("home", ScenePopupTracking.GetCurrentScenePopup());
    }

    /// <summary>
    /// A null place means that Navigate has to return false. Kinds are accepted in either case
    /// ("album/3"), and an artist by number or by a name with hyphens.
    /// </summary>
    [Fact]
    public void Paths_open_their_place_and_an_unknown_id_fails_and_shows_all_of_its_kind()
    {
        (string Path, string? Place)[] cases =
        [
            ("ALBUM", "grid Albums"), ("album/3", "Fast Fingers"), ("ALBUM/99", null), ("GENRE/Lo-Fi", "Lo-fi"), ("GENRE/polka", null),
            ("ARTIST/20101", "Ludwig van Beethoven"), ("ARTIST/edvard-grieg", "Edvard Grieg"), ("ARTIST/20101/101", null),
            ("PLAYLIST", "grid Playlists"), ("PLAYLIST/CREATE", null), ("SHARD", null), ("0", null), ("", null),
        ];
        foreach (var (path, place) in cases)
        {
            // The cases build on each other, so their order matters: a path that fails leaves the
            // page of the case before it. "ARTIST/20101/101" still shows "Edvard Grieg", and
            // "SHARD" still shows "grid Playlists".
            var before = Shown;
            var isKnown = Go(path);
            _game.Settle();
            // With a known kind but an unknown album or genre, the page opens the grid of that
            // kind instead of staying where it was.
            var grid = path switch { "ALBUM/99" => "grid Albums", "GENRE/polka" => "grid Genres", _ => before };
            // The path stands on both sides so that a failure names its case.
            Assert.Equal((path, place != null, place ?? grid), (path, isKnown, Shown));
        }

        Send(MessageBusType.ClearStateDiscovery);
        _game.Settle();
        Assert.Equal("rows", Shown);
    }

    [Fact]
    public void A_link_from_another_tab_shows_its_song_and_leaving_the_tab_forgets_the_list()
    {
        _game.Tap("HomeTab");
        _game.Run(0.6);
        // The parts are kind, entry and song: album 2 opens and scrolls until song 131 is in view.
        var request = new NavigateData { mergeScene = MergeSceneType.DISCOVERY, paths = ["ALBUM", "2", "131"] };
        GameDriver.Find<MergeSceneUI_3>().Navigate(request);
        _game.Run(1);
        Assert.True(Cards.Single(card => card.Model.id == 131).Node.IsInView(0.9f));

        _game.Tap("HomeTab");
        Assert.False(GlobalService.Instance.IsShowingDiscoveryList());
        Enter(_game);
        Assert.Equal("rows", Shown);
        // The same kind of jump by message, sent while the page is already open; its data is an
        // array in the order kind, entry, song.
        Send(MessageBusType.JumpToDiscovery, new object[] { "GENRE", "rock", "" });
        _game.Run(1);
        Assert.Equal("Rock", Shown);
        Assert.All(Cards, card => Assert.Equal("Rock", card.Model.genre));
    }

    /// <summary>
    /// Started from the search itself, the game returns to the search; started from an artist found
    /// there, it returns to the artist's list, with the search still one step behind it.
    /// </summary>
    [Theory]
    [InlineData(false, "Ludwig van Beethoven")]
    [InlineData(true, "search beet")]
    public void The_place_survives_a_game(bool playsFromSearch, string place)
    {
        // Moves the rows away from their start, so that the comparison of heights at the end can
        // tell a restored position from a fresh page.
        Page.scrollview.rows.Scroll.ScrollBy(new(0, -150));
        _game.Settle();
        var height = GameDriver.Find("ARTIST").WorldPosition.Y;
        _game.Type("SearchInput", "beet");
        if (!playsFromSearch) _game.Tap("Results/Artist");
        var log = EventLog.Listen();
        _game.Tap(Cards[0].controls.Node);
        _game.WaitFor(Scenes.GamePlay);
        var click = log.Events.Find(logged => logged.Name == "song_click")!;
        Assert.Equal(("LEVEL", UGUI_Home.selectedSongTab), (click["unlock_type"], click["location"]));
        Assert.Equal((101, "discovery"), (GlobalService.Instance.CurrentSongPlay!.id, GlobalService.Instance.CurrentSongPlayType));
        _game.OpenScene(Scenes.ResultUI);
        // Drops what was logged up to here, so that the check below sees just the events of the
        // return: restoring the search must not be logged as a new one.
        log.Lines.Clear();
        _game.Press("Escape");
        _game.WaitFor(Scenes.MergeSceneUI_3);
        _game.Run(0.5);

        Assert.Equal(place, Shown);
        Assert.DoesNotContain("search", log.Names);
        // From the artist's list the first press leads to the search and the second to the rows;
        // from the search a single press is enough.
        if (!playsFromSearch) Assert.Equal("search beet", Back());
        Assert.Equal("rows", Back());
        Assert.Equal(height, GameDriver.Find("ARTIST").WorldPosition.Y, 1.0);
    }

    [Fact]
    public void The_search_follows_each_key_and_reports_its_end_once()
    {
        var log = EventLog.Listen();
        // Typing adds to what the field holds, so the three calls make "beethoven ", "beethoven
        // fur" and "beethoven furx", and the results narrow from several songs to one and then to
        // none.
        _game.Type("SearchInput", "beethoven ");
        Assert.True(Cards.Count > 2);
        _game.Type("SearchInput", "fur");
        Assert.Equal([105], Cards.Select(card => card.Model.id));
        _game.Type("SearchInput", "x");
        Assert.Contains("beethoven furx", GameDriver.TextOf("NothingFound/Text"));
        _game.Tap("Clear");
        Assert.Equal("rows", Shown);

        _game.Type("SearchInput", "grieg");
        // Reports the end of the search directly and then again through Cancel. With the search
        // ended by Clear that makes two searches, and the log must hold two entries, not three.
        SearchLayout.LogSongSearch(SearchFinishAction.close_search_bar_or_navigate_away);
        _game.Tap("Cancel");
        Assert.Equal(("rows", false), (Shown, Page.search.IsOpen));
        Assert.Equal(2, log.Names.Count(name => name == "song_search"));

        // Keys that only pass through the field leave no search open, which the back key would have to close.
        _game.Tap("SearchInput");
        Assert.True(Page.search.IsOpen);
        // Moves on from the empty field without typing. The next press of Escape has to lead home
        // at once instead of being spent on closing the search.
        _game.Press("Down");
        Assert.Equal("home", Back());
        Assert.Equal("grieg", Prefs.GetString("song_search_last_keyword"));
    }

    [Fact]
    public void An_artist_found_on_the_search_page_of_the_older_menu_opens_on_the_discovery_page()
    {
        _game.Tap("HomeTab");
        _game.Run(0.6);
        // Builds the older search page by hand on the home tab, so the typing and the tap go to
        // its field and its results.
        var page = Template.Find(GameConsts.ResourcesPath.SEARCH_TAB_PREFAB).Build(GameDriver.Find("Pages"));
        _game.Type("SearchInput", "mozart");
        _game.Tap("Results/Artist");
        // The page is gone right after the tap, so the jump to the discovery page has to finish
        // without it.
        page.Destroy();
        _game.Run(1);
        Assert.Equal("Wolfgang Amadeus Mozart", Shown);
    }

    [Fact]
    public void Kid_mode_offers_and_finds_only_its_own_songs()
    {
        // Leaves a search with results open across the switch, to show that its cards go away with
        // the songs.
        _game.Type("SearchInput", "swan");
        Assert.NotEmpty(Cards);
        // Kid mode needs the subscription, the setting and a new load of the configuration.
        // ParseAll runs as a routine over several frames, so the test waits for album 101 and the
        // song table before it announces the switch.
        PlayerDataService.Instance.SetVipSubcription((int)StorePackage.VIP_subscription_kidmode);
        Prefs.SetInt("PREF_KID_MODE", 1);
        LazyConfigLoader.Instance.SwitchToKidMode();
        LazyConfigLoader.Instance.StartRoutine(LazyConfigLoader.Instance.ParseAll());
        _game.Until(() => ConfigManager.Instance.configSongPack?.GetPackById(101) != null && ConfigManager.Instance.configSongData != null);
        Send(MessageBusType.SwitchGameMode);
        _game.Settle();
        Assert.Empty(Cards);
        DiscoveryKind[] kinds = [DiscoveryKind.ALBUM, DiscoveryKind.GENRE, DiscoveryKind.ARTIST];
        Assert.All(kinds.SelectMany(DiscoveryCatalogue.EntriesOf), entry => Assert.NotEmpty(DiscoveryCatalogue.SongsOf(entry)));
        // An artist that was known before the switch is now refused like an unknown one.
        Assert.False(Go("ARTIST/edvard-grieg"));

        // A parent's playlist shows only the kid's songs, and keeps the others.
        LocalServices.Connect();
        var kidSongs = ConfigManager.Instance.configSongData!.records;
        Assert.DoesNotContain(DiscoveryCatalogue.EntriesOf(DiscoveryKind.PLAYLIST), entry => entry.Name == "By the Water");
        // One song from outside kid mode and one from within. The view shows the second alone,
        // while the playlist itself still counts 2.
        var mixed = Playlists.PlaylistSamples.Make("Mixed", 109, kidSongs[0].id);
        PlaylistViewController.Create(mixed.Id, "", null);
        _game.Settle();
        Assert.Equal([kidSongs[0]],
            GameDriver.Find<PlaylistViewController>().Node.AllInChildren<SongCardUGUI>().Select(card => card.Model));
        Assert.Equal(2, mixed.Count);
        SearchSongToAddViewController.Create(mixed.Id, null);
        // Without a search text the page offers the kid songs, no more and no fewer.
        Assert.Equal(kidSongs.Count, GameDriver.Find<SearchSongToAddViewController>().list.Count);

        // The artists of the other songs are there again after kid mode.
        var artists = ConfigManager.Instance.configArtistDiscovery!;
        // The count is taken in kid mode; rebuilding the cache, even with the qvnId of each artist
        // emptied, must not drop artists from the table.
        var count = artists.count;
        artists.records.ForEach(artist => artist.qvnId = "");
        PlayerDataService.Instance.BuildCacheCategoryPosition();
        Assert.Equal(count, artists.count);
    }

    [Fact]
    public void The_shipped_shard_row_reports_its_songs_and_tiles_follow_what_happens_in_a_song_list()
    {
        var log = EventLog.Listen();
        Page.ScrollShard();
        _game.Run(2.5);
        Assert.StartsWith("discovery.(5)song_shard.", $"{log.Last("song_impression")["detailed_song_location"]}");
        var song = ConfigManager.Instance.ConfigSongShard!.records[0];
        Assert.True(Tile(song.songName).locked.Active);

        // Changes a favorite and unlocks a song while an album covers the rows, so the tiles have
        // to be up to date when the back key shows them again.
        Go("ALBUM/2");
        _game.Settle();
        _game.Tap(Cards[0].playlistButtons!.favorite.Node);
        PlayerDataService.Instance.UnlockWithShard(song);
        Send(MessageBusType.OnBuySong, song.id);
        Assert.Equal("rows", Back());
        Assert.Equal((Localization.Get("discovery.song_count", 1), false),
            (Tile("My Favorites").detail.Text, Tile(song.songName).locked.Active));
        // The tile was locked at the start of the test; now that the song is unlocked, a tap
        // starts the game.
        TapTile(song.songName);
        _game.WaitFor(Scenes.GamePlay);

        // Searches again at each call, so it returns the tile as it is now and not one from before
        // an update.
        static DiscoveryTile Tile(string name) => SceneTree.FindAll<DiscoveryTile>().First(tile => tile.label.Text == name);
    }

    [Fact]
    public void Every_shipped_song_is_found_by_its_name()
    {
        // The index of artists is empty, so a song can be found by its own name alone and not by
        // way of its artist.
        var artists = new SearchIndex<ConfigArtistDiscoveryItem>([], artist => artist.name);
        Assert.All(ConfigManager.Instance.configSongData!.records, song =>
            Assert.Contains(new SongSearch(song.songName, artists).Rows,
                row => row.dataSong is { } found && SongSearch.SongOf(found) == song));
    }

    [Fact]
    public void The_layout_orders_the_rows_and_only_a_won_shard_song_plays()
    {
        OfferShardSongs();
        // Listed out of order on purpose of the check: pos puts SHARD above GENRE, the limit cuts
        // the genres to 2 tiles, and the unknown id "?" gives no row.
        DiscoveryCatalogue.Layout.sections = [new() { id = "GENRE", pos = 2, limit = 2 }, new() { id = "?" },
            new() { id = "SHARD", pos = 1 }];
        Page.ScrollShard();
        _game.Settle();
        // A greater Y is higher on the screen, so descending order reads the rows from top to
        // bottom.
        var strips = Page.Node.AllInChildren<DiscoveryStrip>().OrderByDescending(strip => strip.Node.WorldPosition.Y);
        Assert.Equal([("SHARD", 4), ("GENRE", 2)], strips.Select(strip => (strip.Node.Name, strip.tiles.Count)));

        object? tab = null;
        // Subscribes before the tap, or the message would be missed. A locked song sends the
        // player to the battle tab instead of starting.
        MessageBus.Instance.Subscribe(MessageBusType.LockSongShard, message => tab = message.data);
        TapTile("Turkish March");
        Assert.Equal(MergeSceneType.BATTLE_MODE, tab);
        Assert.NotEqual(110, GlobalService.Instance.CurrentSongPlay?.id);
        // Back to the discovery tab, since the second tap needs its tiles: song 130 is the one
        // that OfferShardSongs has unlocked, so it plays.
        Send(MessageBusType.SetSceneType, MergeSceneType.DISCOVERY);
        _game.Run(0.6);
        TapTile("Moonlight Sonata");
        Assert.Equal(130, GlobalService.Instance.CurrentSongPlay?.id);
    }

    [Fact]
    public void The_first_visit_points_at_the_search_once()
    {
        // Without the stored mark the next visit counts as the first one.
        Prefs.Delete(OnboardingManager.PREF_ONBOARDING_DISCOVERY);
        // The first round expects the hint, and a click on it has to put the focus into the search
        // field; the second round expects neither.
        foreach (var isFirst in (bool[])[true, false])
        {
            _game.Tap("HomeTab");
            Enter(_game);
            _game.Run(0.3);
            Assert.Equal(isFirst, OnboardingManager.Instance.IsShowing);
            if (isFirst) OnboardingManager.Instance.Highlight_OnClick();
            _game.Run(0.3);
            Assert.Equal(isFirst, Page.search.box.inputField.IsFocused);
        }
    }

    [Fact]
    public void The_playlist_row_follows_the_store_and_the_membership_and_the_tour_points_at_its_first_tile()
    {
        Assert.Equal(
            [DiscoveryCatalogue.Create, DiscoveryCatalogue.Premium],
            DiscoveryCatalogue.EntriesOf(DiscoveryKind.PLAYLIST).Where(entry => entry.IsLocked).Select(entry => entry.Id));
        // The membership unlocks the playlist tiles, which is why the first one is no longer
        // locked when the tour points at it.
        PlayerDataService.Instance.SetVipPass(1);
        OnboardingManager.Instance.StartTryNowPlaylist();
        _game.Until(() => OnboardingManager.Instance.IsShowing);
        var strip = GameDriver.Find("PLAYLIST").Need<DiscoveryStrip>();
        Assert.True(strip.tiles.RowAt(0)!.IsInView(0.9f));
        Assert.False(strip.tiles.RowAt(0)!.Need<DiscoveryTile>().locked.Active);

        // The row listens to the store: the new playlist gets its tile without the page being
        // opened again.
        Assert.True(PlaylistManager.Instance!.AddPlaylist("Mine", [], 0, false, "", out _, out _));
        _game.Settle();
        Assert.Contains(strip.Node.AllInChildren<DiscoveryTile>(), tile => tile.label.Text == "Mine");
    }

    [Fact]
    public void Playlist_tiles_open_their_views()
    {
        Assert.True(Go("PLAYLIST/FAVORITE"));
        _game.Run(0.6);
        // A playlist opens as a view on this stack, above the page, so Escape empties the stack
        // and uncovers the rows.
        var views = StackViewController.Instance!;
        Assert.IsType<PlaylistViewController>(views.Peek());
        _game.Press("Escape");
        _game.Run(0.6);
        Assert.Equal(("rows", true), (Shown, views.IsEmpty()));
        _game.Tap("SearchInput");
        Assert.Equal("", PlayerDataService.Instance.DiscoverySection);

        // The tile for a new playlist is locked without a membership, so the pass has to be set
        // before the tap.
        PlayerDataService.Instance.SetVipPass(1);
        Go("PLAYLIST");
        _game.Settle();
        TapTile("Create playlist");
        _game.Run(0.6);
        Assert.IsType<CreatePlaylistViewController>(views.Peek());
        Assert.Equal("playlist_category", GlobalService.Instance.createPlaylistLocation);
    }

    [Fact]
    public void Every_shipped_album_genre_and_artist_has_songs_and_a_picture_of_its_own()
    {
        DiscoveryKind[] kinds = [DiscoveryKind.ALBUM, DiscoveryKind.GENRE, DiscoveryKind.ARTIST];
        // Entries of the three kinds are put together, so a picture shared by an album and an
        // artist fails too.
        var entries = kinds.SelectMany(DiscoveryCatalogue.EntriesOf).ToList();
        Assert.All(entries, entry => Assert.True(BuiltIn.Has(entry.Picture) && DiscoveryCatalogue.SongsOf(entry).Count > 0, entry.Name));
        Assert.Distinct(entries.Select(entry => entry.Picture));
    }
}
