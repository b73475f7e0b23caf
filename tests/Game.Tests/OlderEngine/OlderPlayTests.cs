/*
 * Plays the older engine frame by frame and checks its states, counters and sound. Most tests
 * build an OlderBoard from a list of notes, start it, let PlayUntil tap up to some point and then
 * make the interesting tap themselves. The tests about popups, trials and results use GameDriver,
 * which runs whole scenes. Counter, StarlumeGameplayData and the configuration are shared statics,
 * so a board or driver is created before they are read, and settings that the board needs go into
 * `configure`.
 */
using Starlume.Engine;
using Zelltone.Rovevazaz;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Starlume.Game.Tests.OlderEngine;

/// <summary>Games on the real board: how they are played, lost and continued.</summary>
public class OlderPlayTests
{
    /// <summary>
    /// Three frame rates must give the same result; the middle row also plays with keys in place of
    /// touches.
    /// </summary>
    [Theory]
    [InlineData(30, false)]
    [InlineData(60, true)]
    [InlineData(240, false)]
    public void A_song_played_on_the_line_brings_three_stars_and_begins_again_at_any_frame_rate(double framesPerSecond, bool usesKeys)
    {
        const int count = 24;
        var notes = OlderBoard.Notes(count);
        notes[5].type = NoteDataType.Dual_Single;
        notes[10].type = NoteDataType.Multi;
        // At 1500 units a second this is 1050 high, a length that earns one bonus point.
        notes[10].duration = 0.7f;
        using var game = new OlderBoard(notes, framesPerSecond);
        // Ten notes are laid out before the start, and the sound is still silent.
        Assert.Equal((10, false), (game.Game.numTileGenerated, game.Sound.IsPlaying));
        if (usesKeys) game.Host.PressKey("Return");
        else game.PressStart();
        Assert.Equal(GameState.Playing, game.Game.gameState);

        game.PlayUntil(() => StarlumeGameplayData.Instance.Star == 3, usesKeys: usesKeys);
        // All perfect: a pair is two taps, and the long note's bonus is one point.
        Assert.Equal((count + 1, 0, 0, (count + 1) * 5 + 1, 3), (Counter.pefect, Counter.good, Counter.bad, Counter.score, Counter.star));

        // The end of the round pauses the game for a moment before the notes begin again.
        game.PlayUntil(() => game.Game.gameState == GameState.Paused, usesKeys: usesKeys);
        // The first round gave count + 1 perfect taps, so this is three notes into the second.
        game.PlayUntil(() => Counter.pefect == count + 4, usesKeys: usesKeys);
        Assert.Equal(GameState.Playing, game.Game.gameState);
        Assert.True(game.Sound.IsPlaying);
        // The second round runs faster than the first, at a quarter more.
        Assert.Equal(1.25f, game.Sound.Pitch);
        Assert.Equal(0, game.Losses);
    }

    [Fact]
    public void The_first_note_puts_the_song_to_its_place_and_the_others_let_it_run()
    {
        // The output is heard late, and the song runs ahead by as much, beside the configured tenth.
        using var game = new OlderBoard(OlderBoard.Notes(20), configure: () => Headset.Delay = 0.2f);
        game.PressStart();
        game.PlayUntil(() => Counter.pefect == 1);
        // The first note is due at 1 s; 0.1 configured and 0.2 of headset delay make 1.3.
        Assert.Equal(1.3, game.Sound.Time, 0.03);
        game.PlayUntil(() => Counter.pefect == 12);
        // Eleven gaps of half a second lie between the first and the twelfth note, so 6.8 s. The
        // tolerance is wider because the song has run freely since the first tap.
        Assert.Equal(1.3 + 11 * 0.5, game.Sound.Time, 0.05);
    }

