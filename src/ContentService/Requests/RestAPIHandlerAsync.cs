/*
 * Takes a call through three steps: CreateRequest copies the default headers into a message,
 * Transfer sends and decodes it on a worker while the caller waits by frames, and ReadOutcome
 * turns the status into the SDK's codes. An exception in any of them ends in the catch of
 * AsyncCallApi and becomes HasError with its message, so callers test the response. The default
 * headers are shared between calls, but each request carries its own copy.
 */
using System.Net;
using System.Text;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// The SDK's HTTP client: sends a request with the current default headers and always completes, on the main thread,
/// with an <see cref="HttpResponse"/>. The time-out runs on the world's clock.
/// </summary>
public sealed partial class RestAPIHandlerAsync(TimeSpan timeout)
{
    private const string NoInternet = "No internet connection to call api";

    public RestAPIHandlerAsync(int timeoutMilliseconds = 60_000) : this(TimeSpan.FromMilliseconds(timeoutMilliseconds))
    {
    }

    /// <summary>
    /// An empty array becomes an empty string, not null: a POST then sends an empty JSON body and a
    /// PUT sends none.
    /// </summary>
    public Task<HttpResponse> AsyncCallApi(string url, RestType type, byte[] body) =>
        AsyncCallApi(url, type, Encoding.UTF8.GetString(body));

    public async Task<HttpResponse> AsyncCallApi(string url, RestType type, string? json = null)
    {
        QVNDebug.Log(url);
        var response = new HttpResponse();
        // The random tag ties together the log lines of one call when several overlap.
        var tag = $"[{Utils.RandomCode(2)}] ";
        var logsBodies = !CarriesCredentials(url);
        try
        {
            if (!Utils.IsInternetReachable)
            {
                QVNDebug.Error(tag + NoInternet);
                // Thrown to reach the catch below, which leaves both codes at 0 and puts this text
                // into ErrorMessage.
                throw new HttpRequestException(NoInternet);
            }

            QVNDebug.Log($"{tag}Call Api {type} {url}" + (logsBodies && !string.IsNullOrEmpty(json) ? ", json data: " + json : ""));
            if (await Transfer(CreateRequest(url, type, json)) is not { } answer)
            {
                QVNDebug.Error($"{tag}Request timeout, api: {url}");
                return new() { ResponseCode = (int)HttpStatusCode.RequestTimeout, HasError = true, ErrorMessage = "Request timeout" };
            }

            QVNDebug.Log($"{tag}Response data: " + (logsBodies ? answer.Data : $"{type} {url}"));
            response.StatusCode = answer.StatusCode;
            // Runs before the body is stored. If an error body cannot be parsed, the catch keeps
            // the status already set, while Data stays null and ResponseCode 0.
            ReadOutcome(response, answer.Data!);
            response.Data = answer.Data;
            response.Size = answer.Size;
            response.ContentEncoding = answer.ContentEncoding;
            response.observability = answer.observability;
        }
        catch (Exception exception)
        {
            QVNDebug.Error($"{tag}Sending error, api: {url}\nException: {exception}");
            response.HasError = true;
            response.ErrorMessage = exception.Message;
        }

        return response;
    }

    /// <summary>
    /// The bodies of these two calls stay out of the log. The match is case-sensitive and on the
    /// end of the URL, so it relies on the path coming last.
    /// </summary>
    private static bool CarriesCredentials(string url) =>
        url.EndsWith(APIConstant.Api.INIT, StringComparison.Ordinal) || url.EndsWith(APIConstant.Api.REFRESH, StringComparison.Ordinal);

    private static void ReadOutcome(HttpResponse response, string body)
    {
        response.HasError = response.StatusCode != HttpStatusCode.OK;
        if (!response.HasError)
        {
            response.ResponseCode = (int)ResultCode.Success;
            return;
        }

        var error = JsonMapper.Plain.Read<ErrorResponse>(body).error;
        // A missing code is replaced together with its message: code 0 becomes 3007, while a code
        // such as 1234 passes through unchanged.
        if (error.code < 1) error = new Error { code = (int)ResultCode.ServerUnknownError, message = "Server Unknown Error" };
        response.ResponseCode = error.code;
        response.ErrorMessage = error.message;
        response.ErrorDetail = error.detail;
    }

    private HttpRequestMessage CreateRequest(string url, RestType type, string? json)
    {
        // A value outside the enum is sent as GET.
        var request = new HttpRequestMessage(Enum.IsDefined(type) ? new HttpMethod(type.ToString()) : HttpMethod.Get, url);
        // POST needs a body: null throws, which the caller reports as a failed response, but an
        // empty string is accepted. PUT goes without content when there is no JSON, and GET and
        // DELETE ignore it.
        if (type == RestType.POST || (type == RestType.PUT && !string.IsNullOrEmpty(json)))
            request.Content = new StringContent(json ?? throw new ArgumentNullException(nameof(json)), Encoding.UTF8, "application/json");
        // Copied now: the next request may change the defaults before a worker thread sends this one.
        foreach (var (name, values) in _headers.NonValidated) request.Headers.TryAddWithoutValidation(name, values);
        return request;
    }

    /// <summary>Sends and decodes on a worker thread. Returns null when the time-out comes first.</summary>
    private async Task<HttpResponse?> Transfer(HttpRequestMessage request)
    {
        var client = Network.RawClient;
        var cancel = new CancellationTokenSource();
        var transfer = Background.Run(async () =>
        {
            using var sent = request;
            // Returns once the headers are in, so the declared length can be read before the body
            // is. The same token covers both the sending and the reading.
            using var answer = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel.Token);
            return new HttpResponse
            {
                StatusCode = answer.StatusCode,
                // Read before the body, whose buffering would make up a length.
                Size = answer.Content.Headers.ContentLength ?? 0,
                ContentEncoding = string.Join(", ", answer.Content.Headers.ContentEncoding),
                observability = Observability.From(answer.Headers),
                Data = await ResponseBody.Read(answer.Content, cancel.Token),
            };
        });
        // A failed transfer also counts as completed, and awaiting it here rethrows its exception
        // for AsyncCallApi to report.
        if (await FrameWait.Until(() => transfer.IsCompleted, timeout.TotalSeconds)) return await transfer;
        cancel.Cancel();
        return null;
    }
}
