using System.Collections;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>The library's routine host. It lives from the start of the program to its end.</summary>
public sealed class REradiv : Component
{
    internal static REradiv? api;
    internal static event Action? onSystemReady;
    internal static event Action? onUpdate;
    internal static event Action? onLateUpdate;
    internal static event Action? onFixedUpdate;

    private static readonly Dictionary<IEnumerator, Routine> Running = [];

    /// <summary>The host, created on demand for work that cannot be deferred.</summary>
    internal static REradiv Host
    {
        get
        {
            OnBeforeSceneLoad();
            return api!;
        }
    }

    /// <summary>Creates the host. The program calls this before it loads its first scene.</summary>
    public static void OnBeforeSceneLoad()
    {
        if (!api.Alive()) new Node("~REradiv").Add<REradiv>();
    }

    /// <summary>Starts a routine on the host, or as soon as there is one.</summary>
    public static void StartCoroutine2(IEnumerator routine)
    {
        if (!api.Alive())
        {
            onSystemReady += () => StartCoroutine2(routine);
            return;
        }

        foreach (var (steps, run) in Running)
            if (run.IsDone) Running.Remove(steps);
        Running[routine] = api.StartRoutine(routine);
    }

    public static void StopCoroutine2(IEnumerator routine)
    {
        if (Running.Remove(routine, out var run)) run.Stop();
    }

    public override void OnCreate()
    {
        if (api.Alive() && api != this)
        {
            EngineLog.Warning("Multiple REradiv instance exist!");
            Enabled = false;
            Destroy();
            return;
        }

        api = this;
        Node.Keep();
        var deferred = onSystemReady;
        onSystemReady = null;
        deferred?.Invoke();
    }

    public override void OnFrame() => onUpdate?.Invoke();
    public override void OnLateFrame() => onLateUpdate?.Invoke();
    public override void OnFixedStep() => onFixedUpdate?.Invoke();
}
