using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A small job of the asset loader: it starts when a slot is free, is updated once a frame by <see cref="Resources2"/> and ends
/// exactly once. A routine of the engine can yield it.
/// </summary>
public abstract class R2_Routine : IWait
{
    private bool _ended;
    private bool _started;
    private bool _willStart;

    public virtual bool keepWaiting => !_ended;
    public virtual bool canStartRoutine => true;
    public bool isDone => _ended;

    bool IWait.IsDone => !keepWaiting;

    public void StartRoutine()
    {
        if (_started || _ended)
        {
            LogV2.LogWarning(_started ? "Something wrong! Routine has already started!" : "Something wrong! Routine has been ended!");
            return;
        }

        // Also creates the loader, without which nothing would update this routine.
        if (!Resources2.Api.Alive()) return;
        if (!_willStart) Resources2.routines.Add(this);
        _willStart = !canStartRoutine;
        if (_willStart) return;
        _started = true;
        Start();
    }

    public void EndRoutine()
    {
        if (!_started || _ended)
        {
            LogV2.LogWarning(_ended ? "Something wrong! Routine has been ended!" : "Something wrong! Routine not yet started!");
            return;
        }

        Resources2.routines.Remove(this);
        _ended = true;
        End();
    }

    /// <summary>One frame's turn.</summary>
    internal void Step()
    {
        if (_ended) LogV2.LogWarning($"{Clock.Frame} Something wrong ! {this}: contains={Resources2.routines.Contains(this)}");
        else if (_willStart) StartRoutine();
        else Update();
    }

    protected virtual void Start() { }

    protected virtual void Update() { }

    protected virtual void End()
    {
        if (!_ended) LogV2.LogWarning("Should not call End() directly, call EndRoutine() instead!");
    }
}

/// <summary>Calls back after a number of frames.</summary>
public sealed class R2_WaitNFrame : R2_Routine
{
    private readonly Action? _onComplete;

    public R2_WaitNFrame(int nFrame = 1, Action? onComplete = null)
    {
        this.nFrame = Math.Max(1, nFrame);
        _onComplete = onComplete;
        StartRoutine();
    }

    public int nFrame { get; private set; }

    protected override void Update()
    {
        if (nFrame-- <= 1) EndRoutine();
    }

    protected override void End() => Callbacks.Run(_onComplete);
}

/// <summary>Follows an asynchronous operation of the engine and calls back when it is done.</summary>
public sealed class R2_AsyncOperation<T> : R2_Routine where T : class, IAsyncOperation
{
    private readonly Action<T>? _onComplete;

    public R2_AsyncOperation(T? operation, Action<T>? onComplete = null)
    {
        o = operation!;
        _onComplete = onComplete;
        if (operation == null) LogV2.LogWarning("R2R_AsyncOperation : AsyncOperation should not be null!");
        else StartRoutine();
    }

    public T o { get; }
    public Action<float>? onProgress { get; set; }

    protected override void Update()
    {
        if (o.IsDone) EndRoutine();
        else Callbacks.Run(onProgress, o.Progress);
    }

    protected override void End() => Callbacks.Run(_onComplete, o);
}
