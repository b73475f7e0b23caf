namespace Starlume.Engine;

/// <summary>Work that takes several frames and can say how far it is.</summary>
public interface IAsyncOperation : IWait
{
    /// <summary>0 to 1.</summary>
    float Progress { get; }
}

/// <summary>An asset that is being read on a worker thread. Poll it or yield it; a failure becomes <see cref="Error"/>.</summary>
public sealed class AssetLoad<T> : IAsyncOperation where T : class
{
    private readonly Task<T?> _task;
    private readonly Action<T>? _finish;
    private bool _isDone;

    /// <param name="read">Runs on a worker thread.</param>
    /// <param name="finish">Runs on the main thread before the load counts as done; may throw to refuse the asset.</param>
    /// <param name="unpacks">See <see cref="Background.RunApart"/>.</param>
    public AssetLoad(Func<T?> read, Action<T>? finish = null, bool unpacks = false)
        : this(unpacks ? Background.RunApart(read) : Background.Run(read), finish) { }

    private AssetLoad(Task<T?> task, Action<T>? finish)
    {
        _task = task;
        _finish = finish;
    }

    /// <summary>Null while loading, after an error, and when there is no such asset.</summary>
    public T? Asset { get; private set; }
    public string? Error { get; private set; }
    public float Progress => IsDone ? 1 : 0;

    public bool IsDone
    {
        get
        {
            if (!_isDone && _task.IsCompleted) Finish();
            return _isDone;
        }
    }

    /// <summary>A load that had nothing left to do.</summary>
    public static AssetLoad<T> Done(T? asset) => new(Task.FromResult(asset), null);

    private void Finish()
    {
        _isDone = true;
        try
        {
            var asset = _task.GetAwaiter().GetResult();
            if (asset != null) _finish?.Invoke(asset);
            Asset = asset;
        }
        catch (Exception exception)
        {
            // Decoders throw all sorts of things at damaged files.
            Error = exception.Message;
        }
    }
}