    [Fact]
    public void A_missed_note_loses_the_game_and_waits_for_a_continue()
    {
        using var game = new OlderBoard(OlderBoard.Notes(20));
        game.PressStart();
        game.PlayUntil(() => Counter.pefect == 3);
        // Kept now, because the checks after the loss still need this very note.
        var missed = game.Next;
        game.Host.Until(() => game.Game.gameState == GameState.GameOver);
        Assert.False(game.Board.canTouch);
        Assert.False(game.Sound.IsPlaying);
        // The loss comes when the note's upper edge, 480 above its lower one, reaches the bottom
        // of the view.
        Assert.Equal(missed.Node.Y + 480, game.Board.GetBottomPosition().Y, 40f);
        // The state changes at once, but the loss is reported only after the board has moved back.
        Assert.Equal(0, game.Losses);
        game.Host.Run(1.4);
        Assert.Equal(1, game.Losses);
        // The board has scrolled back until the missed note's middle lies on the line, ready to be
        // tapped again.
        Assert.Equal(game.Line, missed.Node.Y + 240, 40f);

        Continue(game);
        game.Host.Tap(game.At(missed, 240));
        Assert.Equal((GameState.Playing, 4), (game.Game.gameState, Counter.tile_hit));
        // The sound is set to the note's own time plus the configured tenth; no headset delay is
        // set here.
        Assert.Equal(missed.data.timeAppear + 0.1, game.Sound.Time, 0.05);
        game.PlayUntil(() => Counter.pefect == 10);
    }

    [Fact]
    public void Only_a_tap_beside_a_waiting_note_is_wrong()
    {
        using var game = new OlderBoard(OlderBoard.Notes(20));
        game.PressStart();
        game.PlayUntil(() => Counter.pefect == 2);
        var next = game.Await(above: 300);
        var lane = InGameUIControllerSyncOp3.tileWidth;
        // A node's position is its lower left corner, so -0.5 lanes is the middle of the lane to
        // the left. Column 0 has none there and takes the lane to the right, at 1.5.
        var beside = next.Node.Position + new System.Numerics.Vector2((next.indexColumn == 0 ? 1.5f : -0.5f) * lane, 0);
        // 150 under the note's lower edge is not beside it, and the tap is ignored.
        game.Host.Tap(game.At(beside with { Y = beside.Y - 150 }));
        Assert.Equal(GameState.Playing, game.Game.gameState);

        // 200 above the lower edge is within the note's height of 480, so this tap is wrong and
        // ends the game at once.
        game.Host.Tap(game.At(beside with { Y = beside.Y + 200 }));
        Assert.Equal(GameState.GameOver, game.Game.gameState);
        // A single marker shows where the wrong tap fell.
        Assert.Single(game.Board.lineRoot.AllInChildren<NoteDie>());
        game.Host.Run(1.3);
        Assert.Equal(1, game.Losses);
        Assert.Equal(game.Line, next.Node.Y + 240, 5f);

        // The empty board resumes the game, too.
        Continue(game);
        // The very place that lost the game is harmless while it waits to go on.
        game.Host.Tap(game.At(beside with { Y = beside.Y + 200 }));
        Assert.Equal(GameState.Playing, game.Game.gameState);
    }

    [Fact]
    public void A_pair_needs_two_taps_in_any_order_and_other_notes_wait_for_their_turn()
    {
        var notes = OlderBoard.Notes(20);
        notes[1].type = NoteDataType.Dual_Single;
        using var game = new OlderBoard(notes);
        game.PressStart();
        game.PlayUntil(() => Counter.pefect == 1);
        var first = game.Await();
        var partner = first.dual_note_referen!;
        // The partner sits two lanes further, wrapping round: column 3 pairs with column 1.
        Assert.Equal((first.indexColumn + 2) % 4, partner.indexColumn);
        var later = game.Board.listNoteActive[game.Board.listNoteActive.IndexOf(partner) + 1];

        // A note behind the pair ignores its tap and stays clickable.
        game.Host.Tap(game.At(later, 100));
        Assert.True(later.IsClickable);
        var pressed = StarlumeGameplayData.Instance.InGamePointPress;
        game.Host.Tap(game.At(partner, 240));
        // The first tap of a pair counts as perfect, but the pair earns its press point only when
        // both are tapped.
        Assert.Equal((2, pressed), (Counter.pefect, StarlumeGameplayData.Instance.InGamePointPress));
        game.Host.Tap(game.At(first, 240));
        Assert.Equal((3, pressed + 1), (Counter.pefect, StarlumeGameplayData.Instance.InGamePointPress));
        Assert.Equal(GameState.Playing, game.Game.gameState);
    }

