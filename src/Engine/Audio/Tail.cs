namespace Starlume.Engine;

/// <summary>A short fade-out of a sound that was stopped, so that it does not click.</summary>
internal sealed class Tail
{
    public const int Frames = 192;

    private readonly float[] _rest = new float[Frames * 2];
    private int _left;

    public bool IsOver => _left == 0;

    /// <summary>Takes the samples that would have followed. A new tail may overlap an earlier one: both play.</summary>
    public void Keep(Span<float> next, float gain)
    {
        for (var i = 0; i < next.Length; i++) next[i] *= gain * (1 - (i / 2 + 1f) / Frames);
        var earlier = _rest.AsSpan(_rest.Length - _left);
        for (var i = 0; i < earlier.Length; i++) next[i] += earlier[i];
        next.CopyTo(_rest);
        _left = _rest.Length;
    }

    public void AddTo(Span<float> mix)
    {
        var count = Math.Min(_left, mix.Length);
        var from = _rest.AsSpan(_rest.Length - _left, count);
        for (var i = 0; i < count; i++) mix[i] += from[i];
        _left -= count;
    }
}
