using Starlume.Engine;
using Starlume.SongMaker.Scores;
using Starlume.SongMaker.Sound;
using Mixer = Starlume.SongMaker.Sound.Mixer;

namespace Starlume.BeatCheck;

/// <summary>A recording of one of our scores, and when each of its notes is heard.</summary>
/// <param name="Melody">Seconds of the notes of the tune.</param>
/// <param name="Notes">Seconds of all notes and drums.</param>
public sealed record KnownSong(string Name, Stereo Sound, double[] Melody, double[] Notes)
{
    /// <summary>Seconds in which the tempo rises and falls back.</summary>
    private const double Wave = 60;

    /// <summary>
    /// Plays a score at one tempo, or at one that moves by a share of it. Recordings are kept in a folder, since making them takes
    /// long.
    /// </summary>
    public static KnownSong Play(string path, double moves, string folder)
    {
        var written = ScoreReader.Read(path);
        var score = new Score
        {
            Name = written.Name,
            Facts = written.Facts.Where(fact => fact.Key != "speeds").ToDictionary(),
            Parts = written.Parts,
            Rubato = seconds => seconds - moves / 2 * (seconds - Wave / Math.Tau * Math.Sin(Math.Tau * seconds / Wave)),
        };
        var file = Path.Combine(folder, $"{score.Name}-{moves * 100:0}.ogg");
        if (!File.Exists(file))
            OggFile.Write(Mastering.Run(Mixer.Make(score), -12, -1.5), file, 3, score.Name, "");
        var tracks = Arrangement.Of(score);
        return new KnownSong(score.Name, OggFile.Read(file), Starts(tracks.Where(track => track.Role == "melody")), Starts(tracks));
    }

    /// <summary>
    /// The same recording behind something else: "silence", a "pad" that swells, or a "pickup" that begins between two beats.
    /// </summary>
    public KnownSong Behind(string front)
    {
        var first = Notes[0];
        var beat = Notes.First(note => note > first + 0.3) - first;
        double[] upbeat = front == "pickup" ? [0.1, 0.1 + beat / 2] : [];
        var lead = front switch { "silence" => 2.37, "pad" => 7.13, "pickup" => 0.1 + beat * 0.75 - first, _ => 0 };
        if (lead == 0) return this;
        var shift = (int)(lead * Stereo.Rate);
        var sound = new Stereo(Sound.Length + Math.Max(0, shift));
        sound.Add(Sound, 1, shift);
        for (var i = 0; i < sound.Length; i++)
        {
            var time = (double)i / Stereo.Rate;
            var value = front == "pad"
                ? 0.12 * Math.Clamp(time / 4, 0, 1) * Math.Clamp((lead + 2 - time) / 2, 0, 1) * (Tone(220, time) + Tone(277.2, time)
                    + Tone(329.6, time))
                : upbeat.Where(start => start <= time).Sum(
                    start => 0.35 * Math.Exp(-8 * (time - start)) * Math.Min(1, (time - start) * 300) * Tone(440, time));
            sound.Left[i] += (float)value;
            sound.Right[i] += (float)value;
        }
        return new KnownSong(Name, sound, [.. upbeat, .. Melody.Select(note => note + lead)],
            [.. upbeat, .. Notes.Select(note => note + lead)]);
    }

    public AudioClip Clip()
    {
        var samples = new float[2 * Sound.Length];
        for (var i = 0; i < Sound.Length; i++)
            (samples[2 * i], samples[2 * i + 1]) = (Sound.Left[i], Sound.Right[i]);
        return new AudioClip(Name, samples, 2, Stereo.Rate);
    }

    private static double Tone(double pitch, double time) => Math.Sin(Math.Tau * pitch * time);

    private static double[] Starts(IEnumerable<Track> tracks) =>
        [.. tracks.SelectMany(track => track.Tones).Select(tone => tone.Start).Distinct().Order()];
}
