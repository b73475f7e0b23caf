namespace Starlume.Engine;

/// <summary>The latest value of one writing thread, read whole by others; the writer never waits and nothing is allocated.</summary>
internal sealed class Latest<T> where T : struct
{
    private T _value;
    private int _version; // odd while a write is under way

    public void Write(in T next)
    {
        Volatile.Write(ref _version, _version + 1);
        Interlocked.MemoryBarrier();
        _value = next;
        Volatile.Write(ref _version, _version + 1);
    }

    public T Read()
    {
        var spin = new SpinWait();
        while (true)
        {
            var before = Volatile.Read(ref _version);
            var copy = _value;
            Interlocked.MemoryBarrier();
            if ((before & 1) == 0 && before == Volatile.Read(ref _version))
                return copy;
            spin.SpinOnce();
        }
    }
}
