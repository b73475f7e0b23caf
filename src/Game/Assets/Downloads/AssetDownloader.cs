using System.Collections;
using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Downloads single files outside the asset loader. Each download calls "progress" every frame and then exactly one of "fail" and
/// "finished"; its time-out counts the seconds without progress.
/// </summary>
public sealed class AssetDownloader : MonoSingleton<AssetDownloader>
{
    private const float DefaultTimeout = 15;
    private const float SlowFrameRate = 30;

    private DownloadedAssetDatabase Index => field ??= DownloadedAssetDatabase.Load();

    /// <summary>The text from the last slash on.</summary>
    public static string ExtractFileNameFromURL(string? url) => string.IsNullOrEmpty(url) ? "" : url[Math.Max(0, url.LastIndexOf('/'))..];

    /// <summary>Downloads a text, bytes, a texture, an audio clip or a bundle.</summary>
    public void DownloadAsset<T>(
        string url, Action<float>? progress, Action<string>? fail, Action<WebTransfer>? finished, float timeout = DefaultTimeout) =>
        StartRoutine(Follow(new WebTransfer(url, typeof(T), timeout), progress, fail, finished));

    public void DownloadAssetWebRequest(
        string url, Action<float>? progress, Action<string>? fail, Action<WebCall>? finished, float timeout = DefaultTimeout) =>
        StartRoutine(Get(url, progress, fail, finished, timeout));

    public void DownloadAndCacheAssetBundle(
        string url, int version, Action<float>? progress, Action<string>? fail, Action<WebTransfer>? finished,
        float timeout = DefaultTimeout) =>
        StartRoutine(Follow(WebTransfer.VersionedBundle(url, version.ToString(), timeout), progress, fail, finished));

    /// <summary>Downloads a file once for each version and keeps a copy. Without <paramref name="finished"/> nothing is kept.</summary>
    public void DownloadAndCacheAsset(
        string url, int version, Action<float>? progress, Action<string>? fail, Action<WebTransfer>? finished,
        float timeout = DefaultTimeout)
    {
        var copy = Index.assets.GetValueOrDefault(url) is { } item && item.version == version && File.Exists(item.localPath)
            ? item.localPath : null;
        if (copy == null) RemoveAsset(url);
        StartRoutine(Follow(new WebTransfer(copy == null ? url : "file://" + copy, typeof(byte[]), timeout), progress, fail, transfer =>
        {
            if (finished == null) return;
            if (copy == null) Keep(url, version, transfer.bytes);
            finished(transfer);
        }));
    }

    /// <summary>Deletes the copy of a URL. The index file is written with the next download.</summary>
    public void RemoveAsset(string url)
    {
        if (!Index.assets.Remove(url, out var item) || item?.localPath is not { Length: > 0 } path) return;
        // The index is a file: whatever it says, nothing outside the data folder is deleted.
        if (Files.Inside(Files.DataFolder, Path.GetRelativePath(Files.DataFolder, path)) is { } file) LocalCache.Delete(file);
    }

    /// <summary>Deletes what <see cref="DownloadAndCacheAssetBundle"/> kept.</summary>
    public void DeleteCachedAsset(string url, int version)
    {
        try
        {
            Files.Delete(WebTransfer.VersionedFile(url, version.ToString()));
            LogV2.Log("Deleted : " + url);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            LogV2.LogWarning($"Error in delete file : {url}\t Error: {exception.Message}");
        }
    }

    private static IEnumerator Follow(WebTransfer transfer, Action<float>? progress, Action<string>? fail, Action<WebTransfer>? finished)
    {
        using (transfer)
        {
            while (!transfer.IsDone)
            {
                progress?.Invoke(transfer.Progress);
                yield return null;
            }

            yield return null;
            if (transfer.error is { } error) fail?.Invoke(error);
            else finished?.Invoke(transfer);
        }
    }

    private static IEnumerator Get(string url, Action<float>? progress, Action<string>? fail, Action<WebCall>? finished, float timeout)
    {
        using var call = WebCall.Get(url).Start();
        yield return null;
        var stall = new StallWatch(call, timeout);
        while (!call.IsDone && !stall.IsStalled)
        {
            progress?.Invoke(call.Progress);
            if (Clock.RealDelta > 1 / SlowFrameRate) LogV2.LogError($"fps {1 / Clock.RealDelta} CoroutineDownloadAsset {call.Progress}");
            yield return null;
        }

        if ((call.IsDone ? call.Error : WebTransfer.TimedOut) is { } error) fail?.Invoke(error);
        else finished?.Invoke(call);
    }

    private static uint Hash(string text) => (uint)Hash128.Of(Encoding.UTF8.GetBytes(text)).Value;

    private void Keep(string url, int version, byte[] bytes)
    {
        var path = FileUtilities.SaveFile(bytes, $"{Hash(url)}{Hash(ExtractFileNameFromURL(url))}");
        Index.assets[url] = new() { url = url, localPath = path, version = version, dateCreated = Clock.UtcNow };
        Index.Save();
    }
}
