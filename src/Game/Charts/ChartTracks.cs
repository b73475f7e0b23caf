namespace Starlume;

/// <summary>The tracks of a chart that have a role, found by name. Of several tracks with one name the last counts.</summary>
public sealed record ChartTracks(MidiTrack Main, MidiTrack? Support, MidiTrack? Motif, MidiTrack? Relation)
{
    private const string TRACK_MAIN = "main";
    private const string TRACK_MAIN2 = "main2";
    private const string TRACK_SUPPORT = "support";
    private const string TRACK_MOTIF = "motif_main";
    private const string TRACK_RELATION = "relation";

    /// <summary>The main track has the name that asks for <see cref="MidiParserMainTrack2"/>.</summary>
    public bool IsMain2 => Main.Name == TRACK_MAIN2;

    /// <summary>None for a file without a main track.</summary>
    public static ChartTracks? Find(MidiFile file)
    {
        var main = file.Tracks.LastOrDefault(track => track.Name is TRACK_MAIN or TRACK_MAIN2);
        return main == null ? null : new ChartTracks(main, Last(TRACK_SUPPORT), Last(TRACK_MOTIF), Last(TRACK_RELATION));

        MidiTrack? Last(string name) => file.Tracks.LastOrDefault(track => track.Name == name);
    }
}
