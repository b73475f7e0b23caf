/*
 * Tests the channels that carry analytics events out of the game and the trackers that feed them:
 * the SDK channel, attribution callbacks, deep links, funnel posts, the splash report and the name
 * of the open screen. A Headless host drives frames and time through Step, Run, Until and Restart,
 * and an EventLog catches what would be sent. The channels are singletons with stored state, so
 * calls within a test build on one another.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using AnalytictFunnel;
using Starlume.Engine;

namespace Starlume.Game.Tests.Analytics;

public sealed class ChannelTests : IDisposable
{
    private readonly Headless _host = new();
    private readonly EventLog _log = EventLog.Listen();

    private static MyFireBaseAnalytic Channel => MyFireBaseAnalytic.Instance;

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Filtering looks at the name as given: " song_start" is refused for its leading blank,
    /// although cleaning would mend it. Cleaning then turns blanks and hyphens inside names into
    /// underscores. In LogNormal a pair with an empty part ends the list, so "b" after an empty "a"
    /// is lost too. The integer forms leave out -100 and the fraction 1.5 but read "12" from text.
    /// </summary>
    [Fact]
    public void The_SDK_channel_filters_by_the_raw_name_and_cleans_afterwards()
    {
        Channel.InitializeFirebase();
        (Action Act, string Sent)[] cases =
        [
            (() => Channel.LogNormalDic("Open scene", new() { ["a b"] = 1.5f, ["x-y "] = null! }),
                "Open_scene, param->2\na_b=1.5\nx_y=null"),
            (() => Channel.LogNormalDic(" song_start", []), ""),
            (() => Channel.LogNormalDic("loading_step9", []), "loading_step9, param->0\n"),
            (() => Channel.LogNormal("loading_step9"), ""),
            (() => Channel.LogNormal("song_end", "a", "", "b", "2"), "song_end, param->0\n"),
            (() => Channel.LogNormal("song_end", "a", "1", "", "2"), "song_end, param->1\na=1"),
            (() => Channel.LogNormalInt("any", "a", -100), "any, param->0\n"),
            (() => Channel.LogNormalDicInt("any", new() { ["a"] = "12", ["b"] = 1.5f }), "any, param->1\na=12"),
        ];
        const string start = "FirebaseLogEvent: ";
        foreach (var (act, sent) in cases)
        {
            _log.Of(act);
            // Find gives null when no line was sent, which counts as the empty expectation.
            Assert.Equal(sent, _log.Lines.Find(line => line.StartsWith(start))?[start.Length..] ?? "");
        }
    }

    [Fact]
    public void A_check_that_never_answers_delays_the_queued_properties_by_30_seconds()
    {
        // The callback is dropped, so only the channel's own time limit can release the queue.
        AnalyticsSdk.CheckDependencies = _ => { };
        // With this action 101 entries are offered and 100 are kept. The action stays in and fails
        // without stopping those behind it, which leaves 99 properties.
        Channel.AddQueuedEvents(() => throw new InvalidOperationException("broken"));
        for (var i = 0; i < 100; i++) Channel.SegmentProperties($"p{i}", "v");
        _host.Run(29);
        Channel.LogNormal("song_end");
        Assert.Empty(_log.Lines);
        _host.Run(2);
        Assert.Equal(99, AnalyticsSdk.UserProperties.Count);
        Assert.Contains("FirebaseLogEvent: Send_Queued_Events, param->1\ncount=100", _log.Lines);
    }

    [Fact]
    public void The_user_type_has_one_digit_for_each_trait()
    {
        // A count of 12 must still fit into one digit, so it shows as the 9 in the result.
        Prefs.SetInt("CACHE_COUNT_PLAY_SINGLE", 12);
        Prefs.SetInt("CACHE_COUNT_PLAY_MULTIPLAY", 1);
        var profile = PlayerDataService.Instance.GetPlayerData();
        profile.facebook_id = "7";
        profile.remove_ads = 1;
        Assert.Equal("191001", MyUserType.OfPlayer().GetStringType());
    }

    [Fact]
    public void With_attribution_switched_off_only_the_other_channels_hear_of_events()
    {
        // The switch has to be in place before Initialize.
        ConfigManager.Instance.configsFrb = new() { ENABLE_APPFLYER = false };
        new Node("Analytics").Add<AnalyticsHelper>();
        Channel.InitializeFirebase();
        AnalyticsHelper.Initialize();
        var data = new Dictionary<string, object> { ["k"] = "before" };
        AnalyticsHelper.LogAnalyticDic("search", data);
        // Changed after the call but before the frame that sends it. The log must still say
        // "before", so the values are taken at the call.
        data["k"] = "after";
        AnalyticsHelper.LogLevelUp("2");
        _host.Step();
        Assert.Contains(_log.Lines,
            line => line.StartsWith("FirebaseLogEvent: search, param->4\nk=before\nzel_device_id=\nzel_id=\nevent_id="));
        Assert.DoesNotContain(_log.Lines, line => line.Contains("LogAFAnalytic") || line.Contains("AttributionSdk"));
    }

    [Fact]
    public void Conversion_data_updates_the_campaign_and_is_reported_once()
    {
        var helper = AppsFlyerHelper.Instance;
        // The first payload has no ad set id, so this value must survive it and be reported.
        helper.AdSetId = "kept";
        Assert.Equal("af_user af_ad_id=ad af_adset_id=kept",
            _log.Of(() => helper.onConversionDataSuccess("""{"af_status":"Paid","af_ad_id":"ad"}""")));
        // No second report follows, yet the data is still taken in: an id that is a number instead
        // of text empties AdId. Text that isn't JSON changes nothing.
        Assert.Equal("", _log.Of(() => helper.onConversionDataSuccess("""{"af_ad_id":5}""")));
        helper.onConversionDataSuccess("not JSON");
        _host.Restart();
        // Fetched again after the restart, so the values compared below come from storage.
        helper = AppsFlyerHelper.Instance;
        Assert.Equal(("Paid", "", "kept"), (helper.Status, helper.AdId, helper.AdSetId));
    }

    [Fact]
    public void The_other_receiver_reports_the_install_once()
    {
        var gateway = new Node("Gateway").Add<EventGateway>();
        AnalyticsHelper.InitAppsFlyer();
        AnalyticsHelper.InitAppsFlyer();
        _host.Step();
        Assert.Equal("Organic", Assert.Single(_log.Events)["media_source"]);
        Assert.Equal("Organic", gateway.AppInfo["install_source"]);
    }

    /// <summary>
    /// "First" means the handler's own order, not that of the JSON text: PlaySong wins though
    /// OpenStore stands before it. A key that is present but empty still decides, so an empty
    /// Navigate gives no action and doesn't fall back to OpenStore.
    /// </summary>
    [Theory]
    [InlineData("""{"Navigate":" home.shop "}""", """{"type":"Navigate","param":{"path":"home/shop"}}""")]
    [InlineData("""{"OpenStore":1,"Navigate":""}""", null)]
    [InlineData("""{"OpenStore":1,"PlaySong":"a\\b"}""", """{"type":"PlaySong","param":{"qvnID":"a\\b"}}""")]
    [InlineData("""{"OpenStore":1}""", """{"type":"OpenStore","param":{}}""")]
    public void The_first_key_of_a_deep_link_decides_its_action(string link, string? action)
    {
        AppsFlyerCallback.ProcessDeepLink(AttributionSdk.ParseCallback(link));
        Assert.Equal(action, NotificationDeepLink.PendingAction);
    }

    /// <summary>
    /// A readable reply passes on its own code, one that isn't JSON gives -101, and a refused
    /// connection gives -102.
    /// </summary>
    [Theory]
    [InlineData("""{"result_code":1}""", 1)]
    [InlineData("<html>", -101)]
    [InlineData(null, -102)]
    public void A_funnel_post_gives_its_callback_the_reply_or_the_failure(string? reply, int code)
    {
        Device.IsForcedOffline = false;
        // Port 0 lets the system pick a free one, so the address can be read only after Start.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var url = $"http://{listener.LocalEndpoint}/";
        // Stopped after its address was read, so the post goes to a port where nobody listens.
        if (reply == null) listener.Stop();
        else _ = Task.Run(() => Answer(listener, reply));
        SL_Analytics.ResultData? result = null;
        _ = SL_Analytics.IESendRequested<SL_Analytics.ResultData>(url, new() { ["event_name"] = "step" }, data => result = data);
        // The post is not awaited; the host must keep running until the callback has stored a
        // result.
        _host.Until(() => result != null);
        Assert.Equal((code, code < 0), (result!.result_code, result.detail.Length > 0));
    }

    [Fact]
    public void The_splash_is_reported_once_and_only_with_a_duration()
    {
        var intro = IntroAnalytics.Instance;
        intro.SaveSplashScreenType(SplashScreenType.Image);
        intro.SaveEndSplashScreenTime(0);
        // A duration of 0 sends nothing and doesn't use up the single report, which goes out once
        // 1.5 is saved.
        Assert.Equal("", _log.Of(intro.LogEventSplashScreenInfo));
        intro.SaveEndSplashScreenTime(1.5f);
        Assert.Equal("splashscreen_end splashscreen_type=Image splashscreen_duration=1.5", _log.Of(intro.LogEventSplashScreenInfo));
        Assert.Equal("", _log.Of(intro.LogEventSplashScreenInfo));
    }

    /// <summary>
    /// A popup opened twice is gone after one close, and QuestNoti never takes the top. Closing the
    /// see-all albums list returns to genres, but a popup opened and closed over the lists leads
    /// back to the plain scene. An unmapped name such as Party comes through unchanged.
    /// </summary>
    [Theory]
    [InlineData("+ShopPopup +MessagePopup", "message_popup")]
    [InlineData("+ShopPopup +MessagePopup +MessagePopup -MessagePopup +QuestNoti", "header_shop")]
    [InlineData("+see_all~genres +see_all~albums -see_all~albums", "discover.genre_all")]
    [InlineData("+see_all~genres +see_all~albums +ShopPopup -ShopPopup", "discover")]
    [InlineData("+Party", "Party")]
    public void The_top_name_follows_popups_that_open_and_close(string steps, string top)
    {
        ScenePopupTracking.StoreCurrentScene("DISCOVERY");
        foreach (var step in steps.Split(' '))
        {
            // The steps are split at blanks, so "~" stands for a blank inside a popup name.
            if (step[0] == '+') ScenePopupTracking.StoreCurrentPopup(step[1..].Replace('~', ' '));
            else ScenePopupTracking.RemoveCurrentPopup(step[1..].Replace('~', ' '));
        }

        Assert.Equal(top, ScenePopupTracking.GetCurrentScenePopup());
    }

    /// <summary>Answers once the whole form has arrived.</summary>
    private static void Answer(TcpListener listener, string reply)
    {
        using var socket = listener.AcceptSocket();
        var buffer = new byte[4096];
        var request = "";
        // The form may arrive in pieces. The loop relies on event_name=step being its last field,
        // and a count of 0, a closed connection, ends it too.
        while (!request.EndsWith("event_name=step") && socket.Receive(buffer) is > 0 and var count)
            request += Encoding.UTF8.GetString(buffer, 0, count);
        // Content-Length counts characters, which equals the bytes only while replies are plain
        // ASCII.
        socket.Send(Encoding.UTF8.GetBytes($"HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: {reply.Length}\r\n\r\n{reply}"));
    }
}
