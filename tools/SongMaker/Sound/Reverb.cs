/*
 * Run returns the reverberation alone, as a new sound of the same length, and leaves the dry one
 * untouched. Spread smears a copy in place; 18 ms late, that copy feeds eight ring buffers, left
 * into the even ones and right into the odd. Feedback then mixes all eight.
 */
namespace Starlume.SongMaker.Sound;

/// <summary>A hall: sound is spread out by short all-pass filters, then circles in eight damped delay lines.</summary>
public sealed class Reverb(double seconds)
{
    private static readonly int[] Lengths = [1423, 1777, 2137, 2503, 2909, 3313, 3761, 4253];

    public Stereo Run(Stereo dry)
    {
        var wet = new Stereo(dry.Length);
        var spread = dry.Slice(0, dry.Length);
        foreach (var (left, right) in new[] { (142, 151), (107, 113), (379, 397), (277, 269) })
        {
            Spread(spread.Left, left);
            Spread(spread.Right, right);
        }
        var lines = Lengths.Select(length => new float[length]).ToArray();
        // A factor of a thousand is lost over the given seconds, whatever a line's length: 1423
        // samples at 2 seconds give about 0.89 a pass.
        var gains = Lengths.Select(length => Math.Pow(10, -3.0 * length / Stereo.Rate / seconds)).ToArray();
        var damped = new double[8];
        var early = (int)(0.018 * Stereo.Rate);
        Span<double> heard = stackalloc double[8];
        for (var i = 0; i < dry.Length; i++)
        {
            var sum = 0.0;
            for (var k = 0; k < 8; k++)
            {
                damped[k] += (lines[k][i % Lengths[k]] - damped[k]) * 0.62;
                heard[k] = damped[k] * gains[k];
                sum += heard[k];
            }
            var (left, right) = i >= early ? (spread.Left[i - early], spread.Right[i - early]) : (0f, 0f);
            // Taking a quarter of the sum from each of eight values keeps their total energy, so
            // only gains and damping make the tail fade.
            for (var k = 0; k < 8; k++)
                lines[k][i % Lengths[k]] = (float)((k % 2 == 0 ? left : right) + heard[k] - sum / 4);
            wet.Left[i] = (float)((heard[0] - heard[2] + heard[4] - heard[6]) * 0.5);
            wet.Right[i] = (float)((heard[1] - heard[3] + heard[5] - heard[7]) * 0.5);
        }
        Biquad.Run(Biquad.HighPass(220), wet);
        return wet;
    }

    /// <summary>An all-pass: every click becomes a short cloud of clicks, and the tone stays as it is.</summary>
    private static void Spread(float[] samples, int delay)
    {
        const float share = 0.6f;
        var line = new float[delay];
        for (var i = 0; i < samples.Length; i++)
        {
            var late = line[i % delay];
            var into = samples[i] + share * late;
            // A click of 1 comes out as -0.6, then 0.64, then 0.384, one delay apart.
            line[i % delay] = into;
            samples[i] = late - share * into;
        }
    }
}
