/*
 * Runs the chart generator over the bytes of a chart and keeps what its callbacks deliver, so that
 * a test can compare a whole chart or its error in one expression. Of does the reading, and Tiles
 * turns the notes into short text.
 */
namespace Starlume.Game.Tests.Charts;

/// <summary>One chart read, or an error.</summary>
internal sealed record ChartReading(ConfigSongDataItem Song, Chart? Chart, string? Error)
{
    /// <summary>
    /// Used when a caller names no features. The instance is shared between readings.
    /// </summary>
    public static readonly ChartFeatures Everything = new()
    {
        Intensity = true,
        TempoFollow = true,
        MoodChange = true,
        CompanionTile = true,
        SliderTile = true,
        BigTile = true,
        LongDotTile = true,
    };

    public static ChartReading Of(byte[] chart, ChartFeatures? features = null, ConfigSongDataItem? song = null)
    {
        // A new song for each reading matters, because a good chart writes its header's values
        // into the song it is given.
        song ??= Song250();
        var reading = new ChartReading(song, null, null);
        new MidiGeneratorNew(features ?? Everything).GenerateNotes(
            chart, song,
            onComplete: chart => reading = reading with { Chart = chart },
            onError: error => reading = reading with { Error = error });
        // Relies on the callbacks having run before GenerateNotes returns; otherwise both Chart
        // and Error would still be null here.
        return reading;
    }

    /// <summary>
    /// Three sections that start at 0 with speed 1, so that times stay unscaled unless a chart's
    /// header says otherwise.
    /// </summary>
    public static ConfigSongDataItem Song250() => new() { noteTimeUnit = 250, str_SongClip = "0;0;0", str_SongSpeed = "1;1;1" };

    public List<NoteData>? Notes => Chart?.Notes;

    /// <summary>Each note as "lane@tick+length Kind", with what is special about its kind.</summary>
    public string Tiles => Error ?? string.Join(" | ", Notes!.Select(Describe));

    /// <summary>
    /// A note in lane 2 at tick 480, 120 ticks long and tapped three times, starts with 2@480+120
    /// and its type, and ends in x3.
    /// </summary>
    private static string Describe(NoteData note) =>
        $"{note.laneIndex}@{note.midiTimeOn}+{note.midiDuration} {note.type}"
        + (note.segmentLane is { } lanes ? $" to {string.Join(',', lanes)} in {string.Join(',', note.segmentMidi!)}" : "")
        + (note.numberOfTap > 0 ? $" x{note.numberOfTap}" : "")
        + (note.inCompanionPhase ? " accompanied" : "");
}
