using System.Collections.Concurrent;

namespace Starlume.Engine;

/// <summary>
/// Work that other threads hand over to the main thread; it runs at the start of the next frame, in order.
/// Installed as the main thread's synchronisation context, it also runs the continuations of awaited calls.
/// What a world has begun never arrives in the next one, as if its process had ended.
/// </summary>
public sealed class MainQueue : SynchronizationContext
{
    private static readonly ConcurrentQueue<(SendOrPostCallback Work, object? State, int Generation)> Queue = new();

    /// <summary>Flows into the tasks that a world starts. Threads that belong to none have no value.</summary>
    [KeptAcrossWorlds] private static readonly AsyncLocal<int?> Origin = new();

    private readonly int _generation = Statics.Generation;

    public static void Post(Action work) => Queue.Enqueue((static state => ((Action)state!)(), work, Origin.Value ?? Statics.Generation));

    public static void Install()
    {
        Origin.Value = Statics.Generation;
        SetSynchronizationContext(new MainQueue());
    }

    public override void Post(SendOrPostCallback work, object? state) => Queue.Enqueue((work, state, _generation));

    public override void Send(SendOrPostCallback work, object? state) => work(state);

    internal static void Run()
    {
        // A test runner puts its own context in place, which would wait for ever for calls that outlive the world.
        if (Current is not MainQueue current || current._generation != Statics.Generation) Install();
        for (var left = Queue.Count; left > 0 && Queue.TryDequeue(out var entry); left--)
        {
            if (entry.Generation != Statics.Generation) continue;
            try
            {
                entry.Work(entry.State);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }
}
