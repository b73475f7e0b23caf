/*
 * Checks the life of a session: signing in, renewing expired tokens, switching endpoints, storing
 * results and tracing the calls. Each test gets a rig that is not signed in, and signs in itself
 * where it needs a session. Expiry is brought about by moving the server's clock ahead after the
 * sign-in, and failures by replacing the answers of single paths. The recorded request paths then
 * show which recovery steps were taken, and the spans show how they were reported.
 */
namespace Music.QVN.Tests;

public sealed class SignInTests : IDisposable
{
    private readonly SdkRig _rig = new();

    private GameService Service => _rig.Service;

    public void Dispose() => _rig.Dispose();

    [Fact]
    public void Signing_in_sends_the_default_headers_and_its_results_outlive_a_restart()
    {
        Assert.Equal(ResultCode.Success, _rig.Call<InitResponse>(done => Service.Init(_rig.Key, done)).ResultCode);
        var headers = Assert.Single(_rig.Requests).Headers;
        var call = _rig.Spans.Single(span => span.name == "qvn_call_api");
        Assert.Equal(
            ("4.2.4", "bundleID=game.test", "aws", "gzip,deflate"),
            (headers["version"], headers["Cookie"], headers["cdn-provider"], headers["Accept-Encoding"]));
        // Both trace headers must name the span of the call itself, so that the server's work can
        // be attached below it.
        Assert.Equal($"1;trace_id={call.trace_id},parent_id={call.span_id}", headers["x-honeycomb-trace"]);
        Assert.Equal($"00-{call.trace_id}-{call.span_id}", headers["traceparent"]);

        var token = Service.CurrentToken;
        // Changed just before the restart to show that, unlike the token, the endpoint is not
        // carried over.
        Service.SetEndpoint(QVNConstant.API_BASE_URL_STAGING);
        _rig.Restart();
        Assert.Equal(
            (token, "starlume", "sl", "http://home.starlume.example/", 1, QVNConstant.API_BASE_URL),
            (Service.CurrentToken, Service.GameId, Service.ProductCode, Service.MediaBaseUrl, Service.SamplingValue_Init,
                Service.Endpoint));
        // The access key is not restored with the token, so a search is refused until Init has
        // been called again.
        Assert.Equal(ResultCode.InvalidAccessKey, _rig.TrySearch(search => search).ResultCode);

        // A failed sign-in still sets the key, and the token of the earlier run is good.
        _rig.Faults["/init"] = SdkRig.Reply(500, "");
        _rig.Call<InitResponse>(done => Service.Init(_rig.Key, done));
        _rig.Requests.Clear();
        Assert.NotEmpty(_rig.Search(search => search).data);
        // No refresh or sign-in precedes the search, which shows that the stored token was
        // accepted.
        Assert.Equal(["/search"], _rig.Paths);
    }

    /// <summary>
    /// After half an hour the token still holds. After two hours a refresh is enough, and after
    /// 1000 the refresh is refused too, so a full sign-in follows. In the last two rows the search
    /// is sent again.
    /// </summary>
    [Theory]
    [InlineData(0.5, "/search")]
    [InlineData(2, "/search /refresh /search")]
    [InlineData(1000, "/search /refresh /init /search")]
    public void An_expired_token_is_renewed_once_and_the_call_repeated(double hours, string requests)
    {
        // SignIn runs before the lead is set, so the tokens are issued at the earlier time and
        // then age at once.
        _rig.SignIn().ServerLead = TimeSpan.FromHours(hours);
        Assert.NotEmpty(_rig.Search(search => search).data);
        Assert.Equal(requests.Split(' '), _rig.Paths);
        Assert.Equal(Service.CurrentToken, _rig.Requests.Last().Headers["x-access-token"]);
        // The recovery belongs to the search that caused it, so its spans share one trace.
        Assert.Single(_rig.Spans.Select(span => span.trace_id).Distinct());
        Assert.Empty(_rig.Sdk.HoneycombManager.OpenSpans);
    }

    [Fact]
    public void Silent_recovery_steps_are_given_up_after_fifteen_seconds_each()
    {
        _rig.SignIn().ServerLead = TimeSpan.FromHours(2);
        _rig.Faults["/refresh"] = SdkRig.Silence;
        _rig.Faults["/init"] = SdkRig.Silence;
        var response = _rig.TrySearch(search => search, isAnswered =>
        {
            // The second request is the silent refresh and the third the silent sign-in. Each gets
            // its own limit: 14.8 seconds bring nothing new, and 0.3 more pass the fifteenth
            // second.
            foreach (var count in new[] { 2, 3 })
            {
                _rig.Until(() => _rig.Requests.Count == count);
                _rig.Game.Run(14.8);
                Assert.Equal(count, _rig.Requests.Count);
                Assert.False(isAnswered());
                _rig.Game.Run(0.3);
            }

            _rig.Until(isAnswered);
            // A further minute would reveal a late repeat or a second answer.
            _rig.Game.Run(60);
        });
        Assert.Equal(ResultCode.NullResponseData, response.ResultCode);
        // The search is repeated even though both recovery steps failed, and that last answer
        // decides the result.
        Assert.Equal(["/search", "/refresh", "/init", "/search"], _rig.Paths);
    }

