using System.Collections;
using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>The result of <see cref="TableDownload.DownloadGameConfig"/>. The text is empty on failure.</summary>
public sealed record ConfigCallBack(bool result = false, string data = "", bool isLocal = false);

/// <summary>Chooses between a table's local copy and the web. Every loader calls back exactly once.</summary>
public static class TableDownload
{
    private const float StallSeconds = 10;
    private const int Retries = 3;

    /// <summary>The start and the mode switch wait for these downloads.</summary>
    private const double LongestFetch = 12;

    /// <summary>After one that did not come, so that a silent server with many tables does not hold up the start for each.</summary>
    private const double LongestFetchInSilence = 2;
    private const double SilenceSeconds = 60;
    private static double _silentUntil;

    /// <param name="chain">Null outside the start.</param>
    /// <param name="isSameVersion">The local copy will do.</param>
    /// <param name="isSound">A download replaces the local copy only when this accepts it.</param>
    public static IEnumerator DownloadGameConfig(
        IStartChain? chain, Action<ConfigCallBack> configCallback, bool isSameVersion, string localLink, string remoteLink,
        Func<string, bool> isSound)
    {
        var local = TableCache.Read(localLink) ?? "";
        var mayDownload = Device.IsOnline && chain is not { forceLoadOffline: true };
        if (local.Length > 0 && (isSameVersion || !mayDownload))
        {
            configCallback(new(true, local, true));
            yield break;
        }

        string? text = null;
        if (mayDownload) yield return Download(remoteLink, downloaded => text = downloaded);
        if (text != null)
        {
            if (isSound(text)) TableCache.Write(localLink, text);
            configCallback(new(true, text, false));
            yield break;
        }

        if (mayDownload) LogV2.Log("Fail To downloaded from server");
        configCallback(new());
        chain?.EndTraceLoadingWithUrl(remoteLink, mayDownload ? "fail download" : "no internet, no data");
    }

    /// <summary>Loads a song list, which is downloaded once for each file name. The callbacks receive "local" or "online".</summary>
    /// <param name="retryUncompressed">After a failed compressed request, asks once more for the address as it stands.</param>
    public static IEnumerator CheckAndLoadConfigSongCoroutine<T>(
        string url, string version, Action<T, string> onComplete, Action<string, string> onError, string gmName, bool checkCompress,
        bool useLocalCached, bool retryUncompressed = false) where T : ConfigSongData, new() =>
        LoadByAddress(url, version, TableCheck.ParseSongs, onComplete, onError, gmName, checkCompress, useLocalCached, retryUncompressed);

    public static IEnumerator CheckAndLoadHintsSongCoroutine(
        string url, string version, Action<string[], string> onComplete, Action<string, string> onError, string gmName, bool checkCompress,
        bool useLocalCached) =>
        LoadByAddress(url, version, ParseHints, onComplete, onError, gmName, checkCompress, useLocalCached, retryUncompressed: false);

    public static string[] ParseHintsData(string text) => text.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Requests an address through the asset loader; null stands for a failure.</summary>
    internal static IEnumerator Fetch(string url, Action<byte[]?> onFetched)
    {
        byte[]? bytes = null;
        var isOver = false;
        var isLate = Patience();
        if (Resources2.Load_Web<byte[]>(url, loaded => bytes = loaded, _ => isOver = true) != null)
            yield return Wait.Until(() => isOver || bytes != null || isLate());
        onFetched(bytes);
    }

    internal static string ToText(byte[] bytes) => Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');

    /// <summary>Runs a loader that nothing waits for; it outlives the scene.</summary>
    internal static void Start(IEnumerator loader) => CoroutineHandler.GetStaticCoroutineRunner().StartRoutine(loader);

    private static Func<bool> Patience()
    {
        var latest = Clock.RealTime + (Clock.RealTime < _silentUntil ? LongestFetchInSilence : LongestFetch);
        return () =>
        {
            if (Clock.RealTime <= latest) return false;
            _silentUntil = Clock.RealTime + SilenceSeconds;
            return true;
        };
    }

    private static IEnumerator Download(string url, Action<string?> onDone)
    {
        LogV2.Log("Download file config :" + FileUtilities.WithoutQuery(url));
        var downloads = DownloadFileUtil.Instance;
        var isOver = false;
        var isLate = Patience();
        downloads.OnDownloadFile(url, transfer =>
        {
            if (isOver) ResourceLoaderManager.Instance.ClearWWW(url);
            else onDone(transfer is { error: null } ? transfer.text : null);
            isOver = true;
        }, null, StallSeconds, Retries);
        // A helper that was made in a scene's last frame goes with it, and then never calls back.
        yield return Wait.Until(() => isOver || !downloads.Alive() || isLate());
        isOver = true;
        // It would hand a refused text to the next attempt.
        ResourceLoaderManager.Instance.ClearWWW(url);
    }

    private static IEnumerator ParseHints(string name, string? text, Action<string[]?> onParsed)
    {
        onParsed(TableCheck.AreHints(name, text) ? ParseHintsData(text!) : null);
        yield break;
    }

    private static IEnumerator LoadByAddress<T>(
        string url, string version, Func<string, string?, Action<T?>, IEnumerator> parse, Action<T, string> onComplete,
        Action<string, string> onError, string gmName, bool checkCompress, bool useLocalCached, bool retryUncompressed) where T : class
    {
        var name = Helpers.GetFileNameInUrl(url, version);
        T? table = null;
        if (useLocalCached && LazyConfigLoader.GetLocalData(name, gmName) is { } cached)
        {
            yield return parse(name, cached, parsed => table = parsed);
            if (table != null)
            {
                onComplete(table, "local");
                yield break;
            }

            TableCache.Delete(name);
            onError("Data Invalid ", "local");
            yield break;
        }

        Prefs.SetString(gmName, url);
        var (requested, compression) = checkCompress ? CompressedForm(url) : (url, "");
        byte[]? bytes = null;
        yield return Fetch(requested, fetched => bytes = fetched);
        if (bytes == null && retryUncompressed && checkCompress)
        {
            requested = url;
            compression = "";
            yield return Fetch(url, fetched => bytes = fetched);
        }

        if (bytes == null)
        {
            onError("Load data error:\n" + FileUtilities.WithoutQuery(requested), retryUncompressed ? "online" : "");
            yield break;
        }

        var text = compression.Length == 0 ? ToText(bytes) : Unzip(name, bytes);
        if (text != null) yield return parse(name, text, parsed => table = parsed);
        if (table == null)
        {
            onError("Data invalid:\n" + FileUtilities.WithoutQuery(requested), "online");
            yield break;
        }

        TableCache.Write(name, text);
        onComplete(table, "online");
    }

    /// <summary>An address that cannot be taken apart is requested as it stands.</summary>
    private static (string Url, string Compression) CompressedForm(string url)
    {
        try
        {
            return (Helpers.ProcessURL(url, out var compression), compression);
        }
        catch (Exception exception) when (exception is ArgumentException or FormatException)
        {
            return (url, "");
        }
    }

    private static string? Unzip(string name, byte[] archive)
    {
        try
        {
            return ToText(zipit.UnZip(archive));
        }
        catch (Exception exception)
        {
            TableCheck.Passes(name, exception.Message);
            return null;
        }
    }
}
