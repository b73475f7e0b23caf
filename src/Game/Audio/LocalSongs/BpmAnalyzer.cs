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

    /// <summary>
    /// Several beats in a row tell the tempo better than two. Half beats count as well: a waltz also returns after one and a half beats,
    /// and in some tunes four notes fill three beats, but only the true tempo has attacks between its beats.
    /// </summary>
    private const int HalfBeats = 32;

    /// <summary>Spreads each attack over 25 ms, since players are not exact to a step.</summary>
    private static readonly float[] Spread = [1, 2, 3, 2, 1];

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

    /// <summary>
    /// How much louder the sound becomes in each step, less the average, so that silence is like nothing. Quiet notes count nearly as
    /// much as drums.
    /// </summary>
    private static float[] Attacks(AudioClip clip, int step)
    {
        var samples = new float[step * clip.Channels];
        var steps = clip.Samples / step;
        var attacks = new float[steps + Spread.Length - 1];
        var before = 0f;
        for (var i = 0; i < steps; i++)
        {
            clip.GetSamples(samples, i * step);
            var energy = 0f;
            foreach (var sample in samples)
                energy += sample * sample;
            var loudness = MathF.Log(1 + 100 * MathF.Sqrt(energy / samples.Length));
            for (var k = 0; k < Spread.Length && loudness > before; k++)
                attacks[i + k] += (loudness - before) * Spread[k];
            before = loudness;
        }
        var average = attacks.Average();
        return Array.ConvertAll(attacks, attack => attack - average);
    }

    /// <summary>How alike the attacks are to those half a beat later, one beat later and so on.</summary>
    private static double Strength(float[] attacks, double beat)
    {
        var sum = 0.0;
        for (var halves = 1; halves <= HalfBeats; halves++)
        {
            var lag = (int)Math.Round(halves * beat / 2);
            for (var i = lag; i < attacks.Length; i++)
                sum += attacks[i] * attacks[i - lag];
        }
        return sum;
    }

    /// <summary>Half and double the tempo fit nearly as well; listeners tap along near 120.</summary>
    private static double Likelihood(int bpm) => Math.Exp(-0.5 * Math.Pow(Math.Log2(bpm / 120.0) / 0.9, 2));
}