    /// <summary>
    /// The bonus grows with the height in steps: 960 and 1200 share one point, 1440 gives two and
    /// 1680 three.
    /// </summary>
    [Theory]
    [InlineData(960, 1)]
    [InlineData(1200, 1)]
    [InlineData(1440, 2)]
    [InlineData(1680, 3)]
    public void Only_a_long_note_held_to_its_end_brings_a_bonus(int height, int bonus)
    {
        // Two seconds are 3000 units, so even the 1680 high note ends well before the next one.
        var notes = OlderBoard.Notes(20, seconds: 2);
        notes[1].type = notes[2].type = NoteDataType.Multi;
        // Turns the height back into seconds at 1500 units a second. The tiny extra keeps rounding
        // from making the note a unit too short.
        notes[1].duration = notes[2].duration = height / 1500f + 0.0001f;
        using var game = new OlderBoard(notes);
        game.PressStart();
        game.PlayUntil(() => Counter.pefect == 1);

        var held = (NoteMultiSyncOp3)game.Await();
        Assert.Equal(height, held.height);
        Touches.Begin(5, game.At(held, 240));
        game.Host.Run(0.1);
        // The filled part starts from the touch at 240 plus 190 and grows by 150 in a tenth of a
        // second, about 580.
        Assert.Equal(240 + 190 + 1500 * 0.1f, held.cacheYHeight, 40f);
        game.Host.Until(() => held.isMoveComplete);
        // Five points for the first note, five for touching the long one, and the bonus for
        // holding it.
        Assert.Equal(10 + bonus, Counter.score);
        Touches.End(5, default);

        var released = (NoteMultiSyncOp3)game.Await();
        Touches.Begin(5, game.At(released, 240));
        game.Host.Run(0.1);
        Touches.End(5, default);
        game.Host.Run(1);
        // The early release keeps the five points of its touch, gets no bonus and does not lose
        // the game.
        Assert.Equal((15 + bonus, false, GameState.Playing), (Counter.score, released.isMoveComplete, game.Game.gameState));
    }

    [Fact]
    public void A_long_note_that_was_let_go_cannot_be_held_anew()
    {
        var notes = OlderBoard.Notes(20, seconds: 2);
        notes[1].type = NoteDataType.Dual_Multi;
        notes[1].duration = 1;
        using var game = new OlderBoard(notes);
        game.PressStart();
        game.PlayUntil(() => Counter.pefect == 1);
        // The second one of a pair may be touched out of turn.
        var partner = (NoteMultiSyncOp3)game.Await().dual_note_referen!;
        // The second tap must do nothing: the score of 10 is the first note's five and one touch
        // of this one.
        for (var tap = 0; tap < 2; tap++) game.Host.Tap(game.At(partner, 240));
        game.Host.Run(0.2);
        Assert.Equal((10, false, false), (Counter.score, partner.isActive, partner.isMoveComplete));
    }

    [Fact]
    public void A_box_leaves_a_note_its_taps()
    {
        // Notes 0.3 s apart are 450 units apart, less than their height of 480, so neighbours
        // overlap. Boxes of the game's own are switched off, as `Single` below allows only the one
        // made here.
        using var game = new OlderBoard(OlderBoard.Notes(20, seconds: 0.3f),
            configure: () => ConfigManager.Instance.configsFrb!.isActiveBoxEvent = false);
        var notes = game.Board.listNoteActive;
        var beside = notes[^1];
        game.Board.CreateBox(beside, default);
        var box = game.Board.lineRoot.AllInChildren<NoteBonus>().Single();
        game.PressStart();
        // The last entry changes when the board adds a note, which gives the one that follows
        // `beside`.
        game.PlayUntil(() => notes[^1] != beside);
        var above = notes[^1];
        // Moved into the box's lane, so that note and box compete for the same taps.
        above.Node.X = box.Node.X;
        game.PlayUntil(() => game.Next == above);
        game.Host.Tap(game.At(above, 50));
        // The tap went to the note and left the box alone; the box still takes one aimed at
        // itself.
        Assert.Equal((false, false), (above.IsClickable, box.isFinish));
        game.Host.Tap(game.At(box, 100));
        Assert.True(box.isFinish);
    }

