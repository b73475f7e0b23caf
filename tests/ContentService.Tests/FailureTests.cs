/*
 * Tests what becomes of failed and unusual answers, both in the queries of GameService and in the
 * REST caller below them. The rig signs in before each test, and its Faults then supply the
 * answers, from silence to a body cut in half. Its recorded requests and spans show how often a
 * query was sent and how its failure was reported. Time limits are reached by running the game's
 * clock.
 */
using System.IO.Compression;
using System.Text;
using Microsoft.AspNetCore.Http;
using Starlume.Services;

namespace Music.QVN.Tests;

public sealed class FailureTests : IDisposable
{
    private readonly SdkRig _rig = new SdkRig().SignIn();

    private GameService Service => _rig.Service;
    private string Url => Service.Endpoint + "/x";

    public void Dispose() => _rig.Dispose();

    /// <summary>
    /// The callback gets NullResponseData in each case; spanResult and responseCode are what the
    /// root span has to carry. The code 4010 of the 401 is passed on, whereas a 500 without a code,
    /// or with the success code 1000, becomes 3007.
    /// </summary>
    [Theory]
    [InlineData("silence", 3005, 408, "Request timeout")]
    [InlineData("stall", 3005, 408, "Request timeout")]
    [InlineData("401", 3004, 4010, "Who?")]
    [InlineData("500", 3005, 3007, "Server Unknown Error")]
    [InlineData("500 that claims success", 3005, 3007, "Fine")]
    [InlineData("cut-off gzip", 3005, 0, "cut off")]
    [InlineData("wrong JSON", 3005, 0, "could not be converted")]
    [InlineData("stopped", 3005, 0, "")]
    [InlineData("offline", 3005, 0, "No internet connection to call api")]
    public void Every_query_ends_a_failure_with_one_callback_in_time(string fault, int spanResult, int responseCode, string reason)
    {
        foreach (var path in new[] { "/search", "/song/song-101", "/artists", "/license" })
        {
            _rig.Faults[path] = fault switch
            {
                "silence" => SdkRig.Silence,
                "stall" => Stall,
                "401" => SdkRig.Reply(401, """{"error":{"code":4010,"message":"Who?"}}"""),
                "500" => SdkRig.Reply(500, """{"error":{"message":"Oops"}}"""),
                "500 that claims success" => SdkRig.Reply(500, """{"error":{"code":1000,"message":"Fine"}}"""),
                "cut-off gzip" => CutOff,
                _ => SdkRig.Reply(200, """{"data":7,"artists":7}"""),
            };
        }

        if (fault == "stopped") _rig.StopServer();
        Device.IsForcedOffline = fault == "offline";

        Check<ISearchSongResponse>(done => Service.GetSearchSong("a", "", "", "", "", null, null, "", done), reason);
        // The song and artist queries report a text of their own, while the search and the license
        // check pass the reason on.
        Check<SingleSongResponse>(done => Service.GetSong("song-101", done), "SingleSongResponse is null");
        Check<ArtistResponse>(done => Service.SearchArtist("", SearchArtistType.Name, 0, 0, "", "", 5, done), "ArtistResponse is null");
        Check<ILicenseCheckResponse>(done => Service.CheckLicenseBySongIds(["song-101"], done), reason);

        void Check<T>(Action<Action<SdkResponse<T>>> start, string message)
        {
            // Cleared for each query, so that the counts below belong to it alone.
            _rig.Requests.Clear();
            _rig.Spans.Clear();
            // Just the two time-out cases move the clock; the others have to end without it.
            var response = _rig.Call(start, responseCode == 408 ? LetSixtySecondsPass : null);
            Assert.Equal((ResultCode.NullResponseData, false), (response.ResultCode, response.IsSuccess));
            Assert.Contains(message, response.ErrorMessage);
            // The root span is the one without a parent, and a query must leave exactly one.
            var root = _rig.Spans.Single(span => span.parent_id == "");
            Assert.Equal((spanResult, responseCode, true), (root.result_code, root.response_code, root.error));
            // A 401 leads to three requests in all. With the server stopped or the device offline
            // none arrives, and the other failures are not repeated.
            Assert.Equal(fault switch { "401" => 3, "stopped" or "offline" => 0, _ => 1 }, _rig.Requests.Count);
            Assert.Empty(_rig.Sdk.HoneycombManager.OpenSpans);
        }
    }

    [Fact]
    public void An_empty_answer_is_an_empty_list_of_artists_but_no_page_of_songs()
    {
        _rig.Faults["/artists"] = SdkRig.Reply(200, "");
        _rig.Faults["/search"] = SdkRig.Reply(200, "");
        Assert.Empty(_rig.Call<ArtistResponse>(done => Service.SearchArtist("", SearchArtistType.Name, 0, 0, "", "", 5, done)).Data!.data);
        Assert.Equal(ResultCode.ExceptionFlow, _rig.TrySearch(search => search).ResultCode);
    }

    [Fact]
    public void A_success_callback_that_throws_is_followed_by_the_error_callback_and_one_event()
    {
        var errors = new List<string>();
        var raised = _rig.TrySearch(search => search.OnSuccess(_ => throw new FormatException("Bad row")).OnError(errors.Add));
        // The server's answer was good, but the exception in the callback turns the result into
        // ExceptionFlow, and its message goes to OnError.
        Assert.Equal(ResultCode.ExceptionFlow, raised.ResultCode);
        Assert.Equal(["Bad row"], errors);
    }

