/*
 * Starts the ad layer on a headless host and reads the outcome from the network's SDK object, the
 * core's configuration and the list of ad events. The constructor sets the device and remote
 * settings in static objects and hooks the event list. Each test then puts its experiments,
 * preferences or fill in place before it calls Start, which initialises the helper and runs one
 * second of host time. Settings made after Start affect only later requests.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using static Starlume.AdsEventType;

namespace Starlume.Game.Tests.Ads;

/// <summary>The start of the ad layer, and the adapter of our own network.</summary>
public sealed class MediationTests : IDisposable
{
    private readonly Headless _host = new(10);
    private readonly List<AdsEvent> _events = [];

    public MediationTests()
    {
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
        ConfigManager.Instance.configsFrb = new();
        AdsV2.eventHook += _events.Add;
    }

    private static HouseAdSdk Sdk => HouseAdSdk.Instance;

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// With focusOp 1 the second entry of the list is taken, and the part before its # is the key,
    /// so "k2#y" gives k2. An entry without # and a text that is no list both fall back to the
    /// deployment key. The first two consent strings differ only in the 2878 between the dots, and
    /// only the string with it counts as consent.
    /// </summary>
    [Theory]
    [InlineData("""["k1#x","k2#y"]""", "k2", "1~7.2878.90", true)]
    [InlineData("""["k1#x","k2"]""", Deployment.MediationKeyAndroid, "1~7.90", false)]
    [InlineData("no list", Deployment.MediationKeyAndroid, "", false)]
    public void The_network_starts_with_the_tested_key_and_the_stored_consent(string keys, string key, string consent, bool hasConsent)
    {
        AbtestController.Instance.listAllAbtestModel.Add(new() { abName = "AB_TEST_IRONSR_ID", focusOp = 1, dataJsonStr = keys });
        Prefs.SetString("IABTCF_AddtlConsent", consent);
        Start();
        Assert.Equal((key, hasConsent), (Sdk.AppKey, Sdk.HasConsent));
    }

    /// <summary>
    /// The expected list is the three queues joined in order. The remote interstitial queue gives
    /// way although the experiment names only a reward queue, while the empty bannerQueue and the
    /// maxCache of 9 leave no mark.
    /// </summary>
    [Fact]
    public void A_tested_configuration_replaces_both_full_screen_queues_and_nothing_else()
    {
        ConfigManager.Instance.configsFrb!.adsConfig.interQueue = [new() { android = ["remote"] }];
        BoardGame.Join("AB_ADS_CONFIG", """{"rewardQueue": [{"android": ["tested"]}], "bannerQueue": [], "maxCache": 9}""");
        Start();
        var config = AdsV2.Api!.config;
        Assert.Equal([AdsV2_IronSrc.ID, "tested", AdsV2_IronSrc.ID], [.. config.interQueue, .. config.rewardQueue, .. config.bannerQueue]);
        Assert.Equal(3, config.maxCache);
    }

    /// <summary>
    /// With no fill every request fails, so the count over about 21 seconds, Start included, shows
    /// the pace alone. Each row changes one option.
    /// </summary>
    [Theory]
    [InlineData("""{"checkAdsInterval": 5}""", 4)]
    [InlineData("""{"retryDelay": 7}""", 3)]
    [InlineData("""{"requestInterval": 11}""", 1)]
    public void Tested_pacing_slows_the_requests(string option, int requests)
    {
        BoardGame.Join("AB_CHECK_ADS_INTERVAL", option);
        HouseAds.Fill = 0;
        Start();
        _host.Run(20.5);
        Assert.Equal(requests, _events.Count(ad => ad.type == INTER_REQUEST));
    }

    [Fact]
    public void A_banner_that_failed_to_load_is_not_requested_again_for_five_seconds_or_offline()
    {
        Prefs.SetInt(AdsHelperV2.TestBannersKey, 1);
        HouseAds.Fill = 0;
        Start();
        // Fill is back before the first check, so the refusal that follows can come only from the
        // wait after the failure.
        HouseAds.Fill = 1;
        var core = AdsV2.Api!;
        Assert.Contains(_events, ad => ad.type == BANNERADS_REQUEST_FAILED);
        Assert.False(core.Banner_Request());
        _host.Run(5);
        Device.IsForcedOffline = true;
        Assert.False(core.Banner_Request());
        // Only the offline flag changes between the last refusal and the accepted request, which
        // proves that the flag and not the five seconds held it back.
        Device.IsForcedOffline = false;
        Assert.True(core.Banner_Request());
        _host.Run(1);
        Assert.True(core.Banner_Show() && Sdk.IsBannerShown);
        Assert.Equal((AdBannerSize.Smart, AdBannerPosition.Top), Sdk.RequestedBanner);
    }

    private void Start()
    {
        AdsHelperV2.Init();
        _host.Run(1);
    }
}
