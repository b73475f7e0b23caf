namespace Starlume.Engine;

/// <summary>
/// Collects decoded samples; grows when a file holds more than its header says, and never trusts the header with much memory.
/// </summary>
internal sealed class SampleBuffer(long expected)
{
    private const int Block = 1 << 14;

    /// <summary>Some 45 minutes of stereo; a small crafted file can hold far more.</summary>
    private const int MostSamples = 1 << 28;

    private short[] _samples = new short[Math.Clamp(expected, 0, 1 << 25)];

    public int Count { get; private set; }

    /// <summary>Calls the reader until it has no more.</summary>
    public SampleBuffer Fill(Func<float[], int, int, int> read)
    {
        var block = new float[Block];
        while (read(block, 0, Block) is var got and > 0)
        {
            if (Count + got > MostSamples) throw new AudioFormatException("it is too long");
            if (Count + got > _samples.Length) Array.Resize(ref _samples, Math.Max(Count + got, _samples.Length * 2));
            Pcm.FromFloats(block.AsSpan(0, got), _samples.AsSpan(Count));
            Count += got;
        }

        return this;
    }

    /// <summary>Without a copy when the header was right.</summary>
    public short[] ToArray()
    {
        Array.Resize(ref _samples, Count);
        return _samples;
    }
}
