using System.Collections;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>A routine that animates one property of a node. A newer tween of the same kind on that node replaces it.</summary>
public sealed class FastTween : IEnumerator
{
    private static readonly Dictionary<(Node Target, string Type), FastTween> HostTweens = [];

    private readonly IEnumerator _tween;
    private readonly Routine? _run;

    public FastTween(Component host, Node target, string type, IEnumerator work)
    {
        this.target = target;
        this.type = type;
        _tween = Run(work);
        HostTweens.GetValueOrDefault((target, type))?.Stop();
        // Tweens that ended with their host would otherwise keep their targets in memory.
        StopWhere(static tween => tween._run is { IsDone: true });
        HostTweens[(target, type)] = this;
        _run = host.StartRoutine(this);
    }

    public Node target { get; }
    public string type { get; }
    public object? Current => _tween.Current;

    public static void StopAll(Node target) => StopWhere(tween => tween.target == target);

    public bool MoveNext() => _tween.MoveNext();
    public void Reset() => _tween.Reset();

    /// <summary>Ends the tween; the property keeps its current value.</summary>
    public void Stop()
    {
        _run?.Stop();
        if (HostTweens.GetValueOrDefault((target, type)) == this) HostTweens.Remove((target, type));
    }

    private static void StopWhere(Func<FastTween, bool> matches)
    {
        foreach (var tween in HostTweens.Values)
            if (matches(tween)) tween.Stop();
    }

    private IEnumerator Run(IEnumerator work)
    {
        yield return work;
        Stop();
    }
}
