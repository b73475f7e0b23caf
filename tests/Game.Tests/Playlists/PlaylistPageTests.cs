/*
 * Tests the playlist pages from the player's side: making, editing, playing, sharing, receiving
 * and deleting playlists, plus the hints and the artwork. Tests open a page through its Create
 * method or a tap, let it settle, act on it and then compare what the top page shows with what
 * PlaylistManager holds. Those that need a server start the game through LocalServices, where
 * single answers can be replaced or made to fail. Member grants membership and skips the hints, so
 * tests about either of these set them up themselves.
 */
using System.Text;
using Starlume.Engine;
using Starlume.Game.Tests.Discovery;
using Zelltone.Playlist.UI;
using static Starlume.Game.Tests.LocalServices;
using static Starlume.Game.Tests.GameDriver;
using static Starlume.Game.Tests.Playlists.PlaylistSamples;

namespace Starlume.Game.Tests.Playlists;

public class PlaylistPageTests
{
    private static PlaylistManager Store => PlaylistManager.Instance;
    private static BaseViewController? Top => StackViewController.Instance?.Peek();
    private static string Notice => Find<MessagePopup>().content.Text;
    /// <summary>
    /// Reads the first list under the top page into an array, so it is a snapshot; a page must be
    /// open.
    /// </summary>
    private static int[] Shown => [.. SongsOf(Top!.Node.GetInChildren<UiList>()!)];

    [Fact]
    public void A_playlist_is_made_filled_renamed_thinned_and_deleted_by_its_pages()
    {
        using var game = Member(new GameDriver(20));
        CreatePlaylistViewController.Create("", "", "", null);
        game.Settle();
        Assert.Equal("My Playlist #1", TextOf("Name/Text"));
        // A name of blanks only is refused with the message for an empty name, while the trailing
        // blank of "Trip " below is cut off.
        game.Host.Type("   ");
        game.Press("Return");
        Assert.Equal(PlaylistManager.ErrorEmptyName, Notice);
        game.Press("Escape");
        game.Type("Name", "Trip ");
        game.Tap(Find("Icons").Children[^1].Children[0]);
        game.Tap("Done");

        // The new playlist's page opens the search by itself.
        Store.LimitSongsPerPlaylist = 3;
        game.Tap("Candidates/SongCard");
        var candidates = Find("Candidates").Need<UiList>();
        foreach (var row in new[] { 1, 2, 3 }) game.Tap(candidates.RowAt(row)!);
        Assert.Contains("3", Notice);
        game.Press("Escape");
        // The first Escape closes the notice. This one tries to leave the search and raises a
        // question; answering no stays there, so Done can still keep the songs.
        game.Press("Escape");
        Find<MessagePopup>().OnNoBtnClicked();
        game.Tap("Done");
        var trip = Store.GetMostCreatedPlaylist();
        Assert.Equal(("Trip", "covers/playlist_premium"), (trip.Name, PlaylistCover.AddressOf(trip)));
        Assert.Equal([101, 103, 104], Shown);

        game.Tap("Rename");
        game.Host.Type("Tour");
        game.Press("Return");
        Assert.Equal("Tour", TextOf("PlaylistName"));

        game.Tap("RemoveSongs");
        game.Tap("RemoveMark");
        // Escape drops the marked removal, so all three songs are still there.
        game.Press("Escape");
        Assert.Equal(3, Shown.Length);
        game.Tap("RemoveSongs");
        // The filter leaves 104 as the only row, even after Cancel, so the next RemoveMark is
        // certain to hit that song.
        game.Type("PlaylistViewController/SearchField/input", "greens");
        game.Tap("PlaylistViewController/SearchField/Cancel");
        Assert.Equal([104], Shown);
        game.Tap("RemoveMark");
        game.Tap("DoneRemoving");
        Find<MessagePopup>().OnYesBtnClicked();
        // Killing the game before reading back proves that the rename and the removal were stored,
        // not just held in memory.
        game.Restart(kill: true);
        Assert.Equal("Tour: song-101 song-103",
            $"{Store.GetPlaylistById(trip.Id)!.Name}: {string.Join(' ', Store.GetPlaylistById(trip.Id)!.SongIds)}");

        PlaylistViewController.Create(trip.Id, "", null);
        game.Settle();
        game.Tap("Delete");
        Find<MessagePopup>().OnYesBtnClicked();
        Assert.DoesNotContain(PlayerDataService.Instance.GetPlayerData().playlists!, playlist => playlist.Id == trip.Id);

        // A page that cannot open leaves the one below it alone.
        AddToPlaylistViewController.Create("song-101", "");
        PlaylistViewController.Create(trip.Id, "", null);
        Assert.IsType<AddToPlaylistViewController>(Top);
    }

