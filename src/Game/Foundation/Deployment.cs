namespace Starlume;

/// <summary>
/// The addresses and ids from which the configuration's defaults are built. The two host names are mapped to real servers at
/// the start (see src/Services/README.md); every other name under ".example" fails without a lookup.
/// </summary>
public static class Deployment
{
    public const string PackageName = "game.starlume";

    // Always the server inside the game.
    public const string HomeHost = "home.starlume.example";
    public const string Home = "http://" + HomeHost + "/";
    public const string RemoteConfig = Home + "config";
    public const string ContentHost = Home + "content/";
    public const string BundleHost = Home + "bundles/";
    public const string SongPackSheet = ContentHost + "sheets/Starlume_Songpack_2019.txt?output=tsv";
    public const string GeoIp = Home + "geo/ip";

    // The server of "--server", or else the one inside the game.
    public const string SharedHost = "shared.starlume.example";
    public const string Shared = "http://" + SharedHost + "/";
    public const string Connectivity = Shared + "ping";
    public const string TimeService = Shared + "time/";
    public const string TimePage = Shared + "time/";
    public const string Backend = Shared + "backend/";
    public const string Social = Shared + "social/";
    public const string Passport = Shared + "api/v2/passport/";
    public const string Battle = "ws://" + SharedHost + ":6969/socket.io/?EIO=4&transport=websocket";
    public const string Share = Shared + "share/shareResult";
    public const string Feedback = Shared + "spin-off-post-user-feedback";
    public const string Storage = Shared + "storage/";
    public const string Ranking = Shared + "ranking/";
    public const string SongChart = Shared + "chart/";
    public const string Tournament = Shared + "tournament/";

    // The service that names a regional configuration. There is none; a build that has one sets this and the access key.
    public const string ConfigUrlService = "https://config.starlume.example:5200/api";

    /// <summary>The link of a shared playlist, up to its id. The game reads only the query.</summary>
    public const string PlaylistLink = "starlume://open?playlist_id=";

    // Nobody runs these, and nothing is sent while they are empty: the analytics server with its key of 24 hexadecimal digits, and
    // the endpoint of the funnel.
    public const string Analytics = "";
    public const string AnalyticsKey = "";
    public const string Funnel = "";

    // Our own ad network accepts any key.
    public const string MediationKeyAndroid = "00000000";
    public const string MediationKeyIOS = "00000000";
    public const string AdQualityKey = "000000000";

    // Pages for the browser. None exists yet: links to them are hidden, and a rating is thanked for in the game.
    public const string StorePage = "https://starlume.example/download";
    public const string FanPage = "https://starlume.example/fans";
    public const string VipGroup = "https://starlume.example/vip";
    public const string MusicService = "https://starlume.example/music";
    public const string TermsOfUse = "https://starlume.example/terms";
    public const string PrivacyPolicy = "https://starlume.example/privacy";

    /// <summary>Whether a link can lead to a page: names under ".example" never do.</summary>
    public static bool HasPage(string? link) =>
        Uri.TryCreate(link, UriKind.Absolute, out var address) && !address.Host.EndsWith(".example", StringComparison.OrdinalIgnoreCase);
}
