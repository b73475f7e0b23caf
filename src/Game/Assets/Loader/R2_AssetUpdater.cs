/*
 * Tries a request's sources one after another and keeps their results as bit fields in status. The
 * first Step calls Start, which picks the first source; Run prepares its loader, and that Step or
 * a later one starts it as a routine on the host. The loader answers through Deliver or Fail,
 * which record the result, settle the request if this source may do so, and call Next. The owner
 * has to keep calling Step until ended is true, since new loaders are started nowhere else.
 */
using Starlume.Engine;
using static Starlume.R2_UpdateState;

namespace Starlume;

/// <summary>Walks one request through its sources until one delivers, and keeps the local cache filled.</summary>
public sealed class R2_AssetUpdater
{
    private static int _created;

    public R2_AssetUpdater(R2_Asset asset)
    {
        this.asset = asset;
        asset.stLoadTime = Clock.RealTime;
        asset.log?.Assign(asset, updaterId);
    }

    /// <summary>The base paths for requests that bring none of their own.</summary>
    public static R2_URLConfig config { get; set; } = R2_URLConfig.Shipped();

    public int updaterId { get; } = _created++;
    public R2_Asset asset { get; }
    public R2_UpdateState status { get; private set; }
    public R2_Loader? loader { get; private set; }

    /// <summary>A new loader waits to be started.</summary>
    public bool loaderChanged { get; private set; }
    /// <summary>
    /// Can come later than the request's completion: once an embedded copy has served it, the web's
    /// copy is still fetched for the cache.
    /// </summary>
    public bool ended { get; private set; }

    private bool HasEmbedded => Has(R2_AssetLocation.Resources) || Has(R2_AssetLocation.StreamingAssets);

    internal void Step(Component host)
    {
        if (status == Idle) Start();
        if (!loaderChanged) return;
        // Cleared before the start, so that a loader that ends at once can set it again through
        // Next.
        loaderChanged = false;
        host.StartRoutine(loader!.Load());
    }

    private void Start()
    {
        asset.TriggerOnStart();
        if (asset.typeT == typeof(Engine.AssetBundle)) asset.preferLocalContent = false;
        var hasWeb = Has(R2_AssetLocation.Web);
        var hasLocal = Has(R2_AssetLocation.Local);
        if (Has(R2_AssetLocation.AssetBundle))
        {
            status = R2_UpdateState.AssetBundle;
            // With Idle as its loading value this source leaves the bit fields at 0, so Next finds
            // no further case and ends the walk, whether the bundle loads or fails.
            Run(new R2_AssetBundleLoader(), R2_AssetLocation.AssetBundle, Idle, complete: true, error: true);
        }
        else if (hasLocal && (!hasWeb || asset.preferLocalContent))
        {
            status = Local;
            LoadLocal(error: !hasWeb && !HasEmbedded);
        }
        else if (hasWeb)
        {
            status = Remote;
            LoadWeb(complete: true, error: !hasLocal && !HasEmbedded);
        }
        else
        {
            LoadEmbedded(error: true);
        }
    }

    /// <summary>Picks the next source by the results so far.</summary>
    private void Next()
    {
        // Example: WebCache with nothing cached goes from L0 (65) to L2 (193). The embedded copy,
        // which it does not have, fails at once and gives L2_E2 (241), and the web is then loaded
        // as L2_E2_R0 (497).
        switch (status & LM, status & EM, status & RM)
        {
            case (BL2, Idle, Idle):
                LoadEmbedded(error: !Has(R2_AssetLocation.Web));
                break;
            case (BL2, E1, Idle):
                // Neither flag is set, because the embedded copy has already completed the
                // request.
                LoadWeb(complete: false, error: false);
                break;
            case (BL2, E2, Idle):
                LoadWeb(complete: true, error: true);
                break;
            case (Idle, Idle, BR2):
                LoadLocal(error: !HasEmbedded);
                break;
            case (BL2, Idle, BR2):
                LoadEmbedded(error: true);
                break;
            default:
                loader = null;
                ended = true;
                break;
        }
    }

    private void LoadLocal(bool error) => Run(new R2_FileIOLoader(), R2_AssetLocation.Local, BL0, complete: true, error);

    private void LoadWeb(bool complete, bool error) => Run(new R2_WebLoader(), R2_AssetLocation.Web, BR0, complete, error);

    private void LoadEmbedded(bool error)
    {
        if (Has(R2_AssetLocation.Resources | R2_AssetLocation.StreamingAssets))
        {
            LogV2.LogWarning("Asset can not be in both place Resources & Streaming Assets ? What the different, then?\n"
                + "Why bother moving from StreamingAssets to Resources or vice versal?");
        }

        if (Has(R2_AssetLocation.Resources)) Run(new R2_ResourcesLoader(), R2_AssetLocation.Resources, E0, complete: true, error);
        else Run(new R2_WebLoader(), R2_AssetLocation.StreamingAssets, E0, complete: true, error);
    }

    /// <param name="loading">The source's "loading" value; twice that means loaded, three times failed.</param>
    /// <param name="complete">Its data completes the request; otherwise it only fills the cache.</param>
    /// <param name="error">Its failure fails the request.</param>
    private void Run(R2_Loader next, R2_AssetLocation source, R2_UpdateState loading, bool complete, bool error)
    {
        // For the local source, 64 means loading, 128 loaded, and 64 + 128 = 192 failed.
        var loaded = (R2_UpdateState)((int)loading * 2);
        var failed = loading | loaded;
        // A source that the request lacks counts as failed at once, so Next can name sources
        // without testing for them.
        if (!Has(source))
        {
            Fail($"The location {asset.location} has no source for <{asset.assetId}>");
            return;
        }

        status |= loading;
        asset.log?.SetLocation(source);
        next.onComplete = Deliver;
        next.onError = (_, message) => Fail(message);
        loader = next.Init(asset, BasePath(source));
        loaderChanged = true;

        void Deliver(object data)
        {
            // The loading bit has to go first; together with the loaded bit it would read as
            // failed.
            status = (status & ~failed) | loaded;
            if (source == R2_AssetLocation.Web && Has(R2_AssetLocation.Local) && data is not Engine.AssetBundle)
                LocalCache.Write(config.GetBasePath(R2_AssetLocation.Local), asset.assetId, asset.www!.bytes);
            if (complete)
            {
                status = (status & ~M) | Complete;
                asset.TriggerOnComplete(data);
            }

            Next();
        }

        void Fail(string message)
        {
            status |= failed;
            // Next may walk on through further sources after the request has failed, so isDone
            // holds back a second error.
            if (error && !asset.isDone)
            {
                status = (status & ~M) | Error;
                asset.TriggerOnError(message);
            }

            Next();
        }
    }

    private string BasePath(R2_AssetLocation source)
    {
        // A non-empty path of the request's own goes before the shared one. For bundles from the
        // web, the platform's folder is appended to either.
        var path = asset.customURL?.GetBasePath(source) is { Length: > 0 } own ? own : config.GetBasePath(source);
        return source == R2_AssetLocation.Web && asset.typeT == typeof(Engine.AssetBundle) ? path + R2_Platform.PlatformName + "/" : path;
    }

    private bool Has(R2_AssetLocation source) => asset.location.HasFlag(source);
}
