using Starlume.Engine;

namespace Starlume;

/// <summary>Base paths that a single request brings along; an empty one falls back to the loader's.</summary>
[AuthoredRecord]
public class R2_CustomURL
{
    public string localPath = "";
    public string webPath = "";
    public string assetBundlePath = "";
    public string streamingAssetPath = "";

    public virtual string GetBasePath(R2_AssetLocation location) => location switch
    {
        R2_AssetLocation.Resources => "",
        R2_AssetLocation.StreamingAssets => streamingAssetPath,
        R2_AssetLocation.Web => webPath,
        R2_AssetLocation.AssetBundle => assetBundlePath,
        R2_AssetLocation.Local => localPath,
        _ => Warn("Getting BasePath at unsupported location : " + location),
    };

    protected static string Warn(string text)
    {
        LogV2.LogWarning(text);
        return "";
    }
}

/// <summary>The loader's default base paths. The local one is given relative to the data folder.</summary>
[AuthoredRecord]
public sealed class R2_URLConfig : R2_CustomURL
{
    private static bool _loggedDefaultWebPath;

    /// <summary>The paths have been normalised, which happens at first use.</summary>
    public bool validated { get; private set; }

    public static R2_URLConfig Shipped() =>
        new() { localPath = "webcache", webPath = Deployment.ContentHost, assetBundlePath = Deployment.BundleHost };

    /// <summary>Forward slashes, no surrounding blanks, and a slash at the end.</summary>
    public static string ValidateURL(string url) => url.Replace('\\', '/').Trim() is var path && path.EndsWith('/') ? path : path + "/";

    public override string GetBasePath(R2_AssetLocation location)
    {
        if (!validated) Validate();
        switch (location)
        {
            case R2_AssetLocation.StreamingAssets:
                return "file://" + ValidateURL(Path.Combine(Files.ContentFolder, "StreamingAssets"));
            case R2_AssetLocation.AssetBundle when assetBundlePath.Length == 0:
                return Warn("Default AssetBundle Path not configured, you wont' be able to load AssetBundle from the web");
            case R2_AssetLocation.Web when webPath.Length == 0 && !_loggedDefaultWebPath:
                _loggedDefaultWebPath = true;
                LogV2.Log("Default Web path not configured, you wont' be able to load resources from the web using relative links");
                return "";
            default:
                return base.GetBasePath(location);
        }
    }

    private void Validate()
    {
        validated = true;
        localPath = ValidateURL(Files.DataFolder + "/" + localPath);
        if (assetBundlePath.Length > 0) assetBundlePath = ValidateURL(assetBundlePath);
        if (webPath.Length > 0) webPath = ValidateURL(webPath);
    }
}

/// <summary>The platform folder in bundle addresses.</summary>
public static class R2_Platform
{
    /// <summary>Our bundles are the same on every desktop, so all use one folder.</summary>
    public const string PlatformName = "Windows";
}
