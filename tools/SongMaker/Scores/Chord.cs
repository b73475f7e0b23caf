/*
 * Reads chord symbols into chords with a place, a length and semitones, and tells which semitone a
 * pattern's digit means for a chord. The public Read lays out the bars, the private one parses a
 * single symbol, and Interval is asked later, once per digit.
 */
namespace Starlume.SongMaker.Scores;

/// <summary>A chord symbol such as "F#m7" or "D/A" with its place in the tune.</summary>
public sealed record Chord(int Tick, int Length, int Root, int Bass, IReadOnlyList<int> Tones)
{
    /// <summary>
    /// Interval picks tones by their place in these arrays, so the order root, third, fifth,
    /// seventh matters.
    /// </summary>
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["5"] = [0, 7],
        ["6"] = [0, 4, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["9"] = [0, 4, 7, 10, 14],
        ["m6"] = [0, 3, 7, 9],
        ["m7"] = [0, 3, 7, 10],
        ["m9"] = [0, 3, 7, 10, 14],
        ["maj7"] = [0, 4, 7, 11],
        ["maj9"] = [0, 4, 7, 11, 14],
        ["add9"] = [0, 4, 7, 14],
        ["madd9"] = [0, 3, 7, 14],
        ["sus2"] = [0, 2, 7],
        ["sus4"] = [0, 5, 7],
        ["7sus4"] = [0, 5, 7, 10],
        ["dim"] = [0, 3, 6],
        ["dim7"] = [0, 3, 6, 9],
        ["m7b5"] = [0, 3, 6, 10],
        ["aug"] = [0, 4, 8],
    };

    /// <summary>Reads bars of chord symbols; the symbols of a bar share it evenly, "." lets the last one go on.</summary>
    public static List<Chord> Read(string text, int bar)
    {
        var chords = new List<Chord>();
        var start = 0;
        // Bars without symbols are dropped and take no time, so "| C | G |" is two bars.
        foreach (var symbols in text.Split('|').Select(part => part.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(
            part => part.Length > 0))
        {
            for (var i = 0; i < symbols.Length; i++)
            {
                var length = bar / symbols.Length;
                // In a 4/4 bar of 1920 ticks, "C . G ." gives C 960 ticks and G 960 from tick 960.
                // A "." may open a bar and lengthen the chord before it, but needs such a chord.
                if (symbols[i] == ".")
                    chords[^1] = chords[^1] with { Length = chords[^1].Length + length };
                else
                    chords.Add(Read(symbols[i], start + i * length, length));
            }
            start += bar;
        }
        return chords;
    }

    private static Chord Read(string symbol, int tick, int length)
    {
        var parts = symbol.Split('/');
        var (root, kind) = ReadRoot(parts[0]);
        if (!Kinds.TryGetValue(kind, out var tones))
            throw new FormatException($"no chord \"{symbol}\"");
        return new Chord(tick, length, root, parts.Length > 1 ? ReadRoot(parts[1]).Pitch : root, tones);
    }

    private static (int Pitch, string Kind) ReadRoot(string text)
    {
        var root = Key.Semitone(text[0]);
        // A flat adds 11 instead of taking 1 away, which keeps the pitch from 0 to 11: "Bb" is (11
        // + 11) % 12 = 10. Only the second character can be an accidental, so "F#m7" leaves "m7"
        // as its kind.
        return text.Length > 1 && (text[1] is '#' or 'b') ? ((root + (text[1] == '#' ? 1 : 11)) % 12, text[2..]) : (root, text[1..]);
    }

    /// <summary>Semitones above the root for an interval digit of a pattern: 1 3 5 7, 8 a c e an octave up, f two octaves.</summary>
    public int Interval(char digit)
    {
        var (tone, octave) = digit switch
        {
            '1' => (0, 0),
            '3' => (1, 0),
            '5' => (2, 0),
            '7' => (3, 0),
            '8' => (0, 1),
            'a' => (1, 1),
            'c' => (2, 1),
            'e' => (3, 1),
            'f' => (0, 2),
            _ => throw new FormatException($"no interval \"{digit}\" in a pattern"),
        };
        // A chord without a fourth tone answers "7" with the octave, so patterns with sevenths
        // also fit triads. Other missing tones fall back to the last one: "5" on the two-tone
        // chord "5" gives 7.
        return octave * 12 + (tone < Tones.Count ? Tones[tone] : tone == 3 ? 12 : Tones[^1]);
    }
}
