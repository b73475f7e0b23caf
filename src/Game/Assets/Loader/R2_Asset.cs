using Starlume.Engine;

namespace Starlume;

/// <summary>A request to the asset loader. It starts in a later frame, and can be configured until then.</summary>
public abstract class R2_Asset : R2_Process
{
    /// <summary>Added to the priority of a bundle that needs no download.</summary>
    private const int CachedBonus = 1000;

    private static int _created;

    private protected R2_Asset(string assetId, R2_AssetLocation location, Type typeT)
    {
        this.assetId = assetId.Replace('\\', '/');
        this.location = location;
        this.typeT = typeT;
        log = R2_Log.Add(this);
    }

    /// <summary>A path, a URL, or "[group:]bundle[|asset[|sub-asset]]".</summary>
    public string assetId { get; }
    public R2_AssetLocation location { get; }
    public Type typeT { get; }
    public int instanceIndex { get; } = _created++;
    public double createTime { get; } = Clock.RealTime;

    /// <summary>Requests with the same global id share one load, and its result is kept for later ones.</summary>
    public string? globalId { get; set; }

    /// <summary>The request does not start while this returns false.</summary>
    public Predicate<R2_Asset>? validator { get; set; }

    /// <summary>When loading began. Set into the future, it holds the request back until then.</summary>
    public double stLoadTime { get; set; }

    /// <summary>It has left the queue; its configuration is frozen.</summary>
    public bool validated { get; internal set; }

    public string? localId { get; private protected set; }
    public bool preferLocalContent { get; internal set; } = true;
    public R2_CustomURL? customURL { get; private protected set; }
    public Hash128? hash128 { get; private protected set; }

    /// <summary>The caller's texture, to be filled with the picture.</summary>
    public Texture? tempTex { get; private set; }

    public R2_Log? log { get; internal set; }
    public WebTransfer? www { get; internal set; }
    public string basePath { get; internal set; } = "";

    /// <summary>The address at the source that is being tried.</summary>
    public string url { get; internal set; } = "";

    /// <summary>When the local file that served it was written.</summary>
    public DateTime lastModification { get; internal set; }

    public bool canStart => validator?.Invoke(this) ?? true;

    /// <summary>It asks for a bundle that lies in the bundle cache.</summary>
    public bool IsCached => location.HasFlag(R2_AssetLocation.AssetBundle) && R2_AssetBundleLoader.IsBundleCached(assetId);

    public int priority => OwnPriority + (IsCached ? CachedBonus : 0);

    private protected int OwnPriority { get; set; }

    /// <summary>The picture that is loaded into the texture brings its own size and transparency.</summary>
    public void CreateTargetTexture(bool transparent = true, int w = 16, int h = 16)
    {
        if (CanConfigure()) SetTargetTexture(new Texture(w, h));
    }

    public void SetTargetTexture(Texture texture)
    {
        if (tempTex.Alive()) LogV2.LogWarning("Target Texture already created !");
        else tempTex = texture;
    }

    public override void TriggerOnError(string message)
    {
        if (location != R2_AssetLocation.Resources) LogV2.LogWarning($"Error loading {FileUtilities.WithoutQuery(url)}\n{message}");
        base.TriggerOnError(message);
    }

    public override string ToString() =>
        $"[{GetType().Name} id={(assetId.Length > 0 ? assetId : "UnknownID")} status={status} wLoaded={wLoaded} wTotal={wTotal} "
        + $"listeners=[{_onComplete?.GetInvocationList().Length ?? 0}] dependencies=[0] errorMessage={error} loadedData={loadedData}";

    /// <summary>Ends this request as another one ended, without loading anything.</summary>
    internal void EndLike(R2_Asset source)
    {
        validated = true;
        www = source.www;
        url = source.url;
        wTotal = source.wTotal;
        TriggerOnStart();
        if (source.isComplete) TriggerOnComplete(source.loadedData);
        else TriggerOnError(source.error ?? "");
    }

    private protected bool CanConfigure()
    {
        if (validated) LogV2.LogWarning("Loader already started, can not change configuration!");
        return !validated;
    }
}
