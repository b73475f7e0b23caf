using Starlume.SongMaker.Scores;

namespace Starlume.SongMaker.Sound;

/// <summary>
/// Makes the short sounds of the game from a list in which a sound is a few instruments with a few notes each:
/// "sound NAME quarters-a-minute [-3db] [seconds]", then indented lines "instrument decibels notes". Sounds with a length
/// in seconds are cut to it exactly, so that they can loop.
/// </summary>
public static class EffectMaker
{
    private const double Loudest = -13;
    private const double Ceiling = -2;

    public static IEnumerable<(string Name, Stereo Sound)> Make(string path)
    {
        var lines = File.ReadAllLines(path).Where(line => line.Length > 0 && !line.StartsWith('#')).ToList();
        for (var i = 0; i < lines.Count;)
        {
            var head = lines[i].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var voices = lines.Skip(i + 1).TakeWhile(line => line.StartsWith(' ')).ToList();
            if (head[0] != "sound")
                throw new FormatException($"{path}: \"{lines[i]}\" begins no sound");
            var level = head.FirstOrDefault(word => word.EndsWith("db"))?[..^2] ?? "0";
            var seconds = head.Skip(3).FirstOrDefault(word => !word.EndsWith("db"));
            yield return (head[1],
                Make(voices, double.Parse(head[2]), double.Parse(level), seconds is null ? null : double.Parse(seconds)));
            i += 1 + voices.Count;
        }
    }

    private static Stereo Make(List<string> voices, double tempo, double level, double? seconds)
    {
        var (mix, hall) = (new Stereo(8 * Stereo.Rate), new Stereo(8 * Stereo.Rate));
        foreach (var words in voices.Select(line => line.Split(' ', 3, StringSplitOptions.RemoveEmptyEntries)))
        {
            var instrument = Instruments.Find(words[0], "club");
            var notes = VoiceReader.Read(words[2], new Key("C"), Ticks.PerStep, 1, out _);
            var second = 60 / tempo / Ticks.PerQuarter;
            var sound = new Stereo(mix.Length);
            instrument.Source.Render([.. notes.Select(note => new Tone(note.Tick * second, note.Length * second, note.Pitch, 1))], sound);
            var gain = (float)Math.Pow(10, (double.Parse(words[1]) - Loudness.Loudest(sound)) / 20);
            mix.Add(sound, gain);
            hall.Add(sound, gain * (float)instrument.Reverb);
        }
        mix.Add(new Reverb(0.9).Run(hall), 0.5f);
        mix.Scale(
            (float)Math.Min(Math.Pow(10, (Loudest + level - Loudness.Loudest(mix)) / 20),
                Math.Pow(10, Ceiling / 20) / Mastering.TruePeak(mix)));
        return seconds is { } exact ? mix.Slice(0, (int)(exact * Stereo.Rate)) : mix.Slice(0, End(mix));
    }

    /// <summary>Where a sound has become too quiet to be missed.</summary>
    private static int End(Stereo sound) =>
        Math.Max(Array.FindLastIndex(sound.Left, sample => Math.Abs(sample) > 0.001),
            Array.FindLastIndex(sound.Right, sample => Math.Abs(sample) > 0.001)) + 1;
}
