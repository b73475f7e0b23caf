using Starlume.Engine;

namespace Music.QVN;

/// <summary>Small routines that the whole SDK shares: platform, paths, addresses and guarded callbacks.</summary>
public static partial class Utils
{
    public static bool IsIOSorAndroid => IsIOS || IsAndroid;
    public static bool IsIOS => OperatingSystem.IsIOS();
    public static bool IsAndroid => OperatingSystem.IsAndroid();

    /// <summary>The engine has no editor; the game always runs as a player.</summary>
    public static bool IsDesktopEditor => false;

    public static bool IsInternetReachable => Device.IsOnline;

    /// <summary>The read-only folder of files packaged with the game.</summary>
    public static string StreamingAssetPath => Path.Combine(Files.ContentFolder, "StreamingAssets");

    /// <summary>The device's time in Unix milliseconds.</summary>
    internal static long UnixNow => (long)(Clock.UtcNow - DateTime.UnixEpoch).TotalMilliseconds;

    public static string GetDataPath() => Files.DataFolder;

    /// <summary>Where the SDK keeps a file. A rooted path is returned unchanged, so check names that come from outside first.</summary>
    public static string ToSavablePath(string fileName) => Path.Combine(GetDataPath(), fileName);

    public static void CreateDirectoryIfNotExist(string path) => Directory.CreateDirectory(path);

    public static string GetEmbeddedMusicFilePath(string fileName = "") =>
        Path.Combine(StreamingAssetPath, QVNConstant.EMBEDDED_MUSIC_FOLDER_NAME, fileName);

    public static string GetEmbeddedPlaylistPath(string fileName = "") =>
        Path.Combine(StreamingAssetPath, QVNConstant.EMBEDDED_PLAYLIST_FOLDER_NAME, fileName);

    /// <summary>Empty: a desktop does not look up or report its address.</summary>
    public static string GetLocalIPAddress() => "";

    /// <summary>The scheme and host of the URL, without its port; empty when the URL is blank or unreadable.</summary>
    public static string GetCDNInformation(string? url) => ParseUrl(url, "Exception: ") is { } uri ? $"{uri.Scheme}://{uri.Host}" : "";

    /// <summary>Empty when the URL is blank or unreadable.</summary>
    public static string GetHost(string? url) => ParseUrl(url, "")?.Host ?? "";

    public static string GetDownloadMethod() => QVNSDK.Instance.IsUseFrameDownloader ? "FrameDownloader" : "DownloaderAsync";

    public static bool IsValidEndpoint(string? endpoint) =>
        new[] { QVNConstant.API_BASE_URL, QVNConstant.API_BASE_URL_STAGING, QVNConstant.API_BASE_URL_QC, QVNConstant.API_BASE_URL_DEV }
            .Contains(endpoint);

    public static string GetDataSet(string endpoint)
    {
        var sets = QVNConstant.HCDataSet;
        return ByEnvironment(endpoint, sets.PRODUCTION, sets.STAGING, sets.QC, sets.DEVELOP);
    }

    public static string GetHoneycombKey(string endpoint)
    {
        var keys = QVNConstant.HCKey;
        return ByEnvironment(endpoint, keys.PRODUCTION, keys.STAGING, keys.QC, keys.DEVELOP);
    }

    /// <summary>Runs a callback of the game, if there is one. What it throws is logged and does not reach the SDK.</summary>
    public static void InvokeCallback(Action? callback)
    {
        try
        {
            callback?.Invoke();
        }
        catch (Exception exception)
        {
            EngineLog.Error("Your Game has an error, please check it: " + exception);
        }
    }

    public static void InvokeCallback<T>(Action<T>? callback, T data) => InvokeCallback(() => callback?.Invoke(data));
    public static void InvokeCallback(Signal? signal) => InvokeCallback(() => signal?.Raise());
    public static void InvokeCallback<T>(Signal<T>? signal, T data) => InvokeCallback(() => signal?.Raise(data));

    internal static DateTime FromUnixTime(long milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    private static string ByEnvironment(string endpoint, string production, string staging, string qc, string develop)
    {
        var host = GetHost(endpoint);
        return host == GetHost(QVNConstant.API_BASE_URL) ? production
            : host == GetHost(QVNConstant.API_BASE_URL_STAGING) ? staging
            : host == GetHost(QVNConstant.API_BASE_URL_QC) ? qc
            : develop;
    }

    private static Uri? ParseUrl(string? url, string logPrefix)
    {
        if (string.IsNullOrWhiteSpace(url)) return null;
        try
        {
            return new Uri(url);
        }
        catch (UriFormatException exception)
        {
            QVNDebug.Error(logPrefix + exception);
            return null;
        }
    }
}
