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

    public int Length => Parts[^1].Start + Parts[^1].Tune.Length;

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

    public double Seconds(int placedTick) => placedTick * 60.0 / Tempo / Ticks.PerQuarter;
}

/// <summary>Some bars of melody, second voice and chords, written once and played by several parts.</summary>
public sealed record Tune(int Length, IReadOnlyList<Note> Melody, IReadOnlyList<Note> Second, IReadOnlyList<Chord> Chords);

/// <summary>What one instrument does in a part.</summary>
/// <param name="Pattern">"melody", "second", or steps of a sixteenth: see the notation in content/songs/README.md.</param>
/// <param name="Where">Empty: all through the part; "once": at its start only; "last": at its end only.</param>
public sealed record Layer(string Instrument, string Pattern, string Where, int Transpose, double Gain);

/// <summary>A tune played by a band from a place of the song on.</summary>
/// <param name="Star">The part begins a new phase, which is worth a star.</param>
/// <param name="Gap">The closest that two tiles come in this part, in ticks.</param>
/// <param name="Companion">Long notes of the second voice are held with one thumb while the other taps the melody.</param>
public sealed record Part(int Start, Tune Tune, IReadOnlyList<Layer> Layers, bool Star, int Mood, int Gap, bool Companion);
