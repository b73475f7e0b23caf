namespace Music.QVN;

/// <summary>The SDK's constants. Addresses and keys come from <see cref="SdkDeployment"/>.</summary>
public static class QVNConstant
{
    public const int MAX_RETRY = 2;
    public const int SONG_PER_PAGE = 50;
    public const int ARTIST_PER_PAGE = 50;
    public const string EMBEDDED_MUSIC_FOLDER_NAME = "EmbeddedMusicFiles";
    public const string EMBEDDED_PLAYLIST_FOLDER_NAME = "EmbeddedPlaylists";
    public const string CACHE_PLAYLIST_SUFFIX = ".playlist";
    public const string GENRE_TYPE = "tag";
    public const string SONG_PARAM_PREFIX = "song_params.";
    public const string KWR_VERSION = "v4";

    public static readonly QVNRemoteConfig RemoteConfig = new();
    public static readonly QVNSearchType SearchType = new();
    public static readonly QVNSortBy SortBy = new();
    public static readonly QVNHoneycombDataSet HCDataSet = new();

    public static string API_BASE_URL => SdkDeployment.Current.production;
    public static string API_BASE_URL_STAGING => SdkDeployment.Current.staging;
    public static string API_BASE_URL_QC => SdkDeployment.Current.qc;
    public static string API_BASE_URL_DEV => SdkDeployment.Current.development;
    public static string BACKUP_CDN_DOWNLOAD_BASE_URL => SdkDeployment.Current.backupMedia;
    public static QVNHoneycombKey HCKey => SdkDeployment.Current.telemetryKeys;
}

/// <summary>The keys of the SDK's switches in the remote configuration.</summary>
public sealed class QVNRemoteConfig
{
    /// <summary>1 selects <see cref="CDNProvider.FLEX"/>, any other number <see cref="CDNProvider.AWS"/>.</summary>
    public readonly string CDN = "qvn_cdn";
    public readonly string USE_FRAME_DOWNLOADER = "qvn_unity_downloader";

    /// <summary>Base64 of a comma- or tab-separated table of song parameters.</summary>
    public readonly string OVERRIDE_SONG_DATA = "qvn_override_song_data";
    public readonly string USE_LEGACY_EVENT_CLIENT = "qvn_use_legacy_event_client";
    public readonly string USE_EVENT_CLIENT = "qvn_use_event_client";
}

/// <summary>The media networks that the service can be asked to serve from.</summary>
public static class CDNProvider
{
    public const string AWS = "aws";
    public const string FLEX = "flex";
}

/// <summary>The SDK's version, which every request names.</summary>
public sealed class QVNVersion
{
    public const int MAJOR = 4;
    public const int MINOR = 2;
    public const int REVISION = 4;
    public const string META = "";

    public static readonly string VERSION = $"{MAJOR}.{MINOR}.{REVISION}";

    public override string ToString() => string.IsNullOrWhiteSpace(META) ? VERSION : $"{VERSION}-{META}";
}
