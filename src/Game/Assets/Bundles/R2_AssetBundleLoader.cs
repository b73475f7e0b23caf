/*
 * Turns an asset id into a loaded asset by waiting on routines that other requests may share. Init
 * splits the id; Load then waits for the group's manifest, the bundle and the bundle's
 * dependencies, in that order, and Deliver picks the asset. The waits only poll, so a request that
 * gives up does not stop the bundles it waited for. A step that fails reports it and sets
 * _hasFailed, which Load checks after the waits.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Serves a request of the form "[group:]bundle[|asset[|sub-asset]]": manifest, bundle, its dependencies, then the asset.
/// </summary>
public sealed class R2_AssetBundleLoader : R2_Loader
{
    /// <summary>The error of a theme that takes too long; the game then plays with the default theme.</summary>
    public const string LoadLimit = "Load Limit";

    private const double ThemeSeconds = 8;
    /// <summary>
    /// The full amount given to Progress: the bundle fills the first half, its dependencies the
    /// second.
    /// </summary>
    private const double Weight = 102400;

    /// <summary>
    /// A nested routine can end itself but not Load, so it leaves its failure here.
    /// </summary>
    private bool _hasFailed;

    public string bundleGroup { get; private set; } = "";
    public string bundleName { get; private set; } = "";
    public string assetName { get; private set; } = "";
    public string subAssetName { get; private set; } = "";

    public override string LoaderName => "AssetBundle";
    public override bool IsCached => IsBundleCached(asset.assetId);

    /// <summary>
    /// With autoNew off this starts no download: a group whose manifest was never asked for, or is
    /// not loaded yet, counts as not cached. The empty base path is not used then.
    /// </summary>
    public static bool IsBundleCached(string assetId)
    {
        var (group, bundle, _, _) = Split(assetId);
        return R2_AssetBundleManifest.Get("", group, autoNew: false)?.GetHash128(bundle) is { } hash
            && R2_AssetBundle.HasCache(hash.ToString());
    }

    public override R2_Loader Init(R2_Asset asset, string? basePath)
    {
        (bundleGroup, bundleName, assetName, subAssetName) = Split(asset.assetId);
        if (bundleName.Length == 0)
            LogV2.LogWarning($"Invalid AssetBundle id, should in format [group:]bundleName[|subAssetName] <{asset.assetId}>");
        return base.Init(asset, basePath);
    }

    public override IEnumerator Load()
    {
        var manifest = R2_AssetBundleManifest.Get(asset.basePath, bundleGroup, autoNew: true)!;
        // Taken before the wait: requests that waited report the manifest's error and address,
        // later ones only the short warning.
        var hadEnded = manifest.isDone;
        if (!hadEnded)
        {
            LogV2.Log("Waiting for manifest ... " + asset.assetId);
            yield return manifest;
        }

        if (manifest.dataT == null)
        {
            var warning = $"Manifest error ... {asset.basePath}:{bundleGroup}";
            Refuse(warning, hadEnded ? warning : $"Load Manifest error <{manifest.error}>\n{manifest.url}\n{asset}");
            yield break;
        }

        // The theme limit counts from here, so time spent on the manifest is left out.
        asset.stLoadTime = Clock.RealTime;
        if (manifest.LoadBundle(bundleName) is not { } bundle)
        {
            Refuse(asset.assetId + " Bundle does not exist!", "Bundle does not exist: " + asset.assetId);
            yield break;
        }

        yield return WaitFor(bundle);
        // Dependencies are asked for only once the bundle itself is there. The list is not null,
        // because the manifest's data was checked above.
        if (!_hasFailed) yield return WaitFor(manifest.LoadDependencies(bundleName)!);
        if (_hasFailed) yield break;
        if (bundle.dataT.Alive()) Deliver(bundle.dataT);
        else Refuse("Loaded AB is null : " + bundle.bundleURL,
            $"Loaded AssetBundle is not of type T: {asset.typeT} : assetId={asset.assetId}");
    }

    private static (string Group, string Bundle, string Asset, string SubAsset) Split(string assetId)
    {
        // "ui:Shop/Main|Icon|gold" gives "ui", "shop/main", "Icon" and "gold". Without a colon the
        // index is -1, so the names start at 0 and the group is empty.
        var colon = assetId.IndexOf(':');
        var names = assetId[(colon + 1)..].Split('|');
        return (assetId[..Math.Max(0, colon)].Trim(), names[0].ToLowerInvariant(), names.ElementAtOrDefault(1) ?? "",
            names.ElementAtOrDefault(2) ?? "");
    }

    private IEnumerator WaitFor(R2_AssetBundle bundle)
    {
        while (!bundle.isDone)
        {
            if (IsOverThemeLimit()) yield break;
            Progress(bundle.progress * 0.5 * Weight, Weight);
            yield return null;
        }

        if (bundle.isError) Refuse(asset.assetId + " Bundle Error !", $"Load Bundle error <{bundle.error}>\n{bundle.bundleURL}\n{asset}");
    }

    private IEnumerator WaitFor(List<R2_AssetBundle> dependencies)
    {
        asset.status = R2_ProcessStatus.Dependency;
        while (true)
        {
            // Looked for before counting, since a failed dependency is also done and would
            // otherwise pass as loaded.
            if (dependencies.Find(dependency => dependency.isDone && dependency.isError) is { } failed)
            {
                Refuse(asset.assetId + " Bundle Error !", failed.error);
                yield break;
            }

            var ended = dependencies.Count(dependency => dependency.isDone);
            // An empty list leaves here at once, before the division by its count.
            if (ended == dependencies.Count || IsOverThemeLimit()) yield break;
            // With 2 of 4 ended this is 0.5 + 0.25, so 76800 of 102400.
            Progress((0.5 + 0.5 * ended / dependencies.Count) * Weight, Weight);
            yield return null;
        }
    }

    /// <summary>
    /// More than a test: past the limit it also logs and fails the request, so the caller must stop
    /// when it returns true. Both waits share one clock, and names without "themes/" have no limit.
    /// </summary>
    private bool IsOverThemeLimit()
    {
        if (!bundleName.Contains("themes/") || Clock.RealTime - asset.stLoadTime <= ThemeSeconds) return false;
        LogV2.LogError($"{LoadLimit} {bundleName}");
        _hasFailed = true;
        Fail(false, LoadLimit);
        return true;
    }

    private void Deliver(AssetBundle bundle)
    {
        var type = asset.typeT;
        if (assetName.Length > 0)
        {
            // A sub-asset lies in the folder of its asset, or beside it.
            var named = subAssetName.Length == 0
                ? bundle.LoadAsset(assetName, type)
                : bundle.LoadAsset($"{assetName}/{subAssetName}", type) ?? bundle.LoadAsset(subAssetName, type);
            if (named != null) Complete(named);
            else Fail(true,
                $"Error loading asset <{assetName}> of type <{type}>\n(although AssetBundle <{asset.url}> loaded successfully)");
        }
        else if (type == typeof(AssetBundle))
        {
            Complete(bundle);
        }
        else
        {
            var all = bundle.LoadAllAssets(type);
            // A lone asset is taken whatever its name. Among several, "ui/shop" picks "Shop"; case
            // is ignored because Split lowers the bundle name.
            var main = all.Count == 1 ? all[0] : all.Find(entry => bundleName.EndsWith(entry.Name, StringComparison.OrdinalIgnoreCase));
            if (main.Asset != null) Complete(main.Asset);
            else Fail(true,
                $"Error loading assetBundle {asset.assetId} : .mainAsset is null and there are {all.Count} assets found with type {type}"
                + ", not sure which one is the correct one !");
        }
    }

    /// <summary>
    /// The warning goes to the log, the error to whoever made the request.
    /// </summary>
    private void Refuse(string warning, string error)
    {
        LogV2.LogWarning(warning);
        _hasFailed = true;
        Fail(false, error);
    }
}
