/*
 * Checks the analytics events that the SDK sends: the order and types of their parameters, and the
 * playback thresholds of a session. RecordedAnalytics installs itself in the static LogService
 * when constructed, so it has to exist before the first event is sent. The session test sets the
 * time of its Player by hand and runs the game after each change, so that the session can notice
 * it.
 */
using Music.QVN.Playback;

namespace Music.QVN.Tests;

/// <summary>Makes itself the SDK's analytics service and keeps what it is sent.</summary>
public sealed class RecordedAnalytics : ISdkAnalytics
{
    public RecordedAnalytics() => LogService.Analytics = this;

    public List<(string Name, OrderedDictionary<string, object> Parameters)> Events { get; } = [];

    public OrderedDictionary<string, object> Single(string name) => Events.Single(sent => sent.Name == name).Parameters;
    public void LogEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters) => Events.Add((name, new(parameters)));
    /// <summary>
    /// Recorded as an event without parameters, so a count of Events covers user properties too.
    /// </summary>
    public void SetUserProperty(string name, string value) => LogEvent(name, []);
}

public sealed class EventTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly RecordedAnalytics _analytics = new();

    private static QVNSDK Sdk => QVNSDK.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Parameters_are_typed_and_ordered_and_lose_only_empty_and_long_texts()
    {
        // The text of 100 characters is kept as song_id; the one of 101 is left out.
        Sdk.SendEventSongStart(new string('a', 100), 3, new string('b', 101));
        Sdk.LogService.SendEvent_Search("path", "host", "", 1, 1, true);
        // 2,048 bytes in 2,000 milliseconds make the 1.00KB/s expected below.
        Sdk.LogService.SendEvent_DownloadContent_Success("mid", "id", "name", "cdn", 2000, 0, 2048);
        var start = _analytics.Single("qvn_song_start");
        Assert.Equal(["device_ts", "content_id", "event_name", "level", "song_id", "qvn_version"], start.Keys.Take(6));
        Assert.Equal(["[]", 3L, "True", "1.00KB/s"], new[]
        {
            start["content_id"], start["level"], _analytics.Single("qvn_search")["result_cache_succeeded"],
            _analytics.Single("qvn_download_content_success")["download_speed"],
        });
        Assert.Contains("platform", start.Keys);

        Sdk.SetEnableFirebaseAnalytics(false);
        Sdk.SendEventSongRequest("id");
        Sdk.SetUserZelId("user");
        Assert.Equal(3, _analytics.Events.Count);
    }

    [Fact]
    public void A_session_reports_one_threshold_a_check_and_never_moves_back()
    {
        var player = new Player { time = 12.5f, isPlaying = true };
        var session = Sdk.SessionManager.NewSession("id", "url", "name", player, 12.5f);
        session.StartSession("first");
        // 27.4 is 14.9 seconds after the start, so nothing is sent. At 70 both 30 and 50 seconds
        // have passed, but one check reports 30 alone; 50 follows at 71.5. The jump back to 5 is
        // ignored, so the end is reported at 90.
        foreach (var time in (float[])[27.4f, 28.5f, 70, 70.5f, 71.5f, 90, 5])
        {
            player.time = time;
            _game.Run(0.1);
        }

        session.EndSession("done");
        Assert.Equal(
            [(12500L, "first"), (28500L, 15000L), (70000L, 30000L), (71500L, 50000L), (90000L, "done")],
            _analytics.Events.Select(sent => ((long)sent.Parameters["playback_position"], sent.Parameters.GetAt(7).Value)));
    }

    private sealed class Player : ISuperPowered
    {
        public float clipLength => 100;
        public bool isPlaying { get; set; }
        public float time { get; set; }
    }
}
