namespace Starlume.SongMaker.Sound;

/// <summary>Two channels of samples at 44.1 kHz.</summary>
public sealed class Stereo(int length)
{
    public const int Rate = 44100;

    public float[] Left { get; } = new float[length];
    public float[] Right { get; } = new float[length];
    public int Length => Left.Length;

    public void Add(Stereo other, float gain)
    {
        for (var i = 0; i < Math.Min(Length, other.Length); i++)
        {
            Left[i] += other.Left[i] * gain;
            Right[i] += other.Right[i] * gain;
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
