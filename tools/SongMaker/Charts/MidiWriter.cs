using System.Text;

namespace Starlume.SongMaker.Charts;

/// <summary>Writes Standard MIDI Files of format 1.</summary>
public sealed class MidiWriter(int ticksPerQuarter)
{
    private readonly List<byte[]> _tracks = [];

    /// <summary>Adds a named track of meta events, all at its start.</summary>
    public void AddHead(string name, params (byte Type, byte[] Data)[] events) =>
        AddTrack(name, events.Select(e => (0, Meta(e.Type, e.Data))));

    /// <summary>Adds a named track of notes.</summary>
    public void AddNotes(string name, IEnumerable<(int Tick, int Length, int Pitch, int Velocity)> notes)
    {
        var events = notes.SelectMany(note => new[]
        {
            (note.Tick, Order: 1, Data: new byte[] { 0x90, (byte)note.Pitch, (byte)note.Velocity }),
            (Tick: note.Tick + note.Length, Order: 0, Data: new byte[] { 0x80, (byte)note.Pitch, 0 }),
        });
        AddTrack(name, events.OrderBy(e => e.Tick).ThenBy(e => e.Order).Select(e => (e.Tick, e.Data)));
    }

    public byte[] ToArray()
    {
        var file = new MemoryStream();
        file.Write("MThd"u8);
        Write(file, 6, 4);
        Write(file, 1, 2);
        Write(file, _tracks.Count, 2);
        Write(file, ticksPerQuarter, 2);
        foreach (var track in _tracks)
        {
            file.Write("MTrk"u8);
            Write(file, track.Length, 4);
            file.Write(track);
        }
        return file.ToArray();
    }

    /// <summary>A number as a tempo or length is stored: big-endian, in this many bytes.</summary>
    public static byte[] Number(int value, int size) => [.. Enumerable.Range(1, size).Select(i => (byte)(value >> 8 * (size - i)))];

    private void AddTrack(string name, IEnumerable<(int Tick, byte[] Data)> events)
    {
        var track = new MemoryStream();
        var last = 0;
        foreach (var (tick, data) in events.Prepend((0, Meta(3, Encoding.UTF8.GetBytes(name)))))
        {
            track.Write(Variable(tick - last));
            track.Write(data);
            last = tick;
        }
        track.WriteByte(0);
        track.Write(Meta(0x2F, []));
        _tracks.Add(track.ToArray());
    }

    private static byte[] Meta(byte type, byte[] data) => [0xFF, type, .. Variable(data.Length), .. data];

    /// <summary>Seven bits a byte, the highest first; all but the last carry a mark.</summary>
    private static byte[] Variable(int value)
    {
        var bytes = new List<byte> { (byte)(value & 0x7F) };
        while ((value >>= 7) > 0)
            bytes.Insert(0, (byte)(value & 0x7F | 0x80));
        return [.. bytes];
    }

    private static void Write(Stream file, int value, int size) => file.Write(Number(value, size));
}
