using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Pictures by URL: loaded once, shared by all who ask, and on request kept as files. A picture that fails is told to nobody
/// but those who wait with an error handler, and may be asked for again.
/// </summary>
public sealed class ResourceLoaderManager : Singleton<ResourceLoaderManager>
{
    private const float Timeout = 5;
    private const int Retries = 3;
    private readonly Dictionary<string, WebTransfer> dicResourceLoader = [];
    private readonly Dictionary<string, Texture> dicTextureLoader = [];
    private readonly Dictionary<string, Sprite> dicSpriteLoader = [];
    private readonly Dictionary<string, List<Action<Sprite>>> dicWait = [];

    /// <summary>Loads a picture; with <paramref name="needRetry"/> some rounds more before the error handler hears of a failure.</summary>
    public void DownLoadTexture(string? url, Action<Texture> callback, Action? error = null, bool needRetry = false, int maxRetry = 0,
        float wait = 0)
    {
        if (string.IsNullOrEmpty(url))
        {
            Helpers.Callback(error);
            return;
        }

        if (dicTextureLoader.TryGetValue(url, out var known) && known.Alive())
        {
            callback(known);
            return;
        }

        DownloadFileUtil.Instance.OnDownloadFile2<Texture>(url, (transfer, _) =>
        {
            if (transfer?.texture is { } texture)
            {
                dicTextureLoader[url] = texture;
                callback(texture);
            }
            else if (needRetry && maxRetry > 0)
            {
                LogV2.Log($"retry: {maxRetry - 1}");
                DownLoadTexture(url, callback, error, needRetry, maxRetry - 1, wait);
            }
            else
            {
                Helpers.Callback(error);
            }
        }, null, Timeout, Retries, wait);
    }

    /// <summary>A picture as a sprite, cut to a centred square unless its size is kept. Requests for one URL share one download.</summary>
    public void DownloadSprite(string? url, Action<Sprite> callback, bool keepSize = false)
    {
        if (string.IsNullOrEmpty(url)) return;
        if (dicSpriteLoader.TryGetValue(url, out var known) && known.Alive())
        {
            callback(known);
            return;
        }

        if (dicWait.TryGetValue(url, out var waiting))
        {
            waiting.Add(callback);
            return;
        }

        dicWait[url] = [callback];
        DownLoadTexture(url, texture =>
        {
            var sprite = dicSpriteLoader[url] = keepSize ? new Sprite(texture) : Sprite.Square(texture);
            if (dicWait.Remove(url, out var askers))
                foreach (var asker in askers) asker(sprite);
        }, () => dicWait.Remove(url));
    }

    /// <summary>The whole picture as a sprite; with <paramref name="cacheLocal"/> it is also kept in the data folder.</summary>
    public void DownloadSpriteDefault(string? url, Action<Sprite>? callback, bool cacheLocal = false)
    {
        if (string.IsNullOrEmpty(url)) return;
        var file = url[(url.LastIndexOfAny(['/', '\\', ',']) + 1)..];
        var isLocal = cacheLocal && CheckExistCacheFile(file);
        if (isLocal) url = GetPathFileCache(file);
        if (dicSpriteLoader.TryGetValue(url, out var known) && known.Alive())
        {
            callback?.Invoke(known);
            return;
        }

        DownLoadTexture(url, texture =>
        {
            var sprite = dicSpriteLoader[url] = new Sprite(texture);
            if (cacheLocal && !isLocal) SaveToLocalCacheFile(texture, file);
            callback?.Invoke(sprite);
        });
    }

    /// <summary>The kept transfer of an address, or null.</summary>
    public WebTransfer? GetWWW(string url) => dicResourceLoader.GetValueOrDefault(url);

    /// <summary>Keeps a finished transfer; one with an error is not worth keeping.</summary>
    public void AddWWW(string key, WebTransfer? w)
    {
        if (w is { IsDone: true, error: null }) dicResourceLoader[key] = w;
    }

    /// <summary>The kept transfers by their addresses.</summary>
    public Dictionary<string, WebTransfer> GetLoader() => dicResourceLoader;

    public void ClearWWW(string url) => dicResourceLoader.Remove(url);

    /// <summary>Frees all that was loaded from an address, except what was taken from a bundle.</summary>
    public void DisposeWWW(string url, WebTransfer? w)
    {
        if (w == null) return;
        if (w.assetBundle.Alive()) w.assetBundle.Unload(unloadAllLoadedObjects: false);
        else if (w.texture.Alive()) w.texture.Destroy();
        w.Dispose();
        RemoveTexture(url);
        dicTextureLoader.Remove(url);
        dicSpriteLoader.Remove(url);
        dicResourceLoader.Remove(url);
    }

    public void RemoveTexture(string key)
    {
        if (!dicTextureLoader.TryGetValue(key, out var texture) || !texture.Alive()) return;
        texture.Destroy();
        dicTextureLoader.Remove(key);
        dicResourceLoader.Remove(key);
    }

    /// <summary>Frees the kept song files and bundles.</summary>
    public void FreeAudioAndAssetBundle()
    {
        foreach (var (url, transfer) in dicResourceLoader)
        {
            if (transfer.assetBundle.Alive()) transfer.assetBundle.Unload(unloadAllLoadedObjects: true);
            else if (!url.Contains(".mp3")) continue;
            transfer.Dispose();
            dicResourceLoader.Remove(url);
        }
    }

    /// <summary>Frees all transfers and pictures. Sprites made of them must not be used any more.</summary>
    public void FreeMemory()
    {
        foreach (var texture in dicTextureLoader.Values)
            if (texture.Alive()) texture.Destroy();
        foreach (var transfer in dicResourceLoader.Values)
        {
            if (transfer.assetBundle.Alive()) transfer.assetBundle.Unload(unloadAllLoadedObjects: true);
            else if (transfer.Data is AudioClip clip) clip.Destroy();
            else if (transfer.texture.Alive()) transfer.texture.Destroy();
            transfer.Dispose();
        }

        dicTextureLoader.Clear();
        dicSpriteLoader.Clear();
        dicResourceLoader.Clear();
    }

    public bool CheckExistCacheFile(string file) => CachePath(file) is { } path && File.Exists(path);

    public string GetPathFileCache(string file) => "file://" + CachePath(file);

    public void SaveToLocalCacheFile(Texture tex, string file)
    {
        if (CachePath(file) is { } path) FileUtilities.SaveFile(tex.EncodePng(), path, isAbsolutePath: true);
    }

    /// <summary>Null for a name that would leave the data folder.</summary>
    private static string? CachePath(string file) => Files.Inside(Files.DataFolder, file.Contains(".png") ? file : file + ".png");
}