    [Fact]
    public void A_minimised_game_waits_for_a_tap()
    {
        using var game = new OlderBoard(OlderBoard.Notes(20));
        game.PressStart();
        game.PlayUntil(() => Counter.pefect == 3);
        World.SetPaused(true);
        Assert.Equal((GameState.Paused, false), (game.Game.gameState, game.Sound.IsPlaying));
        World.SetPaused(false);
        // Coming back does not resume by itself: the game moves to Continue and waits for a tap.
        game.Host.Run(0.6);
        // A pause costs no continue, unlike a lost game.
        Assert.Equal((GameState.Continue, 0), (game.Game.gameState, game.Game.numContinue));
        var next = game.Next;
        game.Host.Tap(game.At(next.Node.Position with { X = next.Node.X + 100, Y = next.Node.Y + 100 }));
        // The tap's grade is not fixed here, so the three grades are added: three earlier taps and
        // this one.
        Assert.Equal((GameState.Playing, 4), (game.Game.gameState, Counter.pefect + Counter.good + Counter.bad));
        Assert.True(game.Sound.IsPlaying);
    }

    [Fact]
    public void Escape_asks_before_it_ends_a_game()
    {
        using var game = new GameDriver();
        var play = new OlderGame(game);
        play.Start();
        play.Play(() => Counter.pefect == 4, 60);
        game.Press(Keys.Back);
        game.Until(() => ViewFramework.CurrentPopup == nameof(MessagePopup));
        // Time enough for a game that was not really paused to go on or be lost behind the popup.
        game.Run(3);
        Assert.Equal(GameState.Paused, play.Screen.gamelogic.gameState);

        game.Tap("no");
        game.Until(() => play.Screen.gamelogic.gameState == GameState.Continue);
        // (136, 240) is the middle of a note, measured from its corner.
        play.Tap(OlderGame.Board.GetLastNoteCanTouch()!.Node.ToWorld(new(136, 240)));
        play.Play(() => Counter.pefect >= 7, 60);
        game.Press(Keys.Back);
        game.Tap("yes");
        game.WaitFor(Scenes.ResultUI);
        // Neither answering "no" nor leaving has used up a continue.
        Assert.Equal(0, play.Screen.numContinue);
    }

    [Fact]
    public void A_trial_ends_in_time_with_the_offer_of_its_pack()
    {
        using var game = new GameDriver();
        var screen = OlderGame.Open(game, "DEFAULT", GAME_PLAY_MODE.TRIALTHEMES, song: 109);
        GameConsts.isPlayAuto = true;
        screen.gamelogic.OnStartGame(isOnline: false);
        game.Run(3);
        // Moves the play clock forward. With 3 s before and half a second after, it is near 29.5,
        // where the trial must still run; it has to end within the next 2 s.
        StarlumeGameplayData.Instance.timeInGamePlay += 26;
        game.Run(0.5);
        Assert.True(screen.gamelogic.IsRunning);
        game.Until(() => screen.gamelogic.gameState == GameState.GameOver, 2);
        game.Until(() => OlderGame.Board.packUI is { isShowed: true, dataPack.id: 2 }, 5);
        var offer = GameDriver.Find<BuyPackInMainGame>().normal.Node.ScreenBounds();
        Assert.Equal(Screen.Size.X / 2, (offer.Min.X + offer.Max.X) / 2, 1f);
        // The song goes on behind the offer and stops only when the screen is left.
        Assert.True(StarlumeNativeAudio.Instance.IsPlay());
        game.Press(Keys.Back);
        game.Until(() => !SceneTree.Find<MainGameSceneControllerSyncOp3>().Alive(), 10);
        Assert.False(StarlumeNativeAudio.Instance.IsPlay());
    }

