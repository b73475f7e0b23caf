namespace Starlume;

/// <summary>What the build of the game sets: where its configuration is refreshed from, and the developer mode.</summary>
public sealed class BuildSetting
{
    public string versions = "";
    public string configUrl = "";
    public string gameVersionUrl = "";
    public string assetBundleURL = "";
    public bool isDevMode;

    /// <summary>
    /// A returning player without a connection is held at the splash. Off as shipped, since the game is complete offline.
    /// </summary>
    public bool needsConnection;

    // Shown by the debug tools.
    public string GMAppVersion = "";
    public string GMAppBundleID = "";
    public string GMAppName = "";
}
