/*
 * Sends banner events to analytics alone, without attribution events. Requests, their results,
 * misses and clicks are logged each time, while ready and show share a throttle but keep separate
 * timestamps. HandleTrackingEvent calls these handlers for players who removed ads, too.
 */
using Starlume.Engine;

namespace Starlume;

// Banners. Dashboards rely on the keys, which are spelt in two ways.
public sealed partial class AdsAnalyticsHelper
{
    /// <summary>
    /// Starts at creation, so a show within the first second after it is not logged.
    /// </summary>
    private DateTime _lastBannerShow = Clock.Now;
    private DateTime _lastBannerReady = Clock.Now;

    private static void BannerAd_Request(AdsEvent evt) =>
        Log("bannerads_request", ["adsid", evt.adsNetworkId, "retry_count", evt.retryCount, .. Status]);

    private static void BannerAd_Request_Failed(AdsEvent evt) =>
        Log("bannerads_request_failed",
            ["adsid", evt.adsNetworkId, "retry_count", evt.retryCount, "response_time", evt.responseTime, .. Status]);

    private static void BannerAd_Request_Success(AdsEvent evt) =>
        Log("bannerads_request_success",
            ["From", evt.adsNetworkId, "Retry_Count", evt.retryCount, "Response_Time", evt.responseTime, .. Status]);

    private void BannerAd_Ready(AdsEvent evt) => LogOnceASecond("bannerads_ready", evt, ref _lastBannerReady);

    private static void BannerAd_Not_Ready(AdsEvent evt) => Log("bannerads_not_ready", ["adsid", evt.adsNetworkId]);

    private void BannerAd_Show(AdsEvent evt) => LogOnceASecond("bannerads_show", evt, ref _lastBannerShow);

    private static void BannerAd_Click(AdsEvent evt) => Log("bannerads_click", ["adsid", evt.adsNetworkId]);

    private static void LogOnceASecond(string name, AdsEvent evt, ref DateTime last)
    {
        // Only a logged event moves the time: after one at 0 s, events at 0.6 s and 1.0 s are
        // dropped and one at 1.2 s is logged.
        if ((Clock.Now - last).TotalSeconds <= 1) return;
        last = Clock.Now;
        Log(name, ["adsid", evt.adsNetworkId]);
    }
}
