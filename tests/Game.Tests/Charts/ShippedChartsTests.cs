/*
 * Reads the chart of each song in the built-in list and collects the reasons why it could not be
 * played to the end with two thumbs. Faults yields texts lazily for one song, and the test joins
 * them with the song name. Nothing is asserted before all songs are checked, so one run reports
 * every fault.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Charts;

public class ShippedChartsTests
{
    /// <summary>
    /// Stretches the smallest gap between notes of a lane: 0.12 s at this speed takes 0.12 * 1.5 =
    /// 0.18 s of chart time.
    /// </summary>
    private const float FastestLoop = 1.5f;

    /// <summary>One mouse must be able to play it.</summary>
    private const int FirstSong = 101;

    [Fact]
    public void Two_thumbs_can_play_every_shipped_song_and_win_its_stars()
    {
        using var game = new Headless();
        var table = new ConfigSongData();
        table.ManualParseFromString(BuiltIn.Need<string>("KPop_Songlist_Main_420_newBG"));

        var faults = table.SelectMany(song => Faults(song).Select(fault => $"{song.songName}: {fault}")).ToList();

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static IEnumerable<string> Faults(ConfigSongDataItem song)
    {
        // The resource name joins the version and the last part of the path: version 2 and
        // "a/b.mid" give "local_song/2_b.mid".
        var reading = ChartReading.Of(BuiltIn.Need<byte[]>($"local_song/{song.versionNoteData}_{Path.GetFileName(song.urlNoteData)}"),
            song: song);
        if (reading.Notes is not { } notes)
        {
            yield return reading.Error!;
            yield break;
        }
        // Distinct keeps the order of first appearance, so the six milestones must all occur and
        // must first appear in rising order; repeats are allowed.
        if (string.Join(' ', notes.Select(note => note.noteEvent).Where(code => code > 0).Distinct()) is var milestones
            and not "1 2 3 4 5 6")
            yield return "its milestones are " + milestones;

        foreach (var note in notes)
        {
            var at = $"{note.type} on lane {note.laneIndex} at {note.timeAppear} s";
            if (!note.forceLanePos) yield return at + " may be moved to another lane";
            // Counts the notes held at the moment this one starts, itself included. Looking at
            // starts is enough, because the number of fingers only grows there. The end is
            // exclusive, so a hold from 1.0 to 1.5 s does not clash with a note at 1.5 s, and the
            // minimum of 0.001 s lets a note without length count itself.
            var fingers = notes.Count(
                other => other.timeAppear <= note.timeAppear && other.timeAppear + Math.Max(other.duration, 0.001f) > note.timeAppear);
            if (fingers > (song.id == FirstSong ? 1 : 2)) yield return $"{at} needs {fingers} fingers";
            // The gap runs from the end of the earlier note to the start of this one. An end at
            // 2.00 s and a start at 2.15 s are a fault, a start at 2.20 s is not, and overlapping
            // notes give a negative gap and are caught as well.
            if (notes.Exists(other => other != note && other.laneIndex == note.laneIndex && other.timeAppear <= note.timeAppear
                && note.timeAppear - other.timeAppear - other.duration < 0.12f * FastestLoop))
                yield return at + " comes too soon after the one before it";
        }
    }
}
