/*
 * Holds the load and show state of one ad network and turns the callbacks of its SDK into events
 * for the listener. Init waits out the configured delay, DoInit then starts the SDK, and
 * OnSDKInitCompleted opens the requests and shows, which refuse until then. A request sets a
 * requesting flag, the load callback clears it, and showing an interstitial or a video uses up the
 * loaded state. The flags have private setters, so an override that skips the base method leaves
 * them unchanged.
 */
using System.Collections;
using Starlume.Engine;
using static Starlume.AdsEventType;

namespace Starlume;

/// <summary>
/// Base of the adapter of one ad network, on the core's node. It keeps the state of the three kinds of ads and reports to the core;
/// an adapter overrides what its SDK needs. A refused operation logs a warning and returns false. Main thread only.
/// </summary>
public abstract class AdsNetworkBase : Component
{
    public abstract string id { get; }

    // Real seconds since the start of the game.
    public float startTimeInit { get; private set; }
    public float lastRequestTS { get; private set; }
    public float lastRequestRewardTS { get; private set; }
    public float lastRequestBannerTS { get; private set; }
    /// <summary>
    /// Moved on by a failed interstitial load: failing at 100 with a retryDelay of 30 gives 130,
    /// and Inter_isWait4Retry holds until then. The initial 0 means no wait.
    /// </summary>
    public float nextRequestTS { get; private set; }

    /// <summary>Interstitial loads that failed in a row.</summary>
    public int retryCount { get; private set; }

    /// <summary>
    /// The core reads the source names off the adapter while it handles an event, so an adapter has
    /// to set them before it calls the base callback.
    /// </summary>
    public string videoAdSource { get; protected set; } = "";

    /// <summary>The video that the adapter's last report was about.</summary>
    public string videoAdId { get; protected set; } = "";
    public string fullAdSource { get; protected set; } = "";
    public string bannerAdSource { get; protected set; } = "";
    public IAdsListener? listener { get; private set; }
    public AdsNetworkConfig? config { get; private set; }
    public bool isInited { get; private set; }

    /// <summary>
    /// What the callbacks have told, while Inter_HasCached is the adapter's live answer. The two
    /// part when a loaded ad expires, and Inter_CheckResetIfExpire brings them together again.
    /// </summary>
    public bool Inter_isRequestSucceed { get; private set; }
    public bool Inter_IsRequesting { get; private set; }
    public bool Inter_isWait4Retry => nextRequestTS > Now;
    public virtual bool Inter_HasCached => false;

    /// <summary>
    /// Adds the spacing between requests, which Inter_Request itself does not check. An active
    /// pacing override wins over config, and with neither the interval is 0. Since lastRequestTS
    /// starts at 0, an interval of 60 also holds back the first request until the game has run for
    /// 60 seconds.
    /// </summary>
    public virtual bool Inter_CanRequest =>
        IsInterIdle && Now - lastRequestTS >= (AdsV2.PacingOverride?.requestInterval ?? config?.requestInterval ?? 0);

    public bool RewardAds_isRequestSucceed { get; private set; }
    public bool RewardAds_IsRequesting { get; private set; }
    public bool RewardAds_CanRequest => isInited && !RewardAds_isRequestSucceed && !RewardAds_IsRequesting;
    /// <summary>
    /// An adapter has to override both this and RewardAds_HasCached to be chosen for a video, since
    /// the core skips it when either is false.
    /// </summary>
    public virtual bool RewardAds_IsSupported => false;
    public virtual bool RewardAds_HasCached => false;

    public bool BannerAd_IsRequestSucceed { get; private set; }
    public bool BannerAd_IsRequesting { get; private set; }
    public bool showImmediatelyLoaded { get; private set; }
    public bool BannerAd_CanRequest => isInited && !BannerAd_IsRequestSucceed && !BannerAd_IsRequesting;
    public virtual bool BannerAd_IsSupported => false;
    public virtual bool BannerAd_HasCached => false;

    internal static float Now => (float)Clock.RealTime;

    private bool IsInterIdle => isInited && !Inter_isRequestSucceed && !Inter_IsRequesting && !Inter_isWait4Retry;

    /// <summary>
    /// With a null config the listener is stored but no start is scheduled. Once the SDK has
    /// answered, a further call keeps the listener and config already held.
    /// </summary>
    public virtual void Init(AdsNetworkConfig? config, IAdsListener listener)
    {
        videoAdSource = "";
        fullAdSource = "";
        bannerAdSource = "";
        if (isInited)
        {
            AdLog.Warn($"AdsNetwork <{id}> is already inited!");
            return;
        }

        this.listener = listener;
        this.config = config;
        if (config != null) StartRoutine(StartAfter(config.initDelay));
    }

    /// <summary>Starts the SDK, which answers with <see cref="OnSDKInitCompleted"/>.</summary>
    public virtual void DoInit() { }

