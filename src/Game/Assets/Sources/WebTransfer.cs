using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A download that ends as an asset of a given type. It is done only when the answer has been decoded, on a worker thread; an
/// answer that is no such asset is an error, and so is a server that falls silent.
/// </summary>
public sealed class WebTransfer : IAsyncOperation, IDisposable
{
    public const string TimedOut = "Request timed out";
    private const string VersionedFolder = "bundlecache";

    private readonly WebCall _call;
    private readonly StallWatch _stall;
    private readonly string? _cacheFile;
    private AssetLoad<object>? _decoding;
    private bool _isDone;

    /// <param name="stallSeconds">The longest time without progress; by default the asset loader's.</param>
    public WebTransfer(string url, Type type, float? stallSeconds = null) : this(url, type, stallSeconds, null) { }

    private WebTransfer(string url, Type type, float? stallSeconds, string? cacheFile)
    {
        this.url = url;
        this.type = type;
        _cacheFile = cacheFile;
        _call = WebCall.Get(File.Exists(cacheFile) ? "file://" + cacheFile : url).Start();
        _stall = new StallWatch(_call, stallSeconds ?? Resources2.Api.config.timeOut);
    }

    public string url { get; }
    public Type type { get; }
    public string? error { get; private set; }

    /// <summary>The asset; null for a type that cannot be downloaded.</summary>
    public object? Data => _decoding?.Asset;

    /// <summary>The status of the answer; 0 if none came.</summary>
    public int Status => _call.Status;

    public byte[] bytes => _call.Bytes;
    public string text => _call.Text;
    public Texture? texture => Data as Texture;
    public AssetBundle? assetBundle => Data as AssetBundle;
    public long bytesDownloaded => _call.BytesReceived;
    public float Progress => _call.Progress;
    public bool IsDone => _isDone || (_isDone = Advance());

    /// <summary>It has not failed, and nobody has destroyed its asset.</summary>
    public bool IsUsable => error == null && Data is not IDestroyable { IsDestroyed: true };

    /// <summary>Downloads a plain bundle once for each version, and reads it from the data folder afterwards.</summary>
    public static WebTransfer VersionedBundle(string url, string version, float? stallSeconds = null) =>
        new(url, typeof(AssetBundle), stallSeconds, VersionedFile(url, version));

    /// <summary>Where <see cref="VersionedBundle"/> keeps a bundle.</summary>
    public static string VersionedFile(string url, string version) =>
        Path.Combine(Files.DataFolder, VersionedFolder, Hash128.Of(Encoding.UTF8.GetBytes($"{version} {url}")).ToString());

    /// <summary>Aborts the download if it is still running.</summary>
    public void Dispose() => _call.Dispose();

    private bool Advance()
    {
        if (!_call.IsDone)
        {
            if (!_stall.IsStalled) return false;
            error = TimedOut;
            _call.Abort();
            return true;
        }

        error = _call.Error;
        if (error != null || !AssetDecoder.Supports(type)) return true;
        var body = _call.Bytes;
        _decoding ??= AssetDecoder.Decode(type, () => body, url);
        if (!_decoding.IsDone) return false;
        error = _decoding.Error;
        if (_cacheFile == null) return true;
        if (error != null) LocalCache.Delete(_cacheFile);
        else if (!File.Exists(_cacheFile)) FileUtilities.SaveFile(body, _cacheFile, isAbsolutePath: true);
        return true;
    }
}

/// <summary>Measures how long a call has received nothing.</summary>
internal sealed class StallWatch(WebCall call, float seconds)
{
    private long _received;
    private double _since = Clock.RealTime;

    public bool IsStalled
    {
        get
        {
            if (call.BytesReceived != _received)
            {
                _received = call.BytesReceived;
                _since = Clock.RealTime;
            }

            return Clock.RealTime - _since >= seconds;
        }
    }
}
