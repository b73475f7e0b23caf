/*
 * Adds a result, an error and callbacks to a routine, and limits how many of a class run together.
 * StartRoutine asks canStartRoutine and waits while the slots are taken; Start then takes a slot
 * and End gives it back. A subclass fills dataT or error before End here runs, because error alone
 * decides which callback is called.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A routine with a result and callbacks. Only <see cref="Loader_M"/> routines of one class run at once.</summary>
public abstract class R2_Loader<TSelf, TData> : R2_Routine where TSelf : R2_Loader<TSelf, TData> where TData : class
{
    public const int Loader_M = 5;
    /// <summary>
    /// Static in a generic class, so each closed type counts its own: R2_WWW of Texture and R2_WWW
    /// of AudioClip have separate slots.
    /// </summary>
    private static readonly PerWorld<int> Running = new();

    private Action? _onStart;
    private Action<float>? _onProgress;
    private Action<TData>? _onComplete;
    private Action<string>? _onError;
    private Action? _onEnd;
    private bool _holdsSlot;

    /// <summary>Routines of this class that have started and not ended.</summary>
    public static int Loader_N => Running.Value;

    /// <summary>Empty unless it failed.</summary>
    public string error { get; protected set; } = "";
    public TData? dataT { get; protected set; }
    public bool isError => error.Length > 0;

    public override bool canStartRoutine => Loader_N < Loader_M;

    public TSelf SetOnStart(Action? callback) => Add(ref _onStart, callback);
    public TSelf SetOnProgress(Action<float>? callback) => Add(ref _onProgress, callback);
    public TSelf SetOnComplete(Action<TData>? callback) => Add(ref _onComplete, callback);
    public TSelf SetOnError(Action<string>? callback) => Add(ref _onError, callback);
    public TSelf SetOnEnd(Action? callback) => Add(ref _onEnd, callback);

    /// <summary>Gives the slot back, once.</summary>
    public void ReturnCounter()
    {
        // A subclass can fail before it calls Start here; its End then holds no slot, and the
        // count must not drop.
        if (_holdsSlot) Running.Value--;
        _holdsSlot = false;
    }

    protected override void Start()
    {
        _holdsSlot = true;
        Running.Value++;
        Callbacks.Run(_onStart);
    }

    protected override void End()
    {
        base.End();
        // Before the callbacks, so that one which starts another routine of this class finds the
        // slot free.
        ReturnCounter();
        if (isError) Callbacks.Run(_onError, error);
        else Callbacks.Run(_onComplete, dataT!);
        Callbacks.Run(_onEnd);
    }

    protected void ReportProgress(float progress) => Callbacks.Run(_onProgress, progress);

    protected void Fail(string text)
    {
        error = text;
        EndRoutine();
    }

    private TSelf Add<T>(ref T? list, T? callback) where T : Delegate
    {
        Callbacks.Add(ref list, callback);
        return (TSelf)this;
    }
}
