using Starlume.Engine;

namespace Starlume;

/// <summary>The settings of the asset loader.</summary>
[AuthoredRecord]
public sealed class R2_Config
{
    /// <summary>Requests that load at once; below 1, ten start every frame without a cap.</summary>
    public int maxLoaders = 5;

    /// <summary>Seconds after which a transfer that receives nothing gives up its slot.</summary>
    public int timeOut = 30;

    /// <summary>Seconds for the download of a bundle manifest.</summary>
    public float manifestTimeOut = 3;

    public R2_URLConfig? urlConfig;
}

/// <summary>Hands its settings to the asset loader when it is created, with the testers' bundle address if they set one.</summary>
public sealed class Resource2Config : Component
{
    public R2_Config Config = new() { urlConfig = R2_URLConfig.Shipped() };

    public override void OnCreate()
    {
        if (Config.urlConfig is { } paths)
        {
            TestAssetBundle.StoreProductionAssetBundleURL(paths.assetBundlePath);
            if (TestAssetBundle.GetAppliedAssetBundleURL() is var test && !string.IsNullOrWhiteSpace(test)) paths.assetBundlePath = test;
        }

        Resources2.Api.SetConfig(Config);
    }
}

/// <summary>The preferences through which testers point the game at another bundle server, from the next start on.</summary>
public static class TestAssetBundle
{
    public const string PREF_TEST_ASSETBUNDLE_URL = "PREF_TEST_ASSETBUNDLE_URL";
    public const string PREF_PRODUCTION_ASSETBUNDLE_URL = "PREF_PRODUCTION_ASSETBUNDLE_URL";

    public static string GetAppliedAssetBundleURL() => Prefs.GetString(PREF_TEST_ASSETBUNDLE_URL);

    public static void StoreProductionAssetBundleURL(string url)
    {
        if (Prefs.Has(PREF_PRODUCTION_ASSETBUNDLE_URL)) return;
        Prefs.SetString(PREF_PRODUCTION_ASSETBUNDLE_URL, url);
        Prefs.Save();
    }
}
