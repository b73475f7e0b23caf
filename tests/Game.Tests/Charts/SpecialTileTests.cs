/*
 * Writes small charts, reads them back and compares the resulting tiles, lanes and lessons. Notes
 * are given as key@tick+length, with *velocity where loudness matters, and tiles come back as
 * lane@tick+length and kind, keys 96 to 99 being lanes 0 to 3. Most charts are read twice, with
 * all features and with a plain ChartFeatures, because velocity and overlap make special tiles
 * only when the matching feature is on. The lesson test also depends on a stored preference, which
 * it sets before reading.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Charts;

public class SpecialTileTests
{
    /// <summary>
    /// With these features chains are cut into separate holds, and strong notes stay single.
    /// </summary>
    private static readonly ChartFeatures Plain = new();

    // A tile is 240 ticks long.
    [Theory]
    [InlineData("taps and holds", "96@0+100 99@480+480", "0@0+100 Single | 3@480+480 Multi", null)]
    [InlineData("overlapping long notes", "97@0+960 98@480+960", "1@0+1440 Slide to 2 in 1440", "1@0+480 Multi | 2@480+960 Multi")]
    [InlineData("a chain back to its lane", "96@0+300 97@100+400 96@480+480", "0@0+960 Slide to 1,0 in 480,480", "0@0+960 Multi")]
    [InlineData("a chain of three", "96@0+490 97@480+490 99@960+480", "0@0+1440 Slide to 1,3 in 960,480", "0@0+480 Multi | 1@480+480 Multi | 3@960+480 Multi")]
    [InlineData("a middle lane that steps away", "97@0+490 96@480+490 97@960+490 96@1440+480", "1@0+1920 Slide to 0,1,0 in 960,480,480", "1@0+480 Multi | 3@480+480 Multi | 1@960+480 Multi | 0@1440+480 Multi")]
    [InlineData("a repeated soft note", "96@0+100*50 96@100+100*50", "0@100+100 Single", "0@100+100 Single")]
    [InlineData("a soft note soon after", "96@0+100*50 96@104+100*50", "0@104+100 Single", "0@104+100 Single")]
    [InlineData("a soft note later", "96@0+100*50 96@105+100*50", "0@0+100 Single | 0@105+100 Single", null)]
    [InlineData("a chain that hardly holds", "96@0+486 97@480+480", "0@0+960 Slide to 1 in 960", "0@0+480 Multi | 1@480+480 Multi")]
    [InlineData("notes that touch", "96@0+485 97@480+480", "0@0+485 Multi | 1@480+480 Multi", null)]
    [InlineData("a big tile", "96@0+100*127 96@100+100 96@200+100 96@300+100", "1@0+400 Big_Tile x3", "0@0+400 Multi")]
    [InlineData("a long dot", "96@0+100*110 96@100+100 96@200+100", "0@0+300 Multi_Sfx", "0@0+300 Multi")]
    [InlineData("a strong tap", "99@0+100*110", "1@0+100 Dual_Single | 3@0+100 Dual_Single", "3@0+100 Single")]
    [InlineData("a strong hold", "96@0+480*110", "2@0+480 Dual_Multi | 0@0+480 Dual_Multi", "0@0+480 Multi")]
    [InlineData("a strong slide", "96@0+490*110 97@480+480", "2@0+960 Dual_Slide to 3 in 960 | 0@0+960 Dual_Slide to 1 in 960", "0@0+480 Multi | 1@480+480 Multi")]
    [InlineData("a companion", "98@0+100*110 85@0+1920*120 96@480+100 99@1920+100", "0@0+100 Dual_Single accompanied | 2@0+100 Dual_Single accompanied | 1@0+1920 Multi accompanied | 0@480+100 Single accompanied | 3@1920+100 Single", "2@0+100 Single | 0@480+100 Single | 3@1920+100 Single")]
    public void Notes_become_the_tiles_that_the_player_has(string what, string notes, string withAll, string? withNone)
    {
        // The rows pin limits on both sides. A hold that overlaps the next note by 6 ticks (0+486
        // against 480) starts a slide, while 5 ticks (0+485) leave two holds. A note of velocity
        // 50 disappears when its key returns 104 ticks after its start, but stays at 105.
        var chart = new ChartWriter().Notes("main", notes).ToArray();

        Assert.Equal((what, withAll), (what, ChartReading.Of(chart).Tiles));
        // A null expectation means that the features make no difference, so the same tiles are
        // expected again.
        Assert.Equal((what, withNone ?? withAll), (what, ChartReading.Of(chart, Plain).Tiles));
    }

    [Fact]
    public void A_slide_without_pairs_but_strong_becomes_two_holds()
    {
        var chart = new ChartWriter().Notes("main", "96@0+490*110 97@480+480").ToArray();

        // The slide feature alone joins the chain but does not allow paired slides, so both lanes
        // get a hold of the full 960 ticks. Only the beginning of the text is compared; anything
        // after the second tile goes unchecked.
        Assert.StartsWith("2@0+960 Dual_Multi to 1 in 960 | 0@0+960 Dual_Multi",
            ChartReading.Of(chart, Plain with { SliderTile = true }).Tiles);
    }

    /// <summary>
    /// The motif sounds at tick 480 only, so in the track "main" just the note at that tick is held
    /// to its lane. ForceMotif holds all three, and turning Intensity off holds none. In the track
    /// "main2" all notes are held, and its line cannot move.
    /// </summary>
    [Theory]
    [InlineData("main", false, false, "1@480")]
    [InlineData("main", true, false, "0@0 1@480 2@960")]
    [InlineData("main", false, true, "")]
    [InlineData("main2", false, false, "0@0 1@480 2@960")]
    public void Notes_of_the_motif_keep_their_lane(string track, bool forceMotif, bool withoutPairs, string kept)
    {
        // The motif has a track of its own, and its key 60 is no lane; what links it to the notes
        // is the tick.
        var chart = new ChartWriter().Notes(track, "96@0+100 97@480+100 98@960+100").Notes("motif_main", "60@480+10").ToArray();

        var reading = ChartReading.Of(chart, ChartReading.Everything with { ForceMotif = forceMotif, Intensity = !withoutPairs });

        Assert.Equal(kept,
            string.Join(' ', reading.Notes!.Where(note => note.forceLanePos).Select(note => $"{note.laneIndex}@{note.midiTimeOn}")));
        Assert.Equal(track == "main", reading.Chart!.CanMoveLine);
    }

    /// <summary>
    /// The stored number works as a set of bits, where lesson n is bit n - 1. The chart brings the
    /// strong tap (lesson 2) first, then the slide (1) and the big tile (3). With 0 the answer is
    /// therefore 2; with 2 the tap is known and the slide is next; with 3 only the big tile is
    /// left; 7 leaves nothing, which is 0.
    /// </summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(2, 1)]
    [InlineData(3, 3)]
    [InlineData(7, 0)]
    public void The_first_new_kind_of_tile_gets_its_lesson_first(int explained, int lesson)
    {
        using var host = new Headless();
        Prefs.SetInt("music_tut", explained);
        var chart = new ChartWriter().Notes("main", "98@0+100*110 96@1000+490 97@1480+480 99@3000+100*127 99@3100+100").ToArray();

        Assert.Equal(lesson, ChartReading.Of(chart).Chart!.NextLesson());
    }
}
