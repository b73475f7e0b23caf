using System.Numerics;
using System.Runtime.InteropServices;

namespace Starlume.Engine;

/// <summary>
/// Resamples a clip: reads stereo frames from any position at any rate. At rate 1 and an integer position they are the clip's samples,
/// otherwise they are interpolated without audible loss.
/// </summary>
internal static class ClipReader
{
    /// <summary>Kernel taps on each side of an interpolated sample; more at faster rates, which need a low-pass.</summary>
    private const int Reach = 16;
    private const int Fineness = 256;

    private const int RowLength = Reach * 4;

    /// <summary>Interpolated from one stretch of the clip's samples.</summary>
    private const int FramesAtOnce = 64;

    [KeptAcrossWorlds] private static readonly float[] Kernel = MakeKernel();

    /// <summary>The kernel's weights for each fractional position, each twice: for left and right.</summary>
    [KeptAcrossWorlds] private static readonly float[] Rows = MakeRows();

    /// <param name="position">In the clip's samples; beyond the clip is silence, or the next repeat of a loop.</param>
    /// <param name="end">Where playback ends, a whole number of repeats.</param>
    public static void Read(AudioClip clip, double position, double step, double end, Span<float> stereo)
    {
        if (clip.Samples == 0 || clip.IsDestroyed || !clip.Interleaved.TryHold())
        {
            stereo.Clear();
            return;
        }

        var source = new Source(clip.Interleaved.Span, clip.Channels, clip.Samples, (long)Math.Min(end, long.MaxValue / 2));
        if (step == 1 && position == Math.Floor(position)) source.Copy((long)position, stereo);
        else Interpolate(source, position, step, stereo);
        clip.Interleaved.Release();
    }

    private static void Interpolate(in Source source, double position, double step, Span<float> stereo)
    {
        var reach = step <= 1 ? Reach : (int)Math.Ceiling(Reach * step);
        Span<float> window = stackalloc float[((int)Math.Ceiling(FramesAtOnce * step) + 2 * reach) * 2];
        while (stereo.Length > 0)
        {
            var part = stereo[..Math.Min(stereo.Length, FramesAtOnce * 2)];
            var first = (long)Math.Floor(position) - reach + 1;
            source.Copy(first, window);
            position = step <= 1 ? Narrow(window, position - first, step, part) + first
                : Wide(window, position - first, step, reach, part) + first;
            stereo = stereo[part.Length..];
        }
    }

    /// <param name="position">In the window; returns the position after the last frame.</param>
    private static double Narrow(ReadOnlySpan<float> window, double position, double step, Span<float> stereo)
    {
        for (var i = 0; i < stereo.Length; i += 2, position += step)
        {
            var whole = Math.Floor(position);
            var around = MemoryMarshal.Cast<float, Vector<float>>(window.Slice(((int)whole - Reach + 1) * 2, RowLength));
            var place = (position - whole) * Fineness;
            var row = (int)place;
            var rest = new Vector<float>((float)(place - row));
            var weights = MemoryMarshal.Cast<float, Vector<float>>(Rows.AsSpan(row * RowLength, RowLength));
            var next = MemoryMarshal.Cast<float, Vector<float>>(Rows.AsSpan((row + 1) * RowLength, RowLength));
            var sum = Vector<float>.Zero;
            for (var k = 0; k < around.Length; k++) sum += around[k] * (weights[k] + (next[k] - weights[k]) * rest);
            float left = 0, right = 0;
            for (var lane = 0; lane < Vector<float>.Count; lane += 2)
            {
                left += sum[lane];
                right += sum[lane + 1];
            }

            stereo[i] = left;
            stereo[i + 1] = right;
        }

        return position;
    }

    /// <summary>For rates above 1: the kernel widens with the rate to prevent aliasing.</summary>
    private static double Wide(ReadOnlySpan<float> window, double position, double step, int reach, Span<float> stereo)
    {
        var kernelStep = (float)(Fineness / step);
        for (var i = 0; i < stereo.Length; i += 2, position += step)
        {
            var first = (int)Math.Floor(position) - reach + 1;
            var around = window.Slice(first * 2, reach * 4);
            var at = (float)((position - first) / step * Fineness);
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

            stereo[i] = left / (float)step;
            stereo[i + 1] = right / (float)step;
        }

        return position;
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

    private static float[] MakeRows()
    {
        var rows = new float[(Fineness + 1) * RowLength];
        for (var row = 0; row <= Fineness; row++)
            for (var k = 0; k < RowLength; k++)
                rows[row * RowLength + k] = Kernel[Math.Abs(row + (Reach - 1 - k / 2) * Fineness)];
        return rows;
    }

    /// <summary>The clip as an endless stream of stereo frames.</summary>
    private readonly ref struct Source(ReadOnlySpan<short> samples, int channels, int length, long end)
    {
        private readonly ReadOnlySpan<short> _samples = samples;

        public void Copy(long first, Span<float> stereo)
        {
            while (stereo.Length > 0)
            {
                var isSilent = first < 0 || first >= end;
                var from = isSilent ? 0 : (int)(first % length);
                var run =
                    (int)Math.Min(stereo.Length / 2, first < 0 ? -first : isSilent ? long.MaxValue : Math.Min(length - from, end - first));
                var part = stereo[..(run * 2)];
                if (isSilent) part.Clear();
                else Pcm.ToStereo(_samples[(from * channels)..], channels, part);
                stereo = stereo[part.Length..];
                first += run;
            }
        }
    }
}