    public virtual void OnSDKInitCompleted()
    {
        AdLog.Info("xxx OnSDKInitCompleted");
        isInited = true;
    }

    /// <summary>
    /// OnSDKInitCompleted sends no event, so INIT_END goes out only through this call.
    /// </summary>
    public virtual void Init_End() => Report(INIT_END);

    // Interstitials

    public virtual bool Inter_Request()
    {
        if (!CheckInited(nameof(Inter_Request))) return false;
        if (!IsInterIdle)
        {
            return AdLog.Refuse($"AdNetworkId={id} - Inter_Request failed: isRequestSuccess={Inter_isRequestSucceed}, "
                + $"isRequesting={Inter_IsRequesting}, isWait4Retry={Inter_isWait4Retry}");
        }

        // The start of both the response time that the core computes and the requestInterval that
        // Inter_CanRequest measures.
        lastRequestTS = Now;
        Inter_IsRequesting = true;
        return true;
    }

    /// <summary>
    /// True means that an ad was there and now counts as used; putting it on the screen is left to
    /// the override. If the loaded flag stood with no ad behind it, the flag is cleared and the
    /// expiry reported, so that the adapter can load again.
    /// </summary>
    public virtual bool Inter_Show()
    {
        if (!CheckInited(nameof(Inter_Show))) return false;
        if (Inter_HasCached)
        {
            Inter_isRequestSucceed = false;
            return true;
        }

        if (Inter_CheckResetIfExpire()) ReportInter(INTER_SHOW_EXPIRED);
        return false;
    }

    /// <summary>Forgets a loaded ad that the SDK no longer has; returns whether there was one.</summary>
    public bool Inter_CheckResetIfExpire()
    {
        if (!Inter_isRequestSucceed || Inter_HasCached) return false;
        Inter_isRequestSucceed = false;
        return true;
    }

    public virtual void Inter_OnRequestSuccess()
    {
        Inter_IsRequesting = false;
        Inter_isRequestSucceed = true;
        // The flags are set before the report because the core may answer it by showing the ad at
        // once, and Inter_Show clears Inter_isRequestSucceed; set afterwards, the flag would call
        // a used ad loaded. retryCount is reset after the report because the core copies it: after
        // two failures, the success event carries 2.
        ReportInter(INTER_LOAD_SUCCESS);
        retryCount = 0;
    }

    public virtual void Inter_OnRequestFail(object? data)
    {
        Inter_IsRequesting = false;
        nextRequestTS = Now + (AdsV2.PacingOverride?.retryDelay ?? config?.retryDelay ?? 0);
        // The count rises after the report, so the event of the first failure in a row carries
        // retryCount 0 and the second carries 1.
        Report(INTER_LOAD_FAILED, data);
        retryCount++;
    }

    public virtual void Inter_OnShowSucess() => ReportInter(INTER_SHOW_SUCCESS);
    public virtual void Inter_OnShowFail(object? data) => Report(INTER_SHOW_FAILED, data);
    public virtual void Inter_OnBeforeShow() => ReportInter(INTER_BEFORE_SHOW);
    public virtual void Inter_OnAdsClick() => ReportInter(INTER_CLICK);
    public virtual void Inter_OnAdsOpen() => ReportInter(INTER_OPEN);
    public virtual void Inter_OnReceiveReward() => ReportInter(INTER_REWARD_RECEIVED);

    public virtual void Inter_OnAdsClosed()
    {
        // If the SDK already holds another ad, the loaded state stays and no request is made;
        // otherwise the adapter is free to load. This is settled before the report, so subscribers
        // to the close see the new state.
        Inter_isRequestSucceed = Inter_HasCached;
        ReportInter(INTER_CLOSE);
    }

    // Rewarded videos

    public virtual bool RewardAds_Request()
    {
        if (!CheckInited(nameof(RewardAds_Request))) return false;
        RewardAds_isRequestSucceed = false;
        RewardAds_IsRequesting = true;
        lastRequestRewardTS = Now;
        return true;
    }

    public virtual bool RewardAds_Show(string placementId)
    {
        // Whether a video is cached is not checked here; AdsV2.RewardAds_Show asks
        // RewardAds_HasCached before it calls.
        if (!CheckInited(nameof(RewardAds_Show))) return false;
        if (!RewardAds_IsSupported) return Refuse(nameof(RewardAds_Show), "not supported Reward Ad");
        RewardAds_isRequestSucceed = false;
        return true;
    }

    public virtual void RewardAds_OnRequestSuccess()
    {
        RewardAds_isRequestSucceed = true;
        RewardAds_IsRequesting = false;
        ReportVideo(REWARD_ADS_LOAD_SUCCESS, new AdsEvent());
    }

    public virtual void RewardAds_OnRequestFail(object? data)
    {
        RewardAds_IsRequesting = false;
        ReportVideo(REWARD_ADS_LOAD_FAILED, data);
    }

