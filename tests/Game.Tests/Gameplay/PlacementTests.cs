/*
 * Checks where tiles are put on the board and how they are drawn. Each test shapes a list of
 * notes, starts a BoardGame on it and reads lanes, sizes or pixels from the active tiles. The
 * notes and options must be complete before the board is built from them. The fever test goes
 * furthest: it plays on, draws a frame into a bitmap and reads one pixel back.
 */
using SkiaSharp;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class PlacementTests
{
    [Fact]
    public void The_two_voices_of_a_companion_phase_keep_to_their_own_halves()
    {
        var notes = BoardGame.Beats(16);
        // Node 90 for the first note and 100 for the others makes two voices.
        foreach (var note in notes) (note.inCompanionPhase, note.nodeID) = (true, note.noteOrder == 0 ? 90 : 100);
        using var game = new BoardGame(notes);
        game.PressStart();
        var lanes = game.Core.activeTiles.ConvertAll(tile => tile.lane);
        Assert.Equal(0, lanes[0]);
        // The second voice keeps to lanes 2 and 3 and never repeats a lane, so it has to alternate
        // between them.
        Assert.All(Enumerable.Range(1, 15), i => Assert.True(lanes[i] >= 2 && lanes[i] != lanes[i - 1], string.Join(' ', lanes)));
    }

    [Theory]
    [InlineData(-1, 2)]
    [InlineData(2, 4)]
    public void A_pair_that_would_cover_the_tile_before_it_is_dropped_unless_it_earns_a_star(int secondEvent, int tiles)
    {
        // Notes 0.05 apart overlap, and forced lanes keep the board from moving them out of each
        // other's way.
        var notes = BoardGame.Beats(4, 0.05f);
        foreach (var note in notes) note.forceLanePos = true;
        notes[1].type = notes[2].type = NoteDataType.Dual_Single;
        (notes[2].laneIndex, notes[2].noteEvent, notes[3].laneIndex) = (2, secondEvent, 1);
        using var game = new BoardGame(notes, configure: () => GlobalService.Instance.checkOverlappedNotes = true);
        game.PressStart();
        // Dropping the pair removes both halves, 4 - 2 = 2. Event 2 on its second half is enough
        // to keep all four.
        Assert.Equal(tiles, game.Core.activeTiles.Count);
    }

    /// <summary>
    /// The short first piece moves half a lane towards its target: 2 to 3 gives 2.5, and 2 to 1
    /// gives 1.5. With the same lane as target it still moves, to the left, except from lane 0,
    /// where there is no room.
    /// </summary>
    [Theory]
    [InlineData(2, 3, 2.5f)]
    [InlineData(2, 1, 1.5f)]
    [InlineData(2, 2, 1.5f)]
    [InlineData(0, 0, 0)]
    public void A_short_piece_of_a_slide_goes_half_a_lane_and_keeps_its_height_in_a_spread_chart(int from, int to, float lane)
    {
        var notes = BoardGame.Beats(1);
        var note = notes[0];
        (note.type, note.laneIndex, note.forceLanePos, note.duration, note.durationScaleApplied) =
            (NoteDataType.Slide, from, true, 1.15f, 1.15f);
        (note.segmentLane, note.segmentMidi, note.segmentDurationScaled) = ([to, 3], [100, 1000], [0.15f, 1]);
        using var game = new BoardGame(notes, configure: () => MidiGeneratorNew.tickPerTile = 240, contentSpeed: 2);
        var core = game.Core;
        var speed = core.currentCameraSpeed;
        game.PressStart();
        var slide = (SlideTile)core.activeTiles[0];
        // The two pieces last 0.15 + 1 = 1.15; that length at camera speed, less one tile height,
        // is the content's height.
        Assert.Equal(1.15f * speed - core.tileSizeY, slide.ContentSize.Y, 0.01f);
        // Reads the slide's x at the end of the short piece and turns it into lanes, counted from
        // lane 0.
        Assert.Equal(lane, (slide.GetPosXByY(slide.Node.Y + 0.15f * speed) - core.LaneX(0)) / core.tileSizeX, 0.01f);
    }

    [Fact]
    public void A_slide_across_the_board_stays_on_it_from_any_lane()
    {
        var notes = BoardGame.Beats(1);
        (notes[0].type, notes[0].duration, notes[0].durationScaleApplied) = (NoteDataType.Slide, 1, 1);
        (notes[0].segmentLane, notes[0].segmentMidi, notes[0].segmentDurationScaled) = ([3], [1000], [1]);
        using var game = new BoardGame(notes);
        game.PressStart();
        var slide = game.Core.activeTiles[0];
        // The end is lane 3 from lanes 0 to 2; a slide that already starts in lane 3 crosses to
        // lane 0 instead.
        int[] ends = [3, 3, 3, 0];
        for (var lane = 0; lane < ends.Length; lane++)
        {
            slide.UpdateLanePos(lane, game.Core.LaneX(lane));
            Assert.Equal((lane, ends[lane]), (slide.lane, slide.GetCorrectEndLane()));
        }
    }

    [Theory]
    [InlineData("1|off", false)]
    [InlineData("1|tiles", true)]
    public void The_fever_option_decides_whether_tiles_change(string option, bool changes)
    {
        var notes = BoardGame.Beats(12);
        (notes[^1].type, notes[^1].duration, notes[^1].durationScaleApplied) = (NoteDataType.Slide, 2, 2);
        using var game = new BoardGame(notes, configure: () => BoardGame.Join("AB_FEVER_MODE5", option));
        game.PressStart();
        var player = new ScriptedPlayer(game);
        player.PlayUntil(() => Counter.tile_hit == 8);
        // Fever runs under both options; they differ only in whether the tiles show it.
        Assert.True(game.Core.IsInFeverMode());
        var slide = (SlideTile)game.Core.activeTiles[^1];
        Assert.All(game.Core.activeTiles.Where(tile => tile != slide), tile => Assert.Equal(changes, tile.feverSprite!.Enabled));

        (slide.holdColors, slide.feverColors) = ([new Color(0, 1, 0)], [new Color(1, 0, 0)]);
        // Past the halfway mark the part of the slide just under the line is filled with the
        // colour under test.
        player.PlayUntil(() => slide.GetCompletePercent() > 0.5f);
        using var picture = new SKBitmap(588, 1045);
        using (var canvas = new SKCanvas(picture)) Renderer.Draw(canvas, picture.Width, picture.Height);
        var place = new ScreenFit(picture.Width, picture.Height).ToPixel(
            game.Core.cam.WorldToScreen(new(slide.Node.X + slide.lane * slide.tileSizeX, game.Core.perfectLine.WorldPosition.Y - 1)));
        var pixel = picture.GetPixel((int)place.X, (int)place.Y);
        // The fever colour is pure red and the normal one pure green, so comparing the two
        // channels tells which was drawn.
        Assert.Equal(changes, pixel.Red > pixel.Green);
    }
}
