/*
 * Turns a score file into a Score, line by line. An unindented line goes to ReadHead, which stores
 * a fact, adds a part, or opens a tune or band and returns the handler for the indented lines
 * below it. Tunes are kept as text and parsed only when a "play" line uses them, so tunes, bands
 * and the facts they depend on must stand above that line.
 */
namespace Starlume.SongMaker.Scores;

/// <summary>Reads a score file. The notation is described in content/songs/README.md.</summary>
public sealed class ScoreReader
{
    private readonly Dictionary<string, string> _facts = [];
    /// <summary>
    /// By tune name, then by the first word of a line, such as "melody", "chords" or "key".
    /// </summary>
    private readonly Dictionary<string, Dictionary<string, string>> _tunes = [];
    private readonly Dictionary<string, Band> _bands = [];
    private readonly List<Part> _parts = [];
    /// <summary>
    /// The last "tiles" value, which holds for later parts until changed; 0 means that no part has
    /// set it yet.
    /// </summary>
    private int _gap;

    public static Score Read(string path)
    {
        var reader = new ScoreReader();
        var lines = File.ReadAllLines(path);
        // Null after a fact or a "play" line, which makes an indented line there an error.
        Action<string[], string>? block = null;
        for (var i = 0; i < lines.Length; i++)
        {
            var line = lines[i].TrimEnd();
            if (line.Length == 0 || line.StartsWith('#'))
                continue;
            try
            {
                var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                if (line[0] == ' ')
                    (block ?? throw new FormatException("an indented line outside a tune or band"))(words, string.Join(' ', words[1..]));
                else
                    block = reader.ReadHead(words, string.Join(' ', words[1..]));
            }
            catch (Exception e) when (e is FormatException or KeyNotFoundException or IndexOutOfRangeException)
            {
                // A missing word or an unknown tune or band becomes a FormatException too, so that
                // Program prints it with file and line.
                throw new FormatException($"{path}:{i + 1}: {e.Message}", e);
            }
        }
        return new Score { Name = Path.GetFileNameWithoutExtension(path), Facts = reader._facts, Parts = reader._parts };
    }

    private Action<string[], string>? ReadHead(string[] words, string value)
    {
        switch (words[0])
        {
            case "tune":
                var voices = _tunes[words[1]] = [];
                // Repeated lines of one voice are joined with a blank, so a long melody can be
                // spread over several lines.
                return (line, text) => voices[line[0]] = voices.TryGetValue(line[0], out var before) ? before + " " + text : text;
            case "band":
                // "band loud : soft" starts with a copy of soft's layers, so changes to loud leave
                // soft as it was.
                List<Layer> layers = words.Length > 3 && words[2] == ":" ? [.. _bands[words[3]].Layers] : [];
                var inherited = layers.ToHashSet();
                // The band keeps the very list that the following lines fill. Its level is read
                // from the last word, as in "-6db", and is 0 without one, whatever the level of
                // the band it builds on.
                _bands[words[1]] = new Band(layers, words[^1].EndsWith("db") ? double.Parse(words[^1][..^2]) : 0);
                return (line, _) => ReadLayer(line, layers, inherited);
            case "play":
                ReadPart(words);
                return null;
            default:
                _facts.Add(words[0], value);
                return null;
        }
    }

    /// <summary>A line "instrument pattern options"; it replaces what the band took over for that instrument.</summary>
    private static void ReadLayer(string[] words, List<Layer> layers, HashSet<Layer> inherited)
    {
        // Only layers taken over are removed, so a band can give one instrument several lines of
        // its own.
        layers.RemoveAll(layer => layer.Instrument == words[0] && inherited.Contains(layer));
        if (words[1] == "off")
            return;
        var (where, transpose, decibels) = ("", 0, 0.0);
        foreach (var option in words[2..])
        {
            if (option is "once" or "last")
                where = option;
            else if (option.EndsWith("db"))
                decibels = double.Parse(option[..^2]);
            else
                transpose = int.Parse(option);
        }
        // Bar lines in a pattern only help the eye and are dropped. Decibels become a factor of
        // amplitude: 0 gives 1, -6 about 0.5.
        layers.Add(new Layer(words[0], words[1].Replace("|", ""), where, transpose, Math.Pow(10, decibels / 20)));
    }

    /// <summary>A line "play tune band", with "star", "mood 2", "tiles 1/8", "companion" and "breath" as options.</summary>
    private void ReadPart(string[] words)
    {
        var (star, companion, breath) = (false, false, false);
        // A part without "mood" keeps the mood of the part before it.
        var mood = _parts.Count > 0 ? _parts[^1].Mood : 0;
        for (var i = 3; i < words.Length; i++)
        {
            switch (words[i])
            {
                case "star":
                    star = true;
                    break;
                case "companion":
                    companion = true;
                    break;
                case "breath":
                    breath = true;
                    break;
                case "mood":
                    mood = int.Parse(words[++i]);
                    break;
                case "tiles":
                    _gap = Ticks.OfValue(words[++i]);
                    break;
                default:
                    throw new FormatException($"no option \"{words[i]}\"");
            }
        }
        var start = _parts.Count > 0 ? _parts[^1].End : 0;
        // Reached with 0 only until a first value is set, so the "tile" fact must come before the
        // first "play" line to count.
        if (_gap == 0)
            _gap = Ticks.OfValue(_facts.GetValueOrDefault("tile", "1/8"));
        _parts.Add(new Part(start, ReadTune(words[1]), _bands[words[2]], star, mood, _gap, companion, breath));
    }

    private Tune ReadTune(string name)
    {
        var bar = Ticks.OfValue(_facts.GetValueOrDefault("meter", "4/4"));
        var voices = _tunes[name];
        // The song's own "key" and "unit" are looked up even if the tune overrides them, so both
        // facts are required.
        var (key, unit) = (new Key(voices.GetValueOrDefault("key", _facts["key"])),
            Ticks.OfValue(voices.GetValueOrDefault("unit", _facts["unit"])));
        var chords = Chord.Read(voices["chords"], bar);
        // The chords decide how long a tune is, and its voices have to fit them.
        var length = chords[^1].Tick + chords[^1].Length;
        return new Tune(length, Voice("melody"), Voice("second"), chords);

        List<Note> Voice(string voice)
        {
            try
            {
                var notes = VoiceReader.Read(voices.GetValueOrDefault(voice, ""), key, unit, bar, out var sung);
                // A voice may be left out altogether, but one that sings must end exactly with the
                // chords.
                return sung == length || sung == 0
                    ? notes : throw new FormatException($"{sung / bar} bars over {length / bar} bars of chords");
            }
            catch (FormatException e)
            {
                // Names the tune and voice because the line number added by Read is that of the
                // "play" line, not of the wrong notes.
                throw new FormatException($"tune {name}, {voice}: {e.Message}", e);
            }
        }
    }
}
