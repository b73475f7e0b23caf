namespace Starlume;

/// <summary>One track of a MIDI file; its events stand in the order of their ticks.</summary>
public sealed record MidiTrack(string Name, IReadOnlyList<MidiEvent> Events);

/// <summary>A MIDI file as its tracks, made by <see cref="MidiReader"/>.</summary>
public sealed record MidiFile(int TicksPerQuarter, IReadOnlyList<MidiTrack> Tracks)
{
    /// <summary>All meta events, track by track.</summary>
    public IEnumerable<MidiEvent> MetaEvents =>
        Tracks.SelectMany(track => track.Events).Where(midiEvent => midiEvent.Kind == MidiEventKind.Meta);

    /// <summary>All events of the given tracks by time; at one tick those of an earlier track come first.</summary>
    public static MidiTrack Combine(IReadOnlyList<MidiTrack> tracks) =>
        new(tracks[0].Name, [.. tracks.SelectMany(track => track.Events).OrderBy(midiEvent => midiEvent.Tick)]);
}