    /// <summary>
    /// With status 200 the body is not judged, so plain text passes with code 1000. A 201 is an
    /// error and gets 3007, as its body has no code; the 404 takes its code from the body. The 502
    /// is not JSON and ends with code 0 and no data.
    /// </summary>
    [Theory]
    [InlineData(200, "text", false, 1000, "text")]
    [InlineData(201, "{}", true, 3007, "{}")]
    [InlineData(404, """{"error":{"code":4040}}""", true, 4040, """{"error":{"code":4040}}""")]
    [InlineData(502, "<html>", true, 0, null)]
    public void Only_status_200_is_a_success(int status, string body, bool hasError, int code, string? data)
    {
        _rig.Faults["/x"] = SdkRig.Reply(status, body);
        var response = _rig.Await(Service.ApiHandlerCaller.AsyncCallApi(Url, RestType.GET));
        Assert.Equal((status, hasError, code, data), ((int)response.StatusCode, response.HasError, response.ResponseCode, response.Data));
    }

    /// <summary>
    /// The upper-case name shows that case does not matter in the coding. A timestamp of 16 digits
    /// is cut to its first 13, one of 15 stays whole. The br body is really plain text and has to
    /// come through unchanged.
    /// </summary>
    [Theory]
    [InlineData("GZIP", "1234567890123456", "1234567890123")]
    [InlineData("deflate", "123456789012345", "123456789012345")]
    [InlineData("br", "", "")]
    public void Bodies_are_decoded_and_headers_read(string coding, string timestamp, string kept)
    {
        var packed = new MemoryStream();
        // The compressors write their last bytes on disposal, so the block has to end before
        // packed is read. That closes packed as well, but ToArray still works on a closed
        // MemoryStream.
        using (var stream = coding switch
        {
            "GZIP" => new GZipStream(packed, CompressionMode.Compress),
            "deflate" => new DeflateStream(packed, CompressionMode.Compress),
            _ => (Stream)packed,
        })
            stream.Write(Encoding.UTF8.GetBytes("Für Elise"));
        _rig.Faults["/x"] = (context, _) =>
        {
            context.Response.Headers.ContentEncoding = coding;
            context.Response.Headers["x-honeycomb-timestamp"] = timestamp;
            context.Response.Headers["x-honeycomb-sampling-status"] = "TRUE";
            context.Response.Headers["x-honeycomb-sampling-value"] = "many";
            return context.Bytes(packed.ToArray());
        };
        var response = _rig.Await(Service.ApiHandlerCaller.AsyncCallApi(Url, RestType.PUT));
        var seen = response.observability!;
        // Size counts the bytes as they were sent, before decoding.
        Assert.Equal(("Für Elise", packed.ToArray().Length), (response.Data, response.Size));
        // The sampling value "many" is not a number and is read as 0.
        Assert.Equal(
            (kept, true, 0), (seen.x_honeycomb_process_timestamp, seen.x_honeycomb_sampling_status, seen.x_honeycomb_sampling_value));
    }

    [Fact]
    public void A_request_carries_the_headers_of_the_moment_of_its_start()
    {
        var client = new RestAPIHandlerAsync();
        Assert.Equal("Header(0)\n", client.DumpHeader());
        // AddHeader does not replace a name that is already there: a keeps "1" against both "2"
        // and "3", and just b is new.
        client.AddHeader("a", "1").AddHeader("a", "2").AddHeader(
            new Dictionary<string, List<string>> { ["a"] = ["3"], ["b"] = ["4", "5"] });
        Assert.Equal("Header(2)\n    a = { 1 }\n    b = { 4, 5 }\n", client.DumpHeader());
        Assert.True(_rig.Await(client.AsyncCallApi(Url, RestType.POST)).HasError);
        var call = client.AsyncCallApi(Url, RestType.DELETE);
        // The call has begun but is not yet awaited; the late value must not get into its request.
        client.SetHeader("a", "late");
        _rig.Await(call);
        // Single also shows that just one of the two calls reached the server.
        Assert.Equal("1", Assert.Single(_rig.Requests).Headers["a"]);
    }

    /// <summary>
    /// The status and one byte arrive and then nothing more, so a limit that covered just the wait
    /// for the headers would not end this request.
    /// </summary>
    private static async Task Stall(HttpContext context, RequestDelegate next)
    {
        await context.Response.WriteAsync("{");
        await SdkRig.Silence(context, next);
    }

    /// <summary>Sends half of the real, compressed answer as if it were whole.</summary>
    private static async Task CutOff(HttpContext context, RequestDelegate next)
    {
        var wire = context.Response.Body;
        var whole = new MemoryStream();
        // The real handler writes into this buffer. The wire has to be put back before Bytes is
        // called, or the half answer would land in the buffer as well.
        context.Response.Body = whole;
        await next(context);
        context.Response.Body = wire;
        await context.Bytes(whole.ToArray()[..(int)(whole.Length / 2)]);
    }

    private void LetSixtySecondsPass(Func<bool> isAnswered)
    {
        // The request has to be at the server before the clock moves. After 59.9 seconds the query
        // is still open and 0.2 seconds later it is answered, which puts the limit at about 60.
        _rig.Until(() => !_rig.Requests.IsEmpty);
        _rig.Game.Run(59.9);
        Assert.False(isAnswered());
        _rig.Game.Run(0.2);
        Assert.True(isAnswered());
    }
}
