/*
 * Drives the game's start from the logo to the home screen and checks what it leaves in the event
 * log, the scene history, the preferences and the player's profile. A test builds a GameDriver,
 * whose prepare callback acts before the start and whose until condition hands control back early,
 * so that a running chain can be broken, retried or given other data. Dialogs are then answered by
 * tapping, and Restart plays a returning player on the same stored data. GameInitializer, Device,
 * Prefs and the managers are static state, so whatever the start should notice has to be set in
 * prepare or before a Restart.
 */
using Starlume.Engine;
using static Starlume.Game.Tests.Start.StartSamples;

namespace Starlume.Game.Tests.Start;

public sealed class StartChainTests
{
    /// <summary>
    /// A lower bound and not an exact match, so a counter that jumps past 8 between two checks
    /// still ends the wait.
    /// </summary>
    private static bool IsLoading => GameInitializer.dataStep >= 8;

    [Fact]
    public void The_steps_run_in_order_and_a_returning_player_s_events_lose_their_prefix()
    {
        // Assigned inside prepare, which runs during the driver's construction; a listener
        // attached after it would miss the first steps.
        EventLog log = null!;
        using var game = new GameDriver(prepare: _ => log = EventLog.Listen());
        // Sixteen names: loading_step1 to loading_step15, then loading_step_enterGame. The first
        // run must log them as FN_loading_step1 and so on, the second without FN_. The filter uses
        // Contains to catch both forms, and Assert.Equal compares the sequence, so a repeated or
        // swapped step fails too.
        string[] steps = [.. Enumerable.Range(1, 15).Select(number => $"loading_step{number}"), "loading_step_enterGame"];
        Assert.Equal(steps.Select(step => "FN_" + step), log.Names.Where(name => name.Contains("loading_step")));
        Assert.Equal(Scenes.OnBoarding, SceneManager.Instance.BeforeScene);
        // The first argument is the superset: these four names must be among the logged ones, and
        // others may be there as well.
        Assert.Subset(log.Names.ToHashSet(), new HashSet<string> { "game_started", "FN_New_User", "FN_Game_Start", "retention_r0" });
        // A profile that was created before the song list stood would lack its first song.
        Assert.Single(PlayerDataService.Instance.GetPlayerData().SongData);

        // From here the log has to hold the second run alone: the sixteen plain names once, and no
        // game_started.
        game.Restart();
        Assert.Equal(steps, log.Names.Where(name => name.Contains("loading_step")));
        Assert.Equal("2", log.Last("loading_step9")["session_id"]);
        Assert.Equal(Scenes.SplashScreen, SceneManager.Instance.BeforeScene);
        Assert.DoesNotContain("game_started", log.Names);
        Assert.Equal(2, Prefs.GetInt("GAME_OPEN_SESSION_COUNT"));
    }

    [Theory]
    [InlineData(false, 1.5, 1.7)]
    [InlineData(true, 0, 0.3)]
    public void The_logo_stays_for_its_time_unless_it_is_skipped(bool skip, double earliest, double latest)
    {
        // A condition that is true at once returns control while the logo still shows, which
        // leaves time to press the key.
        using var game = new GameDriver(until: () => true);
        if (skip) game.Host.PressKey("Return");
        game.Until(() => SplashSceneUGUI.me.Alive());
        // Clock.Time is read as soon as the splash exists, so it measures the logo: about 1.5
        // seconds when left alone, at most 0.3 after the key.
        Assert.InRange(Clock.Time, earliest, latest);
        Assert.Null(SceneTree.Find<IntroLogo>());
        Assert.Equal(!skip, Prefs.GetFloat(IntroAnalytics.duration) > 1);
    }

