using Starlume.Engine;

namespace Starlume;

/// <summary>Lets requests with the same global id share one load and its result.</summary>
internal sealed class SharedLoads
{
    private readonly Dictionary<string, R2_Asset> _completed = [];
    private readonly Dictionary<string, (R2_Asset Owner, List<R2_Asset> Waiting)> _loading = [];

    /// <summary>An asset that a caller has destroyed is not handed out again.</summary>
    public R2_Asset? Completed(string id) =>
        _completed.GetValueOrDefault(id) is { loadedData: not IDestroyable { IsDestroyed: true } } request ? request : null;

    public void ClearCompleted() => _completed.Clear();

    /// <summary>True when another request serves this one, now or later; false when it has to load.</summary>
    public bool TryJoin(R2_Asset request)
    {
        if (request.globalId is not { Length: > 0 } id) return false;
        var holder = Completed(id) ?? _loading.GetValueOrDefault(id).Owner;
        var state = Validate(request, holder);
        if (state == R2_GlobalId.NotFound) _loading[id] = (request, []);
        if (state != R2_GlobalId.Valid) return false;
        if (_loading.TryGetValue(id, out var load)) load.Waiting.Add(request);
        else request.EndLike(holder);
        return true;
    }

    /// <summary>Passes a request's result, or its error, on to those that waited for it.</summary>
    public void Finish(R2_Asset request)
    {
        if (_loading.FirstOrDefault(entry => entry.Value.Owner == request) is not { Key: { } id, Value.Waiting: var waiting }) return;
        _loading.Remove(id);
        if (request.isComplete) _completed[id] = request;
        foreach (var other in waiting) other.EndLike(request);
    }

    private static R2_GlobalId Validate(R2_Asset request, R2_Asset? holder)
    {
        if (holder == null) return R2_GlobalId.NotFound;
        if (holder.typeT == request.typeT && holder.assetId == request.assetId) return R2_GlobalId.Valid;
        LogV2.LogWarning(
            $"Duplicated globalId <{request.globalId}> found with \n{holder.typeT} url={holder.assetId}{request.typeT} url={request.assetId}");
        return R2_GlobalId.Invalid;
    }
}
