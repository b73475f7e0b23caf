namespace Starlume.Engine;

/// <summary>Collects decoded samples; grows when a file holds more than its header says, and never trusts the header with much memory.</summary>
internal sealed class SampleBuffer(long expected)
{
    private const int Block = 1 << 14;

    private float[] _samples = new float[Math.Clamp(expected, 0, 1 << 25) + Block];

    public int Count { get; private set; }

    /// <summary>Calls the reader until it has no more.</summary>
    public SampleBuffer Fill(Func<float[], int, int, int> read)
    {
        while (true)
        {
            if (Count + Block > _samples.Length) Array.Resize(ref _samples, _samples.Length * 2);
            var got = read(_samples, Count, Block);
            if (got <= 0) return this;
            Count += got;
        }
    }

    public Span<float> Last(int count) => _samples.AsSpan(Count - count, count);
}