    [Theory]
    [InlineData(19, false)]
    [InlineData(20, true)]
    [InlineData(39, true)]
    public void A_nearly_full_disk_holds_the_start_until_there_is_room_or_the_player_skips(long free, bool maySkip)
    {
        // The lambda captures the parameter itself, so assigning free further down changes what
        // the device reports from then on.
        using var game = new GameDriver(language: "German", prepare: _ => Device.FreeMegabytes = () => free, until: () => Overlays.Any);
        game.Tap("yes");
        // Answering yes measures again and, with too little room, leaves the player at the same
        // message. The required size is written with a no-break space, the free size with an
        // ordinary one.
        Assert.EndsWith($"mindestens 40\u00a0MB Platz, um fortzufahren.\n\nFreier Speicher: {free} MB",
            GameDriver.Find<MessageBoxPopupNew>().lblMessage.Text);
        // With 19 MB there is no way to decline, from 20 MB there is. Step 0 shows that loading
        // has not begun behind the dialog.
        Assert.Equal((maySkip, 0), (GameDriver.CanReach("no"), GameInitializer.dataStep));
        // Exactly 40 MB must be enough: the 19 MB row gets there by raising the value, the other
        // two rows by declining while still short.
        if (!maySkip) free = 40;
        game.Tap(maySkip ? "no" : "yes");
        game.Until(() => GameDriver.IsAtHome);
    }

    [Fact]
    public void A_failed_step_stops_the_chain_and_the_second_retry_keeps_to_local_copies()
    {
        EventLog log = null!;
        using var game = new GameDriver(prepare: _ => log = EventLog.Listen(), until: () => IsLoading);
        // The value is the forceLoadOffline flag expected after each retry: false after the first,
        // true after the second.
        foreach (var isOffline in new[] { false, true })
        {
            Chain.OnInitFailed("broken");
            game.Run(3);
            Assert.Equal(Localization.Get("122"), GameDriver.TextOf("message"));
            Assert.False(GameInitializer.accessGame);
            // The chain has failed but the game is not entered, so pausing the app reports it as
            // stuck, here with nothing after the equals sign.
            Assert.Equal("loading_stuck step=", log.Of(() => Chain.OnAppPause(true)));
            game.Host.Tap(game.PlaceOf("Retry"));
            // Read straight after the tap, before the eight steps let the new attempt move on to
            // the next round's failure.
            Assert.Equal((isOffline, false), (Chain.forceLoadOffline, GameDriver.CanReach("Retry")));
            game.Host.Step(8);
        }

        game.Until(() => GameDriver.IsAtHome);
        // One for the start and one for each of the two retries makes 3; these retries begin a new
        // session, unlike the resuming ones in the next test.
        Assert.Equal(3, Prefs.GetInt("session_id"));

        // The retries have passed the welcome by, but not its lesson.
        game.LoadSong();
        Onboarding.OnboardingSamples.WaitForLesson(game);
        game.Tap("GotIt");
        game.Until(game.TapStartTile);
    }

    [Theory]
    [InlineData(GameInitializer.InitializeState.Init_Step5_ConfigSong, "", true)]
    [InlineData(GameInitializer.InitializeState.Init_Game_Service, "state_StepLoadConfigSongPack", true)]
    [InlineData(GameInitializer.InitializeState.Init_Game_Service, "state", false)]
    public void A_retry_can_resume_at_a_later_step(GameInitializer.InitializeState state, string loadingState, bool resumes)
    {
        // Stops once the song packs are loaded, so a later step has the data it builds on.
        using var game = new GameDriver(until: () => ConfigManager.Instance.configSongPack != null);
        Chain.OnInitFailed("broken");
        // Both fields are overwritten after the failure and before the tap, because they decide
        // where the retry goes on. Init_Step5_ConfigSong resumes even with an empty loadingState;
        // Init_Game_Service resumes with state_StepLoadConfigSongPack, while the bare word state
        // ends in message 128.
        Chain.currentState = state;
        Chain.loadingState = loadingState;
        game.Tap("Retry");
        if (resumes) game.Until(() => GameDriver.IsAtHome);
        else Assert.Equal(Localization.Get("128"), GameDriver.TextOf("message"));
        // Still 1 in all three rows: neither resuming nor the refused retry counts as another
        // session.
        Assert.Equal(1, Prefs.GetInt("session_id"));
    }

