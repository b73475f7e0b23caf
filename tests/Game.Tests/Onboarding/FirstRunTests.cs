/*
 * Plays through a newcomer's path from the welcome, through lessons and the first song, to the
 * home, along with its side branches: quitting, skipping, lost preferences, song choice and
 * permissions. Most tests build a GameDriver, often through NewPlayer, which picks the welcome
 * variant before the game starts. They then wait on game state with Until, WaitFor or
 * WaitForLesson before the next input, because controls are not ready at once. Results are read
 * from the singletons, Prefs and the event log, so changes to shared settings must come before the
 * step that reads them.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using static Starlume.Game.Tests.Onboarding.OnboardingSamples;

namespace Starlume.Game.Tests.Onboarding;

public sealed class FirstRunTests
{
    private static GamePlayCore Core => GamePlayCore.Instance;

    private static PlayerDataService Player => PlayerDataService.Instance;

    /// <summary>
    /// The variant is set in prepare because it decides which welcome the start leads to; the
    /// driver is handed over once HasArrived is true.
    /// </summary>
    internal static GameDriver NewPlayer(FirstRunVariant variant = FirstRunVariant.Configured, double framesPerSecond = 30) =>
        new(framesPerSecond, prepare: _ => FirstRun.Variant = variant, until: () => HasArrived);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_player_is_welcomed_taught_forgiven_and_arrives_at_the_home(bool usesKeys)
    {
        using var game = NewPlayer(framesPerSecond: 60);
        var log = EventLog.Listen();
        Confirm("Play");
        game.Until(() => SceneTree.Find<LessonSheet>() != null);
        game.Press("Escape");
        Assert.Null(SceneTree.Find<TileStart>());
        // Nothing can be pressed yet, so no frame shows.
        if (!usesKeys) game.Host.PressKey("Tab");
        Assert.Null(UiFocus.Current);
        WaitForLesson(game);
        Confirm("GotIt");
        if (usesKeys) game.Press("F");
        else game.TapStartTile();
        Assert.True(Core.isPlaying);
        Assert.DoesNotContain(Core.noteDatas, note => note.type == NoteDataType.Slide);

        // The first tile is missed.
        game.Until(() => Core.isEnded);
        // The miss first sets isEnded and the revive then clears it without any input, so both
        // changes have to be awaited in this order.
        game.Until(() => !Core.isEnded);
        Assert.False(Overlays.Any);
        Assert.Equal(Localization.Get("You missed the tile, tap to continue"), GameDriver.TextOf("revive"));
        game.Host.PressKey("D");
        game.Host.Step();
        var player = new ScriptedPlayer(game.Host, Core, usesKeys);
        // Passing five hits proves that play really resumed after the revive; the revive message
        // must be gone by then, while the tutorial is still not marked as done.
        player.PlayUntil(() => Counter.tile_hit > 5);
        Assert.False(GameDriver.Find<TutorialImprov>()._tutRevive.Node.ActiveInHierarchy);
        Assert.False(Player.isTutorialDone);
        // The two rows leave the song differently, by playing to its end or by quitting, and both
        // must reach the result scene.
        if (usesKeys) player.PlayUntil(() => !Core.isPlaying);
        else Core.QuitGame();

        game.WaitFor(Scenes.ResultUI);
        GameDriver.Find<ResultSceneController>().Menu();
        game.WaitFor(Scenes.MergeSceneUI_3);
        Assert.True(Player.isTutorialDone);
        Assert.Equal([GameDriver.Song(101).qvnID], Player.GetPlayerData().SyncLocalData.songFirstPlayed);
        Assert.Single(log.Names, "main_gameplay_tutorial_popup_close");
        // Assert.Subset takes the superset first, so this demands that these three events were
        // logged and allows others beside them.
        Assert.Subset(log.Names.ToHashSet(),
            new HashSet<string> { "FN_Tutorial_Play_Click", "FN_Tutorial_Call_Move_GP", "FN_Song_End_Tutorial" });

        void Confirm(string button)
        {
            if (!usesKeys) game.Tap(button);
            else game.Press("Return");
        }
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(3, false)]
    [InlineData(4, true)]
    [InlineData(5, false)]
    [InlineData(6, true)]
    [InlineData(7, true)]
    public void Quitting_at_any_point_leaves_a_game_that_starts_and_plays(int steps, bool kill)
    {
        using var game = NewPlayer(framesPerSecond: 20);
        // Each entry relies on the ones before it, so a row runs a prefix: 0 quits at the welcome,
        // 3 quits after the lesson is confirmed, and 7 goes on to the result scene.
        Action[] run =
        [
            () => game.Host.Tap(game.PlaceOf("Play")), () => WaitForLesson(game), () => game.Tap("GotIt"),
            () => game.Until(game.TapStartTile),
            () => game.Until(() => Core.isEnded), () => Core.QuitGame(), () => game.WaitFor(Scenes.ResultUI),
        ];
        foreach (var step in run[..steps]) step();
        game.Restart(kill, until: () => GameDriver.IsAtHome);
        // This holds for every row, even for steps 0, where the player quit before touching
        // anything.
        Assert.Equal(1, Prefs.GetInt(SurveyController.DoneKey));
        game.LoadSong();
        // A lesson counts as learned when GotIt is tapped, not when it appears. With steps 2 the
        // sheet was seen but not confirmed, so 1339 comes again before 1340; with steps 3 just
        // 1340 is left.
        string[] lessons = steps < 3 ? ["1339", "1340"] : ["1340"];
        foreach (var lesson in lessons)
        {
            WaitForLesson(game);
            Assert.Equal(lesson, GameDriver.Find<LessonSheet>().text.Key);
            game.Tap("GotIt");
        }

        game.Until(game.TapStartTile);
    }

    [Theory]
    [InlineData(FirstRunVariant.AnimatedWelcome, 1)]
    [InlineData(FirstRunVariant.Scene, 6.5)]
    [InlineData(FirstRunVariant.Greeting, 7)]
    public void Every_welcome_leads_into_the_first_lesson(FirstRunVariant variant, double seconds)
    {
        using var game = NewPlayer(variant, 20);
        game.Run(seconds);
        // The scene variant is started by a tap at a fixed place on the screen, while the other
        // two have a Play control to find.
        if (variant == FirstRunVariant.Scene) game.Host.Tap(new(Screen.Width / 2, 260));
        else game.Tap("Play");
        WaitForLesson(game);
        Assert.Equal((101, 1, 1),
            (GlobalService.Instance.CurrentSongPlay!.id, Prefs.GetInt(" onboading"), Prefs.GetInt(SurveyController.DoneKey)));
    }

    [Fact]
    public void A_double_click_on_a_song_starts_it_once()
    {
        using var game = NewPlayer(FirstRunVariant.SongList, 60);
        var log = EventLog.Listen();
        // The place is read once before the first tap, so the second tap lands on the same spot
        // even if the button has gone or no longer accepts input.
        var play = game.PlaceOf("Play");
        game.Host.Tap(play);
        game.Run(0.1);
        game.Host.Tap(play);
        game.WaitFor(Scenes.GamePlay);
        Assert.Single(log.Names, "song_click");
    }

    [Fact]
    public void The_configured_song_starts_without_a_click()
    {
        // The driver returns as soon as the song records are loaded, without waiting for the
        // welcome. That leaves time to change the third tutorial song's id before the automatic
        // start reads it.
        using var game = new GameDriver(20, prepare: _ => FirstRun.Variant = FirstRunVariant.Configured,
            until: () => ConfigManager.Instance.ConfigTutorialSongData is { records.Count: > 0 });
        var song = FirstRun.TutorialSongs[2];
        song.id = 137;
        WaitForLesson(game);
        Assert.Equal([song.qvnID], Player.GetPlayerData().SyncLocalData.songFirstPlayed);
    }

    [Fact]
    public void A_profile_with_a_score_is_not_sent_into_the_tutorial_when_its_preferences_are_lost()
    {
        using var game = NewPlayer();
        // The score is saved to the profile before the preference is deleted, so after the restart
        // the profile alone can show that this player is not new.
        Player.GetPlayerData().UpdateSongDataScore(101, 0, 2, 500, false, "song-101");
        Player.ForceSave(true);
        Prefs.Delete(GameConsts.IS_NEW_USER);
        game.Restart(until: () => GameDriver.IsAtHome);
        Assert.True(Player.isTutorialDone);
    }

    [Fact]
    public void A_song_with_several_new_kinds_of_tiles_teaches_them_all_first()
    {
        using var game = new GameDriver(30);
        // Zero marks no lesson as learned, so song 102 has to bring up a sheet for each kind it
        // needs, one after the other, before its start tile can be tapped.
        Prefs.SetInt(GameConsts.LessonsKey, 0);
        game.LoadSong(102);
        foreach (var lesson in new[] { "1124", "1340" })
        {
            WaitForLesson(game);
            Assert.Equal(lesson, GameDriver.Find<LessonSheet>().text.Key);
            game.Tap("GotIt");
        }

        game.Until(game.TapStartTile);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Slides_are_taught_once_before_the_first_song_that_has_them(bool isImproved)
    {
        using var game = new GameDriver(30);
        Prefs.SetInt(GameConsts.LessonsKey, (int)TileLessons.BigTile);
        // Setting focusOp to -1 turns the improvement off: the lesson is still shown and recorded,
        // but music_tut stays 0 and no forgiven loss follows, so that row returns early.
        if (!isImproved) AbtestController.Instance.GetModelAb(ABName.AB_TUT_IMPROVEMENT)!.focusOp = -1;
        game.LoadSong();
        WaitForLesson(game);
        var sheet = GameDriver.Find<LessonSheet>();
        Assert.Equal(("lesson.slides", "1340"), (sheet.heading.Key, sheet.text.Key));
        game.Tap("GotIt");
        // The key held BigTile alone before the lesson and must read 5 once the slides sheet has
        // been confirmed.
        Assert.Equal(5, Prefs.GetInt(GameConsts.LessonsKey));
        Assert.Equal(isImproved ? 1 : 0, GlobalService.Instance.music_tut);
        if (!isImproved) return;

        // The first slide that is lost is shown again, and costs nothing.
        game.Until(game.TapStartTile);
        // The player hits everything except slides, so the tile that ends the run is a slide and
        // brings up the hint.
        new ScriptedPlayer(game.Host, Core) { Skips = tile => tile is SlideTile }.PlayUntil(() => Core.isEnded);
        game.Until(() => GameDriver.CanReach("TileHint"));
        // This press comes as soon as the hint can be reached and must not close it. The same key
        // after 1.1 seconds does, which keeps a hurried tap from dismissing the hint unread.
        game.Host.PressKey("D");
        game.Run(1.1);
        Assert.True(Core.isEnded);
        game.Press("D");
        Assert.Equal((false, false, 0), (Core.isEnded, Overlays.Any, GlobalService.Instance.music_tut));
    }

    [Fact]
    public void A_song_that_teaches_two_kinds_of_tiles_forgives_the_first_loss_on_each()
    {
        using var game = new GameDriver(30);
        Prefs.SetInt(GameConsts.LessonsKey, (int)TileLessons.None);
        game.LoadSong(103);
        for (var lesson = 0; lesson < 2; lesson++)
        {
            WaitForLesson(game);
            game.Tap("GotIt");
        }

        game.Until(game.TapStartTile);
        HashSet<int> lost = [];
        // IsNew reads the lost set at the time of each tile, so once a kind has been lost the
        // player starts to hit it and the next loss has to come from the other kind.
        var player = new ScriptedPlayer(game.Host, Core) { Skips = IsNew };
        for (var loss = 0; loss < 2; loss++)
        {
            player.PlayUntil(() => Core.isEnded);
            lost.Add(Chart.LessonOf(Core.lastDieTile!.noteData));
            game.Until(() => GameDriver.CanReach("TileHint"));
            game.Run(1.1);
            // A pair's two keys close the hint together; neither plays on without the other.
            foreach (var key in LaneKeys.Chosen) Keys.Press(key);
            game.Run(0.1);
            foreach (var key in LaneKeys.Chosen) Keys.Release(key);
            // Closing the hint revives the game without resuming it: isEnded is cleared, but
            // isPlaying stays false until the waiting tile is tapped.
            Assert.Equal((false, false), (Core.isEnded, Core.isPlaying));
            // The game waits for a tap on that tile.
            game.Host.Tap(Core.cam.WorldToScreen(Core.activeTiles[0].Node.WorldPosition));
        }

        // A set ignores duplicates, so a count of two proves that the two losses were on different
        // kinds of tiles.
        Assert.Equal(2, lost.Count);

        // LessonOf gives 0 or less for tiles without a lesson, and those are hit as usual.
        bool IsNew(TileBase tile) => Chart.LessonOf(tile.noteData) is > 0 and var kind && !lost.Contains(kind);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_practice_song_waits_for_its_first_tap_and_leads_into_the_real_one(bool skips)
    {
        using var game = NewPlayer(framesPerSecond: 60);
        // Both flags belong to the flow and must be set before Play is tapped, since they decide
        // whether a practice song comes first and whether it can be skipped.
        FirstRun.Flow.phases = FirstRun.Flow.skipTutorial = true;
        if (skips)
        {
            var practice = FirstRun.TutorialSongs[^1];
            practice.id = -1;
            // The lookup by id was built with the old value, so it has to be rebuilt or the
            // practice song could not be found under -1.
            ConfigManager.Instance.ConfigTutorialSongData!.RebuildIndexField<int>("id");
            game.Tap("Play");
            WaitForLesson(game);
            game.Tap("GotIt");
            Assert.Same(practice, GlobalService.Instance.tutorialSongDataItem);
            // The length is taken before the skip so that a different one afterwards shows that
            // the audio was exchanged for the real song's.
            var length = Core.GetAudioLength();
            game.Tap("Skip");
            Assert.NotEqual(length, Core.GetAudioLength());
        }
        else
        {
            BeginFirstSong(game);
            // Six seconds without input must neither start nor lose the practice song; it stays at
            // its call to tap, and Tutorial2Step becomes 1 with the first key.
            game.Run(6);
            Assert.Equal((false, false, "TAP NOW"), (Core.isPlaying, Core.isEnded, GameDriver.TextOf("Call")));
            game.Host.PressKey("D");
            game.Host.Step();
            Assert.Equal((true, 1), (Core.isPlaying, Player.Tutorial2Step));
            new ScriptedPlayer(game.Host, Core).PlayUntil(() => !Core.IsPlayingTutorialSong, 30);
        }

        // Both branches meet here with the real song running, step 2 reached and the score at 0,
        // so nothing earned in practice is carried over.
        Assert.Equal((true, 2, 0), (Core.isPlaying, Player.Tutorial2Step, Counter.score));
        Assert.Equal(StarCrownManager.Instance.totalNote, Core.noteDatas.Count);
        new ScriptedPlayer(game.Host, Core).PlayUntil(() => Core.elapsedTime > 8, 30);
        Assert.False(GameDriver.Find<UITutorial2>().IsInStepPhase());
    }

    [Fact]
    public void The_tap_practice_goes_on_until_a_perfect_hit_and_then_starts_the_song()
    {
        using var game = NewPlayer(framesPerSecond: 120);
        FirstRun.HasTapPractice = true;
        game.Tap("Play");
        game.WaitFor(Scenes.GamePlay);
        // The first hit is made as far above the line as a GREAT allows and must bring another
        // practice tile; the second, at 0.3 above, is PERFECT and ends the practice.
        foreach (var (above, expected) in new[] { (Core.getDistantGreat, HitPrecision.GREAT), (0.3f, HitPrecision.PERFECT) })
        {
            // A tile that is already hit does not match, so the second round waits for a fresh
            // one. The key goes down once the tile's Y plus 2.4 has fallen below the perfect line
            // plus the chosen distance.
            game.Until(() => SceneTree.Find<TileTutorial>() is { isHit: false } tile
                && tile.Node.Y + 2.4f < Core.perfectLine.WorldPosition.Y + above);
            game.Host.PressKey("D");
            game.Run(0.3);
            Assert.Equal((expected, false), (GameDriver.Find<TutorialInGameManager>().hitStatus, Core.isPlaying));
        }

        game.Until(() => Core.isPlaying, 2);
    }

    [Fact]
    public void The_song_list_follows_genre_buttons_and_the_survey_and_starts_the_chosen_song()
    {
        using var game = NewPlayer(FirstRunVariant.SongList);
        var list = GameDriver.Find<TutorialOnboarding>();
        game.Settle();
        Assert.True(PlaySongPreviewManager.Instance.IsSongPlaying(list.songs[0].id, ""));
        list.ButtonTheme_OnClick(2);
        Assert.Equal(FirstRun.MainSongs.Where(song => song.genre == "Rock").ToHashSet(), list.songs.ToHashSet());
        // The survey's answer replaces the genre picked by button, and the resulting choice is
        // stored as ids that each end in a semicolon.
        MessageBus.Annouce(new Message(MessageBusType.DoneInappSurvey, new List<InAppSurveyAnswerResult> { new(0, 0, "genre", "16;99") }));
        game.Settle();
        Assert.Equal("118;119;123;", Prefs.GetString(TutorialOnboarding.PREF_TUTORIAL_SONGS_ID));
        // A song may list several decades separated by semicolons; 1990 is the second entry here
        // and must still match.
        FirstRun.TutorialSongs.Find(song => song.id == 119)!.decade = "1980;1990";
        Assert.Equal("119;", TutorialOnboarding.GetSongsFromGenres(["Pop"], 1990).SongsIdToString());

        // Rock has only songs that are locked elsewhere.
        list.ButtonTheme_OnClick(2);
        game.Settle();
        var first = list.songs[0];
        var log = EventLog.Listen();
        // Row 1 of the view starts songs[0], so the row index runs one ahead of the song list.
        game.Tap(list.listView.RowAt(1)!.AllInChildren<UiButton>().Find(button => button.IsMain)!.Node);
        WaitForLesson(game);
        Assert.Equal(first.id, GlobalService.Instance.CurrentSongPlay!.id);
        Assert.Equal([first.qvnID], Player.GetPlayerData().SyncLocalData.songFirstPlayed);
        Assert.Single(log.Names, "FN_Tutorial_Play_Click");
    }

    [Theory]
    [InlineData("A", "1;2;3;8;")]
    [InlineData("A B", "1;4;2;5;")]
    [InlineData("A B C", "1;4;6;8;")]
    [InlineData("C", "6;8;")]
    [InlineData("Z", "1;4;6;7;")]
    public void The_survey_s_genres_take_turns(string chosen, string expected)
    {
        var index = new GenreTutorialList();
        // Ids follow the position in the string: 1 to 3 are A, 4 and 5 are B, 6 is C, 7 is D, and
        // 8 is both C and A. "A B" therefore alternates 1, 4, 2, 5, and "C" stops at two because
        // no more exist. "Z" matches nothing and gets the first song of each genre. With "A B C"
        // the fourth place goes to 8, not 2.
        foreach (var (i, genre) in "A A A B B C D C;A".Split(' ').Index()) index.AddToDic(
            new ConfigSongDataItem { id = i + 1, genre = genre });
        Assert.Equal(expected, index.Choose([.. chosen.Split(' ')]).SongsIdToString());
    }

    [Theory]
    [InlineData(ResultCodePermission.USER_REPOSNE_YES, "Allow")]
    [InlineData(ResultCodePermission.USER_REPOSNE_NO, "Allow yes no")]
    [InlineData(ResultCodePermission.NERVER_ASK_ACTIVED, "Allow OpenSettings no")]
    [InlineData(ResultCodePermission.NERVER_ASK_ACTIVED, "Allow GotoPermissionSetting/close no")]
    public void A_missing_permission_holds_the_action_back_until_it_is_answered(ResultCodePermission answer, string taps)
    {
        using var game = new GameDriver(20);
        RuntimePermission.Answer = answer;
        var runs = 0;
        RuntimePermission.Ensure(() => runs++);
        foreach (var tap in taps.Split(' '))
        {
            // Checked before each tap, so the action may not run until the last dialog has been
            // answered.
            Assert.Equal(0, runs);
            game.Settle();
            game.Tap(tap);
        }

        game.Settle();
        // The action runs exactly once even if the permission is refused in the end;
        // isCheckedPermission becomes true in the rows that finish with "no".
        Assert.Equal((1, false, taps.EndsWith("no")), (runs, Overlays.Any, RuntimePermission.isCheckedPermission));
    }

    [Fact]
    public void A_skipped_tutorial_leaves_two_songs_and_stays_done_after_a_restart()
    {
        using var game = NewPlayer();
        // Skipping has to log the events a played tutorial would have, so the number of entries
        // carrying an accumulated count is pinned at 37.
        Assert.Equal(37, EventLog.Listen().Of(SkipTutorial.Skip).Split(" | ").Count(logged => logged.Contains("accumulated_count")));
        Assert.Equal((2, 1),
            (AnalyticsHelper.GetAccumulatedCount("song_start", 0), AnalyticsHelper.GetAccumulatedCount("home_first_click", 0)));
        game.WaitFor(Scenes.MergeSceneUI_3);
        var first = SkipTutorial.unlockedSongs[0]!.GetCorrectSongId();
        game.Restart(until: () => GameDriver.IsAtHome);
        var profile = Player.GetPlayerData();
        // Read after a restart, so the score of 300 and the two distinct songs must have been
        // saved and not merely held in memory.
        Assert.Equal((true, 300, 2),
            (Player.isTutorialDone, profile.SongData[first].score, profile.SyncLocalData.songFirstPlayed.Distinct().Count()));
    }
}
