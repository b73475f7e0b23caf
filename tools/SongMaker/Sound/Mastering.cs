namespace Starlume.SongMaker.Sound;

/// <summary>Brings a mix to an even loudness and holds its peaks, also those between the samples, under a ceiling.</summary>
public static class Mastering
{
    public static Stereo Run(Stereo mix, double loudness, double ceilingDecibels)
    {
        Biquad.Run(Biquad.HighPass(32), mix);
        Biquad.Run(Biquad.HighShelf(7000, 2), mix);
        var ceiling = Math.Pow(10, ceilingDecibels / 20);
        var gain = Math.Pow(10, (loudness - Loudness.Measure(mix)) / 20);
        var peaks = Peaks(mix.Left).Zip(Peaks(mix.Right), Math.Max).ToArray();
        Stereo master;
        // The limiter takes some loudness away; a few rounds bring it back.
        var round = 0;
        do
        {
            master = Limit(mix, peaks, gain, ceiling);
            gain *= Math.Pow(10, (loudness - Loudness.Measure(master)) / 20);
        }
        while (++round < 4);
        return master;
    }

    /// <summary>The highest value of the wave between and on the samples.</summary>
    public static double TruePeak(Stereo sound) => Math.Max(Peaks(sound.Left).Max(), Peaks(sound.Right).Max());

    private static Stereo Limit(Stereo mix, float[] peaks, double gain, double ceiling)
    {
        const int ahead = Stereo.Rate / 250;
        var wanted = new float[mix.Length];
        for (var i = 0; i < wanted.Length; i++)
            wanted[i] = (float)Math.Min(1, ceiling / (peaks[i] * gain + 1e-9));

        var result = new Stereo(mix.Length);
        var lowest = SlidingMinimum(wanted, 2 * ahead + 1);
        var (sum, release) = (1.0, 1.0);
        var smooth = new double[ahead];
        Array.Fill(smooth, 1.0 / ahead);
        for (var i = 0; i < mix.Length + ahead; i++)
        {
            // Falls at once, since it looks ahead, and recovers slowly; the mean takes the corners off.
            var low = lowest[Math.Min(i, mix.Length - 1)];
            release = Math.Min(low, release + (1 - release) * 0.00035);
            sum += release / ahead - smooth[i % ahead];
            smooth[i % ahead] = release / ahead;
            var at = i - ahead / 2;
            if (at < 0 || at >= mix.Length)
                continue;
            result.Left[at] = (float)(mix.Left[at] * gain * sum);
            result.Right[at] = (float)(mix.Right[at] * gain * sum);
        }
        return result;
    }

    /// <summary>For every place the lowest value within a window around it.</summary>
    private static float[] SlidingMinimum(float[] values, int window)
    {
        var result = new float[values.Length];
        var queue = new int[values.Length];
        var (head, tail) = (0, 0);
        for (var i = 0; i < values.Length + window / 2; i++)
        {
            if (i < values.Length)
            {
                while (tail > head && values[queue[tail - 1]] >= values[i])
                    tail--;
                queue[tail++] = i;
            }
            var centre = i - window / 2;
            if (centre < 0)
                continue;
            while (queue[head] < centre - window / 2)
                head++;
            result[centre] = values[queue[head]];
        }
        return result;
    }

    /// <summary>The largest value at and after each sample, with three points between two samples worked out.</summary>
    private static float[] Peaks(float[] samples)
    {
        const int reach = 6;
        var taps = new double[3, 2 * reach];
        for (var part = 0; part < 3; part++)
        {
            for (var tap = 0; tap < 2 * reach; tap++)
            {
                var x = tap - reach + 1 - (part + 1) / 4.0;
                taps[part, tap] = Math.Sin(Math.PI * x) / (Math.PI * x) * Math.Pow(Math.Cos(Math.PI * x / (2 * reach)), 2);
            }
        }
        var peaks = new float[samples.Length];
        for (var i = 0; i < samples.Length; i++)
        {
            var peak = Math.Abs((double)samples[i]);
            if (i >= reach && i < samples.Length - reach)
            {
                for (var part = 0; part < 3; part++)
                {
                    var between = 0.0;
                    for (var tap = 0; tap < 2 * reach; tap++)
                        between += samples[i + tap - reach + 1] * taps[part, tap];
                    peak = Math.Max(peak, Math.Abs(between));
                }
            }
            peaks[i] = (float)peak;
        }
        return peaks;
    }
}
