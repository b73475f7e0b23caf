using Starlume.Engine;

namespace Starlume;

public sealed partial class Resources2
{
    private const int StartsWithoutCap = 10;

    private readonly List<R2_Asset> _pending = [];

    /// <summary>Requests that wait for a slot; the next one is the last.</summary>
    private readonly List<R2_Asset> _queue = [];
    private readonly List<R2_AssetUpdater> _loading = [];

    /// <summary>Their requests are complete, but they still fetch a newer copy for the cache.</summary>
    private readonly List<R2_AssetUpdater> _updating = [];
    private readonly SharedLoads _shared = new();

    public override void OnFrame()
    {
        canDecompress = true;
        _updating.RemoveAll(static updater => updater.ended);
        foreach (var updater in _updating) updater.Step(this);
        for (var i = _loading.Count - 1; i >= 0; i--) StepLoading(i);
        StartNewLoads();
        if (routines.Count == 0) return;
        foreach (var routine in routines.ToArray()) routine.Step();
    }

    private void StepLoading(int index)
    {
        var updater = _loading[index];
        if (!updater.asset.isDone)
        {
            updater.Step(this);
            return;
        }

        _loading.RemoveAt(index);
        if (updater.asset.isComplete && !updater.ended) _updating.Add(updater);
        _shared.Finish(updater.asset);
    }

    private void StartNewLoads()
    {
        var free = config.maxLoaders < 1 ? StartsWithoutCap : config.maxLoaders - _loading.Count - _updating.Count;
        if (free <= 0) return;
        if (_pending.Count > 0) CheckQueue();
        for (; free > 0 && _queue.Count > 0; free--)
        {
            var request = _queue[^1];
            _queue.RemoveAt(_queue.Count - 1);
            request.validated = true;
            _loading.Add(new R2_AssetUpdater(request));
        }
    }

    private void CheckQueue()
    {
        // On a copy: the callback of a request that is served at once may make new ones.
        foreach (var request in _pending.ToArray())
        {
            if (request.stLoadTime > Clock.RealTime) LogV2.LogWarning($"wait! {request.stLoadTime} > {Clock.RealTime}");
            else if (request.canStart && _pending.Remove(request) && !_shared.TryJoin(request)) _queue.Add(request);
        }

        // The priority asks the file system, so it is read once for each request. Among equals the oldest goes first.
        var sorted = _queue.OrderBy(static request => request.priority).ThenByDescending(static request => request.instanceIndex).ToList();
        _queue.Clear();
        _queue.AddRange(sorted);
    }
}
