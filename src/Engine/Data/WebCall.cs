using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace Starlume.Engine;

/// <summary>
/// A web request that routines poll or wait for. It also reads "file://" addresses. Nothing of it runs on other threads
/// as far as the game can see.
/// </summary>
public sealed class WebCall : IWait, IDisposable
{
    /// <summary>Far above any song or bundle; an endless answer must not use up the memory.</summary>
    public const long MaxAnswerBytes = 256 * 1024 * 1024;

    [KeptAcrossWorlds] private static CancellationTokenSource _world = new();

    private readonly CancellationTokenSource _cancel = new();
    private readonly double _started = Clock.RealTime;
    private readonly string? _target;
    private Task<(int Status, byte[] Body, Dictionary<string, string> Headers)>? _task;
    private long _received;
    private long _expected;

    private WebCall(HttpMethod method, string url, string? target)
    {
        Method = method;
        Url = url;
        _target = target;
    }

    /// <summary>Sends the request; tests replace it with their own handler.</summary>
    public static Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>> Transport { get; set; } =
        static (request, cancel) => Network.Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel);

    public HttpMethod Method { get; }
    public string Url { get; }
    public Dictionary<string, string> Headers { get; } = [];
    public HttpContent? Content { get; set; }

    /// <summary>Seconds of real time after which the call ends with an error; 0 waits without limit.</summary>
    public double TimeLimit { get; set; }

    public bool IsDone
    {
        get
        {
            if (_task == null) return false;
            if (!_task.IsCompleted && TimeLimit > 0 && Clock.RealTime - _started > TimeLimit) _cancel.Cancel();
            return _task.IsCompleted;
        }
    }

    public float Progress => IsDone ? 1 : _expected > 0 ? Math.Min(0.99f, (float)Interlocked.Read(ref _received) / _expected) : 0;

    /// <summary>The share of the request that has been sent; 1 at the latest when the answer begins.</summary>
    public float UploadProgress { get; private set; }

    /// <summary>It was aborted or ran into its time limit.</summary>
    public bool IsAborted => _task is { IsCanceled: true };

    public long BytesReceived => Interlocked.Read(ref _received);
    public int Status => _task is { IsCompletedSuccessfully: true } ? _task.Result.Status : 0;

    /// <summary>No response was received.</summary>
    public bool IsNetworkError => IsDone && !_task!.IsCompletedSuccessfully;

    /// <summary>A response with an error status was received.</summary>
    public bool IsHttpError => Status >= 400;

    /// <summary>What went wrong, or null. An HTTP error status counts as an error.</summary>
    public string? Error => !IsDone ? null
        : _task!.IsCanceled ? "Request timeout"
        : _task.Exception is { } exception ? exception.GetBaseException().Message
        : IsHttpError ? $"HTTP/1.1 {Status} {(HttpStatusCode)Status}" : null;

    public byte[] Bytes => _task is { IsCompletedSuccessfully: true } ? _task.Result.Body : [];
    public string Text => Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    public static WebCall Get(string url) => new(HttpMethod.Get, url, null);

    /// <summary>Writes the body straight to a file, which appears only when it is whole.</summary>
    public static WebCall Download(string url, string target) => new(HttpMethod.Get, url, target);

    public static WebCall PostForm(string url, IEnumerable<KeyValuePair<string, string>> form) =>
        new(HttpMethod.Post, url, null) { Content = new FormUrlEncodedContent(form) };

    public static WebCall Send(HttpMethod method, string url, string body, string type = "application/json") =>
        new(method, url, null) { Content = new StringContent(body, Encoding.UTF8, type) };

    /// <summary>Sends the request. It is aborted when <paramref name="lifetime"/> ends, such as a component's.</summary>
    public WebCall Start(CancellationToken lifetime = default)
    {
        if (_task != null) return this;
        var registration = lifetime.Register(Abort);
        // The thread may begin only when this world has gone.
        var world = _world.Token;
        _task = Background.Run(() => Run(world));
        if (lifetime.CanBeCanceled) _task.ContinueWith(_ => registration.Dispose(), TaskScheduler.Default);
        return this;
    }

    public void Abort() => _cancel.Cancel();
    public void Dispose() => _cancel.Cancel();

    /// <summary>Aborts the requests of a world that is discarded, as the end of a process does.</summary>
    internal static void AbortAll() => Interlocked.Exchange(ref _world, new CancellationTokenSource()).Cancel();

    private async Task<(int, byte[], Dictionary<string, string>)> Run(CancellationToken world)
    {
        // It also keeps a request alive that nobody waits for any more: its end must be counted.
        using var registration = world.Register(Abort);
        _cancel.Token.ThrowIfCancellationRequested();
        if (Uri.TryCreate(Url, UriKind.Absolute, out var address) && address.IsFile)
        {
            // The path is taken as written: a file's name may hold characters that an address would escape.
            var bytes = await File.ReadAllBytesAsync(Url["file://".Length..], _cancel.Token);
            _received = bytes.Length;
            return Finish(200, bytes, []);
        }

        if (Device.IsForcedOffline) throw new HttpRequestException("No connection");
        using var request = new HttpRequestMessage(Method, Url);
        if (Content != null)
            request.Content = new CountedContent(Content, await Content.ReadAsByteArrayAsync(), share => UploadProgress = share);
        foreach (var (name, value) in Headers) request.Headers.TryAddWithoutValidation(name, value);
        using var answer = await Transport(request, _cancel.Token).WaitAsync(_cancel.Token);
        UploadProgress = 1;
        _expected = answer.Content.Headers.ContentLength ?? 0;
        await using var body = await answer.Content.ReadAsStreamAsync(_cancel.Token);
        var content = new MemoryStream();
        var buffer = new byte[16384];
        for (int read; (read = await body.ReadAsync(buffer, _cancel.Token)) > 0;)
        {
            content.Write(buffer, 0, read);
            if (Interlocked.Add(ref _received, read) > MaxAnswerBytes) throw new HttpRequestException("The answer is too large");
        }

        if (_expected > 0 && content.Length < _expected) throw new HttpRequestException("The answer was cut off");
        var headers = answer.Headers.Concat(answer.Content.Headers)
            .ToDictionary(header => header.Key, header => string.Join(",", header.Value), StringComparer.OrdinalIgnoreCase);
        var received = content.ToArray();
        if (headers.TryGetValue("Content-Digest", out var digest) && !HasDigest(received, digest))
            throw new HttpRequestException("The answer is damaged or cut off");
        return Finish((int)answer.StatusCode, received, headers);
    }

    /// <summary>Digests of other algorithms than SHA-256 are not checked.</summary>
    private static bool HasDigest(byte[] body, string digest) =>
        !digest.Contains("sha-256=") || digest.Contains($"sha-256=:{Convert.ToBase64String(SHA256.HashData(body))}:");

    private (int, byte[], Dictionary<string, string>) Finish(int status, byte[] body, Dictionary<string, string> headers)
    {
        if (_target == null || status >= 400) return (status, body, headers);
        Files.Write(_target, body);
        return (status, [], headers);
    }
}
