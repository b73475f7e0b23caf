using Starlume.SongMaker.Scores;

namespace Starlume.SongMaker.Sound;

/// <summary>
/// Renders and mixes a song. Every track is brought to its instrument's loudness by measurement, and the melody to some
/// decibels above everything else together, so that it stands out whatever plays around it.
/// </summary>
public static class Mixer
{
    private const double MelodyLoudness = -20;
    private const double Tail = 2.4;

    /// <summary>How far the melody stands above the rest in the range of a voice, in decibels.</summary>
    private const double LeastLead = 6;
    private const double MostLead = 8.5;

    public static Stereo Make(Score score)
    {
        var tracks = Arrangement.Of(score);
        var length = (int)((score.Seconds(score.Length) + Tail) * Stereo.Rate);
        var kicks = tracks.Where(track => track.Name == "kick").SelectMany(track => track.Tones.Select(tone => tone.Start)).Order().ToList(
            );
        var ducking = Ducking(kicks, length, 60 / score.Tempo);

        var (mix, hall, echo) = (new Stereo(length), new Stereo(length), new Stereo(length));
        var melodies = new List<(Track Track, Stereo Sound)>();
        // Rendered side by side but added in order, so that the same score always gives the same file.
        var sounds = tracks.AsParallel().AsOrdered().WithDegreeOfParallelism(3).WithMergeOptions(ParallelMergeOptions.NotBuffered)
            .Select(track => (track, Sound: Render(track, length, ducking)));
        foreach (var (track, sound) in sounds)
        {
            if (track.Role == "melody")
                melodies.Add((track, sound));
            else
                Add(track, sound, 1);
        }
        var melody = new Stereo(length);
        melodies.ForEach(voice => melody.Add(voice.Sound, 1));
        var lead = InVoiceRange(melody) - InVoiceRange(mix.Slice(0, length));
        melodies.ForEach(voice => Add(voice.Track, voice.Sound, (float)Math.Pow(10, (Math.Clamp(lead, LeastLead, MostLead) - lead) / 20)));

        var dynamics = Dynamics(score, mix);
        mix.Shape(dynamics);
        hall.Shape(dynamics);
        echo.Shape(dynamics);
        var repeats = new Echo(60 / score.Tempo * 0.75).Run(echo);
        hall.Add(repeats, 0.3f);
        mix.Add(repeats, 1);
        mix.Add(new Reverb(double.Parse(score.Fact("hall", "1.8"))).Run(hall), 0.65f);
        Fade(mix);
        return mix;

        void Add(Track track, Stereo sound, float gain)
        {
            mix.Add(sound, gain);
            hall.Add(sound, gain * (float)track.Instrument.Reverb);
            echo.Add(sound, gain * (float)track.Instrument.Echo);
        }
    }

    /// <summary>A mix that can be repeated without a gap: what sounds on after its end sounds into its beginning.</summary>
    public static Stereo Loop(Score score)
    {
        var mix = Make(score);
        var start = (int)(score.Seconds(score.Place(0)) * Stereo.Rate);
        var loop = new Stereo((int)(score.Seconds(score.Length) * Stereo.Rate));
        for (var place = -start; place > -mix.Length; place -= loop.Length)
            loop.Add(mix, 1, place);
        loop.Add(mix.Slice(0, start), 1, loop.Length - start);
        return loop;
    }

    private static double InVoiceRange(Stereo sound)
    {
        Biquad.Run(Biquad.HighPass(300), sound);
        Biquad.Run(Biquad.LowPass(4000), sound);
        return Loudness.Measure(sound);
    }

    private static Stereo Render(Track track, int length, float[] ducking)
    {
        var instrument = track.Instrument;
        var sound = new Stereo(length);
        instrument.Source.Render(track.Tones, sound);
        // Only basses and kicks need the low end.
        if (instrument.Register > 45)
            Biquad.Run(Biquad.HighPass(track.Role == "melody" ? 140 : 200), sound);
        if (instrument.Register > 45 && instrument.Source is FontSource)
            Widen(sound, track.Role == "melody" ? 0.25f : 0.4f);
        if (instrument.Top < 20000)
            Biquad.Run(Biquad.LowPass(instrument.Top), sound);

        var wanted = MelodyLoudness + (track.Role switch { "melody" => 0, "second" => -6, _ => instrument.Level });
        var gain = track.Gain * Math.Pow(10, (wanted - Loudness.Measure(sound)) / 20);
        // A melody comes from near the middle, everybody else from further out.
        var pan = instrument.Pan * (track.Role == "melody" ? 0.5 : 1.6);
        var (left, right) = (Math.Min(1, 1 - pan) * gain, Math.Min(1, 1 + pan) * gain);
        var duck = track.Role == "melody" ? instrument.Duck / 2 : instrument.Duck;
        for (var i = 0; i < length; i++)
        {
            var room = 1 - duck * ducking[i];
            sound.Left[i] *= (float)(left * room);
            sound.Right[i] *= (float)(right * room);
        }
        return sound;
    }

    /// <summary>
    /// Gives a sound from one point some room: a short echo, added on the left and taken away on the right, so that it vanishes in
    /// mono.
    /// </summary>
    private static void Widen(Stereo sound, float amount)
    {
        const int delay = Stereo.Rate * 11 / 1000;
        for (var i = sound.Length - 1; i >= delay; i--)
        {
            var side = (sound.Left[i - delay] + sound.Right[i - delay]) / 2 * amount;
            sound.Left[i] += side;
            sound.Right[i] -= side;
        }
    }

    /// <summary>What brings every part of the song to its band's level, as a gain for every sample.</summary>
    private static float[] Dynamics(Score score, Stereo mix)
    {
        var gains = new float[mix.Length];
        foreach (var part in score.Parts)
        {
            var (start, end) = (Sample(part.Start), Sample(part.End));
            var gain = (float)Math.Pow(10, (part.Band.Level + MelodyLoudness - Loudness.Measure(mix.Slice(start, end - start))) / 20);
            // The first notes of a part may start a little before it; the last part's sound on.
            gains.AsSpan(Math.Max(0, start - Stereo.Rate / 20)).Fill(gain);
            if (part.Breath)
                gains.AsSpan(Sample(part.End - Ticks.PerQuarter)).Clear();
        }
        // Half a hundredth of a second each way takes the clicks off the steps.
        const int ramp = Stereo.Rate / 200;
        var smooth = new float[gains.Length];
        var sum = gains[0] * (double)ramp;
        for (var i = 0; i < gains.Length; i++)
        {
            sum += gains[i] - gains[Math.Max(0, i - ramp)];
            smooth[i] = (float)(sum / ramp);
        }
        return smooth;

        int Sample(int tick) => (int)(score.Seconds(score.Place(tick)) * Stereo.Rate);
    }

    /// <summary>1 at every kick, fading within most of a beat.</summary>
    private static float[] Ducking(List<double> kicks, int length, double beat)
    {
        var ducking = new float[length];
        foreach (var kick in kicks)
        {
            var start = (int)(kick * Stereo.Rate);
            var count = (int)(beat * 0.8 * Stereo.Rate);
            for (var i = 0; i < count && start + i < length; i++)
                ducking[start + i] = (float)Math.Pow(1 - (double)i / count, 1.5);
        }
        return ducking;
    }

    private static void Fade(Stereo mix)
    {
        var count = Stereo.Rate;
        for (var i = 0; i < count; i++)
        {
            var gain = (float)i / count;
            mix.Left[^(i + 1)] *= gain;
            mix.Right[^(i + 1)] *= gain;
        }
    }
}