    [Fact]
    public void A_trial_that_is_given_up_ends_with_the_offer_too()
    {
        using var game = new GameDriver();
        OlderGame.Open(game, "DEFAULT", GAME_PLAY_MODE.TRIALTHEMES, song: 109).gamelogic.OnStartGame(isOnline: false);
        game.Press(Keys.Back);
        game.Tap("yes");
        game.Until(() => OlderGame.Board.packUI is { isShowed: true });
        // Giving up leads to the offer in place of the result screen.
        Assert.False(GameDriver.IsOpen(Scenes.ResultUI));

        // A score is forced in, so that a missing entry after the restart shows that a trial is
        // not saved.
        Counter.score = 50;
        game.Restart();
        Assert.False(PlayerDataService.Instance.GetPlayerData().GetPlayerSongData("109", out _));
    }

    [Fact]
    public void In_a_battle_the_player_s_end_is_announced_instead()
    {
        var ends = 0;
        using var game = new OlderBoard(OlderBoard.Notes(20), configure: () => GlobalService.Instance.SetPlayMode(GAME_PLAY_MODE.ONLINE));
        MessageBus.Instance.Subscribe(MessageBusType.OnMeDieOnline, _ => ends++);
        // There is no start object to tap in a battle; the game is started from outside.
        Assert.False(game.Board.startObj!.Node.Active);
        game.Game.OnStartGame(isOnline: true);
        // Nobody taps, so the first note is missed and ends the game.
        game.Host.Until(() => ends > 0, 20);
        // The message was sent once, and the ordinary loss was not reported.
        Assert.Equal((1, 0, GameState.GameOver), (ends, game.Losses, game.Game.gameState));
    }

    [Fact]
    public void A_song_that_plays_itself_is_not_counted()
    {
        using var game = new OlderBoard(OlderBoard.Notes(12));
        game.Board.PlayAutoGame();
        Assert.Equal(GameState.AutoPlay, game.Game.gameState);
        game.Host.Until(() => StarlumeGameplayData.Instance.Star == 3, 30);
        // The stars in the gameplay data reach three, while everything in Counter stays at zero
        // and no continue is offered.
        Assert.Equal((0, 0, 0, false), (Counter.score, Counter.pefect, Counter.star, game.Game.CanContinue()));
    }

    [Fact]
    public void Frames_of_play_cost_no_memory()
    {
        const int frames = 30;
        // 400 notes at a quarter second last about 100 s, so the round does not end while memory
        // is measured.
        using var game = new OlderBoard(OlderBoard.Notes(400, 0.25f));
        GameConsts.isPlayAuto = true;
        game.PressStart();
        // Lets first-time work such as compiling and filling lists happen before the measuring.
        game.Host.Run(8);
        // The smallest of ten stretches is taken: a rare single allocation is forgiven, while one
        // made in each frame would show in all ten.
        Assert.Equal(0, Enumerable.Range(0, 10).Min(_ => Allocated()));

        long Allocated()
        {
            // Counts this thread only, so work elsewhere does not disturb the result.
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Host.Step(frames);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    /// <summary>
    /// Brings a lost game back to Continue, from where a tap resumes it. It expects the first
    /// continue of a game, as it checks that `numContinue` is 1.
    /// </summary>
    private static void Continue(OlderBoard game)
    {
        // The loss switched touching off, and ContinueGame is called here directly, so it is
        // switched on by hand.
        game.Board.canTouch = true;
        game.Game.ContinueGame(afterPausing: false);
        game.Host.Run(0.6);
        Assert.Equal((GameState.Continue, 1), (game.Game.gameState, game.Game.numContinue));
    }
}
