namespace Starlume.Engine;

/// <summary>Runs work on other threads and counts it, so that a test, whose clock is simulated, can wait for it.</summary>
public static class Background
{
    // What an old world has begun ends in the new one.
    [KeptAcrossWorlds] private static int _pending;

    public static bool IsBusy => Volatile.Read(ref _pending) > 0;

    /// <summary>
    /// Each call returns when its work is done. A test that compares whole histories sets it, so that no thread decides what comes first.
    /// </summary>
    public static bool WaitsForWork { get; set; }

    public static Task Run(Action work) => Count(Task.Run(work));

    public static Task<T> Run<T>(Func<T> work) => Count(Task.Run(work));

    public static Task<T> Run<T>(Func<Task<T>> work) => Count(Task.Run(work));

    /// <summary>
    /// For work with large pooled buffers, such as unpacking. The runtime keeps those for a while for each shared thread that used them;
    /// this work has a thread of its own, and they go with it.
    /// </summary>
    public static Task<T> RunApart<T>(Func<T> work) =>
        Count(Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default));

    /// <summary>
    /// Runs a write that a frame need not wait for; who starts it sees to it that it is done before the program ends. A headless world
    /// does it at once: its time is simulated, the disk's is not.
    /// </summary>
    public static Task<T> Write<T>(Func<T> write) => Files.WaitsForDisk ? Run(write) : Task.FromResult(write());

    private static T Count<T>(T task) where T : Task
    {
        Interlocked.Increment(ref _pending);
        var counted = task.ContinueWith(static _ => Interlocked.Decrement(ref _pending), TaskContinuationOptions.ExecuteSynchronously);
        if (WaitsForWork) counted.Wait();
        return task;
    }
}