    public virtual void RewardAds_OnBeforeShow() => ReportVideo(REWARD_ADS_BEFORE_SHOW, new AdsEvent());
    public virtual void RewardAds_OnShowSuccess() => ReportVideo(REWARD_ADS_SHOW_SUCCESS, new AdsEvent());
    public virtual void RewardAds_OnShowFail(object? data) => ReportVideo(REWARD_ADS_SHOW_FAILED, data);
    public virtual void RewardAds_OnVideoEnded() => ReportVideo(REWARD_ADS_VIDEO_END, new AdsEvent());
    public virtual void RewardAds_OnAdsClick(object? data) => ReportVideo(REWARD_ADS_CLICK, data);
    public virtual void RewardAds_OnAdsOpen() => ReportVideo(REWARD_ADS_OPEN, new AdsEvent());
    public virtual void RewardAds_OnAdsClosed() => ReportVideo(REWARD_ADS_CLOSE, new AdsEvent());
    public virtual void RewardAds_OnReceiveReward(object? data) => ReportVideo(REWARD_ADS_REWARD_RECEIVED, data);
    /// <summary>
    /// This and RewardAds_RequestFailed only report. They leave the flags alone, unlike
    /// RewardAds_OnRequestSuccess and RewardAds_OnRequestFail.
    /// </summary>
    public virtual void RewardAds_RequestSuccess(object? data) => ReportVideo(REWARD_ADS_LOAD_SUCCESS, data);
    public virtual void RewardAds_RequestFailed(object? data) => ReportVideo(REWARD_ADS_LOAD_FAILED, data);

    // Banners

    public virtual bool BannerAd_Request(bool showImmediately)
    {
        if (!CheckBanner(nameof(BannerAd_Request))) return false;
        if (BannerAd_IsRequesting) return Refuse(nameof(BannerAd_Request), "is requesting Banner Ad");
        Report(BANNERADS_REQUEST);
        // A banner loaded earlier stops counting here, so BannerAd_Show refuses until the new
        // request has succeeded.
        BannerAd_IsRequestSucceed = false;
        BannerAd_IsRequesting = true;
        lastRequestBannerTS = Now;
        showImmediatelyLoaded = showImmediately;
        return true;
    }

    public virtual bool BannerAd_Show()
    {
        if (!CheckBanner(nameof(BannerAd_Show))) return false;
        if (!BannerAd_IsRequestSucceed)
            return Refuse(nameof(BannerAd_Show), $"BannerAd_IsRequestSucceed: False BannerAd_IsRequesting: {BannerAd_IsRequesting}");
        Report(BANNERADS_SHOW);
        return true;
    }

    public virtual bool BannerAd_Hide()
    {
        if (!CheckBanner(nameof(BannerAd_Hide))) return false;
        Report(BANNERADS_HIDE);
        return true;
    }

    public virtual void BannerAd_Clicked() => Report(BANNERADS_CLICK);

    public virtual void BannerAd_Load_Failed(object? data)
    {
        // No waiting time is set as for interstitials, so the next banner request may follow at
        // once.
        BannerAd_IsRequesting = false;
        Report(BANNERADS_REQUEST_FAILED, data);
    }

    public virtual void BannerAd_Loaded()
    {
        // Has to come before anything asks for a show, because BannerAd_Show refuses while this is
        // false.
        BannerAd_IsRequestSucceed = true;
        BannerAd_IsRequesting = false;
        AdsHelperV2.HideBanner(force: false);
        if (showImmediatelyLoaded)
        {
            // Cleared before the call, so the wish of one request is served once.
            showImmediatelyLoaded = false;
            AdsHelperV2.ShowBanner("", "", force: false);
        }

        Report(BANNERADS_REQUEST_SUCCESS);
    }

    private IEnumerator StartAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        // Taken after the delay, so the initDuration sent with INIT_END leaves out initDelay. It
        // precedes DoInit because an SDK may answer inside that call.
        startTimeInit = Now;
        Report(INIT_START);
        DoInit();
    }

    private void Report(AdsEventType type, object? data = null) => listener?.HandleEvent(this, type, data);

    private void ReportInter(AdsEventType type) => Report(type, new AdsEvent { adSource = fullAdSource });

    private void ReportVideo(AdsEventType type, object? data)
    {
        // Other data, such as the dictionary of a failure, passes through untouched for
        // HandleEvent to read.
        if (data is AdsEvent record) record.adSource = videoAdSource;
        Report(type, data);
    }

    private bool CheckInited(string operation) => isInited || Refuse(operation, "not yet inited!");

    private bool CheckBanner(string operation) =>
        CheckInited(operation) && (BannerAd_IsSupported || Refuse(operation, "not supported Banner Ad"));

    private bool Refuse(string operation, string reason) => AdLog.Refuse($"{operation}() error - AdNetwork <{id}> {reason}");
}
