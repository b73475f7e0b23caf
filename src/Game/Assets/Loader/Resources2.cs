using System.Diagnostics.CodeAnalysis;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The game's asset loader: typed requests for built-in resources, cached files, the web and bundles, a few at a time and by
/// priority. This file holds the calls; the queue is in Resources2.Queue.cs.
/// </summary>
public sealed partial class Resources2 : Component
{
    internal static readonly List<R2_Routine> routines = [];
    private static readonly string[] Schemes = ["file://", "http://", "https://", "jar:"];
    private static Resources2? _instance;

    /// <summary>Created on first use; null once the game has ended.</summary>
    public static Resources2 Api
    {
        get
        {
            if (!World.IsRunning) return null!;
            if (_instance.Alive()) return _instance;
            var node = new Node("~Resources2");
            node.Keep();
            return node.Add<Resources2>();
        }
    }

    /// <summary>No file has been decompressed in this frame yet.</summary>
    public static bool canDecompress { get; private set; } = true;

    public R2_Config config { get; private set; } = new() { urlConfig = R2_AssetUpdater.config };

    /// <summary>Queues a request, which starts in a later frame. An empty id gives a warning and null.</summary>
    public R2_AssetT<T>? Load<T>(string? assetId, R2_AssetLocation location) where T : class
    {
        if (string.IsNullOrEmpty(assetId))
        {
            LogV2.LogWarning("id to load should not be null or empty !");
            return null;
        }

        var request = new R2_AssetT<T>(assetId, location);
        _pending.Add(request);
        return request;
    }

    public static R2_AssetT<T>? Load<T>(string? id, R2_AssetLocation loc, Action<T>? onComplete,
        Action<string>? onError = null) where T : class =>
        Api.IfAlive()?.Load<T>(id, loc)?.Set_OnComplete(onComplete).Set_OnError(onError);

    public static R2_AssetT<T>? Load_Resources<T>(string? id, Action<T>? onComplete = null,
        Action<string>? onError = null) where T : class =>
        Load(id, R2_AssetLocation.Resources, onComplete, onError);

    public static R2_AssetT<T>? Load_StreamingAssets<T>(string? id, Action<T>? onComplete = null,
        Action<string>? onError = null) where T : class =>
        Load(id, R2_AssetLocation.StreamingAssets, onComplete, onError);

    public static R2_AssetT<T>? Load_Web<T>(string? id, Action<T>? onComplete = null, Action<string>? onError = null) where T : class =>
        Load(id, R2_AssetLocation.Web, onComplete, onError);

    public static R2_AssetT<T>? Load_AssetBundle<T>(string? id, Action<T>? onComplete = null,
        Action<string>? onError = null) where T : class =>
        Load(id, R2_AssetLocation.AssetBundle, onComplete, onError);

    public static R2_AssetT<T>? Load_Local<T>(string? url, Action<T>? onComplete = null, Action<string>? onError = null) where T : class =>
        Load(url, R2_AssetLocation.Local, onComplete, onError);

    public static R2_AssetT<T>? Load_WebCache<T>(string? url, Action<T>? onComplete = null,
        Action<string>? onError = null) where T : class =>
        Load(url, R2_AssetLocation.WebCache, onComplete, onError);

    public static R2_AssetT<T>? Load_UpdatableResources<T>(string? url) where T : class =>
        Load<T>(url, R2_AssetLocation.Updatable_Resources, null);

    public static R2_AssetT<T>? Load_UpdatableStreamingAssets<T>(string? url) where T : class =>
        Load<T>(url, R2_AssetLocation.Updatable_StreamingAsset, null);

    public static bool IsAbsoluteURL([NotNullWhen(true)] string? url) =>
        url != null && Array.Exists(Schemes, scheme => url.StartsWith(scheme, StringComparison.Ordinal));

    /// <summary>Scrambles or unscrambles the first bytes of a bundle, in place.</summary>
    public static void Crypt(byte[] bytes, string? key) => BundleTransfer.Scramble(bytes, key);

    public static void Compress(string sourcePath, string outputPath) =>
        Files.Write(outputPath, BundleTransfer.Compress(File.ReadAllBytes(sourcePath)));

    /// <summary>Decompresses an LZMA file, unless that was already done in this frame; returns whether it ran.</summary>
    public static bool DeCompress(string sourcePath, string outputPath)
    {
        if (!TakeDecompressTurn()) return false;
        DecompressFile(sourcePath, outputPath);
        return true;
    }

    /// <summary>The completed request that holds a global id, or null.</summary>
    public R2_AssetT<T>? GetAsset<T>(string globalId) where T : class => _shared.Completed(globalId) as R2_AssetT<T>;

    public T? GetLoadedData<T>(string globalId) where T : class => _shared.Completed(globalId)?.loadedData as T;

    public void SetConfig(R2_Config r2Config, bool applyAssetUpdater = true)
    {
        config = r2Config;
        if (applyAssetUpdater && r2Config.urlConfig != null) R2_AssetUpdater.config = r2Config.urlConfig;
    }

    /// <summary>Forgets the results kept under global ids. Running loads go on, since their callers are still waiting.</summary>
    public void ClearGlobalList() => _shared.ClearCompleted();

    public override void OnCreate()
    {
        if (_instance.Alive()) DestroyNow();
        else _instance = this;
    }

    public override void OnAppQuit() => R2_Log.logs.Clear();

    internal static bool TakeDecompressTurn()
    {
        var isFree = canDecompress;
        canDecompress = false;
        return isFree;
    }

    internal static void DecompressFile(string sourcePath, string outputPath) =>
        Files.Write(outputPath, BundleTransfer.Decompress(File.ReadAllBytes(sourcePath)));
}
