/*
 * Checks how remote configuration values and local settings reach the SDK, when they take effect
 * and what survives a restart. An in-memory configuration source is given to the SDK before each
 * test, and tests fill its values and then call the SDK's parsing or fetching steps. Results are
 * read from the service, the log, the spans or the requests that the server received.
 */
using System.Text;

namespace Music.QVN.Tests;

public sealed class SettingsTests : IDisposable
{
    private readonly SdkRig _rig = new();
    private readonly Remote _remote = new();

    public SettingsTests() => QVNSDK.RemoteConfig = _remote;

    private QVNSDK Sdk => _rig.Sdk;

    public void Dispose() => _rig.Dispose();

    [Theory]
    [InlineData("1", "true", "flex", true)]
    [InlineData("2", "0", "aws", false)]
    [InlineData("many", "perhaps", "old", false)]
    [InlineData(null, null, "old", false)]
    public void Remote_switches_are_stored_and_bad_ones_change_nothing(string? cdn, string? downloader, string provider, bool usesFrames)
    {
        // A value that no remote row can produce, so an unchanged provider is recognisable
        // afterwards.
        Sdk.SetCDNProvider("old");
        if (cdn != null) _remote.Values["qvn_cdn"] = cdn;
        if (downloader != null) _remote.Values["qvn_unity_downloader"] = downloader;
        Sdk.NotifyFirebaseConfigFetched();
        Assert.False(Sdk.ParseFirebaseConfig("qvn_cdn", out string? _));
        // Nobody has signed in, so storing a new provider must not cause a call.
        Assert.DoesNotContain(_rig.Game.Log, line => line.Contains("Call Api"));
        // After the restart the values can come only from storage, not from memory.
        _rig.Restart();
        Assert.Equal((provider, usesFrames, true),
            (_rig.Service.CDNProvider, _rig.Service.UseFrameDownloader, _rig.Service.UseEventClient));
    }

    [Fact]
    public void A_new_provider_after_signing_in_is_sent_with_one_refresh()
    {
        Sdk.Initialize();
        _rig.Until(() => Sdk.CurrentInitState == InitState.Successful);
        Sdk.SetCDNProvider(CDNProvider.FLEX);
        // Waits for the span of the finished refresh, because the request reaches the server
        // before its answer is handled.
        _rig.Until(() => _rig.Spans.Exists(span => span is { name: "qvn_refresh", result_code: 1000 }));
        // Comparing the full list shows that the change led to one refresh and no second sign-in.
        Assert.Equal(
            [("/init", "aws"), ("/refresh", "flex")], _rig.Requests.Select(request => (request.Path, request.Headers["cdn-provider"])));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_fetch_of_the_sdk_comes_after_ten_seconds_and_counts_only_when_it_succeeds(bool succeeds)
    {
        _remote.Values["qvn_cdn"] = "1";
        _remote.LastFetchSucceeded = succeeds;
        Sdk.StartRoutine(Sdk.FetchFirebaseConfig());
        // 9.9 seconds stay short of the delay; the 0.2 run below brings the total to 10.1 and
        // passes it.
        _rig.Game.Run(9.9);
        Assert.False(Sdk.IsFirebaseConfigFetched);
        _rig.Game.Run(0.2);
        // After a failed fetch the provider stays "aws", although the source holds a valid value.
        Assert.Equal((succeeds, succeeds ? "flex" : "aws"), (Sdk.IsFirebaseConfigFetched, _rig.Service.CDNProvider));
    }

    /// <summary>
    /// The data line of each row contains the other delimiter, so a choice based on more than the
    /// first line would go wrong.
    /// </summary>
    [Theory]
    [InlineData("qvn_id,genre\na\tb", "Comma")]
    [InlineData("qvn_id\tgenre\na\tb,c", "Tab")]
    public void The_first_line_of_an_override_table_decides_its_delimiter(string table, string delimiter)
    {
        _remote.Values["qvn_override_song_data"] = Convert.ToBase64String(Encoding.UTF8.GetBytes(table));
        Sdk.ParseConfig_SongParams();
        Assert.Contains(_rig.Game.Log, line => line.EndsWith("CSV delimiter: " + delimiter));
    }

    [Fact]
    public void The_legacy_switch_turns_the_event_client_off()
    {
        _remote.Values[QVNConstant.RemoteConfig.USE_LEGACY_EVENT_CLIENT] = "true";
        Sdk.ParseConfig_EventClient();
        Assert.False(Sdk.HoneycombManager.UseEventClient);
    }

    [Fact]
    public void Download_times_leave_out_app_pauses()
    {
        var running = new CustomizedStopWatch();
        var ended = new CustomizedStopWatch();
        _rig.Service.Stopwatches.AddRange([running, ended]);
        running.Start();
        // A watch whose life has ended must not be started again when the app resumes.
        ended.EndLife();
        // Of three seconds the middle one is paused, which leaves two. The first step reports "not
        // paused" without a pause before it and must not disturb the running watch.
        foreach (var paused in new[] { false, true, false })
        {
            World.SetPaused(paused);
            _rig.Game.Run(1);
        }

        Assert.Equal(2, running.ElapsedTime.TotalSeconds, 0.001);
        Assert.Equal(TimeSpan.Zero, ended.ElapsedTime);
    }

    private sealed class Remote : IRemoteConfig
    {
        public Dictionary<string, string> Values { get; } = [];
        public bool LastFetchSucceeded { get; set; }
        public IEnumerable<string> Keys => Values.Keys;

        /// <summary>
        /// Completes at once, so the delay seen in the fetch test comes from the SDK alone.
        /// </summary>
        public Task FetchAsync(TimeSpan cacheAge) => Task.CompletedTask;
        public Task Activate() => Task.CompletedTask;
        /// <summary>
        /// Throws for a missing key, so a reader has to consult Keys first.
        /// </summary>
        public string GetString(string key) => Values[key];
    }
}
