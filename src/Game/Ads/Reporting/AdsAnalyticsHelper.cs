/*
 * Receives each ad event from AdsV2.eventHook and lets HandleTrackingEvent choose one handler by
 * its type. The handlers gather key and value pairs from the small helpers here, such as Context,
 * Song and Source, and send them through Log to analytics and through LogAttribution to the
 * attribution channel; LogEvent does both. The pairs are read from global state at the moment of
 * the call, so the order in which events arrive affects what is reported. A null value leaves its
 * pair out.
 */
using Starlume.Engine;
using static Starlume.AdsEventType;

namespace Starlume;

/// <summary>
/// Turns the stream of ad events into analytics events, attribution events and lifetime counters. It has to exist before the ad
/// core starts, since nothing is queued for it.
/// </summary>
public sealed partial class AdsAnalyticsHelper : Component
{
    /// <summary>
    /// Networks that are not listed are sent in lower case by getAF_Content, with a warning.
    /// </summary>
    private static readonly Dictionary<string, string> AfContent = new() { [AdsNetworkConfig.Mediation] = "ironsrc" };

    /// <summary>Parameter names of the attribution events.</summary>
    public static class Keys
    {
        public const string AF_COUNTRY = "af_country";
        public const string AF_CONTENT = "af_content";
        public const string AF_STATUS = "af_status";
        public const string AF_RETRY_COUNT = "af_retry_count";
    }

    public static string OnlineStatus => Device.IsOnline ? "online" : "offline";

    private static string Country => GeoLocationManager.Instance.GetCountryCode();

    private static object?[] Place => ["connection", OnlineStatus, "location", SceneManager.Instance.SceneLocation.ToString()];

    public override void OnEnable()
    {
        AdsV2.eventHook += HandleTrackingEvent;
        // The hook is static and outlives this component. Without the removal, a disabled
        // component would go on logging, and enabling it again would log each event twice.
        UntilDisabled(() => AdsV2.eventHook -= HandleTrackingEvent);
    }

    public void HandleTrackingEvent(AdsEvent evt)
    {
        var player = PlayerDataService.Instance;
        // Removed ads are looked up only once the player data is ready; until then the player is
        // treated as still having ads.
        var hasRemovedAds = player.IsInit() && player.GetRemoveAds();
        // The order of the arms matters. Those above the bare hasRemovedAds arm serve all players:
        // rewarded videos, banners, and the opening, click and close of a full-screen ad. For
        // players who removed ads, that arm silences the remaining types, except that a successful
        // show still reaches the chest. An arm added below it does not run for them.
        Action<AdsEvent>? handler = evt.type switch
        {
            REWARD_ADS_REQUEST => RewardAds_Request,
            REWARD_ADS_LOAD_SUCCESS => RewardAds_LoadSuccess,
            REWARD_ADS_LOAD_FAILED => RewardAds_LoadFailed,
            REWARD_ADS_OPEN => RewardAds_Open,
            REWARD_ADS_SHOW_FAILED => RewardAds_ShowFail,
            REWARD_ADS_CLICK => RewardAds_InAdsClick,
            REWARD_ADS_CLOSE => RewardAds_Close,
            REWARD_ADS_REWARD_RECEIVED => RewardAds_Reward,
            REWARD_ADS_SHOW_READY => RewardAds_ShowReady,
            REWARD_ADS_SHOW_NOTREADY => RewardAds_ShowNotReady,
            BANNERADS_REQUEST => BannerAd_Request,
            BANNERADS_REQUEST_FAILED => BannerAd_Request_Failed,
            BANNERADS_REQUEST_SUCCESS => BannerAd_Request_Success,
            BANNERADS_READY => BannerAd_Ready,
            BANNERADS_NOT_READY => BannerAd_Not_Ready,
            BANNERADS_SHOW => BannerAd_Show,
            BANNERADS_CLICK => BannerAd_Click,
            INTER_OPEN => LogAdsBeginShow,
            INTER_CLICK => Inter_Click,
            INTER_CLOSE => Inter_Close,
            INTER_SHOW_SUCCESS when hasRemovedAds => static _ => MegaChestController.HandleEventAdsFS(),
            _ when hasRemovedAds => null,
            INTER_REQUEST => Inter_Request,
            INTER_LOAD_SUCCESS => Inter_LoadSuccess,
            INTER_LOAD_FAILED => Inter_LoadFailed,
            INTER_SHOW_CALLED => _ => NewInterstitialSession(),
            INTER_SHOW_SUCCESS => Inter_ShowSuccess,
            INTER_SHOW_FAILED => Inter_ShowFailed,
            INTER_SHOW_EXPIRED => Inter_ShowExpired,
            INTER_SCHEDULE_CHECK_EXPIRED => Inter_ScheduleCheckExpired,
            INTER_SHOW_READY => Inter_ShowReady,
            INTER_SHOW_NOTREADY => Inter_ShowNotReady,
            _ => null,
        };
        // Null for a type without a handler, which is then ignored.
        handler?.Invoke(evt);
    }

