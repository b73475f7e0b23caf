using System.Collections;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>A routine made of tasks that run one after another. <see cref="Speedup"/> cuts the interruptible ones short.</summary>
public sealed class SmartRoutine : IEnumerator
{
    private readonly List<IEnumerator> _tasks = [];
    private Routine? _interruptible;
    private IEnumerator? _executer;

    public bool isSpeedup { get; private set; }
    public object? Current => _executer?.Current;

    public bool MoveNext() => _executer?.MoveNext() ?? false;
    public void Reset() => _executer?.Reset();

    public SmartRoutine Add(IEnumerator routine, bool canInterupt = true)
    {
        _tasks.Add(canInterupt ? Interruptible(routine) : routine);
        return this;
    }

    /// <summary>Appends a task that calls the action and then waits one frame.</summary>
    public SmartRoutine Add(Action action, bool canInterupt = true) => Add(Call(action), canInterupt);

    /// <summary>Appends a task that asks what to wait for when it begins.</summary>
    public SmartRoutine Add(Func<IWait?> wait, bool canInterupt = true) => Add(WaitFor(wait), canInterupt);

    /// <summary>Appends a wait, in seconds of game time.</summary>
    public SmartRoutine Add(float duration, bool canInterupt = true) => Add(() => Wait.Seconds(duration), canInterupt);

    /// <summary>Makes the routine ready to run. Tasks must not be added once it runs.</summary>
    public SmartRoutine Build()
    {
        _executer ??= RunTasks();
        return this;
    }

    /// <summary>Stops the interruptible task that is running and skips the later ones. The others still run in full.</summary>
    public void Speedup()
    {
        isSpeedup = true;
        _interruptible?.Stop();
    }

    private IEnumerator RunTasks()
    {
        foreach (var task in _tasks) yield return task;
    }

    // The task runs on the library's host, so that stopping it leaves the routine that waits for it alive.
    private IEnumerator Interruptible(IEnumerator task)
    {
        if (isSpeedup || !REradiv.api.Alive()) yield break;
        _interruptible = REradiv.api.StartRoutine(task);
        if (isSpeedup) _interruptible.Stop();
        yield return _interruptible;
    }

    private static IEnumerator Call(Action action)
    {
        action();
        yield return null;
    }

    private static IEnumerator WaitFor(Func<IWait?> wait)
    {
        yield return wait();
    }
}
