namespace Starlume.Engine;

/// <summary>
/// Animates a value. It starts at once, reads its start value when it begins, and ends silently when its target
/// has been destroyed. Of two tweens on one value the later one wins. Create them with <see cref="To"/> or the short forms on nodes.
/// </summary>
public class Tween : IWait
{
    private static readonly List<Tween> Running = [];
    private readonly Action? _begin;
    private readonly Action<float> _apply;
    private Func<float, float> _ease = Starlume.Engine.Ease.OutQuad;
    private Action? _onDone;
    private float _delay;
    private float _time;
    private int _loops = 1;
    private bool _yoyo;
    private bool _realTime;
    private bool _begun;
    private bool _inSequence;
    private bool _killed;

    protected Tween(object? target, float seconds, Action? begin, Action<float> apply)
    {
        Target = target;
        Seconds = Math.Max(0, seconds);
        _begin = begin;
        _apply = apply;
        Running.Add(this);
    }

    /// <summary>The key for <see cref="Kill(object, bool)"/>.</summary>
    public object? Target { get; private set; }

    /// <summary>Complete or killed.</summary>
    public bool IsDone { get; private set; }

    /// <summary>The length of one pass.</summary>
    public float Seconds { get; protected set; }

    /// <summary>All passes and the delay.</summary>
    internal float TotalSeconds => _delay + (_loops < 0 ? float.PositiveInfinity : Seconds * _loops);

    private bool IsTargetGone => Target is IDestroyable { IsDestroyed: true };

    /// <summary>Animates a value of any type from its current value to a goal.</summary>
    public static Tween To<T>(object? target, Func<T> get, Action<T> set, T goal, float seconds, Func<T, T, float, T> mix)
    {
        var from = goal;
        return new Tween(target, seconds, () => from = get(), t => set(mix(from, goal, t)));
    }

    public static Tween To(object? target, Func<float> get, Action<float> set, float goal, float seconds) =>
        To(target, get, set, goal, seconds, static (a, b, t) => a + (b - a) * t);

    /// <summary>Calls back with the values between two numbers.</summary>
    public static Tween Between(object? target, float from, float to, float seconds, Action<float> set) =>
        new(target, seconds, null, t => set(from + (to - from) * t));

    /// <summary>Calls something later; it can be killed by its target.</summary>
    public static Tween Call(object? target, float seconds, Action call) =>
        new Tween(target, 0, null, static _ => { }).Delay(seconds).OnDone(call);

    public Tween Delay(float seconds) { _delay = seconds; return this; }
    public Tween Ease(Func<float, float> ease) { _ease = ease; return this; }

    /// <summary>Several passes, -1 without end; with yoyo every second one runs backwards.</summary>
    public Tween Loop(int count, bool yoyo = false) { (_loops, _yoyo) = (count, yoyo); return this; }

    /// <summary>Keeps running while game time is paused.</summary>
    public Tween RealTime() { _realTime = true; return this; }
    public Tween OnDone(Action call) { _onDone += call; return this; }
    public Tween For(object target) { Target = target; return this; }

    /// <summary>Stops it at its current value, or jumps to its goal and calls its completion callback.</summary>
    public void Kill(bool complete = false)
    {
        if (IsDone) return;
        if (complete && !IsTargetGone) GoTo(_loops < 0 ? _delay + Seconds : TotalSeconds);
        IsDone = _killed = true;
        OnKill();
    }

    public static void Kill(object target, bool complete = false)
    {
        // Completing may start new tweens; those live on.
        for (int i = 0, count = Running.Count; i < count; i++)
            if (Running[i].Target == target) Running[i].Kill(complete);
    }

    public static bool IsRunning(object target)
    {
        foreach (var tween in Running)
            if (tween.Target == target && !tween.IsDone) return true;
        return false;
    }

    internal static void RunAll()
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = Running[i];
            if (tween.IsDone || tween._inSequence) continue;
            try
            {
                tween.GoTo(tween._time + (tween._realTime ? Clock.RealDelta : Clock.Delta));
            }
            catch (Exception exception)
            {
                tween.IsDone = true;
                EngineLog.Exception(exception, tween.Target);
            }
        }

        Running.RemoveAll(static tween => tween.IsDone);
    }

    /// <summary>From now on a sequence drives it.</summary>
    internal void JoinSequence() => _inSequence = true;

    /// <summary>Makes a tween of a sequence ready for another pass.</summary>
    internal virtual void Rewind() => (_time, _begun, IsDone) = (0, false, _killed);

    internal void GoTo(float time)
    {
        if (IsDone) return;
        if (IsTargetGone)
        {
            Kill();
            return;
        }

        var passed = PassAt(_time);
        _time = time;
        if (time < _delay) return;
        if (!_begun)
        {
            _begun = true;
            _begin?.Invoke();
        }

        var isOver = time >= TotalSeconds;
        var pass = isOver ? _loops - 1 : PassAt(time);
        if (pass != passed) NextPass();
        var t = isOver ? 1 : (time - _delay - pass * Seconds) / Seconds;
        if (_yoyo && pass % 2 == 1) t = 1 - t;
        _apply(_ease(t));
        if (!isOver || IsDone) return;
        IsDone = true;
        _onDone?.Invoke();
    }

    protected virtual void NextPass() { }
    protected virtual void OnKill() { }

    private int PassAt(float time) => Seconds > 0 && time > _delay ? (int)((time - _delay) / Seconds) : 0;
}
