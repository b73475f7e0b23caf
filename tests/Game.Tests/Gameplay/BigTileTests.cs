/*
 * Tests the tile that wants several taps: its room among other tiles, its count of taps, and the
 * timing of what follows it. The first test walks through the shipped songs with BoardGame.Of, the
 * others play the chart from Notes, a big tile of four taps and seven short tiles. PressStart
 * comes before the active tiles are read.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class BigTileTests
{
    [Fact]
    public void No_big_tile_of_a_shipped_song_covers_another_tile()
    {
        // The host is closed before the loop because each board starts its own. "1_name.mid"
        // becomes "name", from which BoardGame.Of builds the path again.
        string[] songs;
        using (new Headless())
            songs =
                [.. BuiltIn.PathsBelow("local_song").Where(path => path.EndsWith(".mid")).Select(
                    path => Path.GetFileNameWithoutExtension(path)[2..])];
        var bigTiles = 0;
        foreach (var song in songs)
        {
            using var game = BoardGame.Of(song, isHeard: false);
            // Without this limit raised, the comparison would see just part of the song.
            game.Core.MaxActiveTiles = game.Core.noteDatas.Count;
            game.PressStart();
            var tiles = game.Core.activeTiles;
            foreach (var big in tiles.OfType<BigTile>())
            {
                bigTiles++;
                // Lanes don't matter here, and edges may overlap by 0.05. Over a big tile from 10
                // to 14, a tile that begins at 13.96 is fine and one that begins at 13.9 is
                // covered.
                var covered =
                    tiles.Where(tile => tile != big && tile.GetYTop() > big.Node.Y + 0.05f && tile.Node.Y < big.GetYTop() - 0.05f);
                Assert.Empty(covered.Select(tile => $"{song}: {tile.noteData.type} at {tile.noteData.timeAppearScaleApplied:0.00}"));
            }
        }

        // Keeps the test from passing because no big tile was found.
        Assert.True(bigTiles > 10);
    }

    [Fact]
    public void A_big_tile_that_still_wants_taps_lets_a_press_through_to_the_next_tile()
    {
        using var game = new BoardGame(Notes(0.5f));
        game.PressStart();
        var big = game.Core.activeTiles[0];
        var next = game.Core.activeTiles[1];
        // In one lane, a tap at the same x can meet either tile.
        next.UpdateLanePos(big.lane, game.Core.LaneX(big.lane));
        game.Host.Until(() => big.MiddleY < game.Core.perfectLine.WorldPosition.Y, what: "The big tile");
        Tap(big.MiddleY);
        // Here the hit boxes of both overlap.
        Tap(next.Node.Y - 0.4f);
        Assert.Equal((true, true), (big.isHit, next.isHit));

        void Tap(float y) => game.Host.Tap(game.Core.cam.WorldToScreen(new Vector2(next.Node.X, y)));
    }

    [Fact]
    public void A_big_tile_counts_its_taps_down_to_nothing_and_takes_more_without_moving_the_line()
    {
        using var game = new BoardGame(Notes(2), configure: MovingLineTests.Adapt);
        game.PressStart();
        var line = game.Core.perfectLine.Y;
        var big = (BigTile)game.Core.activeTiles[0];
        game.Host.Until(() => big.MiddleY < game.Core.perfectLine.WorldPosition.Y, what: "The big tile");
        // Four taps are wanted, so the first leaves 3 and the fourth 0; the fifth must leave the 0
        // in view.
        foreach (var left in new[] { 3, 2, 1, 0, 0 })
        {
            game.Host.Tap(game.Core.cam.WorldToScreen(new Vector2(big.Node.X, big.GetYTop() - 0.5f)));
            var digit = big.textTapCount.places[0];
            Assert.Equal((BuiltIn.Need<Sprite>($"digits/score-{left}"), 1f), (digit.Sprite, digit.Alpha));
        }

        // The surplus tap counts as a hit too, hence 5 and not 4.
        Assert.Equal((5, line), (Counter.tile_hit, game.Core.perfectLine.Y));
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(3f)]
    public void After_a_revive_at_a_big_tile_the_next_tiles_are_in_time(float seconds)
    {
        using var game = new BoardGame(Notes(seconds));
        game.PressStart();
        game.Host.Until(() => game.Core.isEnded, what: "The loss");
        game.Host.Run(1);
        game.Core.Continue();
        game.Host.PressKey(LaneKeys.Chosen[0]);
        // Created after the revive, so that its crossings leave out the lost attempt.
        var player = new ScriptedPlayer(game);
        player.PlayUntil(() => game.Core.currentLoop == 1);
        Assert.Equal(7, player.Crossings.Count);
        player.AssertInTime(game.HeardClicks);
    }

    /// <summary>A big tile, and short ones soon after it.</summary>
    private static List<NoteData> Notes(float seconds)
    {
        var notes = BoardGame.Beats(8, 0.35f);
        (notes[0].type, notes[0].numberOfTap, notes[0].duration, notes[0].durationScaleApplied) =
            (NoteDataType.Big_Tile, 4, seconds, seconds);
        // Keeps the gap after the big tile the same for any length: with 0.5 seconds it ends at
        // 1.507 and the next tile comes at 1.857.
        foreach (var note in notes.Skip(1)) note.timeAppearScaleApplied += seconds;
        return notes;
    }
}
