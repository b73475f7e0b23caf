/*
 * Feeds actions written as JSON, and links that carry them, to a running game and checks where the
 * player ends up and which callback is called. Actions go straight to ActionSystem, while links
 * come in through NotificationDeepLink or are left in LinkInbox for the game to find. Navigation
 * takes simulated time, so the tests run the game on before they look at scenes, tabs or flags.
 * Several of them restart the game to see what has been kept.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Actions;

public class ActionTests
{
    private const int PricedSong = 110;

    /// <summary>
    /// The path goes into the JSON unescaped, so a backslash followed by n in the argument becomes
    /// a line break once the JSON is read.
    /// </summary>
    private static string Navigate(string path) => $$$"""{"type":"navigate","param":{"path":"{{{path}}}"}}""";

    [Fact]
    public void Paths_are_described_for_the_analytics()
    {
        using var host = new Headless();
        (string Path, string Word)[] cases =
        [
            ("HOME", "home"), ("HOME/SONG_LIST/1", "home.song"), ("QUEST/x", "mission"), ("ONLINE/CUSTOM_MATCH", "battle.cm"),
            ("DISCOVERY/ALBUM", "discover.album_all"), ("DISCOVERY/PLAYLIST/4", "discover.playlists_single"), ("DISCOVERY/x", "discover"),
            ("home", ""),
        ];
        // Upper case matters: "HOME" is described as "home", but "home" gives an empty text. An
        // unknown second part falls back to its page, so "DISCOVERY/x" gives "discover".
        var actions = cases.Select(row => ActionSystem.GenerateAction(Navigate(row.Path), "pn")!).ToList();
        Assert.Equal(cases.Select(row => row.Word), actions.Select(action => action.GetDescription()));
        Assert.Equal(["0", "1"], actions[..2].Select(action => action.GetID()));
    }

    [Fact]
    public void A_bad_action_fails_with_one_short_error_and_opens_nothing()
    {
        using var game = new GameDriver();
        game.Expect("[AS]");
        var opened = new List<Uri>();
        // Addresses are recorded instead of opened, and true tells the caller that opening worked.
        Device.Opener = uri =>
        {
            opened.Add(uri);
            return true;
        };
        var errors = new List<string>();
        EngineLog.Written += (kind, text, _) => errors.AddRange(kind == LogKind.Info ? [] : [text]);
        // Besides broken JSON, the list holds values that a lenient reader would accept: "99" and
        // "Navigate,OpenStore" both parse as enum values in .NET. Others have lone surrogates,
        // very deep nesting, a song id shaped like a path, or a file address.
        string[] bad =
        [
            "", "null", "[1]", "{}", "{\"type\":\"\ud800\"}", """{"type":"\ud800"}""", new('[', 100_000), """{"type":{}}""",
            """{"type":"99"}""",
            """{"type":"RewardNextSong"}""", """{"type":"Navigate,OpenStore","param":{}}""", """{"type":"Navigate"}""",
            """{"type":"Navigate","param":7}""", Navigate("home"), Navigate("x\\nforged\\nlines" + new string('x', 9000)),
            """{"type":"PlaySongAndUnlock","param":{"qvnID":""}}""", """{"type":"PlaySong","param":{"qvnID":"../../x"}}""",
            """{"type":"OpenUrl","param":{}}""", """{"type":"OpenUrl","param":{"url":"file:///bin/sh"}}""",
            """{"type":"OpenVipSub","param":{}}""",
        ];
        foreach (var json in bad)
        {
            errors.Clear();
            // Both callbacks append to one text, so a second call or a wrong one shows up, for
            // example as "failfail".
            var outcome = "";
            ActionSystem.ExecuteAction(json, () => outcome += "success", () => outcome += "fail");
            Assert.Equal("fail", outcome);
            // The dot doesn't match a line break, so an error has at most two lines of limited
            // length. A path with line breaks or thousands of letters therefore can't add lines of
            // its own to the log.
            Assert.Matches(@"^\[AS\].{0,400}(\n.{0,400})?\z", Assert.Single(errors));
        }

        game.Settle();
        Assert.True(GameDriver.IsOpen(Scenes.MergeSceneUI_3) && !ANavigate.isNavigating && !Overlays.Any);
        ActionSystem.ExecuteAction("""{"type":"OpenUrl","param":{"url":"https://a.example/b"}}""");
        // This address is the only one recorded, which also proves that the bad actions before it
        // opened none.
        Assert.Equal("https://a.example/b", Assert.Single(opened).AbsoluteUri);
    }

    [Fact]
    public void A_trial_stays_locked_and_a_gift_is_kept_even_during_a_game()
    {
        using var game = new GameDriver();
        // The source "pn" ends up in the play type as "trial.pn", and playing the song this way
        // leaves it locked.
        ActionSystem.GenerateAction($$$"""{"type":"PlaySong","param":{"qvnID":"{{{PricedSong}}}"}}""", "pn")!.Run(null, Fail);
        game.WaitFor(Scenes.GamePlay);
        Assert.Equal((PricedSong, "trial.pn"), (GlobalService.Instance.CurrentSongPlay!.id, GlobalService.Instance.CurrentSongPlayType));
        Assert.False(SongOffer.Of(GameDriver.Song(PricedSong)).IsOpen);

        // A song is already being played, so the action must not report success, but the unlocking
        // it carries has to be kept.
        ActionSystem.ExecuteAction($$$"""{"type":"PlaySongAndUnlock","param":{"qvnID":"{{{PricedSong}}}"}}""", onSuccess: Fail);
        var hasArrived = false;
        ActionSystem.ExecuteAction(Navigate("HOME/SONG_LIST/easy"), () => hasArrived = true, Fail);
        game.Until(() => hasArrived);
        Assert.Equal("easy", UGUI_Home.selectedSongTab, ignoreCase: true);
        // Success is reported on arrival, while isNavigating stays set a little longer. The next
        // action is sent in that time and has to fail by itself.
        Assert.True(ANavigate.isNavigating);

        var hasFailed = false;
        ActionSystem.ExecuteAction(Navigate("HOME/NOWHERE"), Fail, () => hasFailed = true);
        game.Run(2.2);
        Assert.True(hasFailed && !ANavigate.isNavigating);
        // After a killed run the song must still be open, so the gift can't have lived in memory
        // alone. Writing a score for it must not lock it again.
        game.Restart(kill: true);
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(PricedSong, 0, 1, 10, false, "");
        Assert.True(SongOffer.Of(GameDriver.Song(PricedSong)).IsOpen);

        static void Fail() => throw new InvalidOperationException("The wrong callback was called.");
    }

    [Fact]
    public void The_battle_page_follows_a_link_to_its_rooms_and_refuses_others()
    {
        using var game = LocalServices.StartGame();
        var answers = "";
        foreach (var path in new[] { "ONLINE", "ONLINE/NOWHERE", "ONLINE/CUSTOM_MATCH" })
        {
            ActionSystem.ExecuteAction(Navigate(path), () => answers += "+", () => answers += "-");
            // Each path gets 2.2 simulated seconds to answer before the next one is sent, so the
            // signs in the text keep the order of the paths.
            game.Run(2.2);
        }

        Assert.Equal("+-+", answers);
        game.WaitFor(Scenes.RoomPlayer);
    }

    [Fact]
    public void The_first_link_of_a_start_waits_for_its_end()
    {
        using var game = new GameDriver(prepare: _ =>
        {
            // Dots separate the parts of the path and %5F is an underscore, so this asks for
            // HOME/SONG_LIST/easy. Both links come before the start has ended, and the first one
            // wins: no song is opened.
            NotificationDeepLink.OpenLink("starlume://open?c=1&Navigate=HOME.SONG%5FLIST.easy");
            NotificationDeepLink.OpenLink("starlume://open?PlaySong=101");
        });
        game.Run(1);
        Assert.Equal("easy", UGUI_Home.selectedSongTab, ignoreCase: true);
        Assert.True(GameDriver.IsOpen(Scenes.MergeSceneUI_3) && NotificationDeepLink.OpenFromDeepLink);

        NotificationDeepLink.OpenLink("https://a.example/?PlaySong=102");
        game.WaitFor(Scenes.GamePlay);
        Assert.Equal(102, GlobalService.Instance.CurrentSongPlay!.id);
    }

    [Fact]
    public void A_link_from_outside_waits_for_the_end_of_a_video_or_a_song()
    {
        using var game = new GameDriver();
        game.Until(() => HouseAdSdk.Instance.Rewarded.IsReady);
        SceneManager.Instance.OpenPopup(Scenes.GiftPopUp);
        game.Settle();
        game.Tap("watch");
        game.Until(() => AdCard.IsOpen);
        // The link is left while the video is still showing. Once that closes, the popup beneath
        // it must still be there before the song opens.
        LinkInbox.Leave(Files.DataFolder, "starlume://open?PlaySong=102");
        game.Until(() => !AdCard.IsOpen);
        Assert.Equal("GiftPopUp", ViewFramework.CurrentPopup);
        game.WaitFor(Scenes.GamePlay);
        LinkInbox.Leave(Files.DataFolder, "starlume://open?Navigate=HOME.SONG%5FLIST.easy");
        game.Run(3);
        Assert.True(GameDriver.IsOpen(Scenes.GamePlay));
        // The inbox is empty although the song goes on, so the link has been taken in and is held
        // until the player is back at the home.
        Assert.False(LinkInbox.HasLink);
        game.OpenScene(Scenes.MergeSceneUI_3);
        game.Until(() => UGUI_Home.selectedSongTab.Equals("easy", StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void A_queued_popup_survives_an_aborted_start_and_shows_once_at_the_home()
    {
        using var game = new GameDriver();
        game.Settle();
        SceneManager.Instance.RegisterPopupFlowShow(Scenes.MessagePopup, StackPopUpShowFlow.SpecialGift);
        // This run gets no further than creating the scene manager before the next restart, and
        // the queued popup must not be lost by that.
        game.Host.Restart();
        _ = SceneManager.Instance;
        game.Restart();
        ArriveAgain();
        Assert.Equal("MessagePopup", ViewFramework.CurrentPopup);
        game.Restart(kill: true);
        ArriveAgain();
        Assert.False(Overlays.Any);

        // The queue opens nothing at the first arrival of a run.
        void ArriveAgain()
        {
            game.Run(1.2);
            game.LoadSong();
            game.OpenScene(Scenes.MergeSceneUI_3);
            game.Settle();
        }
    }
}
