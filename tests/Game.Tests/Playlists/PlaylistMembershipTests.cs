/*
 * Tests playlists where they meet membership, onboarding, live events and the server. The tests
 * drive the real pages by taps and keys, then compare the page on top of the stack, the playlist
 * store or the event log. Most set up membership or skip hints first, because a paywall or a hint
 * would otherwise come between the taps.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;
using static Starlume.Game.Tests.GameDriver;
using static Starlume.Game.Tests.Playlists.PlaylistSamples;

namespace Starlume.Game.Tests.Playlists;

/// <summary>The playlists together with the paywall, the members' tour and the server.</summary>
public class PlaylistMembershipTests
{
    private static PlaylistManager Store => PlaylistManager.Instance;
    /// <summary>
    /// Null when there is no stack or no page is open, which tests use to prove that everything
    /// closed.
    /// </summary>
    private static BaseViewController? Top => StackViewController.Instance?.Peek();

    [Fact]
    public void The_tour_leads_from_the_paywall_through_a_new_playlist_into_its_first_song()
    {
        using var game = new GameDriver(20);
        var log = EventLog.Listen();
        Shop.PaywallSamples.AsMember(game, StorePackage.VIP_subscription_1week);
        game.Tap("playlist/TryNow");
        for (var step = 0; step < 2; step++)
        {
            // The highlight has to be showing and settled before its button is looked up, as each
            // step brings a new one.
            game.Until(() => OnboardingManager.Instance.IsShowing);
            game.Settle();
            game.Tap(Find<HighlightButton>().Node);
        }

        game.Tap("Done");
        game.Tap("Candidates/SongCard");
        game.Tap("Done");
        game.Tap("PlayAll");
        game.WaitFor(Scenes.GamePlay);
        // Each of the five steps must be logged once as shown and once as clicked, in the same
        // order.
        foreach (var name in new[] { "tutorial_popup_shown", "tutorial_button_click" })
        {
            Assert.Equal(
                ["discover_tab", "create_playlist", "name_playlist", "add_song_playlist", "nonstop"],
                log.Events.Where(logged => logged.Name == name).Select(logged => logged["feature"]));
        }
    }

    [Theory]
    [InlineData(false, "Buy")]
    [InlineData(true, "Buy")]
    [InlineData(true, "Close")]
    public void A_received_playlist_is_saved_by_buying_the_membership_and_closes_otherwise(bool isMainPaywall, string button)
    {
        using var game = LocalServices.StartGame();
        ConfigManager.Instance.configsFrb!.kidPaywallFirst = !isMainPaywall;
        SkipHints();
        // The 3000 ids go far beyond the song table, so the saved copy can show that unknown songs
        // are dropped: its count equals the number of records. The line break in the name becomes
        // a space.
        var ids = Enumerable.Range(101, 3000).Select(id => $"song-{id}").ToList();
        SavePlaylistViewController.Create(new Playlist("", "Two\nlines", 0, ids, "shared", false), null);
        game.Until(() => CanReach("SavePlaylistViewController/ItemSong4"));
        game.Settle();
        game.Tap("SaveCopy");
        game.Run(0.5);
        game.Tap(button);
        game.Run(0.5);
        if (button == "Close")
        {
            // Closing the paywall leaves no page behind and saves nothing under the original id.
            Assert.Equal((false, null), (Overlays.Any, Store.GetPlaylistByOriginalId("shared")));
            return;
        }

        // Only the main paywall has this further step between buying and the saved playlist.
        if (isMainPaywall) game.Tap("Explore");
        game.Until(() => CanReach("PlaylistViewController/ItemSong3"));
        var copy = Assert.IsType<PlaylistViewController>(Top).Model;
        Assert.Equal(("Two lines", ConfigManager.Instance.configSongData!.records.Count), (copy.Name, copy.Count));
        game.Press("Escape");
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void A_failed_upload_is_told_and_an_open_page_follows_the_server_copy()
    {
        using var game = LocalServices.StartGame();
        GMTool.isCheatVip = true;
        SkipHints();
        var trip = Make("Trip", 101);
        PlaylistViewController.Create(trip.Id, "", null);
        game.Settle();
        // The fault is set once the page is open and is limited to the storage path, so it is the
        // upload that fails.
        LocalServices.FaultPath = "/storage/";
        LocalServices.Fault = ServiceFault.Stopped;
        game.Tap("Share");
        game.Until(() => SceneTree.FindAll<UiText>().Any(text => text.Text == Localization.Get("playlist.share.failed")), 60);
        game.Press("Escape");

        // A playlist loaded under the same id must refresh the page that is already open, both
        // name and songs.
        Store.Load([new Playlist(trip.Id, "Tour", 0, ["song-102", "song-103"], "", false)]);
        game.Until(() => Find<PlaylistViewController>().list.Count == 2);
        Assert.Equal("Tour", TextOf("PlaylistName"));
        game.Tap("AddSongs");
        // The playlist vanishes while its search page lies on top, so both pages have to close.
        Store.Load([]);
        Assert.Null(Top);
    }

    [Fact]
    public void The_song_of_a_live_event_has_a_row_of_its_own()
    {
        using var game = new GameDriver(20);
        // Song 102 is also in the playlist, but the row checked is the separate ItemSOTD. The
        // event is set before the page is created.
        SOTDFeature.Current = new() { songs = [Song(102)] };
        GlobalService.Instance.SetSOTD(0, 0, out _);
        PlaylistViewController.Create(Make("Trip", 101, 102).Id, "", null);
        game.Settle();
        Assert.Equal(102, Find("ItemSOTD").GetInChildren<SongCardUGUI>()!.Model.id);
    }
}
