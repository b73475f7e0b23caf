/*
 * Plain records for bundle loading, server addresses, sign-in, database cleaning and tracing,
 * without logic of their own. ConfigUrl is also what ConfigUrlHelper reads from its web answer and
 * keeps as the current addresses.
 */
namespace Starlume;

/// <summary>Switches of asset-bundle loading.</summary>
public sealed class AssetBundleConfig
{
    public bool loadSongAndThemeInParallel = true;
    public bool preloadDefaultTheme = true;
    public bool preloadManifest = true;
    public float manifestTimeout = 5f;
    public bool delayLoadAlbumImage = true;
    public bool lowerAlbumImagePriority = true;
}

public sealed class ConfigUrl
{
    /// <summary>
    /// Either address can be null when the answer lacks its key; reading such an answer does not
    /// fail for that.
    /// </summary>
    public string? url;
    public string? meta;
}

/// <summary>The answer of the country lookup.</summary>
public sealed class CountryCodeModel
{
    public string? city;
    public string? country;
    public string? countryCode;
    public string? isp;
    /// <summary>
    /// A missing coordinate reads as 0, which cannot be told from a real 0, whereas the text fields
    /// stay null.
    /// </summary>
    public float lat;
    public float lon;
    public string? org;
    public string? query;
    public string? region;
    public string? regionName;
    public string? status;
    public string? timezone;
}

/// <summary>Servers of the cloud backend.</summary>
public sealed class ParseServerConfig
{
    public float timeout; // seconds
    public List<ParseServer> serverList = [];
}

public sealed class ParseServer
{
    public string serverUrl = "";
    public string applicationID = "";
    public string key = "";
}

public sealed class SignInWithAppleConfig
{
    public bool enableSignIn;
    public bool enableServer;
    /// <summary>
    /// Starts as an object with an empty server list and a timeout of 0, so it can be read without
    /// a null check.
    /// </summary>
    public ParseServerConfig serverConfig = new();
}

public sealed class SQLiteDBCleanConfig
{
    public int sizeExceedKB;
    public string handleQuery = "";
}

/// <summary>Which trace spans of the content service are recorded.</summary>
public sealed class QvnObservability
{
    public bool enable;
    /// <summary>
    /// Null until configured, unlike the list in ParseServerConfig.
    /// </summary>
    public List<QvnObserveEvent>? events;
}

public sealed class QvnObserveEvent
{
    public string? name;
    public int percent;
}