    [Fact]
    public void A_build_that_needs_a_connection_holds_only_returning_players()
    {
        // The driver gets through its first start without a connection, as that is a new player's;
        // the Restart is a returning player's and stops at Retry.
        using var game = new GameDriver(prepare: _ => GameSettingInitial.Instance.NeedsConnection = true);
        game.Restart(until: () => GameDriver.CanReach("Retry"));
        // A retry without a connection leads back to the same message at step 0. Only the retry
        // after Connect gets through.
        game.Tap("Retry");
        Assert.Equal((Localization.Get("No Internet Connection"), 0), (GameDriver.TextOf("message"), GameInitializer.dataStep));
        LocalServices.Connect();
        game.Tap("Retry");
        game.Until(() => GameDriver.IsAtHome, 60);
    }

    [Fact]
    public void An_outdated_build_leads_to_the_download_page_and_never_into_the_game()
    {
        using var game = new GameDriver(prepare: _ => DemandUpdate(), until: () => Overlays.Any);
        var opened = new List<string>();
        // Replaced before the tap, so the address is recorded instead of opened; returning true
        // reports success to the game.
        Device.Opener = uri =>
        {
            opened.Add(uri.AbsoluteUri);
            return true;
        };
        game.Tap("yes");
        game.Run(3);
        // Compares the whole list, so opening the page twice would fail as well.
        Assert.Equal([Deployment.StorePage], opened);
        Assert.Equal((true, false), (GameDriver.CanReach("yes"), GameInitializer.accessGame));
    }

    [Theory]
    [InlineData(false, false, Scenes.SplashScreen, 1)]
    [InlineData(true, true, Scenes.SplashScreen, 2)]
    [InlineData(true, false, Scenes.OnBoarding, 0)]
    public void An_old_save_keeps_its_progress_unless_the_tutorial_was_rearranged(bool rearranged, bool hasMore, Scenes way, int records)
    {
        // Control returns as soon as the profile is read, which leaves room to change the
        // configuration and the records before the chain chooses its way.
        using var game = new GameDriver(until: () => PlayerDataService.Instance.IsInit(), prepare: _ => CopySave("OldSave"));
        var profile = PlayerDataService.Instance.GetPlayerData();
        if (rearranged) ConfigManager.Instance.configsFrb!.TutorialFlow!.genreSelect = true;
        if (hasMore) profile.SongData["102"] = new PlayerSongModel(102, 0, 0, 0, 0, false, "");
        game.Until(() => GameDriver.IsAtHome);
        // The save brings one record. Without the rearranged tutorial it stays; with it, one
        // record is cleared and the player is sent through onboarding, while a second record (song
        // 102) prevents that. The 1357 coins survive in every row.
        Assert.Equal((way, records, 1357),
            (SceneManager.Instance.BeforeScene, profile.SongData.Count, PlayerDataService.Instance.GetCoin()));
        Assert.True(PlayerDataService.Instance.isTutorialDone);
        // With the records cleared there is no song 101 to look up.
        if (records == 0) return;
        Assert.Equal((3, 2484), (profile.SongData["101"].star, profile.SongData["101"].score));
        Assert.Equal((1, 30), (LevelProgress.Now.Level, LevelProgress.Now.Done));
        Assert.Equal(5, Prefs.GetInt("GAME_OPEN_SESSION_COUNT"));
    }

