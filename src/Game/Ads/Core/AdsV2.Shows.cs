using System.Collections;
using Starlume.Engine;
using static Starlume.AdsEventType;

namespace Starlume;

/// <summary>Showing ads: the first adapter of a queue that has one shows it.</summary>
public sealed partial class AdsV2
{
    public const int MAX_RETRY_COUNT = 5;
    private const int RewardRetries = 11;

    // Seconds after which a network that has gone silent counts as failed, or its ad as closed.
    private const float OpensWithin = 5;
    private const float ClosesWithin = 120;

    private (AdsNetworkBase Adapter, bool IsRewarded, bool IsOpen)? _show;
    private float _silence;

    /// <summary>Decides whether the last interstitial is still wanted when one arrives late; null when none is pending.</summary>
    public Func<bool>? canRetryShowAds { get; private set; }
    public int interRetryCount { get; private set; }
    public int counterRetryAdsReward { get; private set; }
    public AdsNetworkBase? currentBannerAN { get; private set; }
    public bool isShowingBanner { get; private set; }

    private IEnumerable<AdsNetworkBase> BannerAdapters =>
        AdaptersOf(config.bannerQueue).Where(static adapter => adapter.BannerAd_IsSupported);

    /// <summary>Returns true only for a double show. Whether an ad is shown at all is told by the events.</summary>
    public bool Inter_Show(Func<bool>? retryShowValidator)
    {
        canRetryShowAds = retryShowValidator;
        TriggerHook(INTER_SHOW_CALLED);
        return TryShowInter();
    }

    public void Inter_RetryShowAds()
    {
        if (canRetryShowAds == null) return;
        if (interRetryCount < MAX_RETRY_COUNT && canRetryShowAds())
        {
            interRetryCount++;
            TryShowInter();
            return;
        }

        interRetryCount = 0;
        canRetryShowAds = null;
    }

    /// <summary>Returns whether an adapter accepted. Unless `enableVideoAdsLocal` is on, the core tries again once a second.</summary>
    public bool RewardAds_Show(string placementId)
    {
        if (showingAds) AdLog.Warn("RewardAds_Show() error - showing in progress ... ");
        // Two chains of retries would show two videos.
        StopRoutine(nameof(RetryReward));
        cachePlacementId = placementId;
        TriggerHook(REWARD_ADS_SHOW_CALLED);
        foreach (var adapter in AdaptersOf(config.rewardQueue))
        {
            if (!adapter.RewardAds_IsSupported || !adapter.RewardAds_HasCached) continue;
            if (!Begin(adapter, isRewarded: true, () => adapter.RewardAds_Show(placementId))) continue;
            counterRetryAdsReward = 0;
            AdLog.Info("WaitingAds Check call RewardAds Show");
            MessageBus.Annouce(new Message(MessageBusType.WaitingAdsCallback, true));
            TriggerHook(REWARD_ADS_SHOW_READY, adapter.id, new AdsEvent { adSource = adapter.videoAdSource });
            if (DrawDouble()) adapter.RewardAds_Show(placementId);
            return true;
        }

        if (!ConfigManager.Instance.configsFrb.enableVideoAdsLocal && counterRetryAdsReward < RewardRetries)
        {
            counterRetryAdsReward++;
            StartRoutine(RetryReward());
            return false;
        }

        counterRetryAdsReward = 0;
        var last = GetAdsNetwork(config.rewardQueue.LastOrDefault());
        TriggerHook(REWARD_ADS_SHOW_NOTREADY, last?.id, new AdsEvent { adSource = last?.videoAdSource ?? "" });
        return false;
    }

    /// <summary>Ends the retries of a video that nobody waits for any more.</summary>
    public void CancelRewardRetries()
    {
        StopRoutine(nameof(RetryReward));
        counterRetryAdsReward = 0;
    }

    public bool Banner_Request() => BannerAdapters.Any(static adapter => !adapter.BannerAd_HasCached && adapter.BannerAd_Request(false));

    public bool Banner_Show()
    {
        if (isShowingBanner) return true;
        foreach (var adapter in BannerAdapters)
        {
            if (!adapter.BannerAd_HasCached)
            {
                adapter.BannerAd_Request(showImmediately: true);
                return true;
            }

            if (!adapter.BannerAd_Show()) continue;
            currentBannerAN = adapter;
            TriggerHook(BANNERADS_READY, adapter.id);
            isShowingBanner = true;
            return true;
        }

        TriggerHook(BANNERADS_NOT_READY);
        return false;
    }

    public void Banner_Hide()
    {
        foreach (var adapter in BannerAdapters) adapter.BannerAd_Hide();
        isShowingBanner = false;
    }

    private bool TryShowInter()
    {
        if (showingAds) AdLog.Warn("Inter_Show() error - showing in progress ... ");
        foreach (var adapter in AdaptersOf(config.interQueue))
        {
            if (!adapter.Inter_HasCached || !Begin(adapter, isRewarded: false, adapter.Inter_Show)) continue;
            TriggerHook(INTER_SHOW_READY, adapter.id, new AdsEvent { adSource = adapter.fullAdSource });
            if (!DrawDouble()) return false;
            adapter.Inter_Show();
            return true;
        }

        var last = GetAdsNetwork(config.interQueue.LastOrDefault());
        TriggerHook(INTER_SHOW_NOTREADY, last?.id, new AdsEvent { adSource = last?.fullAdSource ?? "" });
        return false;
    }

    private bool DrawDouble() => config.doubleAdsRate > 0 && Rand.Range(0, 99) < config.doubleAdsRate;

    private IEnumerator RetryReward()
    {
        yield return Wait.Seconds(1);
        RewardAds_Show(cachePlacementId);
    }

    /// <summary>Marks the show before asking the adapter, whose SDK may report inside the call.</summary>
    private bool Begin(AdsNetworkBase adapter, bool isRewarded, Func<bool> show)
    {
        var before = (showingAds, _show, _silence);
        showingAds = true;
        _show = (adapter, isRewarded, false);
        _silence = 0;
        if (show()) return true;
        (showingAds, _show, _silence) = before;
        return false;
    }

    private void FollowShow(AdsEventType evt)
    {
        if (evt is INTER_SHOW_SUCCESS or INTER_CLOSE) canRetryShowAds = null;
        if (evt is INTER_SHOW_FAILED or INTER_CLOSE or REWARD_ADS_SHOW_FAILED or REWARD_ADS_CLOSE)
        {
            showingAds = false;
            _show = null;
        }
        else if (evt is INTER_OPEN or INTER_SHOW_SUCCESS or REWARD_ADS_OPEN or REWARD_ADS_SHOW_SUCCESS && _show is { } show)
        {
            _show = show with { IsOpen = true };
        }
    }

    /// <summary>Reports in the place of a network that accepted a show and went silent, so that nobody waits for ever.</summary>
    private void WatchShow()
    {
        if (_show is not var (adapter, isRewarded, isOpen)) return;
        // A frozen frame is not the network's silence.
        _silence += Math.Min(Clock.RealDelta, 0.5f);
        if (_silence < (isOpen ? ClosesWithin : OpensWithin)) return;
        if (isOpen) HandleEvent(adapter, isRewarded ? REWARD_ADS_CLOSE : INTER_CLOSE, null);
        else HandleEvent(adapter, isRewarded ? REWARD_ADS_SHOW_FAILED : INTER_SHOW_FAILED, AdFailure.Of(-1, "The ad did not open."));
    }
}
