namespace Starlume.Engine;

/// <summary>
/// Reads stereo frames from any place of a clip at any rate. At rate 1 and a whole place they are the clip's own samples,
/// otherwise they are interpolated without audible loss.
/// </summary>
internal static class ClipReader
{
    /// <summary>Samples on each side that an interpolated one is made from; more at faster rates, which must leave out high tones.</summary>
    private const int Reach = 16;
    private const int Fineness = 256;

    [KeptAcrossWorlds] private static readonly float[] Kernel = MakeKernel();

    /// <param name="position">In the clip's samples; beyond the clip lies silence, or the next lap of a loop.</param>
    /// <param name="end">Where the sound ends, a whole number of laps.</param>
    public static void Read(AudioClip clip, double position, double step, double end, Span<float> stereo)
    {
        var samples = clip.Interleaved;
        if (samples.Length == 0)
        {
            stereo.Clear();
            return;
        }

        var source = new Source(samples, clip.Channels, clip.Samples, (long)Math.Min(end, long.MaxValue / 2));
        if (step == 1 && position == Math.Floor(position)) source.Copy((long)position, stereo);
        else Interpolate(source, position, step, stereo);
    }

    private static void Interpolate(in Source source, double position, double step, Span<float> stereo)
    {
        var wide = Math.Max(1, step);
        var reach = (int)Math.Ceiling(Reach * wide);
        var kernelStep = (float)(Fineness / wide);
        Span<float> copy = stackalloc float[reach * 4];
        for (var i = 0; i < stereo.Length; i += 2, position += step)
        {
            var first = (long)Math.Floor(position) - reach + 1;
            var around = source.Window(first, copy);
            var at = (float)((position - first) / wide * Fineness);
            float left = 0, right = 0;
            for (var k = 0; k < around.Length; k += 2, at -= kernelStep)
            {
                var distance = Math.Abs(at);
                var index = (int)distance;
                if (index >= Reach * Fineness) continue;
                var weight = Kernel[index] + (Kernel[index + 1] - Kernel[index]) * (distance - index);
                left += around[k] * weight;
                right += around[k + 1] * weight;
            }

            stereo[i] = left / (float)wide;
            stereo[i + 1] = right / (float)wide;
        }
    }

    /// <summary>One side of a windowed sinc.</summary>
    private static float[] MakeKernel()
    {
        const double cutoff = 0.95;
        var values = new float[Reach * Fineness + 2];
        for (var i = 0; i < Reach * Fineness; i++)
        {
            var x = (double)i / Fineness;
            var sinc = i == 0 ? cutoff : Math.Sin(Math.PI * cutoff * x) / (Math.PI * x);
            var window = 0.42 + 0.5 * Math.Cos(Math.PI * x / Reach) + 0.08 * Math.Cos(2 * Math.PI * x / Reach);
            values[i] = (float)(sinc * window);
        }

        return values;
    }

    /// <summary>The clip as an endless row of stereo frames.</summary>
    private readonly ref struct Source(ReadOnlySpan<float> samples, int channels, int length, long end)
    {
        private readonly ReadOnlySpan<float> _samples = samples;

        /// <summary>The clip's own frames where they lie side by side, else a copy.</summary>
        public ReadOnlySpan<float> Window(long first, Span<float> copy)
        {
            var count = copy.Length / 2;
            if (channels == 2 && first >= 0 && first + count <= end && first % length + count <= length)
                return _samples.Slice((int)(first % length) * 2, count * 2);
            Copy(first, copy);
            return copy;
        }

        public void Copy(long first, Span<float> stereo)
        {
            var second = channels > 1 ? 1 : 0;
            for (var i = 0; i < stereo.Length;)
            {
                var place = first + i / 2;
                if (place < 0 || place >= end)
                {
                    stereo[i++] = 0;
                    stereo[i++] = 0;
                    continue;
                }

                var from = (int)(place % length);
                var run = (int)Math.Min(Math.Min((stereo.Length - i) / 2, length - from), end - place);
                for (var at = from * channels; run > 0; run--, at += channels)
                {
                    stereo[i++] = _samples[at];
                    stereo[i++] = _samples[at + second];
                }
            }
        }
    }
}