    [Fact]
    public void Everything_that_version_1_0_3_stored_is_found_again()
    {
        using var game = new GameDriver(prepare: _ => CopySave("PlayedSave"));
        var player = PlayerDataService.Instance;
        var profile = player.GetPlayerData();
        Assert.Equal((1147, 15, "Nils"), (player.GetCoin(), player.GetRuby(), profile.username));
        Assert.Equal((1, 40), (LevelProgress.Now.Level, LevelProgress.Now.Done));
        // Sorted before comparing, so the check does not depend on the order in which the
        // dictionary yields its songs.
        Assert.Equal(["101: 3, 2265", "102: 1, 529"],
            profile.SongData.Select(song => $"{song.Key}: {song.Value.star}, {song.Value.score}").Order());
        Assert.Equal(["114"], profile.song_buy.Keys);
        Assert.Equal(("TEMPO", 4), (profile.huntingWord, profile.currentQuests!.quests[0].count));
        var playlist = PlaylistManager.Instance.Playlists.Single(list => !list.IsFavorite);
        Assert.Equal("Road trip: song-102 song-114", $"{playlist.Name}: {string.Join(' ', playlist.SongIds)}");

        // The imported song's result is kept by LocalSong under the song's own id, so it is
        // checked apart from the profile's SongData.
        var own = Assert.Single(LocalSong.LocalSongPackData!.songDataItems);
        var record = LocalSong.GetSongData(own.id)!;
        Assert.Equal(("Garage demo", 4, 1, 1280), (own.songName, record.star, record.crown, record.score));
        Assert.True(LocalSong.IsFavorite(own.id) && ThemeOwnership.IsUnlocked("BOY"));
        Assert.Equal(("German", "S F J K"), (Localization.Language, string.Join(' ', LaneKeys.Chosen)));
        game.Tap("Settings");
        Assert.False(GameDriver.Find<SettingSceneMerge>().sound.IsOn);
    }

    [Theory]
    [InlineData(new[] { 100f, 0, 0 }, Scenes.Empty, "")]
    [InlineData(new[] { 0, 0, 100f }, Scenes.OnBoarding, "B")]
    public void The_older_splash_draws_the_first_run_of_a_new_player(float[] weights, Scenes way, string kind)
    {
        using var game = new GameDriver();
        Prefs.SetInt("IS_NEW_USER", 0);
        // With the whole weight on one entry the draw has one possible result: the first entry
        // gives no onboarding type, the third gives type B.
        ConfigManager.Instance.configs!.listPercenABTestVideoOnboarding = [.. weights];
        GMRow.All().OfType<GMCall>().Single(row => row.Label == nameof(SplashScreenController)).Run();
        // Empty is awaited first, so that the second wait cannot be met by the scene the game
        // stood in before the row ran.
        game.WaitFor(Scenes.Empty);
        game.WaitFor(Scenes.MergeSceneUI_3);
        Assert.Equal((way, kind), (SceneManager.Instance.BeforeScene, Prefs.GetString("ABOnboadingType")));
        Assert.Null(SceneTree.Find<SplashScreenController>());
        Assert.True(GameDriver.CanReach("Play"));
    }

    [Fact]
    public void The_return_on_another_day_is_told_once()
    {
        using var game = new GameDriver();
        var log = EventLog.Listen();
        // The start in the constructor may have told the return already; without this the count
        // could stay at 0.
        Prefs.Delete("RR1");
        // The counts add up over the loop. 20 March is 59 days after 20 January and tells nothing,
        // 21 March is the next day and tells it, and 22 March is a next day again but leaves the
        // count at 1.
        foreach (var (month, day, count) in new[] { (1, 20, 0), (3, 20, 0), (3, 21, 1), (3, 22, 1) })
        {
            // Noon is given in local time and then converted, so the local date is the one in the
            // row whatever the machine's time zone.
            Clock.WallClock = () => new DateTime(2031, month, day, 12, 0, 0, DateTimeKind.Local).ToUniversalTime();
            LaunchCounters.LogNextDayReturn();
            Assert.Equal(count, log.Lines.Count(line => line.StartsWith("LogAFAnalytic:RR1")));
        }
    }

    /// <summary>
    /// Belongs in prepare: File.Copy throws when the target exists, and the start has to find these
    /// files already in place.
    /// </summary>
    private static void CopySave(string name)
    {
        Directory.CreateDirectory(Files.DataFolder);
        foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Start", name)))
            File.Copy(file, Path.Combine(Files.DataFolder, Path.GetFileName(file)));
    }
}
