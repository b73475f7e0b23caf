using Starlume.Engine;

namespace Starlume;

/// <summary>Finds the tempo of a sound: how often its attacks come back. Safe on any thread.</summary>
public static class BpmAnalyzer
{
    /// <summary>Answer where there is no clip.</summary>
    public const int NoClip = -1;

    /// <summary>Answer for a sound without a beat.</summary>
    private const int UsualTempo = 120;

    private const int Slowest = 60;
    private const int Fastest = 200;

    /// <summary>Steps a second in which the sound is measured, or a few more.</summary>
    private const int Rate = 200;

    /// <summary>Several beats in a row tell the tempo better than two.</summary>
    private const int Beats = 8;

    /// <summary>Beats a minute, 60 to 200.</summary>
    public static int AnalyzeBpm(AudioClip? clip)
    {
        if (!clip.Alive())
            return NoClip;
        var step = Math.Max(1, clip.Frequency / Rate);
        var attacks = Attacks(clip, step);
        var stepsPerMinute = 60.0 * clip.Frequency / step;
        var (best, tempo) = (0.0, UsualTempo);
        for (var bpm = Slowest; bpm <= Fastest; bpm++)
        {
            var strength = Strength(attacks, stepsPerMinute / bpm) * Likelihood(bpm);
            if (strength > best)
                (best, tempo) = (strength, bpm);
        }
        return tempo;
    }

    /// <summary>How much louder the sound becomes in each step, less the average, so that silence is like nothing.</summary>
    private static float[] Attacks(AudioClip clip, int step)
    {
        var samples = new float[step * clip.Channels];
        var attacks = new float[clip.Samples / step];
        var before = 0f;
        for (var i = 0; i < attacks.Length; i++)
        {
            clip.GetSamples(samples, i * step);
            var energy = 0f;
            foreach (var sample in samples)
                energy += sample * sample;
            var loudness = MathF.Sqrt(energy / samples.Length);
            attacks[i] = Math.Max(0, loudness - before);
            before = loudness;
        }
        var average = attacks.Length > 0 ? attacks.Average() : 0;
        return Array.ConvertAll(attacks, attack => attack - average);
    }

    /// <summary>How alike the attacks are to those one beat later, two beats later and so on.</summary>
    private static double Strength(float[] attacks, double beat)
    {
        var sum = 0.0;
        for (var beats = 1; beats <= Beats; beats++)
        {
            var lag = (int)Math.Round(beats * beat);
            for (var i = lag; i < attacks.Length; i++)
                sum += attacks[i] * attacks[i - lag];
        }
        return sum;
    }

    /// <summary>Half and double the tempo fit nearly as well; listeners tap along near 120.</summary>
    private static double Likelihood(int bpm) => Math.Exp(-0.5 * Math.Pow(Math.Log2(bpm / 120.0) / 0.9, 2));
}
