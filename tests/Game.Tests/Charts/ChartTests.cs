/*
 * Checks how the generator turns chart bytes into timed notes, milestones and moods. Most tests
 * write a small chart with ChartWriter, read it through ChartReading and compare one property
 * across the notes, so expected arrays follow the order of the notes. Others read the shipped
 * charts or call the arithmetic for velocities directly. A song object passed to a reading may be
 * changed by it, which one test examines.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Charts;

public class ChartTests
{
    /// <summary>
    /// Sections start at seconds 0, 2 and 4 and run at speeds 1, 2 and 0.5.
    /// </summary>
    private const string ThreeSections = """{"str_SongClip":"0;2;4","str_SongSpeed":"1;2;0.5","noteTimeUnit":250}""";

    [Fact]
    public void Notes_lie_at_their_seconds_and_sections()
    {
        // A beat has 480 ticks. It lasts one second up to tick 960 and half a second after that,
        // so tick 1440 lies at 2.5 seconds and tick 2400 at 3.5.
        var chart = new ChartWriter(ThreeSections, (0, 1_000_000), (960, 500_000)).Notes("main",
            "96@0+100 97@480+100 98@960+100 99@1440+480 96@2400+480");

        var reading = ChartReading.Of(chart.ToArray());

        Assert.Equal([0, 1, 2, 2.5f, 3.5f], reading.Notes!.Select(note => note.timeAppear));
        // From second 2 on, time is divided by the section's speed of 2: the note at 2.5 comes at
        // 2 + 0.5 / 2 = 2.25, the one at 3.5 at 2.75.
        Assert.Equal([0, 1, 2, 2.25f, 2.75f], reading.Notes!.Select(note => note.timeAppearScaleApplied));
        // The third note lies exactly on the border at second 2 and already belongs to the second
        // section.
        Assert.Equal([1, 1, 2, 2, 2], reading.Notes!.Select(note => note.indexTrack));
        // One tile is 120 ticks long, by the tempo at the start.
        Assert.Equal([0, 0, 0, 0.25f, 0.25f], reading.Notes!.Select(note => note.durationScaleApplied));
        // Halving the length of a beat at second 2 doubles the speed from 19.2 to 38.4.
        Assert.Equal([(0, 19.2f), (2, 38.4f)], reading.Chart!.TempoSpeeds!);
    }

    /// <summary>
    /// Notes without a milestone carry -1, and a lone note gets the final 6 straight away. In the
    /// last case six notes are written and seven events come back, with the 6 standing twice at the
    /// end.
    /// </summary>
    [Theory]
    [InlineData("0@0", 6)]
    [InlineData("0@0 1@960 2@1920 3@3840 0@4000", 1, 2, 4, 5, 6)]
    [InlineData("0@0 1@960 2@1200 3@1920 0@2400 1@3840 2@4320 3@4800", 1, -1, 2, 3, 4, 5, -1, 6)]
    [InlineData("0@0 1@960 2@1920 3@3840 1@4320 0@4800*110", 1, 2, 4, 5, -1, 6, 6)]
    public void Milestones_stand_where_sections_change(string notes, params int[] events)
    {
        // The leading digit is a lane added to 96: "1@960" becomes "97@960+100" and "0@4800*110"
        // becomes "96@4800+100*110". It must be 0 to 3, as a larger digit would give a pitch of
        // three digits.
        var written =
            string.Join(' ',
                notes.Split(' ').Select(
                    note => "9" + (6 + note[0] - '0') + (note.Contains('*') ? note[1..].Replace("*", "+100*") : note[1..] + "+100")));

        var reading = ChartReading.Of(new ChartWriter().Notes("main", written).ToArray());

        Assert.Equal(events, reading.Notes!.Select(note => note.noteEvent));
    }

    [Fact]
    public void Mood_signals_change_the_mood_half_a_tile_early()
    {
        var chart = new ChartWriter().Notes("main", "96@480+100 97@4800+100")
            .Notes("relation", "0@480+10*126 0@960+10*20 5@1920+10*30 6@2000+10*99 1@2880+10*80");

        var read = ChartReading.Of(chart.ToArray()).Chart!;

        // A tile of 240 ticks lasts 0.25 seconds here, so half a tile is 0.125. The signals at
        // ticks 960 and 2880, seconds 1 and 3, therefore act at 0.875 and 2.875; the other three
        // change nothing.
        Assert.Equal([(0.875f, 0), (2.875f, 2)], read.Moods);
        Assert.Equal((120, 240f), (read.BeatsPerMinute, read.TickPerTile));
    }

    [Fact]
    public void The_header_of_a_good_chart_counts_more_than_the_song_table_and_that_of_a_bad_one_nothing()
    {
        const string header =
            """{"str_SongClip":"0;30","str_SongSpeed":"1;1.2","gameSpeedIncrease":0.5,"noteTimeUnit":125,"isChangePitch":true}""";
        // The same song goes through both readings, which shows what each of them writes into it.
        var song = ChartReading.Song250();

        // Pitch 40 has no lane, so the reading fails although the header itself is fine. None of
        // the header's values may have reached the song by then.
        Assert.StartsWith("ParseME: exception: ",
            ChartReading.Of(new ChartWriter(header).Notes("main", "40@0+100").ToArray(), song: song).Error);
        Assert.Equal(("0;0;0", 250f, 0.25f, false), (song.str_SongClip, song.noteTimeUnit, song.gameSpeedIncrease, song.isChangePitch));

        // Tick 29000 is about 30.2 seconds at the standard tempo, just behind the section that the
        // header starts at 30. The song's own table has no such section.
        Assert.Equal([1, 4],
            ChartReading.Of(new ChartWriter(header).Notes("main", "96@0+100 97@29000+100").ToArray(), song: song).Notes!.Select(
                note => note.noteEvent));
        Assert.Equal(("0;30", 125f, 0.5f, true), (song.str_SongClip, song.noteTimeUnit, song.gameSpeedIncrease, song.isChangePitch));
        Assert.Equal([1f, 1.2f], song.SongTrackSpeed);
    }

    /// <summary>
    /// The description goes into both sides of the comparison just so that a failing case shows its
    /// name.
    /// </summary>
    [Theory]
    [InlineData("nothing but a name", "", "ParseME: exception: The chart has no notes")]
    [InlineData("a pitch without a lane", "50@0+10", "ParseME: exception: Note 50 at tick 0 belongs to no lane")]
    public void Errors_name_what_is_wrong(string what, string notes, string error) =>
        Assert.Equal((what, error), (what, ChartReading.Of(new ChartWriter().Notes("main", notes).ToArray()).Error));

    [Fact]
    public void A_chart_without_tempo_plays_at_the_standard_one()
    {
        // Assembled from raw chunks to leave out the tempo. The header sets 480 ticks to a beat;
        // the first note ends after 60 ticks and the second follows 900 later, at tick 960. That
        // is two beats, or one second at the standard 120 beats a minute.
        byte[] chart = [.. ChartWriter.Chunk("MThd", [0, 0, 0, 1, 1, 0xE0]), .. ChartWriter.Chunk("MTrk",
            [0, .. ChartWriter.Meta(3, "main"u8.ToArray()), 0, 0x90, 96, 80, 60, 0x80, 96, 0, 0x87, 0x04, 0x90, 97, 80, 60, 0x80, 97, 0])];

        Assert.Equal([0, 1], ChartReading.Of(chart).Notes!.Select(note => note.timeAppear));
    }

    [Fact]
    public void Every_shipped_chart_gives_three_stars()
    {
        using var host = new Headless();
        var table = new ConfigSongData();
        table.ManualParseFromString(BuiltIn.Need<string>("KPop_Songlist_Main_420_newBG"));
        // Each chart is read with all features and with none, on the same song object, so the
        // second reading starts from what the first one wrote into it.
        foreach (var song in table)
        {
            var chart = File.ReadAllBytes(GlobalService.Instance.ShippedFile(song.urlNoteData, (int)song.versionNoteData)!);
            foreach (var features in new[] { ChartReading.Everything, new ChartFeatures() })
            {
                var reading = ChartReading.Of(chart, features, song);
                Assert.Null(reading.Error);
                // Distinct keeps the order of first appearance, so this checks that the milestones
                // come in rising order as well as that none is missing.
                Assert.Equal([1, 2, 3, 4, 5, 6],
                    reading.Notes!.Select(note => note.noteEvent).Where(milestone => milestone > 0).Distinct());
            }
        }
    }

    [Fact]
    public void Strengths_become_velocities()
    {
        // The smallest value maps to 0 and the largest to 1: 3 lies halfway between 2 and 4. When
        // the values are equal there is no range to divide by, and the result is 0.
        Assert.Equal([0, 0.5f, 1], MidiGeneratorNew.NormalizeArray([2, 3, 4]));
        Assert.Equal([0, 0], MidiGeneratorNew.NormalizeArray([3, 3]));
        Assert.Equal((63, 0), (MidiGeneratorNew.GetBaseVelocity([2, 4]), MidiGeneratorNew.GetBaseVelocity([0, 0])));
        // Half of 127 is 63.5, which is cut to 63 and not rounded up.
        Assert.Equal([0, 63, 127], MidiGeneratorNew.ConvertToVelocity([0, 0.5f, 1]));
    }
}
