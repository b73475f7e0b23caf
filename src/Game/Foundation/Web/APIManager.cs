/*
 * Sends a request object over HTTP by looking up the address registered under its class name,
 * turning the object into a JSON or form body and running the call as a routine on this component.
 * A class has to go through `AddUrl` before its first request; without that, the request ends
 * after an error is logged and its callback is not invoked. `Request` leads through `C_Request` to
 * `Send`, which hands over the call itself, while `RequestWWW` leads to `C_RequestWWW`, which
 * hands over a `WWWResult`. Both routines poll once a frame and dispose the call when they end, so
 * a callback must read what it needs from a `WebCall` before it returns.
 */
using System.Collections;
using System.Net;
using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>Sends request objects to the address that is registered for their class, and logs request and answer.</summary>
public sealed class APIManager : Component
{
    private const string LogTag = LogV2Type.HTTP_REQUEST;
    private const double ConnectSeconds = 20;
    private const double ProcessSeconds = 60;

    /// <summary>Seconds of game time that <see cref="RequestWWW"/> waits.</summary>
    public static float wwwTimeOutTick = 60;

    private static APIManager? _instance;
    private readonly Dictionary<string, APIURLData> _urlMap = [];

    public sealed record APIURLData(string url, HttpMethod httpMethod);

    public static APIManager? Instance => _instance.IfAlive();

    public override void OnCreate()
    {
        // The first live component stays in use; a later one destroys its whole node, with
        // everything else on it.
        if (_instance.Alive()) Node.Destroy();
        else _instance = this;
    }

    /// <summary>Registers or replaces the address for a request class, by its short name.</summary>
    public void AddUrl(string typeName, string url, HttpMethod method) => _urlMap[typeName] = new(url, method);

    /// <summary>The callback receives the finished call, whatever its status, or null when no answer came.</summary>
    public void Request<T>(T data, Action<WebCall?>? callback, Action<float>? processCallback = null,
        APIRequestType type = APIRequestType.WWWFORM)
        where T : IAPIRequestData
    {
        if (Announce(data, type.ToString()) is not { } target) return;
        if (type == APIRequestType.JSON) StartRoutine(C_Request(target, Encoding.UTF8.GetBytes(data.ToJson()), callback, processCallback));
        else if (type == APIRequestType.WWWFORM) StartRoutine(C_Request(target, data.ToWwwForm(), callback, processCallback));
    }

    /// <summary>Posts the data as a form, whichever method is registered.</summary>
    public void RequestWWW<T>(T data, Action<WWWResult>? callback, Action<float>? processCallback = null) where T : IAPIRequestData
    {
        if (Announce(data, "WWW") is { } target) StartRoutine(C_RequestWWW(target.url, data.ToWwwForm(), callback, processCallback));
    }

    public IEnumerator C_Request(APIURLData target, byte[] json, Action<WebCall?>? callback, Action<float>? processCallback) =>
        Send(target, new ByteArrayContent(json) { Headers = { ContentType = new("application/json") } }, callback, processCallback);

    public IEnumerator C_Request(APIURLData target, Dictionary<string, string> form, Action<WebCall?>? callback,
        Action<float>? processCallback) =>
        Send(target, new FormUrlEncodedContent(form), callback, processCallback);

    public IEnumerator C_RequestWWW(string url, Dictionary<string, string> form, Action<WWWResult>? callback,
        Action<float>? processCallback)
    {
        using var call = WebCall.PostForm(url, form).Start(Lifetime);
        // The limit is tested before `IsDone` is read again, so a call that finishes in the very
        // frame that reaches the limit still counts as timed out: at 59.99 seconds, a frame of
        // 0.02 gives 60.01 and `TIME_OUT`.
        for (var elapsed = 0f; !call.IsDone;)
        {
            processCallback?.Invoke(call.UploadProgress);
            yield return null;
            elapsed += Clock.Delta;
            if (elapsed < wwwTimeOutTick) continue;
            LogV2.LogError(LogTag, "APIManager: [RESPONSE] ERROR: TIMEOUT");
            callback?.Invoke(new() { type = WWWResultType.TIME_OUT });
            yield break;
        }

        if (call.Error == null)
        {
            LogV2.Log(LogTag, "APIManager: [RESPONSE] :" + call.Text);
        }
        else
        {
            LogV2.LogError(LogTag, "APIManager: [RESPONSE] ERROR: " + call.Error);
            LogV2.LogError(LogTag, "APIManager: [RESPONSE] ERROR's content: " + call.Text);
        }

        callback?.Invoke(
            new() { type = call.Error == null ? WWWResultType.SUCCESS : WWWResultType.FAILED, error = call.Error, text = call.Text });
    }

    /// <summary>Logs the request and returns its address, or null for a class that is not registered.</summary>
    private APIURLData? Announce<T>(T data, string kind) where T : IAPIRequestData
    {
        // The key comes from the type argument, not from the object: data passed through a
        // variable of a base type is looked up under the base type's name.
        if (_urlMap.TryGetValue(typeof(T).Name, out var target))
            LogV2.Log(LogTag, $"APIManager: [REQUEST][{kind}][{target.url}] : {data.ToJson()}");
        else LogV2.LogError(LogTag, "APIManager can not request cause you did not init this type yet");
        return target;
    }

    private IEnumerator Send(APIURLData target, HttpContent body, Action<WebCall?>? callback, Action<float>? processCallback)
    {
        // A class registered with an empty address gets its null answer at once, with no call
        // made.
        if (string.IsNullOrEmpty(target.url))
        {
            callback?.Invoke(null);
            yield break;
        }

        using var call = WebCall.Send(target.httpMethod, target.url, "");
        call.Content = body;
        call.Start(Lifetime);
        var start = Clock.RealTime;
        // Both limits count real seconds from the start, and the first uploaded progress switches
        // from one to the other. With nothing uploaded the wait ends at 20 seconds; with an upload
        // begun at second 5 it ends at 60, not 65.
        while (!call.IsDone && Clock.RealTime - start < (call.UploadProgress > 0 ? ProcessSeconds : ConnectSeconds))
        {
            // A GET reports its general progress, other methods that of the upload.
            processCallback?.Invoke(target.httpMethod == HttpMethod.Get ? call.Progress : call.UploadProgress);
            yield return null;
        }

        if (body is FormUrlEncodedContent) LogV2.Log(LogTag, $"APIManager response time : {(Clock.RealTime - start) * 1000:0}ms");
        LogV2.Log(LogTag, Describe(call));
        // The status decides, not `IsDone` or the error: a 404 arrives as a call, so the callback
        // has to check the status itself.
        callback?.Invoke(call.Status > 0 ? call : null);
    }

    /// <summary>
    /// The order of the cases matters: an unfinished call is described as a timeout before its
    /// error states are looked at. The upload test matches the one in `Send`, so the text names the
    /// limit that ran out.
    /// </summary>
    private static string Describe(WebCall call) => call switch
    {
        { IsDone: false, UploadProgress: > 0 } => "Processing the request Timed Out!",
        { IsDone: false } => "Connection Timed Out!",
        { IsAborted: true } => "Request Aborted!",
        { IsNetworkError: true } => "Request Finished with Error! " + call.Error,
        { IsHttpError: true } => "APIManager Request Finished Successfully, but the server sent an error. "
            + $"Status Code: {call.Status}-{(HttpStatusCode)call.Status} Message: {call.Text}",
        _ => "APIManager [RESPONSE] : " + call.Text,
    };
}
