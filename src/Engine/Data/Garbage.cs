namespace Starlume.Engine;

/// <summary>Full collections at moments when the player cannot notice them. Use this instead of <see cref="GC.Collect()"/>.</summary>
public static class Garbage
{
    /// <summary>Off in tests that start many games: a full collection is a quarter of what a start costs.</summary>
    public static bool IsCollected { get; set; } = true;

    public static void Collect()
    {
        if (IsCollected) GC.Collect();
    }

    /// <summary>Also gives the free memory back to the system. It takes longer, and so do the next allocations.</summary>
    public static void CollectAndRelease()
    {
        if (IsCollected) GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    /// <summary>Frees the pictures that nobody uses any more. Their pixels are native memory, which never triggers a collection.</summary>
    public static void CollectPictures()
    {
        BackdropPictures.DropHidden();
        if (!IsCollected) return;
        GC.Collect();
        GC.WaitForPendingFinalizers();
        NativeHeap.Trim();
    }
}
