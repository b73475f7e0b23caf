/*
 * Decodes a chart's bytes by moving one cursor, position, towards a limit, end. Read checks the
 * size and starts ReadFile, which takes the header chunk and then lets ReadTrack decode the
 * content of each track chunk, with end drawn in to that chunk. ReadTrack alternates between delta
 * times and events until the chunk or the track ends. Bytes are consumed through Take, which
 * throws InvalidDataException instead of passing end, so ReadEvent needs no length checks of its
 * own.
 */
using System.Buffers.Binary;

namespace Starlume;

/// <summary>
/// Reads standard MIDI files of formats 0 and 1. It takes what programs write in practice (running status across meta
/// events, a note-on with velocity 0 as note-off, unknown events and chunks, no end-of-track event, bytes after the last
/// track) but refuses a file that is cut off or damaged, since half a chart must not be played.
/// </summary>
public ref struct MidiReader
{
    /// <summary>In bytes. The longest charts have a tenth of it.</summary>
    private const int MaxFileSize = 2_000_000;

    private const byte EndOfTrack = 0x2F;

    private readonly ReadOnlyMemory<byte> file;
    private readonly ReadOnlySpan<byte> bytes;
    private int position;
    /// <summary>
    /// Exclusive limit for Take: the file's length between tracks, the end of the chunk while
    /// ReadTrack runs.
    /// </summary>
    private int end;

    private MidiReader(ReadOnlyMemory<byte> file)
    {
        this.file = file;
        bytes = file.Span;
        end = bytes.Length;
    }

    /// <exception cref="InvalidDataException">The bytes are not a whole MIDI file; the message tells why.</exception>
    public static MidiFile Read(ReadOnlyMemory<byte> file)
    {
        if (file.Length > MaxFileSize) throw new InvalidDataException($"A chart of {file.Length} bytes is too long");
        return new MidiReader(file).ReadFile();
    }

    private MidiFile ReadFile()
    {
        if (!TryReadChunk(out var type, out var header) || type != "MThd" || header.Length < 6)
            throw new InvalidDataException("This is no MIDI file");
        var format = BinaryPrimitives.ReadUInt16BigEndian(header);
        var trackCount = BinaryPrimitives.ReadUInt16BigEndian(header[2..]);
        var division = BinaryPrimitives.ReadInt16BigEndian(header[4..]);
        if (format > 1) throw new InvalidDataException($"MIDI files of format {format} are not supported");
        // Read as signed, so a division with its top bit set, which means SMPTE time, comes out
        // negative and is refused together with 0.
        if (division <= 0) throw new InvalidDataException("The file does not count time in ticks per quarter note");

        var tracks = new List<MidiTrack>();
        while (tracks.Count < trackCount)
        {
            if (!TryReadChunk(out type, out var content))
                throw new InvalidDataException($"The file ends after {tracks.Count} of {trackCount} tracks");
            if (type != "MTrk") continue;
            var next = position;
            // TryReadChunk has already passed the content, so the cursor goes back to its start.
            // Going on from next afterwards skips whatever ReadTrack leaves unread behind an
            // end-of-track event.
            position -= content.Length;
            end = next;
            tracks.Add(ReadTrack());
            (position, end) = (next, bytes.Length);
        }
        return new MidiFile(division, tracks);
    }

    private bool TryReadChunk(out string type, out ReadOnlySpan<byte> content)
    {
        type = "";
        content = default;
        if (end - position < 8) return false;
        type = System.Text.Encoding.Latin1.GetString(Take(4));
        var length = BinaryPrimitives.ReadUInt32BigEndian(Take(4));
        // The unsigned length is compared as a long, so one above int.MaxValue is refused here and
        // the cast below cannot turn negative.
        if (length > end - position) throw new InvalidDataException("The file is cut off");
        content = Take((int)length);
        return true;
    }

    private MidiTrack ReadTrack()
    {
        var name = "";
        var events = new List<MidiEvent>();
        var tick = 0L;
        byte running = 0;
        while (position < end)
        {
            tick += ReadVariableLength();
            if (tick > int.MaxValue) throw new InvalidDataException("A track is longer than a MIDI file can tell");
            var midiEvent = ReadEvent((int)tick, ref running);
            if (midiEvent is { Kind: MidiEventKind.Meta, Code: EndOfTrack }) break;
            if (midiEvent.IsTrackName) name = midiEvent.Text;
            events.Add(midiEvent);
        }
        return new MidiTrack(name, events);
    }

    private MidiEvent ReadEvent(int tick, ref byte running)
    {
        var status = Take(1)[0];
        switch (status)
        {
            case 0xFF:
                var type = Take(1)[0];
                return new MidiEvent(tick, MidiEventKind.Meta, type, Data: TakeBlock());
            case 0xF0 or 0xF7:
                TakeBlock();
                return new MidiEvent(tick, MidiEventKind.Other, status);
            case >= 0xF0:
                throw new InvalidDataException($"The event 0x{status:X2} has no place in a file");
            case < 0x80:
                if (running == 0) throw new InvalidDataException("An event has no status");
                // Running status: the byte taken was already the first data byte, so it is given
                // back. After 90 3C 40, an event 3E 40 is read as another 0x90 event with pitch
                // 3E.
                position--;
                break;
            default:
                running = status;
                break;
        }

        var kind = running & 0xF0;
        var data = Take(kind is 0xC0 or 0xD0 ? 1 : 2);
        // With one data byte, data[^1] is data[0]. A top bit in either means that a status byte
        // stands where data should.
        if ((data[0] | data[^1]) >= 0x80) throw new InvalidDataException("An event ends too early");
        return kind switch
        {
            0x90 when data[1] > 0 => new MidiEvent(tick, MidiEventKind.NoteOn, data[0], data[1]),
            0x80 or 0x90 => new MidiEvent(tick, MidiEventKind.NoteOff, data[0], data[1]),
            _ => new MidiEvent(tick, MidiEventKind.Other, data[0]),
        };
    }

    private ReadOnlyMemory<byte> TakeBlock()
    {
        var length = ReadVariableLength();
        Take(length);
        // A view of the file's memory and not a copy, so the caller's bytes must stay unchanged
        // while the events are in use.
        return file.Slice(position - length, length);
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        if (count > end - position) throw new InvalidDataException("An event is cut off");
        position += count;
        return bytes.Slice(position - count, count);
    }

    private int ReadVariableLength()
    {
        // Seven bits per byte, highest first, with the top bit set on all but the last: 81 48
        // gives 1 * 128 + 72 = 200.
        var value = 0;
        for (var i = 0; i < 4; i++)
        {
            var next = Take(1)[0];
            value = value << 7 | next & 0x7F;
            if (next < 0x80) return value;
        }
        throw new InvalidDataException("A number is longer than four bytes");
    }
}