    [Theory]
    [InlineData(401, """{"error":{"code":7,"message":"No"}}""")]
    [InlineData(500, "<html>")]
    [InlineData(200, "<html>")]
    [InlineData(200, "{}")]
    [InlineData(200, "")]
    public void A_failed_sign_in_or_refresh_answers_2001_and_keeps_the_old_tokens(int status, string body)
    {
        // The tuple is evaluated from left to right, so SignIn has finished before the refresh
        // token and media address are read.
        var before = (_rig.SignIn().Service.CurrentToken, Service.RefreshToken, Service.MediaBaseUrl);
        _rig.Faults["/init"] = SdkRig.Reply(status, body);
        _rig.Faults["/refresh"] = SdkRig.Reply(status, body);
        Assert.Equal(ResultCode.ExceptionFlow, _rig.Call<InitResponse>(done => Service.Init(_rig.Key, done)).ResultCode);
        Assert.Equal(ResultCode.ExceptionFlow, _rig.Call<RefreshResponse>(done => Service.Refresh(done)).ResultCode);
        Assert.Equal(before, (Service.CurrentToken, Service.RefreshToken, Service.MediaBaseUrl));
        // One request each: neither a failed sign-in nor a failed refresh is tried again or
        // replaced by the other.
        Assert.Equal(["/init", "/refresh"], _rig.Paths);
        // An empty parent_id marks the root span of an operation, which must carry the error code.
        Assert.All(_rig.Spans.Where(span => span.parent_id == ""), span => Assert.Equal((2001, true), (span.result_code, span.error)));
    }

    [Fact]
    public void An_answer_without_a_media_address_keeps_the_old_one()
    {
        var media = _rig.SignIn().Service.MediaBaseUrl;
        // The reply has both tokens but no media address, so just the tokens may change.
        _rig.Faults["/refresh"] = SdkRig.Reply(200, """{ "token": "new", "refresh_token": "next" }""");
        Assert.True(_rig.Call<RefreshResponse>(done => Service.Refresh(done)).IsSuccess);
        Assert.Equal(("new", media), (Service.CurrentToken, Service.MediaBaseUrl));
    }

    [Fact]
    public void Without_a_key_nothing_is_sent()
    {
        var refusal = _rig.Call<InitResponse>(done => Service.Init("", done));
        Assert.Equal((ResultCode.InvalidAccessKey, "Empty or null acccess key"), (refusal.ResultCode, refusal.ErrorMessage));
        // The awaitable form reports the missing key as false, not as an exception.
        Assert.False(_rig.Await(Service.InitAsync()));
        Assert.Equal("No AccessKey to calling API", _rig.TrySearch(search => search).ErrorMessage);
        Assert.Equal("AccessKey is empty.", _rig.Call<SingleSongResponse>(done => Service.GetSong("song-101", done)).ErrorMessage);
        Assert.Empty(_rig.Requests);
    }

