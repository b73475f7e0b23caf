/*
 * Records requests in the static list logs. R2_Asset adds an entry when it is constructed;
 * R2_AssetUpdater then fills in the configuration through Assign and calls SetLocation for each
 * source it runs, so location shows the latest one.
 */
namespace Starlume;

public enum R2_LogStatus { QUEUE, START, COMPLETE, ERROR }

public enum R2_LogLocation { None, Resources, StreamingAssets, Local, Web, AssetBundle }

/// <summary>What became of one request, for debugging. It holds no asset. Times are seconds since the start.</summary>
public sealed class R2_Log
{
    public static readonly List<R2_Log> logs = [];
    public static bool ENABLE_LOG = true;
    public static bool needSort;

    public string id = "";
    public string url = "";
    public string typeT = "";
    public double createTime;
    public double startTime;
    public double finishTime;
    public R2_LogStatus status;
    public R2_LogLocation location;
    public string? errorMessage;
    public int priority;
    public string? hash128;
    public bool preferLocal;
    public string? globalId;
    public string? localId;
    /// <summary>
    /// Stays -1 until an updater takes the request.
    /// </summary>
    public int updater = -1;
    public string loader = "";
    public float progress;

    public override string ToString() =>
        $"[updater={updater} id={id}] status={status} typeT={typeT}\n{url}\ncreateTime={createTime} startTime={startTime} "
        + $"finishTime={finishTime} \n{errorMessage}\npriority={priority} hash={hash128} loader={loader} location={location}";

    internal static R2_Log? Add(R2_Asset request)
    {
        // With logging off a request has no entry, so callers must expect null.
        if (!ENABLE_LOG) return null;
        logs.Add(new() { id = request.assetId, typeT = request.typeT.Name, createTime = request.createTime });
        needSort = true;
        return logs[^1];
    }

    /// <summary>Copies the configuration, which is final once an updater has the request.</summary>
    internal void Assign(R2_Asset request, int updaterId)
    {
        updater = updaterId;
        priority = request.priority;
        hash128 = request.hash128?.ToString();
        preferLocal = request.preferLocalContent;
        globalId = request.globalId;
        localId = request.localId;
    }

    /// <summary>
    /// Converts by name, because the numbers differ: Local is 32 there and 3 here. The source must
    /// be a single flag whose name exists in both enums; a combined value such as WebCache would
    /// throw.
    /// </summary>
    internal void SetLocation(R2_AssetLocation source) => location = Enum.Parse<R2_LogLocation>(source.ToString());
}
