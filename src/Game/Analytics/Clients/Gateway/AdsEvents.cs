/*
 * Builds the records for full-screen, video and banner ads. Each method pairs a fixed event name
 * with the fields of its argument group and hands both to LogEvent. That adds the common fields
 * and passes the whole to EventGateway.Dispatch, which drops the record when no gateway is alive.
 * Otherwise the record goes to the optional second analytics service and to the gateway itself.
 * The class keeps no state.
 */
using Field = (string Key, object? Value);

namespace Starlume;

/// <summary>The gateway's records about ads. A custom key must not repeat one of the record.</summary>
public static class AdsEvents
{
    /// <summary>
    /// The three request events take a GatewayAd, which has no song data. Their records hold nine
    /// values: three from the ad and the six common ones.
    /// </summary>
    public static void LogFullAdsRequest(GatewayAd ad, params Field[] custom) => LogEvent("fullads_request", ad.Fields(), custom);

    public static void LogFullAdsRequestFailed(GatewayAd ad, params Field[] custom) =>
        LogEvent("fullads_request_failed", ad.Fields(), custom);

    public static void LogFullAdsRequestSuccess(GatewayAd ad, params Field[] custom) =>
        LogEvent("fullads_request_success", ad.Fields(), custom);

    /// <summary>
    /// From here to the click event the argument is a GatewayAdShow, which adds three song values
    /// to those of the ad, so a record holds twelve.
    /// </summary>
    public static void LogFullAdsShowReady(GatewayAdShow ad, params Field[] custom) => LogEvent("fullads_show_ready", ad.Fields(), custom);

    public static void LogFullAdsShowNotReady(GatewayAdShow ad, params Field[] custom) =>
        LogEvent("fullads_show_notready", ad.Fields(), custom);

    public static void LogFullAdsShow(GatewayAdShow ad, params Field[] custom) => LogEvent("fullads_show", ad.Fields(), custom);

    public static void LogFullAdsShowFailed(GatewayAdShow ad, params Field[] custom) =>
        LogEvent("fullads_show_failed", ad.Fields(), custom);

    public static void LogFullAdsFinish(GatewayAdShow ad, params Field[] custom) => LogEvent("fullads_finish", ad.Fields(), custom);
    public static void LogFullAdsClick(GatewayAdShow ad, params Field[] custom) => LogEvent("fullads_click", ad.Fields(), custom);

    /// <summary>
    /// The video events carry the same values as the full-screen show events plus ep_reward,
    /// thirteen in all. A custom ep_reward is therefore accepted there but throws here.
    /// </summary>
    public static void LogVideoAdsShowReady(GatewayAdShow ad, string reward, params Field[] custom) =>
        LogEvent("videoads_show_ready", [.. ad.Fields(), ("ep_reward", reward)], custom);

    public static void LogVideoAdsShowNotReady(GatewayAdShow ad, string reward, params Field[] custom) =>
        LogEvent("videoads_show_notready", [.. ad.Fields(), ("ep_reward", reward)], custom);

    public static void LogVideoAdsShow(GatewayAdShow ad, string reward, params Field[] custom) =>
        LogEvent("videoads_show", [.. ad.Fields(), ("ep_reward", reward)], custom);

    public static void LogVideoAdsShowFailed(GatewayAdShow ad, string reward, params Field[] custom) =>
        LogEvent("videoads_show_failed", [.. ad.Fields(), ("ep_reward", reward)], custom);

    public static void LogVideoAdsFinish(GatewayAdShow ad, string reward, params Field[] custom) =>
        LogEvent("videoads_finish", [.. ad.Fields(), ("ep_reward", reward)], custom);

    public static void LogVideoAdsClick(GatewayAdShow ad, string reward, params Field[] custom) =>
        LogEvent("videoads_click", [.. ad.Fields(), ("ep_reward", reward)], custom);

    /// <summary>
    /// Banner events have no arguments of their own, so a record holds the six common values and
    /// whatever the caller adds. Here a custom ep_location is allowed, because nothing else sets
    /// it.
    /// </summary>
    public static void LogBannerRequest(params Field[] custom) => LogEvent("bannerads_request", [], custom);
    public static void LogBannerRequestFailed(params Field[] custom) => LogEvent("bannerads_request_failed", [], custom);
    public static void LogBannerRequestSuccess(params Field[] custom) => LogEvent("bannerads_request_success", [], custom);
    public static void LogBannerReady(params Field[] custom) => LogEvent("bannerads_ready", [], custom);
    /// <summary>
    /// The event name has "not_ready" with an underscore, while the full-screen and video names end
    /// in "notready".
    /// </summary>
    public static void LogBannerNotReady(params Field[] custom) => LogEvent("bannerads_not_ready", [], custom);
    public static void LogBannerShow(params Field[] custom) => LogEvent("bannerads_show", [], custom);
    public static void LogBannerClick(params Field[] custom) => LogEvent("bannerads_click", [], custom);

    /// <summary>
    /// Each call gets a new event id, passed as a Guid and not as text. The three groups are joined
    /// into one list, and Dispatch throws an ArgumentException on a repeated key, for example a
    /// custom ep_location with LogFullAdsRequest. It does so before it looks for a gateway, so the
    /// mistake shows even when none is alive.
    /// </summary>
    public static void LogEvent(string name, Field[] parameters, params Field[] custom) =>
        EventGateway.Dispatch(name, [.. parameters, .. EventGateway.CommonFields(name, Guid.NewGuid()), .. custom]);
}
