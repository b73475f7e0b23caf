using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The manifest of a group of bundles, fetched once a run, and the bundles loaded through it. The built-in manifest takes over when
/// the server's cannot be had.
/// </summary>
public sealed class R2_AssetBundleManifest : R2_Loader<R2_AssetBundleManifest, AssetBundleManifest>
{
    private const string NoGroup = "$r3_ab_ng";
    private const string SpareManifest = "Android";
    private static readonly Dictionary<string, R2_AssetBundleManifest> Manifests = [];

    private readonly Dictionary<string, R2_AssetBundle> _bundles = [];
    private readonly string _name;
    private string _lastError = "";

    private R2_AssetBundleManifest(string basePath, string bundleGroup)
    {
        this.basePath = basePath;
        this.bundleGroup = bundleGroup;
        _name = bundleGroup.Length > 0 ? bundleGroup : R2_Platform.PlatformName;
        // The number keeps caches on the way from answering. It is not drawn from Rand, whose sequence belongs to the gameplay.
        url = BundleStore.Url(basePath, _name, "?rnd=" + System.Security.Cryptography.RandomNumberGenerator.GetInt32(100_000));
    }

    /// <summary>Bytes of the last manifest download.</summary>
    public static long total { get; private set; }

    public string url { get; }
    public string basePath { get; }
    public string bundleGroup { get; }

    public override bool canStartRoutine => true;

    /// <summary>The group's manifest; with <paramref name="autoNew"/> a missing one starts loading.</summary>
    public static R2_AssetBundleManifest? Get(string basePath, string? bundleGroup, bool autoNew)
    {
        var key = string.IsNullOrEmpty(bundleGroup) ? NoGroup : bundleGroup;
        if (Manifests.TryGetValue(key, out var manifest) || !autoNew) return manifest;
        manifest = new R2_AssetBundleManifest(basePath, bundleGroup ?? "");
        Manifests[key] = manifest;
        manifest.StartRoutine();
        return manifest;
    }

    public Hash128? GetHash128(string bundleName) => dataT?.GetAssetBundleHash(bundleName);

    /// <summary>The routine of a bundle that has been asked for, or null.</summary>
    public R2_AssetBundle? GetBundle(string bundleName)
    {
        if (string.IsNullOrEmpty(bundleName)) LogV2.LogWarning("Something wrong, bundleName should not be null or empty!");
        else if (dataT == null) LogV2.LogWarning($"Manifest error - Can not load <{bundleName}>");
        else return _bundles.GetValueOrDefault(bundleName);
        return null;
    }

    /// <summary>The bundle's routine, started if it is new; null for a bundle that the manifest does not list.</summary>
    public R2_AssetBundle? LoadBundle(string bundleName)
    {
        if (dataT == null) LogV2.LogWarning($"Manifest error, can not load <{bundleName}>");
        if (GetHash128(bundleName) is not { } hash) return null;
        // One that somebody has unloaded is loaded anew.
        if (_bundles.TryGetValue(bundleName, out var bundle) && (!bundle.isDone || bundle.dataT.Alive())) return bundle;
        bundle = new R2_AssetBundle(basePath, bundleName, hash).SetOnError(text =>
        {
            _bundles.Remove(bundleName);
            var message = $"Bundle error:: {bundleName}:{text}";
            if (Device.IsOnline) LogV2.LogError(message);
            else LogV2.LogWarning(message);
        });
        _bundles[bundleName] = bundle;
        bundle.StartRoutine();
        return bundle;
    }

    /// <summary>Starts the bundle's dependencies and returns those that are still loading.</summary>
    public List<R2_AssetBundle>? LoadDependencies(string bundleName)
    {
        if (dataT == null) LogV2.LogWarning("Manifest is null : End load manifest =" + isDone);
        return dataT?.GetAllDependencies(bundleName).Select(LoadBundle).OfType<R2_AssetBundle>().Where(bundle => !bundle.isDone).ToList();
    }

    /// <summary>Deletes the cached bundles whose version no loaded manifest lists.</summary>
    public void CleanOldCacheFiles()
    {
        if (dataT == null)
        {
            LogV2.LogWarning("R2_AssetBundleManifest.CleanOldCacheFiles(): dataT is null! (invalid manifest?)");
            return;
        }

        var listed = Manifests.Values.SelectMany(manifest => manifest.dataT?.GetAllAssetBundles().Select(manifest.GetHash128) ?? [])
            .ToHashSet();
        foreach (var file in Directory.GetFiles(BundleStore.CacheFolder))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            if (Path.GetExtension(file) != BundleStore.CacheExtension || name == _name) continue;
            if (!Hash128.TryParse(name, out var hash) || listed.Contains(hash)) continue;
            if (R2_Log.ENABLE_LOG) LogV2.Log("Deleting invalid cache : " + file);
            LocalCache.Delete(file);
        }
    }

    protected override void Start()
    {
        base.Start();
        Resources2.Api.StartRoutine(Load());
    }

    private IEnumerator Load()
    {
        var download = new R2_WWW<byte[]>(url) { timeout = Resources2.Api.config.manifestTimeOut };
        yield return download;
        _lastError = download.error;
        if (download.dataT is { } bytes) yield return OpenDownload(bytes);
        var builtIn = BundleStore.BuiltInFile(_name) ?? (download.isError ? null : BundleStore.BuiltInFile(SpareManifest));
        if (dataT == null && builtIn != null) yield return Open(builtIn);
        if (dataT == null)
        {
            if (builtIn == null) Warn(_lastError);
            Fail(_lastError);
            yield break;
        }

        EndRoutine();
        CleanOldCacheFiles();
    }

    private IEnumerator OpenDownload(byte[] bytes)
    {
        total = bytes.Length;
        var file = BundleStore.CacheFile(_name);
        yield return BundleStore.Unpack(bytes, file, text => _lastError = text);
        if (_lastError.Length == 0) yield return Open(file);
        if (dataT != null) yield break;
        LocalCache.Delete(file);
        LogV2.LogWarning("Fallback to embed Manifest file!");
    }

    private IEnumerator Open(string file) => BundleStore.Open(file, _name, null, null, bundle =>
    {
        dataT = bundle.LoadAsset<AssetBundleManifest>(AssetBundleManifest.AssetName);
        bundle.Unload(unloadAllLoadedObjects: true);
        if (dataT == null) Refuse("it holds no manifest");
    }, Refuse);

    private void Refuse(string reason) =>
        Warn(reason == BundleStore.EmptyFile ? "manifestBA should not be null!"
        : $"AssetBundle Manifest should not be null! - {url} {reason}");

    private void Warn(string text)
    {
        _lastError = text;
        LogV2.LogWarning($"ManifestError : {text}\n{url}");
    }
}
