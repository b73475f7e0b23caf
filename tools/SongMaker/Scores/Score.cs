namespace Starlume.SongMaker.Scores;

/// <summary>A song as its score file tells it: facts for the song list, tunes, and the parts played one after the other.</summary>
public sealed class Score
{
    public required string Name { get; init; }
    public required IReadOnlyDictionary<string, string> Facts { get; init; }
    public required IReadOnlyList<Part> Parts { get; init; }

    /// <summary>Quarter notes a minute.</summary>
    public double Tempo => double.Parse(Fact("tempo"));

    /// <summary>Length of a bar in ticks.</summary>
    public int Bar => Ticks.OfValue(Fact("meter", "4/4"));

    /// <summary>The note value that one tile's height stands for, in ticks.</summary>
    public int Tile => Ticks.OfValue(Fact("tile", "1/8"));

    /// <summary>The name under which the song is listed; composers of one song each share one.</summary>
    public string Artist => Fact("artist", Fact("composer"));

    public int Length => Parts[^1].End;

    public string Fact(string name, string? otherwise = null) =>
        Facts.TryGetValue(name, out var value) ? value : otherwise ?? throw new FormatException($"{Name}: \"{name}\" is missing");

    /// <summary>
    /// Where a written tick sounds: a short lead-in keeps the first attack off the very start of the file, and "swing"
    /// lengthens the first of two neighbours of its note value (0.5 is even).
    /// </summary>
    public int Place(int tick)
    {
        const int leadIn = 96;
        if (!Facts.TryGetValue("swing", out var swing))
            return tick + leadIn;
        var words = swing.Split(' ');
        var (value, share) = (Ticks.OfValue(words[0]), double.Parse(words[1]));
        var inPair = tick % (2 * value);
        var swung = inPair < value ? inPair * 2 * share : 2 * value - (2 * value - inPair) * 2 * (1 - share);
        return tick - inPair + (int)Math.Round(swung) + leadIn;
    }

    /// <summary>
    /// The phases that are worth a star each. Charts are written at one tempo; "speeds 1 1.05 1.1" makes the later phases faster.
    /// </summary>
    public IReadOnlyList<Phase> Phases => field ??= MakePhases();

    /// <summary>For measurements: moves each moment of the song, as players do who do not keep a steady tempo.</summary>
    public Func<double, double> Rubato { get; init; } = seconds => seconds;

    /// <summary>When a placed tick is heard, in seconds of the sound file.</summary>
    public double Seconds(int placedTick)
    {
        var written = WrittenSeconds(placedTick);
        return Rubato(Phases.Last(phase => phase.Start <= written || phase.Start == 0).Hear(written));
    }

    /// <summary>The same by the written tempo alone.</summary>
    public double WrittenSeconds(int placedTick) => placedTick * 60.0 / Tempo / Ticks.PerQuarter;

    private List<Phase> MakePhases()
    {
        var speeds = Fact("speeds", "1 1 1").Split(' ').Select(double.Parse).ToList();
        var phases = new List<Phase> { new(0, speeds[0], 0) };
        foreach (var part in Parts.Where(part => part.Star).Skip(1))
        {
            // A hair before the first note, so that rounding never leaves it in the phase before.
            var start = Math.Round(WrittenSeconds(Place(part.Start)) - 0.01, 2);
            phases.Add(new Phase(start, speeds[phases.Count], phases[^1].Hear(start)));
        }
        return phases;
    }
}

/// <summary>A phase of a song: where it starts by the written tempo, how much faster it is played, and when it is heard.</summary>
public sealed record Phase(double Start, double Speed, double Heard)
{
    public double Hear(double written) => Heard + (written - Start) / Speed;
}

/// <summary>Some bars of melody, second voice and chords, written once and played by several parts.</summary>
public sealed record Tune(int Length, IReadOnlyList<Note> Melody, IReadOnlyList<Note> Second, IReadOnlyList<Chord> Chords);

/// <summary>What one instrument does in a part.</summary>
/// <param name="Pattern">"melody", "second", or steps of a sixteenth: see the notation in content/songs/README.md.</param>
/// <param name="Where">Empty: all through the part; "once": at its start only; "last": at its end only.</param>
public sealed record Layer(string Instrument, string Pattern, string Where, int Transpose, double Gain);

/// <summary>Instruments that play together, and how loud they are beside the song's loudest parts, in decibels.</summary>
public sealed record Band(IReadOnlyList<Layer> Layers, double Level);

/// <summary>A tune played by a band from a place of the song on.</summary>
/// <param name="Star">The part begins a new phase, which is worth a star.</param>
/// <param name="Gap">The closest that two tiles come in this part, in ticks.</param>
/// <param name="Companion">Long notes of the second voice are held with one thumb while the other taps the melody.</param>
/// <param name="Breath">Everybody is silent for the part's last beat, before the next one comes in with full force.</param>
public sealed record Part(int Start, Tune Tune, Band Band, bool Star, int Mood, int Gap, bool Companion, bool Breath)
{
    public int End => Start + Tune.Length;
}
