namespace Starlume;

public enum MidiEventKind : byte
{
    /// <summary>A channel event other than notes, or a system event.</summary>
    Other,
    NoteOn,
    NoteOff,
    Meta,
}

/// <summary>One event of a MIDI track at its tick from the start of the track.</summary>
/// <param name="Code">Pitch of a note, type of a meta event.</param>
/// <param name="Velocity">Velocity of a note.</param>
/// <param name="Data">Content of a meta event.</param>
public readonly record struct MidiEvent(int Tick, MidiEventKind Kind, byte Code, byte Velocity = 0, ReadOnlyMemory<byte> Data = default)
{
    public bool IsText => IsMeta(0x01);

    public bool IsTrackName => IsMeta(0x03);

    /// <summary>A tempo of 0 would stop the song for good and counts as no tempo.</summary>
    public bool IsTempo => IsMeta(0x51) && Data.Length == 3 && MicrosecondsPerQuarter > 0;

    public int MicrosecondsPerQuarter => Data.Span[0] << 16 | Data.Span[1] << 8 | Data.Span[2];

    public string Text => System.Text.Encoding.UTF8.GetString(Data.Span);

    private bool IsMeta(byte type) => Kind == MidiEventKind.Meta && Code == type;
}
