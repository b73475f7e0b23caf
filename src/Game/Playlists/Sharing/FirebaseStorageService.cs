using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The client of the shared server's file storage, which holds the shared playlists. Callbacks come on the main thread.</summary>
public sealed class FirebaseStorageService : MonoSingleton<FirebaseStorageService>
{
    public const int MaxDownloadBytes = 1_048_576;
    private const double TimeLimit = 15;

    public bool IsReady { get; private set; }

    /// <summary>There is no sign-in to wait for: every request carries the device's anonymous token.</summary>
    public void Initialize() => IsReady = true;

    public void UploadPlaylist(string id, byte[] bytes, Action<bool>? callback)
    {
        if (PathOf(id) is { } path) Upload(path, bytes, callback);
        else callback?.Invoke(false);
    }

    /// <summary>Calls back with the empty text if there is no such record.</summary>
    public void DownloadPlaylist(string id, Action<string> callback)
    {
        if (PathOf(id) is { } path) Download(path, callback);
        else callback("");
    }

    public void Upload(string path, byte[] bytes, Action<bool>? callback)
    {
        var call = WebCall.Send(HttpMethod.Put, Deployment.Storage + path, "");
        call.Content = new ByteArrayContent(bytes);
        StartRoutine(Run(call, isDone => callback?.Invoke(isDone)));
    }

    /// <summary>Calls back with the file's text, or with the empty text after any failure.</summary>
    public void Download(string path, Action<string> callback)
    {
        var call = WebCall.Get(Deployment.Storage + path);
        StartRoutine(Run(call, isDone => callback(isDone ? call.Text : "")));
    }

    /// <summary>Ids come from links, so only a GUID may become part of a path.</summary>
    private static string? PathOf(string id) => Guid.TryParseExact(id, "D", out var guid) ? $"playlists/{guid:D}.json" : null;

    private static IEnumerator Run(WebCall call, Action<bool> callback)
    {
        call.TimeLimit = TimeLimit;
        call.Start();
        while (!call.IsDone && call.BytesReceived <= MaxDownloadBytes) yield return null;
        var error = call.BytesReceived > MaxDownloadBytes ? "The file is too large" : call.Error;
        call.Abort();
        if (error != null) LogV2.LogWarning($"Storage: {call.Method} failed: {error}");
        callback(error == null);
    }
}
