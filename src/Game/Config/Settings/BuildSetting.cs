namespace Starlume;

/// <summary>What the build of the game sets: where its configuration is refreshed from, and the developer mode.</summary>
public sealed class BuildSetting
{
    public string versions = "";
    public string configUrl = "";
    public string gameVersionUrl = "";
    public string assetBundleURL = "";
    public bool isDevMode;

    // Shown by the debug tools.
    public string GMAppVersion = "";
    public string GMAppBundleID = "";
    public string GMAppName = "";
}
