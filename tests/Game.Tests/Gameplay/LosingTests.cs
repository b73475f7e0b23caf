/*
 * Plays short boards into a loss, or close to one, and checks what is recorded and how the game
 * goes on. BoardGame builds the board from a list of notes, ScriptedPlayer hits the tiles except
 * those its Skips rule names, and single taps are aimed by turning a tile's world position into a
 * screen point. After a loss the usual order is to let some time run, call Continue, and then tap
 * or press a key, which sets the board moving again. Counter, GamePlaySceneController and
 * GamePlayLoseLogic hold the results in shared state, so they are read while the game of that test
 * is alive.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class LosingTests
{
    [Fact]
    public void A_missed_tile_comes_back_to_the_line_and_a_tap_on_it_brings_the_song_back_in_time()
    {
        using var game = new BoardGame(BoardGame.Beats(30));
        var lost = 0;
        GamePlayLoseLogic.OnGameLose += () => lost++;
        game.PressStart();
        // The rule is asked again when the tile comes back, so it must stop skipping after the
        // loss, or tile 10 would be missed a second time.
        var player = new ScriptedPlayer(game) { Skips = tile => tile.globalIndex == 10 && lost == 0 };
        player.PlayUntil(() => lost == 1);

        Assert.Equal(("tile_go_out_of_screen", 10, 0),
            (GamePlaySceneController.reasonGameLose, game.Core.lastDieTile!.globalIndex, Counter.current_perfect_streak));
        // The missed tile has to be the lowest one left and lie exactly on the line, where the
        // player can tap it.
        var missed = GamePlayLoseLogic.Instance.GetLowestTile()!;
        Assert.Equal((10, game.Core.perfectLine.WorldPosition.Y), (missed.globalIndex, missed.MiddleY), new Near());

        game.Core.Continue();
        // Continue alone does not restart the song; the tap on the missed tile does.
        game.Host.Run(1);
        game.Host.Tap(game.Core.cam.WorldToScreen(new Vector2(missed.Node.X, missed.MiddleY)));
        // The test made that tap itself, so the player has to take stock of the tiles again before
        // it plays on.
        player.LookAgain();
        player.PlayUntil(() => game.Core.currentLoop == 1);
        Assert.Equal((1, 30), (lost, Counter.pefect));
        // The streak begins anew with the 21 tiles from the missed one on; the first of them only opens it.
        Assert.Equal(20, Counter.perfect_streak);
        player.AssertInTime(game.HeardClicks);
    }

    [Fact]
    public void The_song_sounds_after_a_loss_before_its_first_note()
    {
        using var game = new BoardGame(BoardGame.Beats(10));
        var starts = 0;
        game.Core.OnAudioStart += _ => starts++;
        game.PressStart();
        game.Host.Until(() => game.Core.elapsedTime > 0.7, what: "The first tile");
        var first = NextTile();
        // Adding 2 modulo 4 gives a lane that is never the tile's own, for example 3 becomes 1. A
        // tap there at the tile's height loses the game before the song has started.
        game.Host.Tap(game.Core.cam.WorldToScreen(new Vector2(game.Core.LaneX((first.lane + 2) % 4), first.MiddleY)));
        Assert.Equal((true, 0), (game.Core.isEnded, starts));

        game.Host.Run(1.2);
        game.Core.Continue();
        game.Host.PressKey(LaneKeys.Chosen[0]);
        var player = new ScriptedPlayer(game);
        game.Host.Run(0.2);
        player.PlayUntil(() => game.Core.currentLoop == 1);
        // The audio starts once, after the continue. The key press took the first of the ten tiles
        // before the player was made, which leaves it nine crossings.
        Assert.Equal((1, 9), (starts, player.Crossings.Count));
        player.AssertInTime(game.HeardClicks);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void After_half_a_pair_was_missed_any_lane_key_goes_on(int key)
    {
        // The first two notes become a pair by sharing a type and a time. Tiles are numbered from
        // 1, so skipping tile 2 misses the second half only.
        var notes = BoardGame.Beats(6, 1);
        notes[0].type = notes[1].type = NoteDataType.Dual_Single;
        notes[1].timeAppearScaleApplied = notes[0].timeAppearScaleApplied;
        using var game = new BoardGame(notes);
        game.PressStart();
        new ScriptedPlayer(game) { Skips = static tile => tile.globalIndex == 2 }.PlayUntil(() => game.Core.isEnded);
        game.Host.Run(1);
        game.Core.Continue();
        game.Host.PressKey(LaneKeys.Chosen[key]);
        // One half was hit before the loss, and the key press adds the missed one, whichever of
        // the four lanes it belongs to.
        Assert.Equal((true, 2), (game.Core.isPlaying, Counter.tile_hit));
    }

    [Fact]
    public void A_held_tile_that_is_shorter_than_a_short_one_is_missed_all_the_same()
    {
        // The first note is of the held kind but lasts only 0.2. Nobody plays, so it must be the
        // tile that ends the game; if it slipped through, the loss would name tile 2 instead.
        var notes = BoardGame.Beats(3, 2);
        (notes[0].type, notes[0].duration, notes[0].durationScaleApplied) = (NoteDataType.Multi, 0.2f, 0.2f);
        using var game = new BoardGame(notes);
        game.PressStart();
        game.Host.Until(() => game.Core.isEnded, what: "The loss");
        Assert.Equal(1, game.Core.lastDieTile!.globalIndex);
    }

    [Theory]
    [InlineData(0, "wrong_note")]
    [InlineData(-4.6f, "")]
    public void A_tap_beside_the_tiles_loses_only_where_a_tile_waits_at_its_height(float below, string reason)
    {
        using var game = new BoardGame(BoardGame.Beats(30, 1));
        game.PressStart();
        // Stops when the next tile is less than one unit above the line, so that it is well in
        // view for the tap.
        new ScriptedPlayer(game).PlayUntil(() => NextTile().MiddleY < game.Core.perfectLine.WorldPosition.Y + 1);
        var tile = NextTile();
        // With 0 the tap is level with the waiting tile but two lanes away, which loses. At 4.6
        // units lower no tile waits at that height, and the tap is ignored.
        game.Host.Tap(game.Core.cam.WorldToScreen(new Vector2(game.Core.LaneX((tile.lane + 2) % 4), tile.MiddleY + below)));
        Assert.Equal((reason, reason.Length > 0), (GamePlaySceneController.reasonGameLose, game.Core.isEnded));

        // The place is marked, but not for ever.
        var mark = GamePlayLoseLogic.Instance.spriteLose.Node;
        Assert.Equal(reason.Length > 0, mark.Active);
        // The mark has to be gone after 3.1 seconds. Where nothing was lost it was never shown,
        // and the check holds as well.
        game.Host.Run(3.1);
        Assert.False(mark.Active);
    }

    [Fact]
    public void A_tile_waits_for_the_one_below_it_and_a_second_tap_on_a_hit_tile_does_nothing()
    {
        // Notes 0.3 apart keep two tiles close together, so the upper one can be tapped while the
        // lower one is still open.
        using var game = new BoardGame(BoardGame.Beats(30, 0.3f));
        game.PressStart();
        new ScriptedPlayer(game).PlayUntil(() => Counter.pefect == 5 && NextTile().MiddleY < game.Core.perfectLine.WorldPosition.Y + 2);
        var tile = NextTile();
        var above = game.Core.activeTiles[game.Core.activeTiles.IndexOf(tile) + 1];
        Tap(above);
        // Tapping out of order neither hits the upper tile nor loses the game.
        Assert.False(above.isHit || game.Core.isEnded);
        Tap(tile);
        Tap(tile);
        Tap(above);
        Assert.True(tile.isHit && above.isHit && !game.Core.isEnded);
        // Five hits by the player plus one for each of the two tiles; the repeated tap adds
        // nothing.
        Assert.Equal(7, game.Hits.Count);

        void Tap(TileBase target) => game.Host.Tap(game.Core.cam.WorldToScreen(new Vector2(target.Node.X, target.MiddleY)));
    }

    [Fact]
    public void Shields_take_misses_and_keep_the_player_safe_for_a_while()
    {
        using var game = new BoardGame(BoardGame.Beats(40),
            configure: () => BoardGame.Join("AB_GAMEPLAY_SHIELD_V2", """{"newGameplay":true,"countdown":3}"""));
        game.Core.shield!.BoostedShields = 2;
        game.Host.Step();
        game.PressStart();
        // The miss of tile 5 uses the first shield, tile 8 falls into its protection and costs
        // none, tile 20 uses the second, and tile 35 finds no shield left.
        var player = new ScriptedPlayer(game) { Skips = tile => tile.globalIndex is 5 or 8 or 20 or 35 };
        player.PlayUntil(() => game.Core.isEnded);

        // The tile after the first miss fell into its shield's time.
        Assert.Equal((35, 0, 2), (game.Core.lastDieTile!.globalIndex, game.Core.shield.realremainShield, Counter.continue_count));
        // 34 tiles come before the fatal one; three of them were missed, which leaves 31 perfect
        // hits.
        Assert.Equal((3, 31), (Counter.bad, Counter.pefect));
    }

    [Fact]
    public void The_shield_of_a_continue_that_was_left_does_not_come_in_the_next_game()
    {
        using var game = new BoardGame(BoardGame.Beats(5), configure: static () => MegaChestController.waitShowShield = true);
        game.PressStart();
        // The pattern needs a first tile that has reached the sync line and lets any number
        // follow, so it is false on an empty list instead of failing.
        game.Host.Until(() => game.Core.activeTiles is [{ reachedSync: true }, ..], what: "The first tile");
        game.Core.Pause();
        game.Core.activeTiles[0].Hit(game.Core.syncLine.WorldPosition);
        // The hit wakes the paused board, but the waiting flag set before the game must not bring
        // up a shield.
        Assert.Equal((true, false), (game.Core.isPlaying, game.Core.isActiveShield()));
    }

    [Theory]
    [InlineData(NoteDataType.Multi)]
    [InlineData(NoteDataType.Slide)]
    public void A_long_tile_that_a_shield_broke_can_be_made_good_after_a_loss_and_counts_once(NoteDataType kind)
    {
        // The second miss falls into the first one's shield time, the third one after it.
        var notes = BoardGame.Beats(14, 1.1f);
        // The list counts from 0 and globalIndex from 1, so this note is tile 7.
        var held = notes[6];
        (held.type, held.duration, held.durationScaleApplied) = (kind, 2.5f, 2.5f);
        using var game =
            new BoardGame(notes, configure: () => BoardGame.Join("AB_GAMEPLAY_SHIELD_V2", """{"newGameplay":true,"countdown":3}"""));
        game.Core.shield!.BoostedShields = 1;
        game.Host.Step();
        game.PressStart();
        // Tile 4 spends the only shield, tile 7 is broken under its protection, and tile 8 ends
        // the game. The count of continues lifts the rule once it reaches 2.
        var player = new ScriptedPlayer(game) { Skips = tile => tile.globalIndex is 4 or 7 or 8 && Counter.continue_count < 2 };
        TileBase? broken = null;
        player.PlayUntil(() =>
        {
            // The first broken tile is kept, so later rounds of the loop cannot replace it.
            broken ??= game.Core.activeTiles.Find(static tile => tile.isShieldHit);
            return game.Core.isEnded;
        });
        Assert.Equal((8, 7), (game.Core.lastDieTile!.globalIndex, broken?.globalIndex));
        game.Host.Run(1);
        var (counted, bad) = (Counter.tile_hit, Counter.bad);
        game.Core.Continue();
        // The game was lost on tile 8, yet the player is sent back to the broken tile 7, which
        // lies lower.
        Assert.Equal(broken, GamePlayLoseLogic.Instance.GetLowestTile());
        // Only this kind of long tile has a ring, which must be fully visible again; a slide skips
        // the check.
        if (broken is TileLongDefault ringed) Assert.Equal(1, ringed.spriteCircle.Alpha);
        game.Host.Tap(game.Core.cam.WorldToScreen(new Vector2(game.Core.LaneX(broken!.lane), broken.MiddleY)));
        // The tile was already counted when the shield broke it, so making it good leaves tile_hit
        // alone and takes one bad mark back.
        Assert.Equal((true, true, counted, bad - 1), (broken.isHit, game.Core.isPlaying, Counter.tile_hit, Counter.bad));
    }

    [Fact]
    public void Red_tiles_go_by_without_harm_and_keep_nobody_waiting()
    {
        var notes = BoardGame.Beats(20);
        // Orders 1, 5, 9, 13 and 17 turn red, which leaves 20 - 5 = 15 tiles to hit.
        foreach (var note in notes)
            if (note.noteOrder % 4 == 1) note.type = NoteDataType.Red_Tile_Single;
        using var game = new BoardGame(notes);
        game.PressStart();
        new ScriptedPlayer(game).PlayUntil(() => game.Core.currentLoop == 1 || game.Core.isEnded);
        Assert.Equal((15, 15, false), (Counter.tile_hit, Counter.pefect, game.Core.isEnded));
    }

    [Fact]
    public void A_long_red_tile_breaks_wherever_it_is_pressed()
    {
        var notes = BoardGame.Beats(3, 3);
        (notes[0].type, notes[0].duration, notes[0].durationScaleApplied) = (NoteDataType.Red_Tile_Multi, 1, 1);
        using var game = new BoardGame(notes);
        game.PressStart();
        game.Host.Until(() => game.Core.activeTiles[0].reachedSync, what: "The tile at the line");
        var tile = game.Core.activeTiles[0];
        // Presses one unit under the top edge instead of at the middle, to show that the whole
        // length reacts.
        game.Host.Tap(game.Core.cam.WorldToScreen(new Vector2(tile.Node.X, tile.GetYTop() - 1)));
        Assert.Equal((true, false), (tile.isHit, game.Core.isEnded));
    }

    [Fact]
    public void Nothing_can_be_earned_on_a_red_tile_once_the_game_is_lost()
    {
        var notes = BoardGame.Beats(3, 3);
        notes[0].type = NoteDataType.Red_Tile_Single;
        using var game = new BoardGame(notes);
        game.PressStart();
        game.Host.Until(() => game.Core.activeTiles[0].reachedSync, what: "The tile at the line");
        var tile = game.Core.activeTiles[0];
        // Red tiles may pass untouched, but a tap beside one at its height loses, with a reason of
        // its own.
        Tap((tile.lane + 2) % 4);
        Assert.Equal("red_tile_note", GamePlaySceneController.reasonGameLose);
        // This tap is right on the red tile, but comes after the loss, so it must neither hit nor
        // score.
        Tap(tile.lane);
        Assert.Equal((false, 0, 0), (tile.isHit, Counter.score, Counter.tile_hit));

        void Tap(int lane) => game.Host.Tap(game.Core.cam.WorldToScreen(new Vector2(game.Core.LaneX(lane), tile.MiddleY)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_that_was_minimised_goes_on_with_a_tap_even_while_taps_are_locked(bool isOnTile)
    {
        using var game = new BoardGame(BoardGame.Beats(10));
        game.PressStart();
        game.Host.Run(2.2);
        game.Core.lockTap = true;
        // Pausing and resuming the world stands for minimising the app; the board then waits for a
        // tap.
        World.SetPaused(true);
        World.SetPaused(false);
        game.Host.Step();
        var tile = NextTile();
        game.Host.Tap(game.Core.cam.WorldToScreen(new Vector2(game.Core.LaneX(isOnTile ? tile.lane : (tile.lane + 2) % 4), tile.MiddleY)));
        // The tap only wakes the game. On the tile it does not count as a hit, and beside it, it
        // does not count as a wrong note.
        Assert.Equal((true, false, false), (game.Core.isPlaying, game.Core.isEnded, tile.isHit));
    }

    /// <summary>
    /// Throws when no tile is left, so a test stops with a clear message and not with a null
    /// reference further on.
    /// </summary>
    private static TileBase NextTile() =>
        GamePlayLoseLogic.Instance.GetLowestTile() ?? throw new InvalidOperationException("No tile is left.");

    /// <summary>Places in the world within a hundredth of a unit.</summary>
    private sealed class Near : IEqualityComparer<(int Index, float Height)>
    {
        public bool Equals((int Index, float Height) a, (int Index, float Height) b) =>
            a.Index == b.Index && Math.Abs(a.Height - b.Height) < 0.01f;
        /// <summary>
        /// Heights that differ slightly can be equal here, so only the index may enter the hash.
        /// </summary>
        public int GetHashCode((int Index, float Height) value) => value.Index;
    }
}
