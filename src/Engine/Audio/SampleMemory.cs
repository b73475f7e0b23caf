using System.Runtime.InteropServices;

namespace Starlume.Engine;

/// <summary>
/// A clip's samples in unmanaged memory: a song takes some twenty megabytes, which are freed the moment the
/// clip is destroyed. The mixer's thread may still be reading then; what it holds is freed later by the finalizer.
/// </summary>
internal sealed unsafe class SampleMemory
{
    private readonly short* _start;
    private int _holders = 1;

    public SampleMemory(int length)
    {
        Length = length;
        _start = (short*)NativeMemory.AllocZeroed((nuint)length, sizeof(short));
        // Clips that nobody destroys are to be found before they add up.
        if (length > 0) GC.AddMemoryPressure((long)length * sizeof(short));
    }

    public SampleMemory(ReadOnlySpan<short> samples) : this(samples.Length) => samples.CopyTo(Span);

    ~SampleMemory() => Free();

    public int Length { get; }

    /// <summary>Only for the creator of the memory, or a caller that holds it.</summary>
    public Span<short> Span => new(_start, Length);

    /// <summary>
    /// Keeps the samples from being freed until <see cref="Release"/>; false if they are already freed. Neither blocks nor allocates.
    /// </summary>
    public bool TryHold()
    {
        var holders = Volatile.Read(ref _holders);
        while (holders > 0)
        {
            var seen = Interlocked.CompareExchange(ref _holders, holders + 1, holders);
            if (seen == holders) return true;
            holders = seen;
        }

        return false;
    }

    public void Release() => Interlocked.Decrement(ref _holders);

    /// <summary>Once for each clip that owns the memory.</summary>
    public void Destroy()
    {
        if (Interlocked.Decrement(ref _holders) > 0) return;
        Free();
        GC.SuppressFinalize(this);
    }

    private void Free()
    {
        NativeMemory.Free(_start);
        if (Length > 0) GC.RemoveMemoryPressure((long)Length * sizeof(short));
    }
}
