using System.Collections;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Named queues: routines that share a name run one at a time.</summary>
public static class CoroutineExtention
{
    // The handle tells when a holder was stopped or has thrown; its name is free again then.
    private static readonly Dictionary<string, (SmartRoutine Tasks, Routine? Run)> Lockers = [];

    public static IEnumerator Queue(this IEnumerator routine, string queueName) =>
        new SmartRoutine().Add(routine, canInterupt: false).Queue(queueName);

    /// <summary>Returns a routine that waits for the name and then runs the tasks. The caller starts it.</summary>
    /// <param name="speedUp">Speeds up whoever holds the name meanwhile.</param>
    public static IEnumerator Queue(this SmartRoutine routine, string queueName, bool speedUp = true)
    {
        routine.Build();
        while (Lockers.TryGetValue(queueName, out var holder) && holder.Run is not { IsDone: true })
        {
            if (speedUp) holder.Tasks.Speedup();
            yield return null;
        }

        Lockers[queueName] = (routine, Routine.Current);
        yield return routine;
        if (Lockers.GetValueOrDefault(queueName).Tasks == routine) Lockers.Remove(queueName);
    }

    /// <summary>Queues begin, a wait and end on the library's host. Both actions always run; only the wait can be cut short.</summary>
    public static void StartTimeProcessQueue(Action begin, Action end, float duration, string queueName, bool stopPrev = true)
    {
        var process = new SmartRoutine().Add(begin, canInterupt: false).Add(duration).Add(end, canInterupt: false);
        REradiv.StartCoroutine2(process.Build().Queue(queueName, stopPrev));
    }
}
