/*
 * Turns a URL into a typed asset in stages. LoadAsync looks among the weakly remembered assets,
 * then Share joins a running request for the URL or starts one, and Fetch takes the file from the
 * disk cache or downloads it there. Read decodes from that file, even right after a download,
 * using the Handler registered for the type. DownloadingRequests and WeakCachedAssets are both
 * keyed by URL alone and changed without locks. A failed download or decode comes back as null.
 */
using System.Collections;
using System.Security.Cryptography;
using System.Text;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>
/// Loads assets by URL through a disk cache that never expires. Overlapping requests share one download, and loaded assets are
/// remembered as long as somebody else holds them. Main thread only.
/// </summary>
public static class AssetsLoader
{
    private const string Folder = "Tindra";
    private const double DownloadSeconds = 120;

    private static readonly Handler DefaultHandler = new(WebCall.Get, static call => call.Bytes);

    private static readonly Dictionary<Type, Handler> DownloadHandlers = new()
    {
        [typeof(AudioClip)] = new(WebCall.Get, static call => AudioClip.Decode(call.Bytes)),
        [typeof(AssetBundle)] = new(WebCall.Get, static call => AssetBundle.LoadFromMemoryAsync(call.Bytes, Path.GetFileName(call.Url))),
        [typeof(Texture)] = new(WebCall.Get, static call => Texture.Decode(call.Bytes)),
        [typeof(Sprite)] = new(WebCall.Get, static call => Texture.Decode(call.Bytes) is { } texture ? new Sprite(texture) : null),
        [typeof(byte[])] = DefaultHandler,
        [typeof(string)] = new(WebCall.Get, static call => call.Text),
    };

    private static readonly Dictionary<string, (Type Type, Task<object?> Asset)> DownloadingRequests = [];
    /// <summary>
    /// Holds one asset per URL whatever its type: loading the same URL as a string after a sprite
    /// replaces the sprite's entry.
    /// </summary>
    private static readonly Dictionary<string, WeakReference> WeakCachedAssets = [];

    /// <summary>Returns the asset, or null if it cannot be loaded. The callback gets the same value first.</summary>
    public static async Task<T?> LoadAsync<T>(string? url, Action<T?>? onComplete = null) where T : class
    {
        // An asset remembered under another type counts as a miss and goes on to Share. An empty
        // URL skips both, yet the callback still runs, with null.
        var asset = string.IsNullOrEmpty(url) ? null : Cached(url) as T ?? (T?)await Share(url, typeof(T));
        onComplete?.Invoke(asset);
        return asset;
    }

    public static async void Load<T>(string? url, Action<T?>? onComplete = null) where T : class => await LoadAsync(url, onComplete);

    /// <summary>Teaches the loader a type of asset. Throws if it knows the type already.</summary>
    public static void AddAssetType(Type type, Func<string, WebCall> makeRequest, Func<WebCall, object?> readResponse) =>
        DownloadHandlers.Add(type, new Handler(makeRequest, readResponse));

    public static void ClearNotAliveAssets()
    {
        // Dictionary.Remove leaves a running enumeration valid, so no copy of the keys is needed;
        // adding an entry here would make it throw.
        foreach (var url in WeakCachedAssets.Keys)
            if (Cached(url) == null) WeakCachedAssets.Remove(url);
    }

    internal static string GetLocalPath(string fileName, bool createDir = true)
    {
        var folder = Path.Combine(Files.DataFolder, Folder);
        if (createDir) Directory.CreateDirectory(folder);
        return Path.Combine(folder, fileName);
    }

    private static object? Cached(string url) =>
        WeakCachedAssets.GetValueOrDefault(url)?.Target is { } asset and not IDestroyable { IsDestroyed: true } ? asset : null;

    private static async Task<object?> Share(string url, Type type)
    {
        // A request for another type waits its turn and then finds the file on disk.
        while (DownloadingRequests.TryGetValue(url, out var running))
        {
            var shared = await running.Asset;
            if (running.Type == type) return shared;
        }

        var result = new TaskCompletionSource<object?>();
        DownloadingRequests[url] = (type, result.Task);
        Complete();
        return await result.Task;

        async void Complete()
        {
            var asset = await Fetch(url, type);
            // Removed before the result is set: SetResult can resume waiters at once, and one
            // wanting another type would loop and find the finished request still listed.
            DownloadingRequests.Remove(url);
            if (asset != null) WeakCachedAssets[url] = new WeakReference(asset);
            result.SetResult(asset);
        }
    }

    private static async Task<object?> Fetch(string url, Type type)
    {
        var path = GetLocalPath(Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(url))), createDir: false);
        // A file that does not decode as this type falls through to a new download to the same
        // path.
        if (File.Exists(path) && await Read(path, type) is { } cached) return cached;
        using var download = WebCall.Download(url, path);
        download.TimeLimit = DownloadSeconds;
        await Finished(download.Start());
        return download.Error == null ? await Read(path, type) : null;
    }

    private static async Task<object?> Read(string path, Type type)
    {
        try
        {
            // A type without a handler gets the raw bytes, which the IsInstanceOfType check below
            // turns into null unless the type can hold a byte array.
            var handler = DownloadHandlers.GetValueOrDefault(type, DefaultHandler);
            using var call = handler.MakeRequest("file://" + path);
            await Finished(call.Start());
            var asset = call.Error == null ? handler.ReadResponse(call) : null;
            if (asset is AssetLoad<AssetBundle> opening)
            {
                await Finished(opening);
                asset = opening.Asset;
            }

            return type.IsInstanceOfType(asset) ? asset : null;
        }
        catch (Exception exception)
        {
            EngineLog.Warning($"The cached file {Path.GetFileName(path)} is no {type.Name}: {exception.Message}");
            return null;
        }
    }

    private static Task Finished(IWait wait)
    {
        // Completes when the host resumes the routine after the wait, which lets async code await
        // an engine operation.
        var done = new TaskCompletionSource();
        REradiv.Host.StartRoutine(Poll());
        return done.Task;

        IEnumerator Poll()
        {
            yield return wait;
            done.SetResult();
        }
    }

    /// <summary>
    /// MakeRequest is given the file address of the cached copy, not the asset's URL, since the
    /// download itself uses WebCall.Download for every type.
    /// </summary>
    private sealed record Handler(Func<string, WebCall> MakeRequest, Func<WebCall, object?> ReadResponse);
}
