using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Loads one bundle: the copy built into the game, else the cached file, else a download. A file that is refused is not kept.
/// </summary>
public sealed class R2_AssetBundle : R2_Loader<R2_AssetBundle, AssetBundle>
{
    public const int MODE_ENCRYPT = 8;
    public const int MODE_RECOMPRESS = 16;

    private readonly Hash128 _hash;

    internal R2_AssetBundle(string basePath, string bundleName, Hash128 hash)
    {
        this.bundleName = bundleName;
        _hash = hash;
        bundleCacheFileName = hash.ToString();
        bundleURL = BundleStore.Url(basePath, bundleName, "?h=" + hash);
    }

    /// <summary>
    /// How bundles are stored: their compression, whether they are scrambled, and whether they are packed for the transfer.
    /// </summary>
    public enum Mode
    {
        UNC = 1, LZ4 = 2, LZMA = 3,
        UNC_ENCRYPT = 9, LZ4_ENCRYPT = 10, LZMA_ENCRYPT = 11,
        UNC_RECOMPRESS = 17, LZ4_RECOMPRESS = 18, LZMA_RECOMPRESS = 19,
        UNC_ENCRYPT_RECOMPRESS = 25, LZ4_ENCRYPT_RECOMPRESS = 26, LZMA_ENCRYPT_RECOMPRESS = 27,
    }

    /// <summary>Must match what tools/BundleMaker writes.</summary>
    public static Mode mode { get; set; } = Mode.UNC_ENCRYPT_RECOMPRESS;

    /// <summary>Bytes downloaded since the start.</summary>
    public static long total { get; private set; }

    public string bundleName { get; }
    public string bundleURL { get; }
    public string bundleCacheFileName { get; }
    public float progress { get; private set; }

    public static bool HasCache(string hash) => File.Exists(BundleStore.CacheFile(hash));

    protected override void Start()
    {
        base.Start();
        Resources2.Api.StartRoutine(Load());
    }

    private IEnumerator Load()
    {
        // The built-in copy is read directly: a request for it could wait for ever behind the requests that wait for this bundle.
        if (BundleStore.BuiltInFile(bundleCacheFileName) is { } builtIn) yield return Open(builtIn);
        if (!dataT.Alive() && HasCache(bundleCacheFileName)) yield return OpenCached();
        if (!dataT.Alive()) yield return Download();
        if (dataT.Alive())
        {
            error = "";
            progress = 1;
        }

        EndRoutine();
    }

    private IEnumerator Download()
    {
        if (isError) LogV2.LogWarning(error);
        error = "";
        var download = new R2_WWW<byte[]>(bundleURL).SetOnProgress(value => progress = value);
        yield return download;
        if (download.dataT is not { } bytes)
        {
            error = download.error;
            yield break;
        }

        total += bytes.Length;
        yield return BundleStore.Unpack(bytes, BundleStore.CacheFile(bundleCacheFileName), reason =>
        {
            error = "Can not decompress: " + bundleURL;
            LogV2.LogWarning($"{error}: {reason}");
            AnalyticsHelper.LogDevError("ab_decompress_error:" + bundleURL.Replace(Deployment.BundleHost, ""));
        });
        if (!isError) yield return OpenCached();
    }

    private IEnumerator OpenCached()
    {
        var file = BundleStore.CacheFile(bundleCacheFileName);
        yield return Open(file);
        if (!dataT.Alive()) LocalCache.Delete(file);
    }

    private IEnumerator Open(string file) =>
        BundleStore.Open(file, bundleName, _hash, value => progress = value, bundle => dataT = bundle, text => error = text);
}
