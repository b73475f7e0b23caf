/*
 * Carries a load through its statuses: TriggerOnStart brings it to Download, TriggerOnProgress
 * updates the byte counts, and TriggerOnError or TriggerOnComplete ends it. The error or the
 * loaded data is stored before its callbacks run, so a handler can already read it here. A start,
 * error or completion that comes in the wrong status leaves the status as it is and logs a
 * warning.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The status, progress and callbacks of a request. A routine can yield it to wait until it is done.</summary>
public abstract class R2_Process : IWait
{
    private const ulong DefaultWeight = 10240;
    private const double ProgressInterval = 0.02; // seconds

    private protected Action? _onStart;
    private protected Action<float>? _onProgress;
    private protected Action<string>? _onError;
    private protected Action<object>? _onComplete;
    /// <summary>
    /// Negative infinity lets the first report through, whatever the clock shows.
    /// </summary>
    private double _lastProgressTime = double.NegativeInfinity;

    public string? error { get; private protected set; }
    public object? loadedData { get; private set; }
    public R2_ProcessStatus status { get; internal set; }

    /// <summary>Bytes, where they are known.</summary>
    public ulong wLoaded { get; private set; }
    public ulong wTotal { get; private protected set; }

    /// <summary>
    /// An unknown total gives 0 instead of a division by zero, and 15360 bytes of 10240 are capped
    /// at 1.
    /// </summary>
    public float progress => wTotal == 0 ? 0 : Math.Min(1, (float)wLoaded / wTotal);

    public virtual bool isProgress => status is R2_ProcessStatus.Download or R2_ProcessStatus.Dependency;
    public virtual bool isComplete => status == R2_ProcessStatus.Complete;
    public virtual bool isError => status == R2_ProcessStatus.Error;
    public virtual bool isDone => status is R2_ProcessStatus.Error or R2_ProcessStatus.Cancel or R2_ProcessStatus.Complete;

    bool IWait.IsDone => isDone;

    public virtual void TriggerOnStart()
    {
        if (!Allows(status < R2_ProcessStatus.Start, nameof(TriggerOnStart))) return;
        status = R2_ProcessStatus.Start;
        Callbacks.Run(_onStart);
        if (wTotal == 0) wTotal = DefaultWeight;
        wLoaded = 0;
        status = R2_ProcessStatus.Download;
        Callbacks.Run(_onProgress, 0);
    }

    /// <summary>Reports that come too quickly are dropped, and so are those of a background update.</summary>
    public virtual void TriggerOnProgress(ulong loaded, ulong total)
    {
        // After a report at 1.000 s, one at 1.015 s is dropped and one at 1.021 s passes. A
        // dropped report leaves the stored time alone, so a rapid series still gets through now
        // and then.
        if (isDone || Clock.RealTime - _lastProgressTime < ProgressInterval) return;
        _lastProgressTime = Clock.RealTime;
        wLoaded = loaded;
        wTotal = total;
        Callbacks.Run(_onProgress, progress);
    }

    public virtual void TriggerOnError(string message)
    {
        if (!Allows(isProgress, nameof(TriggerOnError), " : " + message)) return;
        error = message;
        status = R2_ProcessStatus.Error;
        Callbacks.Run(_onError, message);
    }

    public virtual void TriggerOnComplete(object? data)
    {
        wTotal = wTotal == 0 ? DefaultWeight : wTotal;
        wLoaded = wTotal;
        // Sent directly, since TriggerOnProgress could drop it for coming too soon; the status is
        // not yet Complete here.
        Callbacks.Run(_onProgress, 1);
        if (!Allows(isProgress, nameof(TriggerOnComplete))) return;
        loadedData = data;
        status = R2_ProcessStatus.Complete;
        Callbacks.Run(_onComplete, data!);
    }

    private bool Allows(bool isValid, string operation, string detail = "")
    {
        if (!isValid) LogV2.LogWarning($"{operation}() - Something wrong ! Invalid status <{status}>{detail}");
        return isValid;
    }
}
