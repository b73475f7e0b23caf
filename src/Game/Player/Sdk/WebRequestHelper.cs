/*
 * Builds web calls and runs them as routines that report through a callback. The public methods
 * create the call, signing it where they take a token, and hand it to Run, which waits for it and
 * fills one ResponseData. Nothing is started until the caller steps the returned routine. On
 * failure the body is read as an error record and the status is added.
 */
using System.Collections;
using Starlume;
using Starlume.Engine;

namespace Zelltone.ZelSDK;

/// <summary>The SDK's requests. Each is a routine that calls back once, with either data or an error.</summary>
public static class WebRequestHelper
{
    public static IEnumerator Get(string uri, string token, Action<ResponseData>? res) => Run(Signed(WebCall.Get(uri), token), "GET", res);

    /// <summary>The header is not sent.</summary>
    public static IEnumerator Post(string uri, string data, Action<ResponseData>? res, string? header = null) =>
        Run(WebCall.Send(HttpMethod.Post, uri, data), "POST", res);

    public static IEnumerator Put(string uri, string token, string data, Action<ResponseData>? res) =>
        Run(Signed(WebCall.Send(HttpMethod.Put, uri, data), token), "PUT", res);

    public static IEnumerator DownloadImage(string imageUrl, Action<ResponseData>? res) =>
        Run(WebCall.Get(imageUrl), "Download img", res, static call => Texture.Decode(call.Bytes));

    /// <summary>Null when the text is not an error record.</summary>
    public static ErrorResponseData? ParseError(string rawError)
    {
        if (!JsonMapper.Plain.TryRead<ErrorResponseData>(rawError, out var error, out _)) return null;
        if (error.message.Length > 0) LogV2.LogError(error.message);
        return error;
    }

    private static WebCall Signed(WebCall call, string token)
    {
        call.Headers["Authorization"] = "bearer " + token;
        return call;
    }

    private static IEnumerator Run(WebCall call, string what, Action<ResponseData>? res, Func<WebCall, object?>? read = null)
    {
        using (call)
        {
            call.TimeLimit = CloudBackend.TimeLimit;
            yield return call.Start();
            // Without read, the body's text is the data. A null from read counts as a failure too,
            // even when the call reports no error; an empty text does not.
            var reply = new ResponseData { data = call.Error != null ? null : read == null ? call.Text : read(call) };
            if (reply.data != null)
            {
                LogV2.Log(what + " complete!");
            }
            else
            {
                // A body that is no error record still yields an empty one, so the status has a
                // place to go.
                reply.error = ParseError(call.Text) ?? new();
                reply.error.statusCode = call.Status;
            }

            res?.Invoke(reply);
        }
    }
}
