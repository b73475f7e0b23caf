using Starlume.Engine;
using Zelltone.ZelSDK;

namespace Starlume.Game.Tests.Analytics;

public sealed class GatewayTests : IDisposable
{
    private const string Common = "event_name event_date event_timestamp ep_zel_device_id ep_zel_id ep_event_id";

    private readonly Headless _host = new();
    private readonly Recorder _recorder = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_record_has_its_own_keys_then_the_common_ones_and_no_token()
    {
        var gateway = Start();
        gateway.LogBannerClick();
        gateway.LogSongStart(new("id", "name", "mode", 3, "free", "first", "Wifi"), new("home", 2));
        gateway.LogSubSuccess(new("t", "secret1", "secret2"), new("vip", "1", "USD", "shop"), "song");
        Assert.Equal(
            [
                Common,
                "ep_song_qvn_id ep_song_name ep_song_mode ep_song_order ep_song_unlock_type ep_song_play_type ep_connection ep_location " +
                "ep_accumulated_count " + Common,
                "transaction_id token_1 token_2 product_id price currency ep_screen song_name " + Common,
            ],
            _recorder.Select(record => string.Join(' ', record.Keys)));
        Assert.DoesNotContain("secret", EventText.Json(_recorder[2]));
        Assert.Throws<ArgumentException>(() => AdsEvents.LogBannerShow(("event_date", "x")));

        var log = EventLog.Listen();
        EGHelper.LogEvent("own", new() { ["event_id"] = "x", ["a"] = 1 });
        EventGateway.Instance!.configuration.EnableSendEvent = false;
        gateway.LogEvent("silent");
        Assert.Equal("EventGateway: own with 7 values", Assert.Single(log.Lines));
    }

    [Fact]
    public void The_close_of_a_run_is_reported_by_the_next_one()
    {
        var gateway = Start();
        Clock.WallClock = () => new DateTime(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        var (session, paused) = (ZelPassportEvents.sessionId, ZelPassportEvents.GetMicrosecond());
        gateway.PauseApp();
        gateway.LogAppClose();
        _host.Restart();
        var wallClock = Clock.WallClock;
        Clock.WallClock = () => wallClock().AddHours(1);
        Start().LogAppClose();
        var close = Assert.Single(_recorder);
        Assert.Equal(["app_close", session, paused], new[] { close["event_name"], close["ep_session_id"], close["ep_timestamp_micros"] });
    }

    private IEventGateway Start()
    {
        ZelSDK.AutoStart();
        ZelSDK.Instance!.services.Add(_recorder);
        return ZelSDK.GetService<IEventGateway>()!;
    }

    private sealed class Recorder : List<Dictionary<string, object?>>, IFirebaseAnalytics
    {
        public event Action<object, string?>? OnInitComplete { add { } remove { } }

        public bool IsInitialized => true;

        public void LogEvent(string name) => Add([]);
        public void LogEvent(string name, Dictionary<string, object?> parameters) => Add(parameters);
    }
}
