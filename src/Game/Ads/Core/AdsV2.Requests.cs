/*
 * Tops up the stock of loaded interstitials, one request per pass. OnFrame drives RunRequestLoop,
 * which adds up game time and, once the interval is over, clears expired ads and then asks the
 * first ready adapter of the queue. RequestOne counts a request up, and HandleEvent counts it down
 * when the adapter reports the load result.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The loop that keeps interstitials loaded. It runs on game time, and allocates nothing during a song.</summary>
public sealed partial class AdsV2
{
    private float _interval;
    /// <summary>
    /// Read once with _interval in StartRequestLoop; RefreshAdsNetworks does not compute either
    /// again.
    /// </summary>
    private int _target;
    private float _sincePass;
    private float _sinceExpiryCheck;
    private bool _hasLoggedFull;

    /// <summary>Nothing is requested while this returns false.</summary>
    public Func<bool>? canRequestValidater { get; set; }

    /// <summary>Interstitial requests in flight.</summary>
    public int nAdsRequest { get; private set; }

    public int nAdsCached => adsNetworkMap?.Values.Count(static adapter => adapter.Inter_isRequestSucceed) ?? 0;

    private void StartRequestLoop()
    {
        _interval = PacingOverride?.checkAdsInterval ?? config.checkAdsInterval;
        _target = config.targetNAdsCache;
    }

    private void RunRequestLoop()
    {
        if (!isInited) return;
        _sincePass += Clock.Delta;
        if (_sincePass < _interval) return;
        // Set to zero rather than reduced by the interval, so a frame of 3.5 seconds at an
        // interval of 1 gives one pass, not three.
        _sincePass = 0;
        if (!allowCacheAds)
        {
            AdLog.Info("AdsV2 - UpdateRoutine: skipped due to allowCacheAds=false");
            return;
        }

        // Without a validator the comparison is null == false, which is false, so requests go on.
        if (showingAds || (!config.ignoreRequestValidator && canRequestValidater?.Invoke() == false)) return;
        CheckExpiry();
        RequestOne();
    }

    private void CheckExpiry()
    {
        // Counts passes that get this far, not real time: with an interval of 1 and
        // scheduleCheckExpire of 2.5, the check runs on every third such pass.
        _sinceExpiryCheck += _interval;
        if (_sinceExpiryCheck < config.scheduleCheckExpire) return;
        _sinceExpiryCheck = 0;
        foreach (var adapter in AdaptersOf(config.interQueue))
        {
            if (adapter.Inter_CheckResetIfExpire()) TriggerHook(AdsEventType.INTER_SCHEDULE_CHECK_EXPIRED, adapter.id);
        }
    }

    private void RequestOne()
    {
        // Before the network, since asking the system for that is expensive.
        if (nAdsRequest + nAdsCached >= _target)
        {
            // Logged once per full spell; the flag falls when a later pass finds room and a
            // network.
            if (_hasLoggedFull) return;
            _hasLoggedFull = true;
            AdLog.Info(
                $"AdsV2 - UpdateRoutine: skipped due to nAdsRequest<{nAdsRequest}> + nAdsCached<{nAdsCached}> >= targetN<{_target}> ");
            return;
        }

        if (!Device.IsOnline)
        {
            AdLog.Info("AdsV2 - UpdateRoutine: skipped because the network is not reachable");
            return;
        }

        _hasLoggedFull = false;
        if (AdaptersOf(config.interQueue).FirstOrDefault(static adapter => adapter.Inter_CanRequest) is not { } next) return;
        // Counted before the call, because an adapter may report its result inside Inter_Request
        // and HandleEvent would then count down first.
        nAdsRequest++;
        TriggerHook(AdsEventType.INTER_REQUEST, next.id, new AdsEvent { retryCount = next.retryCount });
        // A refused request gets no answer that would count it down.
        if (!next.Inter_Request()) nAdsRequest--;
    }
}
