/*
 * Feeds hand-built MIDI bytes to the reader and checks what comes out: note events for valid
 * files, an error text for the rest. Valid files go straight to MidiReader, while refused ones go
 * through ChartReading, whose Error carries the message. Files are put together from chunks by
 * ChartWriter and Head, with Name and End as the usual first and last events of a track.
 */
namespace Starlume.Game.Tests.Charts;

public class MidiReaderTests
{
    /// <summary>
    /// The leading 0 is the delta time that precedes every event in a track; meta type 3 is the
    /// track name, by which the test finds the track again.
    /// </summary>
    private static readonly byte[] Name = [0, .. ChartWriter.Meta(3, "main"u8.ToArray())];
    private static readonly byte[] End = [0, 0xFF, 0x2F, 0];

    /// <summary>
    /// All three rows encode the same two notes. Key 96 starts at tick 0 and ends after a delta of
    /// 60; key 97 starts 60 later, at 120, and ends at 180. In the second row a meta event stands
    /// between two notes that share one status byte, so the reader must remember 0x90 across it.
    /// </summary>
    [Theory]
    [InlineData("running status, and velocity 0 as the end of a note", new byte[] { 0, 0x90, 96, 80, 60, 96, 0, 60, 97, 70, 60, 97, 0 })]
    [InlineData("running status across a meta event", new byte[] { 0, 0x90, 96, 80, 0, 0xFF, 0x7F, 1, 9, 60, 96, 0, 60, 97, 70, 60, 97, 0 })]
    [InlineData("unknown and system events", new byte[] { 0, 0xF0, 2, 1, 0xF7, 0, 0xFF, 0x60, 0, 0, 0xC0, 5, 0, 0xB0, 7, 100, 0, 0x90, 96, 80, 60, 0x80, 96, 64, 60, 0x90, 97, 70, 60, 0x80, 97, 64 })]
    public void Files_are_read_as_programs_write_them(string what, byte[] events)
    {
        // Format 1 is paired with a track that lacks its end-of-track event, so the chunk length
        // alone must end it.
        foreach (var (format, end) in new[] { (0, End), (1, []) })
        {
            byte[] track = [.. Name, .. events, .. end];
            // An unknown chunk before the track must be skipped by its length, and the two bytes
            // at the end are too few for another chunk header.
            byte[] file = [.. Head(format, 1), .. ChartWriter.Chunk("XFIH", [1, 2]), .. ChartWriter.Chunk("MTrk", track), 0, 0];

            var notes = MidiReader.Read(file).Tracks.Single(read => read.Name == "main").Events
                .Where(read => read.Kind is MidiEventKind.NoteOn or MidiEventKind.NoteOff)
                .Select(read => $"{read.Code}{(read.Kind == MidiEventKind.NoteOn ? "+" : "-")}{read.Tick}");

            Assert.Equal((what, "96+0 96-60 97+120 97-180"), (what, string.Join(' ', notes)));
        }
    }

    /// <summary>
    /// Rows without text get a sound track, so only the header can be the cause of refusal. As 16
    /// bits, -6360 is 0xE728: the set top bit marks a time code division, here 25 frames a second
    /// with 40 ticks each, instead of ticks per quarter note.
    /// </summary>
    [Theory]
    [InlineData("a log-in page", "<html><body>Please log in</body></html>")]
    [InlineData("format 2", null, 2, 1, 480)]
    [InlineData("a time code division", null, 1, 1, -6360)]
    [InlineData("a missing track", null, 1, 2, 480)]
    public void What_is_no_whole_chart_is_refused(string what, string? text, int format = 1, int tracks = 1, int division = 480)
    {
        byte[] file = text != null ? System.Text.Encoding.UTF8.GetBytes(text)
            : [.. Head(format, tracks, division), .. ChartWriter.Chunk("MTrk", [.. Name, 0, 0x90, 96, 80, 60, 0x80, 96, 0, .. End])];

        Assert.Equal((what, "Midi Failed to Load!"), (what, ChartReading.Of(file).Error));
    }

    [Fact]
    public void A_chart_cut_off_anywhere_is_refused()
    {
        var chart = new ChartWriter().Notes("main", "96@0+100 97@480+480 98@960+100").ToArray();

        // The whole chart has to load first; otherwise the refusals below would prove nothing
        // about the cut.
        Assert.Null(ChartReading.Of(chart).Error);
        for (var length = 0; length < chart.Length; length++)
            Assert.Contains(ChartReading.Of(chart[..length]).Error, new[] { "Midi Failed to Load!", "BeginParse: MIDI file is empty" });
    }

    /// <summary>
    /// Header fields are 16-bit and big-endian. Format and track count are written as one low byte,
    /// so they must stay below 256, while the division is split into both bytes.
    /// </summary>
    private static byte[] Head(int format, int tracks, int division = 480) =>
        ChartWriter.Chunk("MThd", [0, (byte)format, 0, (byte)tracks, (byte)(division >> 8), (byte)division]);
}
