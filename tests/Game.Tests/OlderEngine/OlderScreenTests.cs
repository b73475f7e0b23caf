/*
 * Drives whole scenes through GameDriver to check the older engine's continue popup, loading
 * errors, tutorial and the gameplay before it. A test first sets Prefs or the configuration, then
 * opens the screen with OlderGame.Open, because these settings choose what is built. After that it
 * taps or presses keys and waits for a state, and `Lose` is the short way to the continue popup.
 * The last tests read sizes and positions of the parts on the board.
 */
using Starlume.Engine;
using Zelltone.Rovevazaz;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Starlume.Game.Tests.OlderEngine;

/// <summary>The older engine's own popup, its tutorial, and the generation before it.</summary>
public sealed class OlderScreenTests
{
    /// <summary>
    /// Read anew on each use, so it follows the instance of the screen that is open now.
    /// </summary>
    private static InGameUIControllerSyncOp3 Board => InGameUIControllerSyncOp3.Instance;

    [Fact]
    public void The_older_popup_offers_less_from_the_third_continue_on_and_gives_up_by_itself()
    {
        using var game = new GameDriver();
        Prefs.SetInt("gm_older_continue", 1);
        // Brings the purse to exactly 15, whatever the profile began with. That pays the first two
        // continues, 5 and 10, and leaves nothing for the third.
        PlayerDataService.Instance.AddRuby(15 - PlayerDataService.Instance.GetRuby(), isDelay: false);
        var screen = OlderGame.Open(game, "DEFAULT");
        for (var i = 0; i < 3; i++)
        {
            Lose(game, screen);
            var popup = GameDriver.Find<ContinuePopUpControllerSyncOp3>();
            // The price rises by 5 each time, and the first set of choices is gone at the third.
            Assert.Equal(("x " + 5 * (i + 1), i < 2), (popup.lbPriceToContinue.Text, popup.option1.Active));
            // The third popup stays open for the checks after the loop.
            if (i == 2) break;
            game.Tap("Pay");
            game.Until(() => screen.gamelogic.gameState == GameState.Continue);
        }

        // Nothing is left to pay with: the shop opens, and the popup waits behind it.
        Assert.Equal(0, PlayerDataService.Instance.GetRuby());
        game.Tap("PayOnly");
        game.Until(() => SceneTree.Find<ShopPopup>() is { IsWorking: true });
        game.Settle();
        game.Press(Keys.Back);
        // Longer than the 8.5 s after which an unanswered popup gives up in the next test; having
        // opened the shop must hold that back.
        game.Run(9);
        Assert.True(GameDriver.Find<ContinuePopUpControllerSyncOp3>().IsWorking);

        // The first back key only asks again.
        game.Press(Keys.Back);
        Assert.True(GameDriver.Find<ContinuePopUpControllerSyncOp3>().objPup2.Active);
        // The second back key gives up for real.
        game.Press(Keys.Back);
        game.WaitFor(Scenes.ResultUI);
    }

    [Fact]
    public void Without_an_answer_or_in_a_challenge_a_lost_game_ends()
    {
        using var game = new GameDriver();
        Prefs.SetInt("gm_older_continue", 1);
        Lose(game, OlderGame.Open(game, "DEFAULT"));
        // Nobody answers, so the popup ends the game by itself in this time.
        game.Run(8.5);
        game.WaitFor(Scenes.ResultUI);

        var screen = OlderGame.Open(game, "DEFAULT", GAME_PLAY_MODE.CHALLENGE_BEGINNER);
        screen.gamelogic.OnStartGame(isOnline: false);
        // In a challenge a lost game goes straight to the result, with no popup between.
        screen.gamelogic.ProcessGameOverEvent();
        game.WaitFor(Scenes.ResultUI);
    }

    [Fact]
    public void A_song_that_does_not_load_can_be_tried_again_or_left()
    {
        using var game = new GameDriver();
        var song = GameDriver.Song(101);
        // Kept so that the song can be repaired before the retry; the address set below makes the
        // download fail.
        var chart = song.urlNoteData;
        song.urlNoteData = "https://songs.example/missing.mid";
        GlobalService.Instance.SetSongToPlay(song, "DEFAULT", GAME_PLAY_MODE.NORMAL, "");
        MainGameSceneControllerSyncOp3.Open();
        game.Until(() => SceneTree.Find<MainGameSceneControllerSyncOp3>() is { currentState: OlderGameScreen.UIState.DownloadError });
        // GlobalService holds this same song object, so the retry loads from the right address.
        song.urlNoteData = chart;
        game.Tap("Retry");
        var screen = GameDriver.Find<MainGameSceneControllerSyncOp3>();
        game.Until(() => screen.currentState == OlderGameScreen.UIState.TransitioningToGamePlay);

        // A second ready event starts nothing anew.
        var first = Board.listNoteActive[0];
        screen.OnSongParsed(true);
        game.Run(0.5);
        // The same object as before shows that the board was not built again; half a second leaves
        // time for that to happen.
        Assert.Same(first, Board.listNoteActive[0]);
        screen.OnSongDownloadError("test");
        // The loader faded out after the successful load, so it is switched on for its Home button
        // to be reached.
        screen.levelLoader.Node.Active = true;
        game.Tap("Home");
        game.Until(() => GameDriver.IsAtHome);

        // A slow server keeps nobody.
        OlderGame.Open(game, "DEFAULT").ChangeState(OlderGameScreen.UIState.Downloading);
        game.Press(Keys.Back);
        game.Until(() => GameDriver.IsAtHome);
    }

