namespace Starlume.Services;

/// <summary>Lets a number of things happen at once and then so many a second.</summary>
internal sealed class RateLimit(double burst, double perSecond)
{
    private double _used;
    private DateTimeOffset _last = DateTimeOffset.MaxValue;

    /// <param name="cost">0 only asks.</param>
    public bool Allows(DateTimeOffset now, int cost = 1)
    {
        if (now > _last) _used = Math.Max(0, _used - (now - _last).TotalSeconds * perSecond);
        _last = now;
        if (_used + 1 > burst) return false;
        _used += cost;
        return true;
    }
}
