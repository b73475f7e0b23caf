using System.Collections;

namespace Starlume.Engine;

internal enum RoutinePhase { Frame, EndOfFrame }

/// <summary>All running routines, stepped in the order of their start.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];

    public static Routine Start(Component? host, IEnumerator steps)
    {
        var routine = new Routine(host, steps);
        if (host != null && (host.IsDestroyed || !host.Node.ActiveInHierarchy))
        {
            EngineLog.Warning($"{routine.Method} cannot start: {host} is not active.");
            routine.Stop();
            return routine;
        }

        // In the list before its first step, which may itself stop all routines of the host.
        Running.Add(routine);
        routine.Step();
        return routine;
    }

    public static void Stop(Component host, string method)
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i].Host == host && Running[i].Method == method) Running[i].Stop();
    }

    public static void StopAll(Component host)
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i].Host == host) Running[i].Stop();
    }

    public static void StopAll(Node node)
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i].Host?.Node == node) Running[i].Stop();
    }

    public static void Run(RoutinePhase phase)
    {
        // Those started during the pass have made their first step already.
        var count = Running.Count;
        for (var i = 0; i < count; i++)
            if (Running[i].AtEndOfFrame == (phase == RoutinePhase.EndOfFrame)) Running[i].Step();
        Running.RemoveAll(static routine => routine.IsDone);
    }
}