    [Fact]
    public void The_heart_and_the_favourites_playlist_agree_and_only_members_have_others()
    {
        using var game = new GameDriver(20);
        SkipHints();
        var card = Find("ItemSong4").Need<SongCardUGUI>();
        // Made directly through the store, since the player is not a member yet and the pages
        // would not allow it.
        var other = Make("Other");
        game.Tap(card.playlistButtons!.favorite.Node);
        Assert.Equal([card.Model.qvnID], Store.GetFavorites()!.SongIds);

        PlaylistViewController.Create(Store.GetFavorites()!.Id, "", null);
        game.Settle();
        // Taking the song out on the page must also switch off the heart on the card behind it.
        game.Tap("PlaylistViewController/Favorite");
        Assert.Empty(Shown);
        Assert.False(card.playlistButtons.favorite.IsOn);
        game.Press("Escape");

        game.Tap(card.playlistButtons.add);
        var list = Find<AddToPlaylistViewController>().loopList;
        // For a player without membership, tapping another playlist adds nothing and covers the
        // page; the loop below presses Escape until the page is on top again.
        game.Tap(list.RowAt(2)!);
        Assert.Equal(0, other.Count);
        while (Overlays.Top!.Node != Top!.Node) game.Press("Escape");
        // Favourites, in row 1, stay open to everybody.
        game.Tap(list.RowAt(1)!);
        Assert.True(card.playlistButtons.favorite.IsOn);

        game.Tap(card.playlistButtons.add);
        GMTool.isCheatVip = true;
        // The page is open while the purchase is announced and has to update in place.
        MessageBus.AnnouceHighPriorityMessage(new Message(MessageBusType.ProductPurchased, "vip"));
        Assert.Equal("3/100", Find<AddToPlaylistViewController>().quantity.Text);
        game.Tap("CreateRow");
        game.Press("Return");
        game.Settle();
        // A playlist created from this page receives the song at once, and the page closes.
        Assert.Equal([card.Model.qvnID], Store.GetMostCreatedPlaylist().SongIds);
        Assert.Equal((4, false), (Store.Count, Overlays.Any));
    }

    [Fact]
    public void A_run_goes_on_by_itself_ends_after_the_last_song_and_leads_back_to_its_page()
    {
        using var game = Member(new GameDriver(20));
        PlaylistViewController.Create(Make("Trip", 103, 101).Id, "", null);
        game.Settle();
        game.Tap("PlayAll");
        Finish(103);
        Assert.Equal("result", ScenePopupTracking.GetCurrentScenePopup());
        // While another song is to follow, the result offers no replay.
        Assert.False(CanReach("Replay"));
        game.Tap("AddToPlaylist");
        // The open page holds the countdown: after 6 seconds the result is still there. Once it is
        // closed, song 101 starts without a further tap.
        game.Run(6);
        Assert.True(IsOpen(Scenes.ResultUI));
        game.Press("Escape");
        Finish(101);
        // Only after the last song does the run end, which switches the playlist mode off and
        // brings the replay back.
        Assert.True(Find("PlaylistFinished").Active && CanReach("Replay") && !PlaylistManager.IsPlayingPlaylistMode);

        game.Tap("Home");
        game.WaitFor(Scenes.MergeSceneUI_3);
        game.Settle();
        Assert.Equal("playlist_song", ScenePopupTracking.GetCurrentScenePopup());
        game.Tap("PlayAll");
        Finish(103);
        game.Tap("CancelAutoplay");
        // The same stretch of time as above, now to show that a cancelled run does not go on.
        game.Run(6);
        Assert.True(CanReach("Replay"));

        // Waits until the board exists and its canvas group is hidden, checks that the expected
        // song is on, then jumps to the result without playing.
        void Finish(int song)
        {
            game.Until(() => SceneTree.Find<GamePlaySceneController>() is { canvasGroup.Node.Active: false }, 60, "The board");
            Assert.Equal(song, GlobalService.Instance.CurrentSongPlay!.id);
            game.OpenScene(Scenes.ResultUI);
        }
    }

