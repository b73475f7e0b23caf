/*
 * Reports a full-screen ad from its request to its close. INTER_SHOW_CALLED starts a session
 * through NewInterstitialSession; events of the showing then go through LogShow or LogOnce to
 * Inter_LogEvent, which drops a name already seen in that session. Loads and the ready event go
 * straight to Log and can repeat. Lifetime counters also advance outside the filter. Inter_Close
 * clears the calling scene, so it has to come after the events that report the placement.
 */
using Starlume.Engine;

namespace Starlume;

// Full-screen ads. A session is one attempt to show one; most events are logged once in it.
public sealed partial class AdsAnalyticsHelper
{
    private const string InterCategory = "af_interstitial_ads";

    private readonly HashSet<string> _loggedThisSession = [];
    /// <summary>
    /// Null until the first session starts, which leaves the pair out of events.
    /// </summary>
    private string? _interSessionId;

    private static object?[] Status => ["status", OnlineStatus];
    private static object?[] Placement => ["placement", AdHelper.fullads_call_from_scene];
    private static object?[] CurrentSong => Song(GlobalService.Instance.CurrentSongPlay);
    /// <summary>
    /// Falls back on the previous song's session when none is current, so an ad between songs still
    /// has one to report.
    /// </summary>
    private static object?[] SongSession => ["song_session_id", GetSongSessionId(canGetPrevious: true)];
    private object?[] AdsSession => ["ads_session_id", _interSessionId];

    public void NewInterstitialSession()
    {
        // The id and the filter have to change together: with a new id alone, events of the next
        // showing would be dropped as duplicates.
        _interSessionId = Guid.NewGuid().ToString();
        _loggedThisSession.Clear();
    }

    public void Inter_LogEvent(string? adsId, string normalName, string afCategory, string status, object?[] listParams)
    {
        // The name alone decides, so a repeat is dropped even if its network or pairs differ. The
        // placement is null because these events carry it among their own pairs, if at all.
        if (_loggedThisSession.Add(normalName)) LogEvent(adsId, normalName, afCategory, status, "From", null, listParams);
        else LogV2.LogWarning($"Event '{normalName}' already logged in this session. Skipping duplicate.");
    }

    private static void Inter_Request(AdsEvent evt)
    {
        // A missing network id is sent as empty content here, whereas LogEvent leaves the content
        // out.
        LogAttribution(InterCategory, getAF_Content(evt.adsNetworkId) ?? "", "ads_request");
        // There is no response to time yet; the null leaves the pair out.
        LogLoad(evt, "fullads_request", responseTime: null);
    }

    private static void Inter_LoadSuccess(AdsEvent evt)
    {
        LogLoad(evt, "fullads_request_success", evt.responseTime);
        LogAttribution(InterCategory, getAF_Content(evt.adsNetworkId) ?? "", "ads_request_success");
    }

    private static void Inter_LoadFailed(AdsEvent evt) => LogLoad(evt, "fullads_request_failed", evt.responseTime);

    private static void Inter_ShowReady(AdsEvent evt) => AnalyticsHelper.LogStandardizedEvent("fullads_show_ready",
        name => Log(name, ["From", evt.adsNetworkId, .. Status, .. Source(evt)]),
        name => Log(name, [.. Context(name), .. CurrentSong, .. Source(evt)]));

    /// <summary>
    /// The first form is logged at each miss. The second is limited to one a session and also sends
    /// an attribution event.
    /// </summary>
    private void Inter_ShowNotReady(AdsEvent evt) => AnalyticsHelper.LogStandardizedEvent("fullads_show_notready",
        name => Log(name, [.. Status, .. Source(evt)]),
        name => LogOnce(evt, name, "ads_show_notready", Shown(evt, name, [.. SongSession, .. AdsSession])));

    private void LogAdsBeginShow(AdsEvent evt)
    {
        // Counted ahead of the filter, so an opening whose event is dropped as a duplicate still
        // counts.
        CountAds();
        LogActionService.Instance.LogUserShowFullScreenAds();
        // The placement is passed for the first form only, since Shown already adds it to the
        // second.
        LogShow(evt, "fullads_show", "ads_show", Placement, [.. SongSession, .. AdsSession]);
        Log("FullAds_Show_total", Placement);
        AdHelper.FireEventCountImpTotal(false);
    }

