using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>A web of fixed answers by path, for addresses that are not our services'. Everything else is 404.</summary>
internal sealed class FakeWeb
{
    public const string Host = "https://files.example/";

    private readonly ConcurrentDictionary<string, byte[]> _files = [];

    public FakeWeb()
    {
        Device.IsForcedOffline = false;
        Device.HasNetwork = static () => true;
        WebCall.Transport = Answer;
    }

    public ConcurrentQueue<string> Asked { get; } = [];

    /// <summary>Paths that never answer.</summary>
    public HashSet<string> Silent { get; } = [];

    /// <summary>Paths at which the server fails, for now.</summary>
    public HashSet<string> Failing { get; } = [];

    public static byte[] Picture(int side) => new Texture(side, side).EncodePng();

    public void Put(string path, byte[] body) => _files[path] = body;

    public void Put(string path, string text) => Put(path, Encoding.UTF8.GetBytes(text));

    private async Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken cancel)
    {
        var path = request.RequestUri!.AbsolutePath[1..];
        Asked.Enqueue(path);
        if (Silent.Contains(path)) await Task.Delay(Timeout.Infinite, cancel);
        if (Failing.Contains(path)) return new(HttpStatusCode.ServiceUnavailable);
        if (path == "echo")
            return new() { Content = new StringContent($"{request.Method} {await request.Content!.ReadAsStringAsync(cancel)}") };
        return _files.TryGetValue(path, out var body) ? new() { Content = new ByteArrayContent(body) } : new(HttpStatusCode.NotFound);
    }
}

internal static class LoaderWaits
{
    /// <summary>Steps until the request is done and its cache file is written.</summary>
    public static R2_AssetT<T> Finish<T>(this Headless host, R2_AssetT<T>? request) where T : class
    {
        host.Until(() => request!.isDone && !Background.IsBusy, 60);
        host.Step();
        return request!;
    }
}
