using StagemillSchema;
using Starlume.SongMaker.Scores;
using Starlume.SongMaker.Sound;

namespace Starlume.SongMaker.Charts;

/// <summary>
/// Describes a score as an analysis of its recording would: the tune as the vocal channel, the second voice as the melody, then drums,
/// other instruments, beats and phrases. Only onsets on eighth notes are listed, since the shortest gap sets a generated level's speed.
/// </summary>
public sealed class SongAnalysis(Score score)
{
    public static readonly string[] Songs = ["drunken_sailor", "ode_to_joy", "twinkle"];

    private const int Eighth = Ticks.PerQuarter / 2;
    private const int BarsPerSegment = 4;
    private const byte Certain = 100;

    private static readonly Dictionary<string, string> DrumCodes = new()
    {
        ["kick"] = "BD",
        ["clap"] = "CL",
        ["snare"] = "SD",
        ["tom"] = "TD",
        ["hat"] = "HC",
        ["open"] = "HO",
        ["ride"] = "CR",
        ["crash"] = "CC",
    };

    private readonly record struct Onset(uint Time, uint Duration, byte Power, ushort Midi = 0, string? Extra = null);

    public GeneralT Make()
    {
        var tracks = Arrangement.Of(score).Where(track => track.Role.Length == 0 && track.Name is not ("riser" or "fall")).ToList();
        var tune = Voice(part => part.Tune.Melody);
        var segments = Segments();
        return new GeneralT
        {
            ScorevaneVersion = "SongMaker 1",
            Bpm = (uint)Math.Round(score.Tempo),
            Duration = Time(score.Length),
            OnsetPerSec = tune.Count * 1000f / Time(score.Length),
            DominantSegment = (byte)segments.IndexOf(segments.MaxBy(segment => segment.Arousal)!),
            Meta = score.Name,
            OnsetVocal = tune.ConvertAll(onset => new OnsetVocalT
            { Time = onset.Time, Duration = onset.Duration, Power = onset.Power, Confidence = Certain, Midi = onset.Midi }),
            OnsetMelody = Voice(part => part.Tune.Second).ConvertAll(onset => new OnsetMelodyT
            { Time = onset.Time, Duration = onset.Duration, Power = onset.Power, Confidence = Certain, Midi = onset.Midi }),
            OnsetInstrument = Accompaniment(tracks.Where(track => track.Instrument.Register != 0)).ConvertAll(onset => new OnsetInstrumentT
            { Time = onset.Time, Duration = onset.Duration, Power = onset.Power, Confidence = Certain, Midi = onset.Midi }),
            OnsetDrum = Accompaniment(tracks.Where(track => track.Instrument.Register == 0)).ConvertAll(onset => new OnsetDrumT
            { Time = onset.Time, Duration = onset.Duration, Power = onset.Power, Confidence = Certain, Extra = onset.Extra }),
            OnsetBeat = [.. Every(Ticks.PerQuarter).Select(Beat)],
            NovelSegment = segments,
        };
    }

    private List<Onset> Voice(Func<Part, IEnumerable<Note>> notes) =>
    [
        .. from part in score.Parts
           from note in notes(part)
           let tick = part.Start + note.Tick
           where tick % Eighth == 0
           select new Onset(Time(tick), Sounding(tick, note.Length), Power(tick), (ushort)note.Pitch),
    ];

    /// <summary>One onset for each beat on which any of the tracks plays.</summary>
    private List<Onset> Accompaniment(IEnumerable<Track> tracks)
    {
        var tones = tracks.SelectMany(track => track.Tones.Select(tone => (track.Name, Tone: tone))).ToLookup(
            hit => Milliseconds(hit.Tone.Start));
        return
        [
            .. from tick in Every(Ticks.PerQuarter)
               let hits = tones[Time(tick)]
               where hits.Any()
               let labels = hits.Select(
                   hit => FormattableString.Invariant($"{DrumCodes.GetValueOrDefault(hit.Name, "PO")}{hit.Tone.Level:0.00}"))
               select new Onset(Time(tick), Sounding(tick, Eighth), Power(tick), (ushort)hits.Min(hit => hit.Tone.Pitch),
                   string.Join('|', labels)),
        ];
    }

    private OnsetBeatT Beat(int tick) => new()
    {
        Time = Time(tick),
        Duration = Time(tick + Ticks.PerQuarter) - Time(tick),
        Power = Power(tick),
        Confidence = Certain,
        Label = (byte)(tick % score.Bar / Ticks.PerQuarter + 1),
    };

    /// <summary>Each starts a moment before its first note, so that this note counts as inside it.</summary>
    private List<NovelSegmentT> Segments() =>
    [
        .. from tick in Every(BarsPerSegment * score.Bar)
           select new NovelSegmentT
           {
               Time = Time(tick) - 10,
               Duration = Time(Math.Min(tick + BarsPerSegment * score.Bar, score.Length)) - Time(tick),
               Label = (byte)score.Parts.Count(part => part.End <= tick),
               Power = Power(tick),
               Midpower = Power(tick + Eighth),
               Arousal = (float)Math.Pow(10, PartAt(tick).Band.Level / 20),
           },
    ];

    /// <summary>A note fades before the next one begins; this keeps quarter notes taps and makes longer ones holds.</summary>
    private uint Sounding(int tick, int length) => Time(tick + Math.Max(length - Eighth * 6 / 10, Eighth * 9 / 10)) - Time(tick);

    /// <summary>Follows the band's loudness, with an accent on the first beat of a bar.</summary>
    private byte Power(int tick) => (byte)Math.Clamp(90 + 6 * PartAt(tick).Band.Level + (tick % score.Bar == 0 ? 5 : 0), 1, 255);

    private Part PartAt(int tick) => score.Parts.Last(part => part.Start <= tick);

    private IEnumerable<int> Every(int ticks) => Enumerable.Range(0, (score.Length + ticks - 1) / ticks).Select(index => index * ticks);

    private uint Time(int tick) => Milliseconds(score.Seconds(score.Place(tick)));

    private static uint Milliseconds(double seconds) => (uint)Math.Round(seconds * 1000);
}