    private void Inter_ShowSuccess(AdsEvent evt)
    {
        // For players who removed ads, HandleTrackingEvent makes this call itself and skips the
        // logging below.
        MegaChestController.HandleEventAdsFS();
        LogAdsFinish(evt);
    }

    private void LogAdsFinish(AdsEvent evt)
    {
        LogIncFullAds();
        LogShow(evt, "fullads_finish", "ads_finish", [], []);
    }

    private void Inter_ShowFailed(AdsEvent evt)
    {
        LogOnce(evt, "FullAds_Expired", "ads_expired", Status);
        // Both forms carry the code, but Shown does not add it, so it is passed twice.
        object?[] error = ["error_code", evt.errorCode];
        LogShow(evt, "fullads_show_failed", "ads_show_fail", error, [.. SongSession, .. error, .. AdsSession]);
    }

    private void Inter_ShowExpired(AdsEvent evt) => LogOnce(evt, "FullAds_Show_Expired", "ads_show_expired", []);

    private void Inter_ScheduleCheckExpired(AdsEvent evt) =>
        LogOnce(evt, "FullAds_Schedule_Check_Expired", "ads_schedule_check_expired", []);

    private void Inter_Click(AdsEvent evt)
    {
        LogActionService.Instance.LogUserClickAdsInstead();
        LogShow(evt, "fullads_click", "ads_click", [], []);
        // Runs for each click, including one that LogShow dropped as a repeat.
        AnalyticsHelper.LogEventWithNumber("fullads_click", "pref_fullads_click_counter", GameConsts.LOG_ADS_CLICK_LIST,
            ["From", evt.adsNetworkId]);
    }

    private static void Inter_Close(AdsEvent evt) => AdHelper.fullads_call_from_scene = "";

    /// <summary>These milestones bypass the switch of the attribution channel.</summary>
    private static void CountAds()
    {
        var count = AnalyticsHelper.CountUp("COUNTADS");
        if (count is 10 or 20 or 30 or 50 or 75 or 100) AttributionSdk.SendEvent($"Interstitial_Ads_{count}", []);
        // The name is one below the count: a count of 3 sends full_ads_show_min_2, and 4 sends
        // full_ads_show_min_3.
        if (count is 3 or 4) AttributionSdk.SendEvent($"full_ads_show_min_{count - 1}", []);
        Prefs.Save();
    }

    private static void LogIncFullAds() => LogTotal("FAd", "af_interstitial_ads_seen", AnalyticsHelper.CountUp("INC_FULL_ADS"));

    private static void LogLoad(AdsEvent evt, string eventName, float? responseTime)
    {
        object?[] load = ["From", evt.adsNetworkId, "Response_Time", responseTime, "Retry_Count", evt.retryCount];
        AnalyticsHelper.LogStandardizedEvent(eventName,
            name => Log(name, [.. load, .. Status, .. Source(evt)]),
            name => Log(name, [.. Context(name), .. load, .. Source(evt)]));
    }

    /// <summary>Logs both forms of an event of the showing, each with the pairs that only it has.</summary>
    private void LogShow(AdsEvent evt, string eventName, string status, object?[] oldPairs, object?[] pairs) =>
        AnalyticsHelper.LogStandardizedEvent(eventName,
            name => LogOnce(evt, name, status, [.. Status, .. oldPairs, .. Source(evt)]),
            name => LogOnce(evt, name, status, Shown(evt, name, pairs)));

    /// <summary>
    /// Builds the full context of a showing. The caller's own pairs go between the song and the ad
    /// source.
    /// </summary>
    private static object?[] Shown(AdsEvent evt, string name, object?[] pairs) =>
        [.. Context(name), .. CurrentSong, .. pairs, .. Source(evt), .. Placement];

    private void LogOnce(AdsEvent evt, string name, string status, object?[] pairs) =>
        Inter_LogEvent(evt.adsNetworkId, name, InterCategory, status, pairs);
}
