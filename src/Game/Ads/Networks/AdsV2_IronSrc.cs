/*
 * Translates between the game's ad layer and HouseAdSdk. DoInit attaches the listeners and starts
 * the SDK, whose completion event leads to OnSDKInitCompleted, the segment and the first banner
 * request. Each request or show first asks the base class, which may refuse, and only then calls
 * the SDK. A true result means that the call was passed on; the outcome comes later through the
 * events wired in the ListenTo methods, which record the ad's source and call the base class's
 * handlers.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The adapter of the mediation service, whose SDK is our own <see cref="HouseAdSdk"/>.</summary>
public sealed class AdsV2_IronSrc : AdsNetworkBase
{
    public const string ID = AdsNetworkConfig.Mediation;

    /// <summary>The mediation service's number in the consent string.</summary>
    private const string ProviderId = "2878";
    private const float BannerRetrySeconds = 5;

    private float _bannerFailTime;

    public override string id => ID;
    /// <summary>
    /// Copied from AdsHelperV2 in DoInit only. A later change there has no effect here, since the
    /// banner listeners are attached at that moment too.
    /// </summary>
    public bool enableBanner { get; private set; }
    public AdBannerPosition BannerPosition { get; } = AdBannerPosition.Top;
    public AdBannerSize BannerSize { get; } = AdBannerSize.Smart;
    public string pseudoID { get; set; } = "";
    public float startInitTime { get; private set; }
    public bool bannerHasCached { get; private set; }
    public bool bannerLoadFail { get; private set; }
    /// <summary>
    /// Asks the SDK each time, so a loaded ad stops counting as cached once HouseAds.Fill is set to
    /// 0. The banner's state is instead a flag kept by its load events.
    /// </summary>
    public override bool Inter_HasCached => Sdk.Interstitial.IsReady;
    public override bool RewardAds_IsSupported => true;
    public override bool RewardAds_HasCached => Sdk.Rewarded.IsReady;
    public override bool BannerAd_IsSupported => enableBanner;
    public override bool BannerAd_HasCached => bannerHasCached;

    private static HouseAdSdk Sdk => HouseAdSdk.Instance;

    public override void OnCreate()
    {
        // A missing key only skips the quality checks; the adapter itself still starts.
        if (string.IsNullOrWhiteSpace(Deployment.AdQualityKey)) LogV2.LogError("Ad Quality Init Error: AppKey is invalid.");
        else HouseAdSdk.StartAdQuality(hasConsent: true);
    }

    public override void OnAppPause(bool paused) => Sdk?.IsPaused = paused;

    /// <summary>
    /// Meant to run once: the handlers are not detached in this class, so a second call would
    /// report each ad event twice. They are attached before Init so that no early event is missed.
    /// </summary>
    public override void DoInit()
    {
        ListenToInterstitials(Sdk.Interstitial);
        ListenToVideos(Sdk.Rewarded);
        enableBanner = AdsHelperV2.enableBanner;
        if (enableBanner) ListenToBanners(Sdk.Banner);
        Sdk.ImpressionReady += ImpressionDataReadyEvent;
        Sdk.InitCompleted += OnSDKInitCompleted;
        if (GMTool.IsTestSuite)
        {
            HouseAdSdk.SetMetaData("is_test_suite", "enable");
            HouseAdSdk.ValidateIntegration();
            startInitTime = Now;
        }

        Sdk.HasConsent = Prefs.GetString(ConsentService.AdditionalConsentKey).Contains(ProviderId, StringComparison.Ordinal);
        Sdk.UserId = UserProfile.UserId;
        // Init only schedules its completion, so DoInit returns before OnSDKInitCompleted runs. It
        // also starts loading the first rewarded video, which is why this class has no request
        // method for videos.
        Sdk.Init(config?.serviceKeyAndroid);
    }

    public override void OnSDKInitCompleted()
    {
        base.OnSDKInitCompleted();
        if (GMTool.IsTestSuite)
        {
            AdLog.Info($"Initialisation time: {Now - startInitTime} s");
            HouseAdSdk.LaunchTestSuite();
        }

        SegmentationForIRS.SetSegmentationIRS();
        AnalyticsHelper.LogUserIdMapping(UserProfile.CollectAllUserIds());
        // Any earlier, the request would be refused as "not yet inited".
        if (enableBanner) AdsV2.Api.IfAlive()?.Banner_Request();
    }

    public override bool Inter_Request()
    {
        LogCall(nameof(Inter_Request));
        if (!base.Inter_Request()) return false;
        // A call while a load is already running is ignored by the unit; the running load's event
        // then answers both.
        Sdk.Interstitial.Load();
        return true;
    }

    public override bool Inter_Show()
    {
        LogCall(nameof(Inter_Show));
        if (!base.Inter_Show()) return false;
        Inter_OnBeforeShow();
        Sdk.Interstitial.Show(config?.interPlacement);
        return true;
    }

    public override bool RewardAds_Show(string placementId)
    {
        LogCall(nameof(RewardAds_Show));
        if (!base.RewardAds_Show(placementId)) return false;
        RewardAds_OnBeforeShow();
        // The placement comes back with the reward event, so an empty one reaches
        // RewardAds_OnReceiveReward as null.
        Sdk.Rewarded.Show(string.IsNullOrEmpty(placementId) ? null : placementId);
        return true;
    }

    public override bool BannerAd_Request(bool showImmediately)
    {
        // After a failed load, requests are refused for five seconds: with a failure at 100, one
        // at 104 is refused and one at 105 goes on.
        if (!Device.IsOnline || (bannerLoadFail && Now - _bannerFailTime < BannerRetrySeconds)) return false;
        bannerLoadFail = false;
        if (!base.BannerAd_Request(showImmediately)) return false;
        Sdk.LoadBanner(BannerSize, BannerPosition);
        return true;
    }

    public override bool BannerAd_Show()
    {
        if (!base.BannerAd_Show()) return false;
        // The SDK counts an impression only when the banner goes from hidden to shown, so repeated
        // calls add no revenue.
        Sdk.DisplayBanner(true);
        return true;
    }

    public override bool BannerAd_Hide()
    {
        if (!base.BannerAd_Hide()) return false;
        Sdk.DisplayBanner(false);
        return true;
    }

    /// <summary>
    /// Serves all three ad kinds. The SDK sends a null revenue when HouseAds.Revenue is not above
    /// 0, and nothing is reported then.
    /// </summary>
    public static void ImpressionDataReadyEvent(AdImpression? impression)
    {
        if (impression is { Revenue: { } revenue }) AdRevenue.Report(impression.Ad, revenue);
    }

    private static void LogCall(string operation) => LogV2.Log(LogV2Type.LOG_CONFIG, $"{nameof(AdsV2_IronSrc)} {operation} Called");

    private static void SetCrashKeys(string handler, AdInfo ad)
    {
        AnalyticsHelper.SetCrashlyticsKey("current_screen", handler);
        AnalyticsHelper.SetCrashlyticsKey("lastAdInfo",
            $"Ad network: {ad.Network}, Type: {ad.AdUnit}, ID: {ad.AuctionId}, InstanceName: {ad.InstanceName}, Other: {ad.InstanceId}");
    }

    private void ListenToInterstitials(HouseAdUnit unit)
    {
        unit.LoadFailed += Inter_OnRequestFail;
        unit.Loaded += ad => Handle(ad, Inter_OnRequestSuccess);
        unit.Opened += ad => Handle(ad, Inter_OnAdsOpen, nameof(Inter_OnAdsOpen));
        unit.Clicked += ad => Handle(ad, Inter_OnAdsClick);
        unit.ShowSucceeded += ad => Handle(ad, Inter_OnShowSucess);
        unit.Closed += ad => Handle(ad, Inter_OnAdsClosed, nameof(Inter_OnAdsClosed));
        unit.ShowFailed += (error, ad) =>
        {
            Inter_OnShowFail(AdFailure.Of(error.Code, error.Description, fullAdSource));
            fullAdSource = ad.Network;
            SetCrashKeys(nameof(Inter_OnShowFail), ad);
        };

        void Handle(AdInfo ad, Action report, string? crashKey = null)
        {
            // Set before the report, so that handlers reading fullAdSource see this ad's network.
            // A failed load carries no ad and leaves the old value.
            fullAdSource = ad.Network;
            report();
            if (crashKey != null) SetCrashKeys(crashKey, ad);
        }
    }

    private void ListenToVideos(HouseAdUnit unit)
    {
        unit.Loaded += ad => Handle(ad, () => RewardAds_RequestSuccess(new AdsEvent()), "on_availabilityChanged");
        // The unit retries videos by itself and reports only the first failure in a row, so one
        // call here can stand for many failed loads.
        unit.LoadFailed += _ => RewardAds_RequestFailed(null);
        unit.Opened += ad => Handle(ad, RewardAds_OnAdsOpen, nameof(RewardAds_OnAdsOpen));
        unit.Closed += ad => Handle(ad, RewardAds_OnAdsClosed, nameof(RewardAds_OnAdsClosed));
        unit.Clicked += ad => Handle(ad, () => RewardAds_OnAdsClick(null));
        // Normally raised just before Closed. HouseAdFault.RewardAfterClose moves it to half a
        // second after, and RewardTwice raises it at both times, so the handler can't count on one
        // order or a single call.
        unit.RewardEarned += (placement, ad) => Handle(ad, () => RewardAds_OnReceiveReward(placement));
        unit.ShowFailed += (error, ad) =>
        {
            RewardAds_OnShowFail(AdFailure.Of(error.Code, error.Description, ad.Network));
            SetCrashKeys(nameof(RewardAds_OnShowFail), ad);
        };

        void Handle(AdInfo ad, Action report, string? crashKey = null)
        {
            (videoAdSource, videoAdId) = (ad.Network, ad.AuctionId);
            report();
            if (crashKey != null) SetCrashKeys(crashKey, ad);
        }
    }

    private void ListenToBanners(HouseAdUnit unit)
    {
        unit.Clicked += _ => BannerAd_Clicked();
        unit.Loaded += _ =>
        {
            // The flags change before the base handler is called, so that code it triggers already
            // reads the new state.
            bannerHasCached = true;
            bannerLoadFail = false;
            BannerAd_Loaded();
        };
        unit.LoadFailed += error =>
        {
            bannerHasCached = false;
            bannerLoadFail = true;
            _bannerFailTime = Now;
            BannerAd_Load_Failed(AdFailure.Of(error.Code, error.Description));
        };
    }
}
