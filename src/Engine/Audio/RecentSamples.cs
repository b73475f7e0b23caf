namespace Starlume.Engine;

/// <summary>The most recent samples of a voice's first channel, written by the mixer's thread and read by others.</summary>
internal sealed class RecentSamples
{
    private readonly float[] _ring = new float[4096];
    private volatile int _next;

    public void Add(ReadOnlySpan<float> stereo)
    {
        var next = _next;
        for (var i = 0; i < stereo.Length; i += 2) _ring[next++ % _ring.Length] = stereo[i];
        _next = next % _ring.Length;
    }

    public void CopyTo(Span<float> target)
    {
        var from = _next - target.Length + _ring.Length;
        for (var i = 0; i < target.Length; i++) target[i] = _ring[(from + i) % _ring.Length];
    }
}
