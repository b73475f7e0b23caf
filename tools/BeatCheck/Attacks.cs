using System.Numerics;
using Starlume.Engine;

namespace Starlume.BeatCheck;

/// <summary>How strongly something begins at each moment, in steps of 5 ms, and how well tiles lie on it.</summary>
public sealed class Attacks
{
    public const double Step = 0.005;

    /// <summary>Tiles are moved by up to this many steps to find out where they would lie best.</summary>
    private const int Reach = 24;

    private readonly float[] _strengths;

    private Attacks(float[] strengths) => _strengths = strengths;

    /// <summary>From the known times of notes.</summary>
    public static Attacks Of(double[] notes, double seconds)
    {
        var strengths = new float[(int)(seconds / Step) + 2 * Reach];
        foreach (var note in notes)
        {
            for (var i = -3; i <= 3; i++)
                strengths[Math.Max(0, (int)Math.Round(note / Step) + i)] += 4 - Math.Abs(i);
        }
        return new Attacks(strengths);
    }

    /// <summary>
    /// From the sound: how much each frequency grows from one short spectrum to the next. The game itself looks at loudness.
    /// </summary>
    public static Attacks Of(AudioClip clip)
    {
        const int size = 1024;
        var hop = (int)(clip.Frequency * Step);
        var stretch = hop / (clip.Frequency * Step);
        var (samples, spectrum) = (new float[size * clip.Channels], new Complex[size]);
        var levels = new float[3][];
        var flux = new float[clip.Samples / hop + 2 * Reach];
        for (var i = 0; i * hop + size < clip.Samples; i++)
        {
            clip.GetSamples(samples, i * hop);
            for (var k = 0; k < size; k++)
                spectrum[k] = samples[k * clip.Channels] * (1 - Math.Cos(Math.Tau * k / size));
            Transform(spectrum);
            var level = levels[i % 3] ?? new float[size / 2];
            for (var k = 0; k < level.Length; k++)
            {
                level[k] = MathF.Log(1 + 10 * (float)spectrum[k].Magnitude);
                // A window is struck when the attack is in its middle.
                if (levels[(i + 1) % 3] is { } before)
                    flux[(int)((i - 1 + size / 2.0 / hop) * stretch)] += Math.Max(0, level[k] - before[k]);
            }
            levels[i % 3] = level;
        }
        var average = flux.Average();
        return new Attacks(Array.ConvertAll(flux, value => value - average));
    }

    /// <summary>Milliseconds by which tiles would have to be moved to lie best on the attacks.</summary>
    public double Shift(IReadOnlyCollection<double> tiles) => tiles.Count == 0 ? 0 :
        Enumerable.Range(-Reach, 2 * Reach + 1).OrderBy(Math.Abs).MaxBy(shift => tiles.Sum(tile => At(tile / Step + shift))) * Step * 1000;

    /// <summary>The strongest attack between two times, in seconds.</summary>
    public double Strongest(double from, double to) =>
        _strengths.Skip((int)(from / Step)).Take(Math.Max(0, (int)((to - from) / Step))).DefaultIfEmpty().Max();

    private double At(double step) => _strengths.ElementAtOrDefault((int)Math.Round(step));

    private static void Transform(Complex[] values)
    {
        var bits = BitOperations.Log2((uint)values.Length);
        for (var i = 0; i < values.Length; i++)
        {
            var reverse = 0;
            for (var bit = 0; bit < bits; bit++) reverse |= (i >> bit & 1) << bits - 1 - bit;
            if (i < reverse) (values[i], values[reverse]) = (values[reverse], values[i]);
        }
        for (var half = 1; half < values.Length; half *= 2)
        {
            for (var i = 0; i < half; i++)
            {
                var turn = Complex.FromPolarCoordinates(1, -Math.PI * i / half);
                for (var at = i; at < values.Length; at += half * 2)
                {
                    var other = values[at + half] * turn;
                    (values[at], values[at + half]) = (values[at] + other, values[at] - other);
                }
            }
        }
    }
}
