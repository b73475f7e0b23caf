/*
 * Drives kid mode through the real interface: buying the offer, switching, the pin, the
 * introduction, playing, and going back. Enter stops at the first question, the test answers it
 * with yes or no, and Introduce then gives name and picture. Many tests take snapshots of
 * Catalogue or AdultRecords before the switch and compare them later, to show that the two sides
 * stay apart.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using Starlume.Game.Tests.Onboarding;
using Starlume.Game.Tests.Playlists;

namespace Starlume.Game.Tests.KidMode;

public sealed class KidModeTests
{
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    /// <summary>
    /// Builds a new sorted list at each read, so a snapshot keeps its content when the mode
    /// changes, and the order of the records doesn't matter in comparisons.
    /// </summary>
    private static List<int> Catalogue => [.. ConfigManager.Instance.configSongData!.records.Select(song => song.id).Order()];
    private static bool IsKid => ABTestManager.Instance.IsInKidMode;

    /// <summary>
    /// Writes the four stores as one text, so that a change in any of them breaks equality. It
    /// reads the adult's fields in either mode, which lets a test compare while still in kid mode.
    /// </summary>
    private static string AdultRecords =>
        JsonMapper.Plain.Write(
            new object?[] { Profile.new_song_data, Profile.songCheckpointsMap, Profile.listSongPlayed, Profile.favorite });

    [Theory]
    [InlineData(ServiceFault.None)]
    [InlineData(ServiceFault.Stopped)]
    public void The_catalogue_changes_both_ways_and_the_adults_records_stay(ServiceFault fault)
    {
        using var game = LocalServices.StartGame(fault);
        var all = Catalogue;
        // The adult's score of 100 must be stored before the snapshot, so that the 900 recorded
        // for the same song in kid mode would show up as a difference.
        Record(101, score: 100);
        var adult = AdultRecords;
        PlaylistSamples.SkipHints();
        var playlist = PlaylistSamples.Make("Adult", 101, 118);

        Enter(game);
        // No declines the pin, and ok closes the notice that follows; only then does the
        // introduction come.
        game.Tap("no");
        game.Tap("ok");
        Introduce(game);
        PlaylistViewController.Create(playlist.Id, "", null);
        game.Settle();
        // The adult's playlist can still be opened from kid mode, but it can't be deleted there.
        Assert.Equal((true, false), (GameDriver.CanReach("Share"), GameDriver.CanReach("Delete")));
        game.Press(Keys.Back);
        Assert.InRange(Catalogue.Count, 1, all.Count / 2);
        Assert.All(SceneTree.FindAll<SongCardUGUI>().Where(card => card.IsWorking), card => Assert.Contains(card.Model.id, Catalogue));
        Assert.False(Profile.IsFavorite("101"));
        Record(Catalogue[0], score: 900);
        // Song 101 is recorded along with one from the child's catalogue, so that writes under an
        // id the adult already has are covered too.
        Record(101, score: 900);

        game.Tap("kidSwitch");
        game.Until(() => !Overlays.Any, 60);
        Assert.Equal(all, Catalogue);
        Assert.Equal(adult, AdultRecords);
    }

    [Fact]
    public void Only_the_pin_leads_out_of_a_guarded_kid_mode()
    {
        using var game = new GameDriver();
        var events = EventLog.Listen();
        Profile.SetFavorite(GameDriver.Song(101), true, "test");
        Enter(game);
        game.Tap("yes");
        // The pin is entered twice. 7351 and 7352 differ, so nothing is stored and entry begins
        // anew; the next eight digits match.
        Key(game, "73517352");
        Assert.False(DevicePasscode.HasPin);
        Key(game, "73517351");
        Introduce(game);
        Assert.Equal(("intro", "TRUE"),
            (events.Last("password_permission_accept")["location"], events.Last("password_permission_accept")["status"]));
        var kidSongs = Catalogue;
        // Set in kid mode, this must be the one favourite found after the restart, without the
        // adult's 101.
        Profile.SetFavorite(GameDriver.Song(118), true, "test");

        // The mode, the name, the picture and the favourites have to come back from storage, with
        // no new switch.
        game.Restart();
        Assert.Equal(kidSongs, Catalogue);
        Assert.Equal(["song-118"], PlaylistManager.Instance.GetFavorites()!.SongIds);
        Assert.Equal(("Mia", 3), (Profile.kidProfileName, Profile.kidModeAvatarId));
        game.Press(GMTool.Key);
        Assert.False(Overlays.Any);
        game.Tap("kidSwitch");
        Key(game, "0000");
        game.Press(Keys.Back);
        // After a wrong pin and Back, the toggle must show on again, in step with the mode.
        Assert.True(IsKid && GameDriver.Find<KidModeController>().toggle.IsOn);

        game.Tap("kidSwitch");
        // This time the digits are tapped on the displayed keys, where the other entries use the
        // keyboard.
        foreach (var digit in "7351") game.Tap("Key" + digit);
        game.Until(() => !Overlays.Any, 60);
        Assert.False(IsKid);

        var stored = Prefs.GetString(DevicePasscode.PinKey);
        DevicePasscode.SetPin("7351");
        // Storing the same pin again gives another text, so a pin has to be checked with IsPin and
        // not by comparing what is stored.
        Assert.NotEqual(stored, Prefs.GetString(DevicePasscode.PinKey));
    }

    [Fact]
    public void Only_outside_kid_mode_can_a_pin_be_chosen_later()
    {
        using var game = new GameDriver();
        Enter(game);
        game.Tap("no");
        game.Tap("ok");
        Introduce(game);
        game.Tap("ProfileTab");
        Assert.False(GameDriver.CanReach("setPin"));
        game.Press(Keys.Back);
        game.Tap("kidSwitch");
        game.Until(() => !IsKid && !Overlays.Any, 60);

        // The second round replaces 7351 by 1234, and the old pin isn't asked for on the way. Each
        // is typed twice, as in 73517351.
        foreach (var pin in new[] { "7351", "1234" })
        {
            game.Tap("Settings");
            game.Tap("KidPin");
            Key(game, pin + pin);
            Assert.Equal((true, true), (DevicePasscode.IsGuardOn, DevicePasscode.IsPin(pin)));
            game.Press(Keys.Back);
        }

        Assert.False(IsKid || Overlays.Any);
    }

    [Fact]
    public void A_pin_chosen_before_the_first_visit_is_not_asked_for()
    {
        using var game = new GameDriver();
        game.Tap("kidOffer");
        Assert.False(GameDriver.CanReach("Footer/Link"), "There is no such page.");
        game.Tap("buy");
        game.Tap("Settings");
        game.Tap("KidPin");
        Key(game, "73517351");
        game.Press(Keys.Back);
        game.Tap("kidSwitch");
        // Waits straight for the name field: with a pin already set, the question that Enter stops
        // at doesn't come, and Introduce can follow at once.
        game.Until(() => GameDriver.CanReach("name"), 60);
        Introduce(game);
        Assert.Equal((true, true, false), (IsKid, DevicePasscode.IsGuardOn, Overlays.Any));
    }

    [Fact]
    public void A_child_who_hits_nothing_still_plays_on()
    {
        using var game = new GameDriver(framesPerSecond: 20);
        Enter(game);
        game.Tap("no");
        game.Tap("ok");
        Introduce(game);
        var core = game.PlaySong(Catalogue[0]);
        // Nothing is tapped for sixty seconds, yet the song must still run and no overlay may
        // offer a continue or an end.
        game.Run(60);
        Assert.Equal((true, false), (core.isPlaying, Overlays.Any));
    }

    [Fact]
    public void Neither_a_game_nor_the_tutorial_nor_a_link_reaches_the_adults_side()
    {
        using var game = new GameDriver();
        var adultSongs = Catalogue;
        Record(101, score: 100);
        var adult = AdultRecords;
        Enter(game);
        game.Tap("no");
        game.Tap("ok");
        Introduce(game);
        var kidSongs = Catalogue;

        game.Expect("[AS]");
        // Except picks a song that the child's catalogue lacks; the other two links name places on
        // the adult's side. After each, the game must still be at home.
        foreach (var query in new[] { $"PlaySongAndUnlock={adultSongs.Except(kidSongs).First()}", "Navigate=QUEST", "Navigate=ONLINE" })
        {
            NotificationDeepLink.OpenLink("starlume://open?" + query);
            game.Run(1.5);
            Assert.True(GameDriver.IsAtHome && ConfigManager.Instance.CurrentSceneType == MergeSceneType.HOME, query);
        }

        game.PlaySong(kidSongs[1]);
        PlayAndQuit(game);
        game.WaitFor(Scenes.ResultUI);
        var result = GameDriver.Find<ResultSceneController>();
        Assert.False(result.purse.Active || result.coins.Node.ActiveInHierarchy, "Children see no currencies.");
        result.Menu();
        game.WaitFor(Scenes.MergeSceneUI_3);
        // The child's score lands in song_data_kid, which is why AdultRecords can stay the same
        // below.
        Assert.NotEmpty(Profile.song_data_kid!);

        GameDriver.Find<KidModeController>().ButtonKidModeAvatar_OnClick();
        game.Tap("openSettings");
        // The tutorial is started from the child's settings, so it must choose a song from the
        // child's catalogue and lead back to those settings afterwards.
        game.Tap("tutorial");
        OnboardingSamples.WaitForLesson(game);
        game.Tap("GotIt");
        game.Until(game.TapStartTile);
        Assert.Contains(GlobalService.Instance.CurrentSongPlay!.id, kidSongs);
        PlayAndQuit(game);
        game.Until(() => GameDriver.CanReach("KidSettings/credits"));
        Assert.True(IsKid);
        Assert.Equal(kidSongs, Catalogue);
        Assert.Equal(adult, AdultRecords);
    }

    [Fact]
    public void The_introduction_can_be_left_and_comes_again_and_the_profile_tab_shows_the_child()
    {
        using var game = new GameDriver();
        Enter(game);
        game.Tap("no");
        game.Tap("ok");
        // Back out of the introduction doesn't just close the popup; it ends kid mode as well.
        game.Tap("KidModeProfilePopup/Back");
        game.Until(() => !IsKid && !Overlays.Any, 60);

        game.Tap("kidSwitch");
        // As the introduction wasn't finished, the next switch asks the same question again.
        game.Until(() => ViewFramework.CurrentPopup == "MessagePopup", 60);
        game.Tap("no");
        game.Tap("ok");
        Introduce(game);
        game.Tap("ProfileTab");
        Assert.Equal("Mia", GameDriver.Find<KidModeProfilePopup>().kidName.Text);
        game.Press(Keys.Back);
        // The profile opens above the current tab, so after Back the bar must still mark HOME.
        Assert.Equal(MergeSceneType.HOME, SceneTree.FindAll<BotBtnItem>().Single(item => item.IsCurrent).mySceneType);

        game.Tap("RanksTab");
        var ranks = GameDriver.Find<UGUI_Leaderboard>();
        Assert.Equal((0, true, false), (ranks.list.Count, ranks.empty.Active, ranks.self.Node.ActiveInHierarchy));
        var song = GameDriver.Song(Catalogue[0]);
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(song.id, 0, 2, 300, false, song.qvnID);
        ranks.RefreshData();
        game.Settle();
        var row = ranks.list.RowAt(0)!.Need<LeaderboardItem>();
        // The row shows the 2 passed to UpdateSongDataScore, not the score of 300.
        Assert.Equal(("Mia", "2"), (row.lblUserName!.Text, row.metric.Text));
        // The picture may arrive after the row, so it is waited for instead of being asserted at
        // once.
        game.Until(() => row.avatar.Sprite == GameDriver.Find<KidModeController>().kidModeAvatar!.Picture);
    }

    [Fact]
    public void A_child_without_a_name_is_not_held_in_the_profile()
    {
        using var game = new GameDriver();
        Enter(game);
        // Restarting while the question is still open leaves the game in kid mode with no name
        // given.
        game.Restart();
        game.Tap("ProfileTab");
        game.Press(Keys.Back);
        Assert.Equal((true, false), (IsKid, Overlays.Any));

        game.Tap("ProfileTab");
        game.Tap("edit");
        // One letter is too short for a name. The first Back therefore brings a message, the
        // second closes it, and the third must leave the profile.
        game.Host.Type("x");
        game.Press(Keys.Back);
        Assert.Equal("MessagePopup", ViewFramework.CurrentPopup);
        game.Press(Keys.Back);
        game.Press(Keys.Back);
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void Quick_clicks_on_the_switch_change_the_mode_once_each_way()
    {
        using var game = new GameDriver();
        game.Tap("kidOffer");
        game.Tap("buy");
        var events = EventLog.Listen();
        var place = game.PlaceOf("kidSwitch");
        // Three taps on one spot, with no wait between them, must start a single switch; a second
        // one would turn the mode back or log another event.
        for (var i = 0; i < 3; i++) game.Host.Tap(place);
        game.Until(() => ViewFramework.CurrentPopup == "MessagePopup", 60);
        Assert.True(IsKid);
        Assert.Equal(["kid_mode_activate"], events.Names.Where(name => name.StartsWith("kid_mode")));

        // Back before the notice that follows the answer
        game.Host.Tap(game.PlaceOf("no"));
        game.Host.Tap(game.PlaceOf("kidSwitch"));
        game.Until(() => !IsKid && !Overlays.Any, 60);
        // One more second gives a late notice the chance to appear before the check.
        game.Run(1);
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void Every_valid_edit_of_the_name_is_stored_and_no_other()
    {
        using var game = new GameDriver();
        SceneManager.Instance.OpenScreen(Scenes.KidModeProfilePopup);
        // The single x is refused, so Bo from the round before stays stored.
        foreach (var (typed, stored) in new[] { ("Ann", "Ann"), ("Bo", "Bo"), ("x", "Bo") })
        {
            game.Tap("edit");
            GameDriver.Find<KidModeProfilePopup>().kidName.Text = typed;
            game.Press("Return");
            Assert.Equal(stored, Profile.kidProfileName);
        }

        game.Tap("ok");
        Assert.Equal("Bo", GameDriver.Find<KidModeProfilePopup>().kidName.Text);
        // Typing goes on behind the restored Bo, and Back stores the result, Boby, without Return.
        game.Host.Type("by");
        game.Press(Keys.Back);
        Assert.Equal(("Boby", false), (Profile.kidProfileName, Overlays.Any));
    }

    [Fact]
    public void A_child_meets_neither_surveys_nor_messages()
    {
        using var game = new GameDriver();
        var config = ConfigManager.Instance.configsFrb!;
        config.surveyConditions = """
            {"fun":{"enable":true,"showPerSession":1,"showPerDay":1,"maxShow":1,"locations":["home"],"questions":[{"content":"Fun?","choiceType":"free"}]}}
            """;
        config.INGAME_POPUP = ["""{"id":"sale","text":"Sale"}"""];
        // The survey and the message are both made ready before the switch, so that kid mode has
        // something to hold back.
        IngamePopupSystem.Reserve();
        PopupSessionController.haveSeenMainSonglist = true;
        Enter(game);
        game.Tap("no");
        game.Tap("ok");
        Introduce(game);
        game.Tap("RanksTab");
        game.Tap("HomeTab");
        SurveyController.Instance.CheckShowSurvey();
        game.Settle();
        Assert.False(Overlays.Any);

        // The same walk over the tabs now shows both. This proves that the silence before came
        // from the mode and not from a condition that wasn't met.
        game.Tap("kidSwitch");
        game.Until(() => !IsKid && !Overlays.Any, 60);
        game.Tap("RanksTab");
        game.Tap("HomeTab");
        Assert.Equal("IngamePopup", ViewFramework.CurrentPopup);
        game.Press(Keys.Back);
        SurveyController.Instance.CheckShowSurvey();
        Assert.True(Overlays.Any);
    }

    [Fact]
    public void A_child_finds_songs_although_the_adult_s_category_has_none()
    {
        using var game = new GameDriver();
        game.Tap("new");
        var home = GameDriver.Find<UGUI_Home>();
        Assert.Equal("new", UGUI_Home.selectedSongTab, ignoreCase: true);
        Enter(game);
        // Home was found before the switch, with the adult's category selected; the same instance
        // must now show songs.
        Assert.False(home.empty.Active);
        Assert.Contains(SceneTree.FindAll<SongCardUGUI>(), card => card.IsWorking);
    }

    [Fact]
    public void A_silent_service_delays_the_switch_by_seconds_only()
    {
        using var game = LocalServices.StartGame();
        game.Tap("kidOffer");
        game.Tap("buy");
        // The fault is set after the purchase, so it strikes the switch alone. The limit is 20
        // seconds here, against 60 in Enter.
        LocalServices.Fault = ServiceFault.Slow;
        game.Tap("kidSwitch");
        game.Until(() => ViewFramework.CurrentPopup == "MessagePopup", 20);
        Assert.True(IsKid);
    }

    [Fact]
    public void Many_pictures_scroll_above_the_button()
    {
        using var game = new GameDriver();
        Enter(game);
        var avatars = ConfigManager.Instance.configKidModeAvatar!;
        // Thirty more pictures, ids 100 to 129, join the live configuration before the popup opens
        // and builds its list.
        for (var id = 100; id < 130; id++) avatars.records.Add(new() { id = id, name = $"Extra{id}", position = id });
        SceneManager.Instance.OpenScreen(Scenes.KidModeProfilePopup,
            new KidModeProfilePopupData { state = KidModeProfilePopupState.OnboardingAvatar });
        game.Settle();
        Assert.False(GameDriver.CanReach("Extra129"));
        game.Wheel("Momo", -30);
        game.Tap("Extra129");
        // The button must still be reachable when the list is scrolled down to its last picture.
        game.Tap("done");
        Assert.Equal(129, Profile.kidModeAvatarId);
    }

    /// <summary>
    /// Two to twelve characters pass: Cassandra 12 has twelve, Cassandra 123 one too many. Blanks
    /// alone get their own error, and the last row is too long as well but gets 1282, so that check
    /// goes before the length.
    /// </summary>
    [Theory]
    [InlineData(" ab ", null)]
    [InlineData("Cassandra 12", null)]
    [InlineData("Cassandra 123", "1284")]
    [InlineData("a", "1284")]
    [InlineData("   ", "1283")]
    [InlineData("such a long Shit", "1282")]
    public void Names_are_checked(string name, string? error) => Assert.Equal(error, KidModeProfilePopup.CheckValidName(name));

    /// <summary>
    /// Leaves the question open, so the caller must answer it before anything else. It suits just
    /// the first visit, because it begins with the offer; later visits tap kidSwitch.
    /// </summary>
    private static void Enter(GameDriver game)
    {
        game.Tap("kidOffer");
        game.Tap("buy");
        game.Tap("kidSwitch");
        game.Until(() => ViewFramework.CurrentPopup == "MessagePopup", 60);
    }

    /// <summary>
    /// Needs the name field in reach. Return accepts the name and leads on to the pictures, where
    /// done ends the introduction.
    /// </summary>
    private static void Introduce(GameDriver game)
    {
        game.Type("name", "Mia");
        game.Press("Return");
        game.Tap("Momo");
        game.Tap("done");
    }

    /// <summary>
    /// Needs a running song, and quits after at least six hits so that there is a result to store.
    /// </summary>
    private static void PlayAndQuit(GameDriver game)
    {
        new ScriptedPlayer(game.Host, GamePlayCore.Instance).PlayUntil(() => Counter.tile_hit > 5);
        GamePlayCore.Instance.QuitGame();
    }

    private static void Key(GameDriver game, string digits)
    {
        foreach (var digit in digits) game.Press(digit.ToString());
    }

    /// <summary>
    /// Makes one write for each of the four stores that AdultRecords reads, under whichever mode is
    /// on at the time.
    /// </summary>
    private static void Record(int id, int score)
    {
        Profile.UpdateSongDataScore(id, 0, 2, score, false, "");
        Profile.SaveSongCheckpoint($"{id}", score, 2, force: true);
        Profile.SetFavorite(new ConfigSongDataItem { id = id }, true, "test");
        PlayerDataService.Instance.AddSongPlayed(id, "");
    }
}
