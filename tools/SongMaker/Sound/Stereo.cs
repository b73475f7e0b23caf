namespace Starlume.SongMaker.Sound;

/// <summary>Two channels of samples at 44.1 kHz.</summary>
public sealed class Stereo(int length)
{
    public const int Rate = 44100;

    public float[] Left { get; } = new float[length];
    public float[] Right { get; } = new float[length];
    public int Length => Left.Length;

    /// <summary>Mixes another sound in from a place on, as far as there is room.</summary>
    public void Add(Stereo other, float gain, int start = 0)
    {
        for (var i = Math.Max(0, -start); i < Math.Min(Length - start, other.Length); i++)
        {
            Left[start + i] += other.Left[i] * gain;
            Right[start + i] += other.Right[i] * gain;
        }
    }

    public void Scale(float gain)
    {
        for (var i = 0; i < Length; i++)
        {
            Left[i] *= gain;
            Right[i] *= gain;
        }
    }

    /// <summary>Applies a gain of its own to every sample.</summary>
    public void Shape(float[] gains)
    {
        for (var i = 0; i < Length; i++)
        {
            Left[i] *= gains[i];
            Right[i] *= gains[i];
        }
    }

    /// <summary>The part from a sample on, filled with silence where there is nothing.</summary>
    public Stereo Slice(int start, int length)
    {
        var slice = new Stereo(length);
        var count = Math.Min(length, Length - start);
        Array.Copy(Left, start, slice.Left, 0, count);
        Array.Copy(Right, start, slice.Right, 0, count);
        return slice;
    }
}
