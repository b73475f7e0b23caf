namespace Starlume;

/// <summary>Reads charts whose notes stand on the track "main2": every note keeps the lane of the chart.</summary>
public sealed class MidiParserMainTrack2(ChartFeatures features) : AMidiParser(features)
{
    protected override Func<int, bool> KeepsLane(MidiTrack? motifTrack) => _ => true;
}