    [Fact]
    public void A_link_brings_the_known_songs_to_another_player_who_keeps_a_copy()
    {
        string link;
        // The sender's game ends with this block, before the receiver's starts; only the link and
        // the server's data pass between them.
        using (var sender = Member(LocalServices.StartGame()))
        {
            var trip = Make("Voyage d’été", 105, 101);
            PlaylistViewController.Create(trip.Id, "", null);
            sender.Until(() => Shown.Length == 2);
            // The table does not know song-999, so the receiver must see 105 and 101 only, in that
            // order.
            trip.AddSong("song-999");
            sender.Settle();
            sender.Tap("Share");
            sender.Tap("Copy");
            link = Clipboard.Text;
            Assert.EndsWith("playlist_id=" + trip.Id, link);
            // The upload runs on after the link is copied, so the row must have reached the server
            // before the sender shuts down.
            sender.Until(() => LocalServices.Server.Store.Query($"SELECT 1 FROM playlists WHERE id = {trip.Id}", _ => 1).Count == 1);
        }

        // The link is opened during preparation, before the game runs; Member takes effect only
        // after StartGame returns.
        using var game = Member(LocalServices.StartGame(prepare: _ => NotificationDeepLink.OpenLink(link)));
        game.Until(() => Top is SavePlaylistViewController && Shown.Length > 0);
        Assert.Equal([105, 101], Shown);
        game.Settle();
        game.Tap("SaveCopy");
        game.Until(() => Top is PlaylistViewController && Shown.Length > 0);

        // The same link now leads to the copy, which has lost the song that the service does not know.
        game.Restart(kill: true);
        game.Until(() => Top is PlaylistViewController);
        var copy = ((PlaylistViewController)Top!).Model;
        Assert.Equal(("Voyage d’été", "covers/playlist_tales"), (copy.Name, PlaylistCover.AddressOf(copy)));
        Assert.Equal(["song-105", "song-101"], copy.SongIds);
    }

    [Fact]
    public void A_copied_link_opens_from_the_page_of_all_playlists()
    {
        using var game = Member(new GameDriver(20));
        var trip = Make("Trip", 102);
        DiscoverySamples.Enter(game);
        DiscoverySamples.Go("PLAYLIST");
        // Text that is no link gives a message, while a real link opens the playlist's own page.
        // Escape closes either, so the second round starts from the same place.
        foreach (var (copied, page) in new[] { ("a recipe", typeof(MessagePopup)), (SharedPlaylistLink.Of(trip), typeof(PlaylistViewController)) })
        {
            Clipboard.Text = copied;
            game.Run(0.5);
            game.Tap("OpenLink");
            game.Until(() => page == typeof(MessagePopup) ? SceneTree.Find<MessagePopup>() != null : Top?.GetType() == page);
            game.Settle();
            game.Press("Escape");
        }
    }

    [Fact]
    public void Bad_records_and_a_failing_catalogue_give_the_message_and_lose_nothing()
    {
        using var game = Member(LocalServices.StartGame());
        var bomb = PlaylistStoreTests.Record($$"""{"name":"{{new string('a', 5_000_000)}}","iconIndex":0,"songIds":[]}""");
        // Four bad cases: no record for a random id, broken JSON, a name of five million
        // characters, and over a million blanks before a record without a name. Each must end in
        // the message, with no page open.
        foreach (var record in new[] { null, "{", bomb, new string(' ', 1_100_000) + PlaylistStoreTests.Record("""{"iconIndex":0,"songIds":[]}""") })
        {
            LocalServices.Override = path => path.StartsWith("/storage/") && record != null ? Encoding.ASCII.GetBytes(record) : null;
            SharedPlaylistLink.Open(Guid.NewGuid().ToString());
            ExpectMessage();
            Assert.Null(Top);
        }

        // The search answers with no songs at all, yet the page still shows 103 and 104 and the
        // playlist keeps both.
        LocalServices.Override = path => path.Contains("/search") ? """{"total":0,"paging":{"next":""},"data":[]}"""u8.ToArray() : null;
        var kept = Make("Kept", 103, 104);
        PlaylistViewController.Create(kept.Id, "", null);
        game.Until(() => Shown.Length > 0);
        Assert.Equal([103, 104], Shown);
        Assert.Equal(2, kept.Count);
        game.Press("Escape");
        LocalServices.Override = null;

        // Now the search fails outright. The known 102 is shown and 999 is not, but the playlist
        // still counts 2, so a failed lookup deletes nothing.
        LocalServices.FaultPath = "/search";
        LocalServices.Fault = ServiceFault.Stopped;
        var mine = Make("Mine", 102, 999);
        PlaylistViewController.Create(mine.Id, "", null);
        ExpectMessage();
        Assert.Equal([102], Shown);
        Assert.Equal(2, mine.Count);

        void ExpectMessage()
        {
            game.Until(() => SceneTree.Find<MessagePopup>() != null, 60);
            Assert.Equal(Localization.Get("1417"), Notice);
            game.Settle();
            // The message has to be closed here, or the next wait would find the old one and pass
            // at once.
            game.Press("Escape");
        }
    }

