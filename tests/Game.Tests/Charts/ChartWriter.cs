/*
 * Builds Standard MIDI files in memory, so that tests can state a chart as short strings. The
 * constructor writes the first track with tempos and header text; Notes and Raw append one more
 * track per call and return the writer for chaining. ToArray puts the file header before the
 * tracks, in the order they were added.
 */
using System.Buffers.Binary;
using System.Text;

namespace Starlume.Game.Tests.Charts;

/// <summary>Writes small charts. Notes are given as "pitch@tick+length" or "pitch@tick+length*velocity", separated by spaces.</summary>
internal sealed class ChartWriter
{
    public const string Header = """{"str_SongClip":"0;2;4","str_SongSpeed":"1;1;1","noteTimeUnit":250}""";

    private readonly List<byte[]> tracks = [];

    /// <summary>
    /// Without tempos the chart gets 500,000 microseconds per quarter note at tick 0, which is 120
    /// beats per minute. An empty header leaves the text event out.
    /// </summary>
    public ChartWriter(string header = Header, params (int Tick, int Microseconds)[] tempos)
    {
        if (tempos.Length == 0) tempos = [(0, 500_000)];
        var texts = header.Length == 0 ? [] : new[] { (0, Meta(1, Encoding.UTF8.GetBytes(header))) };
        Raw("head", tempos.Select(tempo => (tempo.Tick, Meta(0x51, Number(tempo.Microseconds, 3)))).Concat(texts));
    }

    /// <summary>0 puts all tracks into one.</summary>
    public int Format { get; init; } = 1;

    public ChartWriter Notes(string name, string notes) =>
        Raw(name, notes.Split(' ', StringSplitOptions.RemoveEmptyEntries).SelectMany(Events));

    public ChartWriter Raw(string name, IEnumerable<(int Tick, byte[] Bytes)> events)
    {
        var track = new List<byte>([0, .. Meta(3, Encoding.UTF8.GetBytes(name))]);
        // Events carry absolute ticks but are stored as distances from the event before, so they
        // must be sorted first.
        var last = 0;
        // Notes end before others begin.
        foreach (var (tick, bytes) in events.OrderBy(entry => entry.Tick).ThenBy(entry => (entry.Bytes[0] & 0xF0) != 0x80))
        {
            track.AddRange(Length(tick - last));
            track.AddRange(bytes);
            last = tick;
        }
        track.AddRange([0, .. Meta(0x2F, [])]);
        tracks.Add([.. track]);
        return this;
    }

    public byte[] ToArray(short division = 480) =>
        [.. "MThd"u8, .. Number(6, 4), .. Number(Format, 2), .. Number(tracks.Count, 2), .. Number(division, 2),
            .. tracks.SelectMany(track => Chunk("MTrk", track))];

    public static byte[] Chunk(string type, byte[] content) => [.. Encoding.ASCII.GetBytes(type), .. Number(content.Length, 4), .. content];

    public static byte[] Meta(byte type, byte[] content) => [0xFF, type, .. Length(content.Length), .. content];

    private static IEnumerable<(int, byte[])> Events(string note)
    {
        var parts = note.Split('@', '+', '*').Select(int.Parse).ToArray();
        var (pitch, tick, length) = ((byte)parts[0], parts[1], parts[2]);
        yield return (tick, [0x90, pitch, (byte)(parts.Length > 3 ? parts[3] : 80)]);
        yield return (tick + length, [0x80, pitch, 0]);
    }

    /// <summary>
    /// Variable-length number of the MIDI format: seven bits per byte, with the high bit set on all
    /// but the last. 480 becomes 0x83 0x60. The value must not be negative.
    /// </summary>
    private static byte[] Length(int value) =>
        value < 0x80 ? [(byte)value] : [.. Length(value >> 7).Select(next => (byte)(next | 0x80)), (byte)(value & 0x7F)];

    /// <summary>
    /// Big-endian, keeping the last bytes: 500,000 in three bytes is 07 A1 20.
    /// </summary>
    private static byte[] Number(int value, int bytes)
    {
        var buffer = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(buffer, value);
        return buffer[^bytes..];
    }
}
