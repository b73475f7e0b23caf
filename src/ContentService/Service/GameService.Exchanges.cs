/*
 * Runs one request for a query and turns the answer into a typed record. Each method goes through
 * Send, which marks the call's span, and then Read, which parses the body or builds an empty
 * record that carries the error. Service errors and unreadable JSON come back inside the record,
 * so callers must check its response code before they use the data. Search and single-song
 * exchanges throw on an empty success, while artist and license exchanges accept it.
 */
using System.Net;
using System.Text.Json;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// The exchange behind each query: it sends the request, fills the spans and reads the answer. The record that it returns carries
/// the exchange's response code, or 0 when the body was unreadable.
/// </summary>
public sealed partial class GameService
{
    private const string Unauthorized = "Http is unauthorized";

    /// <exception cref="InvalidDataException">The service answered 200 without a body.</exception>
    public async Task<SearchSongResponse> ExecuteGetSearchSongApi(string url, RestType type, Activity span)
    {
        var (call, request) = StartCall(span, url);
        var response = await Send(url, type, null, span, call, Unauthorized);
        if (response.HasError) QVNDebug.Error("Response has error. " + response.ErrorMessage);
        else Observe(response, span, call, _searchSampling, request);
        // An error answer passes this check even without a body; only an empty success throws, and
        // the query's catch block then reports it.
        RequireBody(response);
        var page = Read<SearchSongResponse>(response, "", out var isUnreadable);
        // Observe has already had this call, so Conclude is used: it leaves a finished span alone.
        if (isUnreadable) Conclude(call, ResultCode.ExceptionFlow, page.ErrorMessage);
        return page;
    }

    /// <param name="root">The root of the trace when the song is fetched as a step of another operation.</param>
    /// <exception cref="InvalidDataException">The service answered 200 without a body.</exception>
    public async Task<SingleSongResponse> ExecuteGetSongApi(string url, RestType type, string songId, Activity span, Activity? root)
    {
        var (call, request) = StartCall(span, url);
        // Taken before the request, so the reported duration includes any token recovery inside
        // Send.
        var started = Utils.UnixNow;
        var response = await Send(url, type, null, span, call.SetSongId(songId), Unauthorized);
        // Throws before any download event is sent here; GetSong sends the failure event from its
        // catch block instead.
        RequireBody(response);
        var song = Read<SingleSongResponse>(response, "", out var isUnreadable);
        if (response.HasError)
        {
            _logService.SendEvent_Download(new DataRequest_Download { failure_reason = response.ErrorMessage });
            QVNDebug.Error(response.ErrorMessage);
        }
        else if (isUnreadable)
        {
            // Observe is skipped for an unreadable song, so the call's span has to be finished
            // here.
            call.FinishSpan(song.ErrorMessage);
        }
        else
        {
            SendSongEvent(url, songId, response.Size, started);
            Observe(response, root ?? span, call, _contentSampling, request);
        }

        return song;
    }

    /// <summary>
    /// The caller starts the call and request spans and passes them in. There is no JSON body.
    /// </summary>
    public Task<ArtistResponse> ExecuteArtistApi(string url, RestType type, Activity span, Activity call, Activity request) =>
        ExecuteListApi<ArtistResponse>(url, type, null, span, call, request, _artistSampling, "Download song has exception: ");

    public Task<LicenseCheckResponse> ExecuteCheckLicenseApi(
        string url, RestType type, string json, Activity span, Activity call, Activity request) =>
        ExecuteListApi<LicenseCheckResponse>(url, type, json, span, call, request, _licenseSampling, "Check License has exception: ");

    /// <summary>An exchange for which an empty body is an empty list.</summary>
    private async Task<T> ExecuteListApi<T>(
        string url, RestType type, string? json, Activity span, Activity call, Activity request, StoredInt sampling, string logPrefix)
        where T : IResponse, new()
    {
        // With no text of its own for a 401, the span gets the response's error message.
        var response = await Send(url, type, json, span, call, unauthorizedText: null);
        if (!response.HasError) Observe(response, span, call, sampling, request);
        QVNDebug.ErrorIf(IsEmptySuccess(response), "Json return should not be null or empty, please double check API params.");
        // The unreadable flag can be dropped, since such a record has response code 0 and the
        // queries treat that as a failure.
        return Read<T>(response, logPrefix, out _);
    }

    /// <summary>Sends with token recovery. An error finishes the call's span, and a lasting 401 the operation's too.</summary>
    private async Task<HttpResponse> Send(string url, RestType type, string? json, Activity span, Activity call, string? unauthorizedText)
    {
        var response = await ExecuteApi(url, type, call, json);
        // Set before the error check, so that failed calls carry their status and size too.
        call.SetStatusCode((int)response.StatusCode).SetContentData(response.Size, response.ContentEncoding);
        if (!response.HasError) return response;
        call.SetResponseCode(response.ResponseCode, response.ErrorMessage, response.ErrorDetail).FinishSpan(response.ErrorMessage);
        // The operation's span is closed here with the specific 401 result. When the query later
        // calls Fail, Conclude finds it finished and the general code does not replace this one.
        if (response.StatusCode == HttpStatusCode.Unauthorized)
            Conclude(span, ResultCode.HttpIsUnauthorized, unauthorizedText ?? response.ErrorMessage);
        return response;
    }

    /// <summary>
    /// Parses only a successful answer that has a body; otherwise the record starts empty. An error
    /// that carries code 1000 is turned into ServerUnknownError, or the queries would deliver an
    /// empty record as a success.
    /// </summary>
    private static T Read<T>(HttpResponse response, string logPrefix, out bool isUnreadable) where T : IResponse, new()
    {
        isUnreadable = false;
        try
        {
            var record = response.HasError || IsEmptySuccess(response) ? new T() : JsonMapper.Plain.Read<T>(response.Data!);
            // An error document may carry any positive code, even the one that means success here.
            record.ResponseCode = response is { HasError: true, ResponseCode: Succeeded }
                ? (int)ResultCode.ServerUnknownError
                : response.ResponseCode;
            // Replaces whatever message the body itself held.
            record.ErrorMessage = response.ErrorMessage;
            return record;
        }
        catch (JsonException exception)
        {
            // Only malformed JSON is handled here. Other exceptions travel up to the query's catch
            // block.
            QVNDebug.Error(logPrefix + exception);
            isUnreadable = true;
            return new T { ErrorMessage = exception.Message };
        }
    }

    /// <summary>
    /// A null or empty string counts, but a body of blanks does not and goes to the parser.
    /// </summary>
    private static bool IsEmptySuccess(HttpResponse response) => !response.HasError && string.IsNullOrEmpty(response.Data);

    private static void RequireBody(HttpResponse response)
    {
        if (IsEmptySuccess(response)) throw new InvalidDataException("The answer is empty");
    }

    private void SendSongEvent(string url, string songId, long size, long started)
    {
        var ended = Utils.UnixNow;
        // Keeps the division below valid when both times are equal or the clock was set back. For
        // example, size 500,000 and duration 250 give a speed of 2,000,000.
        var duration = Math.Max(ended - started, 1);
        _logService.SendEvent_Download(new DataRequest_Download
        {
            data_type = "get_song",
            link = url,
            qvn_song_id = songId,
            size = size,
            start_time = started,
            end_time = ended,
            duration = duration,
            speed = int.CreateSaturating(size * 1000 / duration),
        });
    }
}
