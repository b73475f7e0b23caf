/*
 * Checks how charts with neither header text nor a "main" track are read, here from a "piano"
 * track. Tile length and tempo must then follow from the song's begin distance, note kinds from
 * pitch, length and shared start, and lanes from a draw that can be repeated. Song supplies the
 * configuration that such a chart lacks.
 */
namespace Starlume.Game.Tests.Charts;

public class FallbackChartTests
{
    [Theory]
    [InlineData(40, 45, 240)]
    [InlineData(96, 108, 120)]
    [InlineData(0, 86, null)]
    [InlineData(1000, 86, null)]
    public void The_begin_distance_is_the_length_of_a_tile(float distance, float tile, int? beatsPerMinute)
    {
        // The expected tile is 1.125 times the distance: 40 gives 45 and 96 gives 108. The
        // distances 0 and 1000 are not used; the tile is then 86 ticks and no tempo is set.
        var reading = ChartReading.Of(new ChartWriter("").Notes("piano", "60@0+30 62@480+30 60@960+30 62@1440+30").ToArray(),
            song: Song(distance));

        Assert.Equal(tile, reading.Chart!.TickPerTile);
        Assert.Equal(beatsPerMinute == null ? null : [(-1f, (float)beatsPerMinute)], reading.Chart.TempoSpeeds);
    }

    [Fact]
    public void Kinds_come_from_pitches_and_pairs_from_notes_that_start_together()
    {
        // A pair counts as long only if both notes are: 30 and 400 ticks give Dual_Single, 400 and
        // 400 give Dual_Multi. Pitch 113 stays Single in spite of its 400 ticks.
        var reading = ChartReading.Of(new ChartWriter("").Notes("piano",
            "60@0+30 62@0+400 60@960+400 62@960+400 70@1920+30 100@2880+400 110@3840+30 113@4800+400 121@5760+400 70@6720+30").ToArray(),
            song: Song(0));

        Assert.Equal(
            "60 Dual_Single|62 Dual_Single|60 Dual_Multi|62 Dual_Multi|70 Single|100 Multi_Sfx|113 Single|121 Companion_Tile|70 Single",
            string.Join('|', reading.Notes!.Select(note => $"{note.nodeID} {note.type}")));
    }

    /// <summary>
    /// Of three notes at tick 0 the first two pair up and the third stays single. Pitch 115 yields
    /// no note at all, so the 100 beside it stays single too.
    /// </summary>
    [Theory]
    [InlineData("60@0+30 64@0+30 67@0+30 70@960+30 72@960+30", "60 Dual_Single|64 Dual_Single|67 Single|70 Dual_Single|72 Dual_Single")]
    [InlineData("100@0+30 115@0+30 60@960+30", "100 Single|60 Single")]
    public void A_note_has_one_partner_at_most_and_a_mark_is_none(string chart, string kinds)
    {
        var reading = ChartReading.Of(new ChartWriter("").Notes("piano", chart + " 70@1920+30 70@2880+30").ToArray(), song: Song(0));
        Assert.Equal(kinds + "|70 Single|70 Single", string.Join('|', reading.Notes!.Select(note => $"{note.nodeID} {note.type}")));
    }

    [Fact]
    public void Drawn_lanes_leave_the_last_lane_and_its_opposite_and_come_again_with_the_same_chart()
    {
        var notes = Enumerable.Range(0, 200).Select(i => $"60@{i * 240}+30");
        var chart = new ChartWriter("").Notes("piano", string.Join(' ', notes)).ToArray();

        var lanes = ChartReading.Of(chart, song: Song(0)).Notes!.ConvertAll(note => note.laneIndex);

        // An odd sum means that neighbours differ in parity: after lane 0 come 1 or 3, not 0 again
        // and not 2.
        Assert.All(lanes.Zip(lanes.Skip(1)), pair => Assert.Equal(1, (pair.First + pair.Second) % 2));
        Assert.Equal(4, lanes.Distinct().Count());
        Assert.Equal(lanes, ChartReading.Of(chart, song: Song(0)).Notes!.ConvertAll(note => note.laneIndex));
    }

    private static ConfigSongDataItem Song(float distance) =>
        new() { beginDistanceBySecond = distance, str_SongClip = "0;0;0", str_SongSpeed = "1;1;1" };
}