    [Fact]
    public void Tokens_and_the_key_are_in_no_log_span_or_file()
    {
        // SignIn must come first in this list, because the two reads after it need its tokens.
        var secrets = new List<string> { _rig.SignIn().Service.CurrentToken, Service.RefreshToken, _rig.Key };
        _rig.ServerLead = TimeSpan.FromHours(2);
        // The expired token makes this search refresh, which yields the second pair of tokens.
        _rig.Search(search => search);
        secrets.AddRange([Service.CurrentToken, Service.RefreshToken]);
        // Broken JSON that contains a live token, since an error message about it could quote the
        // text.
        _rig.Faults["/refresh"] = SdkRig.Reply(200, $$"""{"token":"{{Service.CurrentToken}}" broken""");
        _rig.Call<RefreshResponse>(done => Service.Refresh(done));
        // A line break is not allowed in a header value, so adding it fails and is logged; the
        // token in it must not be logged as well.
        Service.ApiHandlerCaller.SetHeader("x-access-token", Service.CurrentToken + "\r\nEvil: 1");

        var files = Directory.GetFiles(Files.DataFolder, "*", SearchOption.AllDirectories);
        // File names are searched as well as their contents.
        var everything =
            string.Join('\n', [.. _rig.Game.Log, JsonMapper.General.Write(_rig.Spans), .. files, .. files.Select(File.ReadAllText)]);
        // These signs prove that log, spans and stored files really are in the text; without them
        // the search for secrets could pass on nothing.
        Assert.All(["x-access-token = {", "Cannot add header", "\"trace.span_id\"", "@Qvn_cached_token@"],
            sign => Assert.Contains(sign, everything));
        // Two pairs of tokens and the key make five; fewer would mean that the refresh changed
        // nothing.
        Assert.Equal(5, secrets.Distinct().Count());
        Assert.All(secrets, secret => Assert.DoesNotContain(secret, everything));

        var keyFile = Utils.ToSavablePath(SecretPrefs.KeyFile);
        // Owner access alone is expected; Windows is left out because it has no Unix file modes.
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(keyFile));
        // Without the key file the stored token cannot be read back, and the SDK must start with
        // none instead of failing.
        File.Delete(keyFile);
        _rig.Restart();
        Assert.Equal("", Service.CurrentToken);
    }

    [Fact]
    public void Switching_signs_in_elsewhere_and_reports_once()
    {
        var heard = new List<string>();
        _rig.Sdk.OnSwitchEndpointResult.Add(result => heard.Add($"event {result.Success} {result.Error}"));
        _rig.Sdk.SubmitSwitching(QVNConstant.API_BASE_URL_STAGING, _rig.Key, heard.Add, () => heard.Add("success"));
        // Each switch is heard twice, by its callback and by the event, so two entries mean that
        // it is over.
        _rig.Until(() => heard.Count == 2);
        Assert.Equal("http://shared.starlume.example/", Service.MediaBaseUrl);
        _rig.Sdk.SubmitSwitching("", "wrong", heard.Add, () => heard.Add("success"));
        _rig.Until(() => heard.Count == 4);
        Assert.Equal(["success", "event True ", "Unknown access key", "event False Unknown access key"], heard);
        // The failed switch does not go back to staging, but the wrong key has not replaced the
        // earlier one.
        Assert.Equal(
            (QVNConstant.API_BASE_URL, InitState.Entry, _rig.Key), (Service.Endpoint, _rig.Sdk.CurrentInitState, _rig.Sdk.AccessKey));
    }

    [Fact]
    public void An_answer_moves_its_trace_onto_the_clock_of_the_server()
    {
        _rig.SignIn().ServerLead = TimeSpan.FromMilliseconds(1500);
        _rig.Search(search => search);
        // The root is sent last, after the spans below it, as the list at the end confirms.
        var root = _rig.Spans[^1];
        Assert.Equal(("qvn_get_search_song", 1500, 1000, "200"), (root.name, root.deltaTimestamp, root.result_code, root.status_code));
        // No simulated time passes during the search, so the start is exactly the device's time
        // plus the lead, and the durations are 0.
        Assert.Equal(Clock.UtcNow.AddMilliseconds(1500), root.startTime);
        Assert.All(_rig.Spans, span => Assert.Equal((true, 1, 0), (span.samplingStatus, span.samplingValue, span.duration_ms)));
        Assert.Equal(["qvn_api_response", "qvn_api_request", "qvn_response_handler", "qvn_call_api"],
            _rig.Spans.SkipLast(1).Select(span => span.name));
    }

    /// <summary>
    /// With the answer received at 1300, the first row gives ((1600 - 1000) + (1700 - 1300)) / 2 =
    /// 500. The second gives (0 - 3) / 2, which integer division cuts to -1. An empty or unreadable
    /// time leaves the offset at 0.
    /// </summary>
    [Theory]
    [InlineData("1600", "1700", 500)]
    [InlineData("1000", "1297", -1)]
    [InlineData("", "1700", 0)]
    [InlineData("soon", "1700", 0)]
    public void The_clock_offset_is_the_mean_of_both_ways(string received, string sent, long offset)
    {
        // Fixes the moment at which the device receives the answer, the fourth time in the
        // calculation.
        Clock.WallClock = () => DateTime.UnixEpoch.AddMilliseconds(1300);
        var root = new Activity("root");
        // Starts at a value other than the expected 0, so the test sees that the call overwrites
        // it.
        var sampling = 9;
        var record = new Observability { client_sent_time = "1000", server_receive_time = received, server_sent_time = sent };
        Service.GetObservability(record, root, root.CreateChild("call"), ref sampling);
        Assert.Equal((offset, 0), (root.Trace.deltaTimestamp, sampling));
    }

    /// <summary>
    /// An address without a scheme gets https, while a given http is kept. A closing backslash
    /// counts as an ending, so no slash is added after it.
    /// </summary>
    [Theory]
    [InlineData("media.example", "https://media.example/")]
    [InlineData("http://media.example/", "http://media.example/")]
    [InlineData("media.example\\", "https://media.example\\")]
    public void The_media_url_gets_a_scheme_and_a_closing_slash(string given, string stored)
    {
        Service.SetMediaBaseUrl(given);
        Assert.Equal(stored, Service.MediaBaseUrl);
    }
}
