/*
 * Scales by 32768 in both directions, so a 16-bit sample survives the way to float and back
 * unchanged. The span methods write into memory of the caller, which must be long enough. ToStereo
 * hands two-channel clips to the vectorised ToFloats and picks samples one by one for the rest.
 */
using System.Numerics;

namespace Starlume.Engine;

/// <summary>Converts between 16-bit samples, as clips store them, and floats from -1 to 1, as they are mixed.</summary>
internal static class Pcm
{
    private const float Full = 32768;

    public static short[] FromFloats(ReadOnlySpan<float> samples)
    {
        var whole = new short[samples.Length];
        FromFloats(samples, whole);
        return whole;
    }

    public static void FromFloats(ReadOnlySpan<float> samples, Span<short> target)
    {
        // 1.0 scales to 32768, one more than a short holds, and is clamped to 32767 before the
        // cast.
        for (var i = 0; i < samples.Length; i++)
            target[i] = (short)Math.Clamp(MathF.Round(samples[i] * Full), short.MinValue, short.MaxValue);
    }

    public static void ToFloats(ReadOnlySpan<short> samples, Span<float> target)
    {
        var i = 0;
        for (; i <= samples.Length - Vector<short>.Count; i += Vector<short>.Count)
        {
            // One vector of shorts fills two of floats, hence the two stores.
            Vector.Widen(new Vector<short>(samples[i..]), out var low, out var high);
            (Vector.ConvertToSingle(low) / Full).CopyTo(target[i..]);
            (Vector.ConvertToSingle(high) / Full).CopyTo(target[(i + Vector<float>.Count)..]);
        }

        for (; i < samples.Length; i++) target[i] = samples[i] / Full;
    }

    /// <summary>Mono is copied to both channels; of more channels the first two are used.</summary>
    public static void ToStereo(ReadOnlySpan<short> samples, int channels, Span<float> stereo)
    {
        if (channels == 2)
        {
            ToFloats(samples[..stereo.Length], stereo);
            return;
        }

        var second = channels > 1 ? 1 : 0;
        // Reads stereo.Length / 2 frames; with 6 channels, the third one starts at sample 12.
        for (int i = 0, at = 0; i < stereo.Length; i += 2, at += channels)
        {
            stereo[i] = samples[at] / Full;
            stereo[i + 1] = samples[at + second] / Full;
        }
    }
}