    [Fact]
    public void Another_song_can_be_opened_from_within_a_game()
    {
        using var game = new GameDriver();
        var first = OlderGame.Open(game, "DEFAULT");
        // The session's song is set before opening, as the new screen takes it from there.
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(109), "VALLEY", GAME_PLAY_MODE.NORMAL, "");
        MainGameSceneControllerSyncOp3.Open();
        // The old screen may still be found in the very same state, so the wait also demands a
        // different instance.
        game.Until(
            () =>
                SceneTree.Find<MainGameSceneControllerSyncOp3>() is { currentState: OlderGameScreen.UIState.TransitioningToGamePlay } next
                && next != first);
        Assert.Equal(("VALLEY", 109),
            (((Component)StarlumeGameplayData.Instance.currentThemes!).Node.Name, GlobalService.Instance.CurrentSongPlay!.id));
    }

    [Fact]
    public void The_tutorial_s_note_starts_the_song_when_it_is_tapped_on_the_line()
    {
        using var game = new GameDriver();
        Prefs.SetInt("gm_older_tutorial", 1);
        var screen = OlderGame.Open(game, "DEFAULT");
        var (tutorial, note) = (GameDriver.Find<TutorialJun2>(), GameDriver.Find<noteTutorialJun2>());
        var clicks = 0;
        note.onClickNote += () => clicks++;
        // Still far above the line, so the taps that follow come too early.
        game.Until(() => note.Node.Y < 400);
        Tap();
        Tap();
        // Two early taps give one click, as the note refuses touches until it is clickable again.
        Assert.Equal((1, "toofa"), (clicks, tutorial.anim2.Playing));
        game.Until(() => note.isTutorialClickAble);
        // The note's middle is 240 above its Y, so this waits until the middle is within 60 of
        // zero, where the line is.
        game.Until(() => Math.Abs(note.Node.Y + 240) < 60);
        game.Host.PressKey(LaneKeys.Chosen[0]);
        Assert.Equal((2, "perfect"), (clicks, tutorial.anim2.Playing));
        game.Run(1.3);
        // The song starts between 1.3 and 1.6 s after the good tap, and the tutorial's panel is
        // gone shortly after.
        Assert.NotEqual(GameState.Playing, screen.gamelogic.gameState);
        game.Run(0.3);
        Assert.Equal(GameState.Playing, screen.gamelogic.gameState);
        game.Run(0.1);
        Assert.False(tutorial.parentPanel.Active);

        // A touch of one frame in the note's middle, and one more frame for its release to be
        // handled.
        void Tap()
        {
            var place = Board.noteCamera.WorldToScreen(note.Node.ToWorld(new(136, 240)));
            Touches.Begin(Touch.MouseId, place);
            game.Host.Step();
            Touches.End(Touch.MouseId, place);
            game.Host.Step();
        }
    }

    [Fact]
    public void The_tutorial_can_be_skipped_for_good()
    {
        using var game = new GameDriver();
        Prefs.SetInt("gm_older_tutorial", 1);
        var screen = OlderGame.Open(game, "DEFAULT");
        game.Tap("Tutorial/Play");
        game.Until(() => Board.startObj!.Node.ActiveInHierarchy);
        Assert.False(SceneTree.Find<TutorialJun2>() is { IsWorking: true });
        // With the tutorial out of the way, the same kind of key now starts the song itself.
        game.Host.PressKey(LaneKeys.Chosen[0]);
        Assert.Equal(GameState.Playing, screen.gamelogic.gameState);
    }

    [Fact]
    public void The_generation_before_begins_with_six_notes_and_leaves_the_board_at_a_continue()
    {
        using var game = new GameDriver();
        // Read when the screen is opened, and chooses the earlier gameplay class checked below.
        ConfigManager.Instance.configs!.useBackupGamePlay = true;
        // A single entry allows a single continue, which is why CanContinue is false at the end.
        ConfigManager.Instance.configs.valueContinue = [0.5f];
        var screen = OlderGame.Open(game, "DEFAULT");
        var play = Assert.IsType<DororIduduzizuGamePlay>(screen.gamelogic);
        Assert.Equal((6, true), (play.numTileGenerated, InGameUIController.Instance.gameplay == play));
        play.OnStartGame(isOnline: true);
        game.Run(0.5);
        GMPauseGame();
        var place = Board.noteCamera.Node.Y;
        // The note is moved away, so a camera that aligned itself to it on continuing, as the
        // newer one does, would not stay at `place`.
        Board.listNoteActive[0].Node.Y += 100;
        Assert.True(play.CanContinue());
        play.ContinueGame(afterPausing: false);
        game.Run(0.6);
        Assert.Equal((GameState.Continue, place, false), (play.gameState, Board.noteCamera.Node.Y, play.CanContinue()));
    }

    [Fact]
    public void All_stars_and_crowns_fit_on_the_screen()
    {
        using var game = new GameDriver();
        var play = OlderGame.Open(game, "DEFAULT").gamelogic;
        play.ShowRecordProgress(6);
        game.Run(1);
        // Both the left and the right edge are checked, since the row is widest with all six
        // shown.
        Assert.All(play.starList.Concat(play.crownList),
            icon => Assert.True(icon.ActiveInHierarchy && icon.ScreenBounds() is { Min.X: > 0 } place && place.Max.X < Screen.Width));
    }

    [Fact]
    public void Markers_and_lights_fit_what_they_cover()
    {
        using var game = new GameDriver();
        OlderGame.Open(game, "DEFAULT");
        var marker = Board.missMarker!;
        marker.Setup(960);
        // For a tile of 960 the visible height is 198 * 4.8 = 950.4, the sprite's own size times
        // its scale.
        Assert.Equal(198 * 4.8f, marker.sprite!.Size.Y * marker.sprite.Node.Scale.Y, 0.1f);
        GlobalService.Instance.actionPhaseThemes = "VALLEY";
        marker.Setup(480);
        Assert.Equal((true, 99), (marker.UIthemes!.Active, marker.layoutTiles[1].Scale.Y));
        // The third piece begins where the stretched second one ends: 99 * 2.98 + 91 = 386.02.
        Assert.Equal(99 * 2.98f + 91, marker.layoutTiles[2].Y, 0.1f);

        // A small tile built by hand, so that the capped kind can be checked with known sizes: a
        // body of 2 by 2 at scale 100 and an end mark at height 7.
        var capped = Template.Parse("Capped", """
            <Node>
              <NoteDieOp4 sprite="#body" top="#top" bot="#bottom" posTop="#end" noteSimple="#short" />
              <Node id="body" scale="100"><SpriteRenderer Size="2 2" /></Node>
              <Node id="top" /><Node id="bottom" /><Node id="end" position="0 7" /><Node id="short" />
            </Node>
            """).Build<NoteDieOp4>();
        // A tile of the ordinary height uses its simple form, without caps or stretched body.
        capped.Setup(480);
        Assert.Equal((true, false, false), (capped.noteSimple.Active, capped.top.Active, capped.sprite!.Node.Active));
        capped.Setup(630);
        // A longer one shows its caps instead, and the upper cap moves to the end mark at 7.
        Assert.Equal((false, true, 7), (capped.noteSimple.Active, capped.bot.Active, capped.top.WorldPosition.Y));
        Assert.Equal(99 * 4.8f, capped.sprite.Size.Y * capped.sprite.Node.Scale.Y, 0.1f);

        var lights = new NoteTouchEffectManagement(Board.noteCamera, Board.touchEffect!);
        var (first, second) = (Board.listNoteActive[0], Board.listNoteActive[1]);
        lights.OnTouchDown(first, new TouchCover(1));
        lights.OnTouchDown(second, new TouchCover(2));
        // Two notes touched at once get a light each, and none is left waiting in the queue.
        Assert.Equal((0, 2), (lights.queEffect.Count, lights.dicEffect.Values.Distinct().Count()));
        var light = lights.dicEffect[first.Node];
        lights.OnTouchUp(first);
        // Releasing a second time must not queue the light again, or two later notes would share
        // it.
        lights.OnTouchUp(first);
        Assert.Same(light, Assert.Single(lights.queEffect));
        lights.OnGameReset();
        // A reset puts the light beyond the left edge of the camera's view.
        Assert.True(light.Node.WorldPosition.X < Board.noteCamera.WorldBounds.Min.X);
    }

    /// <summary>
    /// Starts a game and ends it at once, without waiting for a missed note. The older popup has to
    /// be chosen in Prefs before the screen is opened, or the wait here would not find it.
    /// </summary>
    private static void Lose(GameDriver game, MainGameSceneControllerSyncOp3 screen)
    {
        screen.gamelogic.OnStartGame(isOnline: false);
        screen.gamelogic.ProcessGameOverEvent();
        game.Until(() => SceneTree.Find<ContinuePopUpControllerSyncOp3>() is { IsWorking: true });
        game.Settle();
    }
}