    /// <summary>Logs one analytics event and one attribution event. The list holds key, value, key, value and so on.</summary>
    public static void LogEvent(
        string? adsId, string normalName, string afCategory, string status, string adsIdParamName, string? placementId,
        object?[] listParams)
    {
        // The caller's pairs come first, then the placement under "from" and the network under the
        // name the caller chose. An empty placement becomes null, so that its pair is left out.
        Log(normalName, [.. listParams, "from", string.IsNullOrEmpty(placementId) ? null : placementId, adsIdParamName, adsId]);
        // The empty id is caught here, so no warning is logged for events that have no network,
        // such as a video that was not ready.
        LogAttribution(afCategory, string.IsNullOrEmpty(adsId) ? null : getAF_Content(adsId), status);
    }

    /// <summary>The attribution service's name for a network.</summary>
    public static string? getAF_Content(string? adsId)
    {
        if (string.IsNullOrEmpty(adsId))
        {
            LogV2.LogWarning("AdsId should not be null or empty!");
            // Null stays null and empty stays empty; callers that need text replace the null
            // themselves.
            return adsId;
        }

        if (AfContent.TryGetValue(adsId, out var content)) return content;
        LogV2.LogWarning("Error Ads ID not handle: " + adsId);
        // A network missing from the table still gets a usable name: "NetA" would be sent as
        // "neta".
        return adsId.ToLowerInvariant();
    }

    public static string GetSongSessionId(bool canGetPrevious)
    {
        var run = GlobalService.Instance;
        // The previous session is used only when asked for and when none is current. With neither,
        // the result is empty, not null, so the pair is still sent.
        return (run.CurrentSessionSongPlay ?? (canGetPrevious ? run.PreviousSessionSongPlay : null))?.GUID ?? "";
    }

    private static void Log(string name, object?[] pairs) => AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, pairs);

    private static void LogAttribution(string name, string? content, string status)
    {
        Dictionary<string, string> values = new() { [Keys.AF_COUNTRY] = Country };
        // Only null leaves the content out; an empty text is sent as it is.
        if (content != null) values[Keys.AF_CONTENT] = content;
        values[Keys.AF_STATUS] = status;
        AnalyticsHelper.LogAFAnalyticDic(name, values);
    }

    /// <summary>Reports a lifetime total as a user property and as an attribution event.</summary>
    private static void LogTotal(string property, string attributionEvent, int total)
    {
        AnalyticsHelper.AddFirebaseUserProperties(property, $"{total}");
        AnalyticsHelper.LogAFAnalyticDic(attributionEvent, new() { ["af_quantity"] = $"{total}", [Keys.AF_COUNTRY] = Country });
    }

    /// <summary>Advances the event's count, even if the event is then dropped as a duplicate.</summary>
    private static object?[] Count(string name) => ["accumulated_count", AnalyticsHelper.TakeCount(name)];

    /// <summary>
    /// Each call takes a number from the event's count, so build it once for each event logged.
    /// </summary>
    private static object?[] Context(string name) => [.. Place, .. Count(name)];

    /// <param name="sessionId">Null leaves its pair out.</param>
    private static object?[] Song(ConfigSongDataItem? song, string? sessionId = null) =>
    [
        "song_qvn_id", "", "song_name", song?.songName ?? "", "song_session_id", sessionId,
        "song_unlock_type", song == null ? "" : AnalyticsHelper.ConvertSongUnlockType(song),
    ];

    private static object?[] Source(AdsEvent evt) => ["ad_source", evt.adSource];
}