    [Fact]
    public void Hints_come_once_and_that_of_the_card_waits_for_a_later_day()
    {
        using var game = new GameDriver(20);
        GMTool.isCheatVip = true;
        var tutorial = PlaylistTutorial.Instance;
        var steps = new List<int>();
        tutorial.OnTutorialOff += steps.Add;
        var button = Find("AddToPlaylist");
        // A stored day of 0 gives no hint, -1 gives it, and a second -1 gives none because it has
        // been shown.
        foreach (var (firstDay, isShown) in new[] { (0, false), (-1, true), (-1, false) })
        {
            Prefs.SetInt(PlaylistTutorial.PREF_NAME_CACHE_DAYDIFF, firstDay);
            tutorial.TutorialAddToPlaylist(button);
            Assert.Equal(isShown, Overlays.Any);
            if (isShown) game.Press("Escape");
        }

        PlaylistViewController.Create(Make("Trip", 101).Id, "", null);
        MessageBus.Annouce(new Message(MessageBusType.ActiveVipPassByDay));
        tutorial.StartRoutine(tutorial.C_Step0(button));
        game.Settle();
        // This playlist has one song; the shuffle hint stays away both now and after the play hint
        // is closed.
        Assert.False(Find<PlaylistViewController>().tutorialShuffle.IsShown);
        game.Tap("PlayHint/Dim");
        game.Press("Escape");
        Assert.False(Find<PlaylistViewController>().tutorialShuffle.IsShown);
        Assert.Equal(0, tutorial.UserStep);

        // The control that a hint points at works at the first click.
        AddToPlaylistViewController.Create("song-102", "");
        game.Settle();
        Assert.True(Find<AddToPlaylistViewController>().tutorial.IsShown);
        game.Tap(Find<AddToPlaylistViewController>().loopList.RowAt(1)!);
        Assert.Equal(["song-102"], Store.GetFavorites()!.SongIds);
        game.Press("Escape");
        game.Tap("PlaylistHint/Dim");
        // Exactly two ends were reported over the whole test, for step 0 and then step 1.
        Assert.Equal([0, 1], steps);
    }

    [Fact]
    public void The_result_introduces_the_favourites_after_five_songs()
    {
        using var game = new GameDriver(20);
        // Removes the stored mark first, so that the introduction depends on the five finished
        // songs recorded below.
        Prefs.Delete(OnboardingManager.PREF_ONBOARDING_RESULT);
        var profile = PlayerDataService.Instance.GetPlayerData();
        for (var id = 101; id <= 105; id++) profile.UpdateSongDataScore(id, 0, 3, 500, false, $"{id}");
        Result.ResultSamples.Finish(game, stars: 3, score: 100, tiles: 10);
        Assert.NotNull(SceneTree.Find<PopupTutorialResultScreen>());
    }

    [Fact]
    public void Icons_and_covers_of_the_content_service_arrive()
    {
        using var game = LocalServices.StartGame();
        var rows = ConfigManager.Instance.configPlaylistIcons!.records;
        Assert.Equal(rows.Count, Store.IconsCollection.Count);
        // Both pictures of every row must arrive, the icon and the wide card.
        WhileTimeStandsStill(() => rows.TrueForAll(row => row.sprite.Alive() && row.widecardSprite.Alive()));

        WhileTimeStandsStill(() => ContentPages.IsAvailable);
        ABTestManager.Instance.ABTestKWR.enable = true;
        // The switch is enabled before this check, and the new slot must be in use before a cover
        // is requested.
        QVNHelper.Instance.CheckSwitchingAccessKey();
        WhileTimeStandsStill(() => QVNHelper.Instance.CurrentBGMSlotId == QVNHelper.BGM_SlotID_KWR);
        // A clone is changed, so the song in the shared table keeps its addresses. Without a cover
        // address, the cover comes from the service under the song's id.
        var song = Song(101).Clone();
        song.coverUrl = "";
        song.urlNoteData = "";
        var cover = Find<SongCardUGUI>().cover;
        cover.Fill(song);
        WhileTimeStandsStill(() => cover.Address == "service-cover:song-101");
    }

    /// <summary>
    /// Returns the game it was given, so the call can stand directly in a using declaration.
    /// </summary>
    private static GameDriver Member(GameDriver game)
    {
        GMTool.isCheatVip = true;
        SkipHints();
        return game;
    }

    private static IEnumerable<int> SongsOf(UiList list) =>
        Enumerable.Range(0, list.Count).Select(index => list.RowAt(index)!.Need<SongCardUGUI>().Model.id);
}
