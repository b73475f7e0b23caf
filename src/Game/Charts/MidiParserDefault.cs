namespace Starlume;

/// <summary>Reads charts whose notes stand on the track "main": notes of the motif keep their lane, the game chooses the others.</summary>
public sealed class MidiParserDefault(ChartFeatures features) : AMidiParser(features)
{
    protected override Func<int, bool> KeepsLane(MidiTrack? motifTrack)
    {
        if (Features.ForceMotif || !Features.Intensity) return _ => Features.ForceMotif;
        var motif = (motifTrack?.Events ?? []).Where(midiEvent => midiEvent.Kind == MidiEventKind.NoteOn)
            .Select(midiEvent => midiEvent.Tick).ToHashSet();
        return motif.Contains;
    }
}
