/*
 * Drives the ad core against two hand-operated adapters and checks which events it raises. The
 * constructor puts adapters a and b and then the core on one node, and subscribes to the static
 * event hook so that _events collects what happens in order. Start hands the core a queue of
 * network ids. After that a test moves time with _host and plays the part of a network by calling
 * the adapter's callbacks, then compares counts, fields and the events that Of picks out.
 */
using Starlume.Engine;
using static Starlume.AdsEventType;

namespace Starlume.Game.Tests.Ads;

/// <summary>The core alone, with adapters that the test answers for.</summary>
public sealed class AdCoreTests : IDisposable
{
    private readonly Headless _host = new(20);
    private readonly List<AdsEvent> _events = [];
    private readonly Node _node = new("Ads");
    private readonly Adapter _a = new("a");
    private readonly Adapter _b = new("b");
    private readonly AdsV2 _core;

    public AdCoreTests()
    {
        // A network is present and nothing forces the game offline, so a request that fails to
        // appear is due to what the test itself set up.
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
        ConfigManager.Instance.configsFrb = new();
        _node.Add(_a);
        _node.Add(_b);
        _core = _node.Add<AdsV2>();
        AdsV2.eventHook += _events.Add;
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void The_loop_asks_the_next_network_while_one_waits_and_replaces_an_ad_that_expired()
    {
        // The id "gone" has no adapter on the node and is passed over, so the first request goes
        // to "a".
        Start(["gone", "a", "b"], retryDelay: 5);
        _host.Run(3);
        Assert.Equal(["a"], Of(INTER_REQUEST).Select(ad => ad.adsNetworkId));
        // With a retry delay of 5, "a" must sit out after its failure, and the next turn goes to
        // "b". Once "b" has loaded, the cache of one is full. The ten further seconds outlast the
        // delay of "a" and still bring no third request.
        _a.Inter_OnRequestFail(null);
        _host.Run(1);
        _b.Load();
        _host.Run(10);
        Assert.Equal((2, 1, 0), (Of(INTER_REQUEST).Count, _core.nAdsCached, _core.nAdsRequest));

        // Dropping the ad without a report is how an expiry looks to the core: it finds the cache
        // empty, announces the expiry for "b" and turns to "a" again.
        _b.HasAd = false;
        _host.Run(1);
        _a.Load();
        Assert.Equal("b", Assert.Single(Of(INTER_SCHEDULE_CHECK_EXPIRED)).adsNetworkId);
        // Events carry the retry count from before the change: the first failure says 0 and raises
        // it to 1, the later success says 1 and then resets the adapter to 0.
        Assert.Equal((0, 1, 0), (Of(INTER_LOAD_FAILED)[0].retryCount, Of(INTER_LOAD_SUCCESS)[^1].retryCount, _a.retryCount));
    }

    [Fact]
    public void Nothing_is_requested_offline_during_a_song_or_while_time_stands_still()
    {
        Start(["a"]);
        // Each entry switches one obstacle on or off. Two seconds under each are enough to expose
        // a leak, because the last lines show that an unhindered core asks within 1.1 seconds. No
        // frame runs between lifting one obstacle and setting the next.
        Action<bool>[] obstacles =
        [
            isOn => Device.IsForcedOffline = isOn, isOn => _core.canRequestValidater = () => !isOn, isOn => Clock.Scale = isOn ? 0 : 1,
            isOn => AdsV2.allowCacheAds = !isOn, isOn => _core.showingAds = isOn,
        ];
        foreach (var obstacle in obstacles)
        {
            obstacle(true);
            _host.Run(2);
            obstacle(false);
        }

        Assert.Empty(Of(INTER_REQUEST));
        _host.Run(1.1);
        Assert.Single(Of(INTER_REQUEST));
    }

    [Fact]
    public void A_failed_interstitial_is_shown_again_five_times_and_a_double_show_answers_true()
    {
        Start(["a"]);
        // No ad is loaded yet, so the show is refused, but the core remembers it: the loads in the
        // loop start it again without another call. That is why INTER_SHOW_CALLED stays at 1.
        Assert.False(_core.Inter_Show(() => true));
        for (var i = 0; i < 7; i++)
        {
            _a.Load();
            // Of the seven loads, five lead to a show that fails here. After these the core gives
            // up, showingAds stays false and the ad of the last load is kept for the show below.
            if (_core.showingAds) _a.Inter_OnShowFail(new Dictionary<string, object>());
        }

        Assert.Equal((1, 1, 5), (Of(INTER_SHOW_CALLED).Count, Of(INTER_SHOW_NOTREADY).Count, Of(INTER_SHOW_READY).Count));
        // An empty dictionary holds neither code nor message, which gives -1 and an empty text.
        Assert.Equal("a : INTER_SHOW_FAILED - errorCode:-1 errorMessage:", Of(INTER_SHOW_FAILED)[0].ToString());

        _core.config.doubleAdsRate = 100;
        Assert.True(_core.Inter_Show(null));
        // The adapter reports success but never a close, so showingAds remains set until the core
        // ends the show by itself and raises one INTER_CLOSE.
        _a.Inter_OnShowSucess();
        Assert.True(_core.showingAds);
        _host.Run(121);
        Assert.Equal((false, 1), (_core.showingAds, Of(INTER_CLOSE).Count));
    }

    /// <summary>
    /// Without the local flag the core repeats the show itself: 12 calls in 15 seconds, the first
    /// included. With the flag it leaves repeating to its caller and stays at 1. In both cases the
    /// refusal is announced once, not per attempt.
    /// </summary>
    [Theory]
    [InlineData(false, 12)]
    [InlineData(true, 1)]
    public void A_missing_video_is_retried_by_the_core_unless_the_facade_does_that(bool isLocal, int calls)
    {
        ConfigManager.Instance.configsFrb!.enableVideoAdsLocal = isLocal;
        Start(["a"]);
        Assert.False(_core.RewardAds_Show("shop"));
        _host.Run(15);
        Assert.Equal(calls, Of(REWARD_ADS_SHOW_CALLED).Count);
        var refusal = Assert.Single(Of(REWARD_ADS_SHOW_NOTREADY));
        Assert.Equal(("a", "shop"), (refusal.adsNetworkId, refusal.placementId));
    }

    [Fact]
    public void A_refresh_admits_a_network_whose_banner_is_then_loaded_and_shown()
    {
        Start(["a"]);
        // Start passes no banner queue, so this show is refused and yields the first expected
        // event, BANNERADS_NOT_READY.
        Assert.False(_core.Banner_Show());
        // The refresh names only "b", yet "a" stays active: networks are added, not replaced.
        _core.RefreshAdsNetworks(new() { adNetworkConfigs = [new() { id = "b" }], bannerQueue = ["b"] });
        _host.Step(2);
        Assert.Equal(["a", "b"], _core.GetActiveAdsNetworks());
        Assert.True(_core.Banner_Request());
        // The second request is turned down because the first has not been answered.
        Assert.False(_core.Banner_Request());
        _b.BannerAd_Loaded();
        Assert.True(_core.Banner_Show());
        _core.Banner_Hide();
        // The filter compares enum values, so it depends on the banner types lying at or above
        // BANNERADS_REQUEST and the types for other formats below it. Note that SHOW comes before
        // READY.
        Assert.Equal([BANNERADS_NOT_READY, BANNERADS_REQUEST, BANNERADS_REQUEST_SUCCESS, BANNERADS_SHOW, BANNERADS_READY, BANNERADS_HIDE],
            _events.Select(ad => ad.type).Where(type => type >= BANNERADS_REQUEST));
    }

    [Fact]
    public void The_readout_counts_what_the_mock_shows()
    {
        var mock = _node.Add<AdsV2_Mockup>();
        (mock.cacheSuccessProbability, mock.maxResponseTime, mock.maxCloseTime) = (1, 0.1f, 0.1f);
        AdsV2_FillRate.IsShown = true;
        Start([mock.id]);
        // A chance of -1 makes the middle show fail, so two of three succeed: 2/3 is 66.67%.
        foreach (var chance in new[] { 1, -1, 1 })
        {
            mock.showSuccessProbability = chance;
            _host.Run(2);
            _core.Inter_Show(null);
        }

        _host.Run(1);
        Assert.Equal("FillRate: 2/3 : 66.67%\nmockup 2 : 66.67%\n", SceneTree.Find<AdsV2_FillRate>()!.fillRateUI!.Text);
    }

    /// <summary>
    /// With 400 MB memory is the limit, and two networks still give 1. With 8192 MB and five
    /// networks the result stops at 3. The array's entries stay null, so only its length can count
    /// here.
    /// </summary>
    [Theory]
    [InlineData(2048, 2, 2)]
    [InlineData(1024, 1, 1)]
    [InlineData(400, 2, 1)]
    [InlineData(8192, 5, 3)]
    public void The_cache_is_bounded_by_memory_and_networks(int megabytes, int networks, int target) =>
        Assert.Equal(target, new AdsV2Config { adNetworkConfigs = new AdsNetworkConfig[networks] }.TargetFor(megabytes));

    /// <summary>
    /// The country code matches regardless of case. "vn" has no entry of its own and gets the last
    /// entry without countries, hence "b" and not "x". The slice holds the US entry alone, so no
    /// default is left and the queue is empty.
    /// </summary>
    [Fact]
    public void A_country_takes_its_own_queue_or_the_last_default()
    {
        AdsInstanceRegionConfig[] entries = [new() { android = ["x"] }, new() { countries = ["US"], android = ["a", "b"] },
            new() { android = ["b"] }];
        Assert.Equal(["a", "b"], AdsHelperV2.QueueFor(entries, "us"));
        Assert.Equal(["b"], AdsHelperV2.QueueFor(entries, "vn"));
        Assert.Empty(AdsHelperV2.QueueFor(entries[1..2], "vn"));
    }

    private List<AdsEvent> Of(AdsEventType type) => _events.FindAll(ad => ad.type == type);

    /// <summary>
    /// One queue serves interstitials and rewarded videos, and maxCache of 1 makes a single loaded
    /// ad fill the cache. The two steps let the core start its networks before the test goes on.
    /// </summary>
    private void Start(string[] queue, float retryDelay = 0)
    {
        _core.InitAdsNetworks(new()
        {
            maxCache = 1,
            interQueue = queue,
            rewardQueue = queue,
            adNetworkConfigs = [.. queue.Select(id => new AdsNetworkConfig { id = id, retryDelay = retryDelay })],
        });
        _host.Step(2);
    }

    /// <summary>
    /// A network without an SDK behind it: it is initialised at once, and its interstitial exists
    /// exactly as long as the test says so through HasAd.
    /// </summary>
    private sealed class Adapter(string name) : AdsNetworkBase
    {
        public bool HasAd { get; set; }
        public override string id => name;
        public override bool Inter_HasCached => HasAd;
        public override bool BannerAd_IsSupported => true;
        public override bool BannerAd_HasCached => BannerAd_IsRequestSucceed;

        public override void DoInit() => OnSDKInitCompleted();

        /// <summary>
        /// HasAd is set before the report, so that a core which checks the cache while handling the
        /// success finds the ad.
        /// </summary>
        public void Load()
        {
            HasAd = true;
            Inter_OnRequestSuccess();
        }
    }
}
