namespace Starlume.Services;

/// <summary>
/// Lets each key take so much at once. What was taken comes back by itself with time, or when it is given back. Time is
/// measured, not read from the calendar. Calls may come from any thread.
/// </summary>
public sealed class Limiter<TKey>(TimeProvider time, double atOnce, double perSecond = 0) where TKey : notnull
{
    private const int FewKeys = 1000;

    private readonly Dictionary<TKey, (double Taken, long Since)> _keys = [];
    private int _sweepAt = FewKeys;

    /// <summary>Returns false, and counts nothing, when it would be too much.</summary>
    public bool Take(TKey key, double amount = 1)
    {
        lock (_keys)
        {
            var taken = TakenBy(key) + amount;
            if (taken > atOnce) return false;
            _keys[key] = (taken, time.GetTimestamp());
            if (_keys.Count > _sweepAt) Sweep();
            return true;
        }
    }

    public void GiveBack(TKey key, double amount = 1)
    {
        lock (_keys)
        {
            var taken = TakenBy(key) - amount;
            if (taken > 0) _keys[key] = (taken, time.GetTimestamp());
            else _keys.Remove(key);
        }
    }

    /// <summary>What the key could still take.</summary>
    public double LeftFor(TKey key)
    {
        lock (_keys) return atOnce - TakenBy(key);
    }

    private double TakenBy(TKey key)
    {
        if (!_keys.TryGetValue(key, out var entry)) return 0;
        return Math.Max(0, entry.Taken - Math.Max(0, time.GetElapsedTime(entry.Since).TotalSeconds) * perSecond);
    }

    private void Sweep()
    {
        foreach (var key in _keys.Keys.ToList())
            if (TakenBy(key) == 0) _keys.Remove(key);
        _sweepAt = Math.Max(FewKeys, _keys.Count * 2);
    }
}
