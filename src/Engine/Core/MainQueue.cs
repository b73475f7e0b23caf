using System.Collections.Concurrent;

namespace Starlume.Engine;

/// <summary>
/// Work that other threads hand over to the main thread; it runs at the start of the next frame, in order.
/// Installed as the main thread's synchronisation context, it also runs the continuations of awaited calls.
/// </summary>
public sealed class MainQueue : SynchronizationContext
{
    private static readonly ConcurrentQueue<(SendOrPostCallback Work, object? State)> Queue = new();

    public static void Post(Action work) => Queue.Enqueue((static state => ((Action)state!)(), work));

    public static void Install() => SetSynchronizationContext(new MainQueue());

    public override void Post(SendOrPostCallback work, object? state) => Queue.Enqueue((work, state));

    public override void Send(SendOrPostCallback work, object? state) => work(state);

    internal static void Run()
    {
        // A test runner puts its own context in place, which would wait for ever for calls that outlive the world.
        if (Current is not MainQueue) Install();
        for (var left = Queue.Count; left > 0 && Queue.TryDequeue(out var entry); left--)
        {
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
