/*
 * Reports a rewarded video from its request to its close; several stages are logged in two forms,
 * one brief and one with the full context. IsShop decides by the placement whether that context is
 * the selected cosmetic item or the song. The song is taken from GlobalService.rewardedSongData,
 * which a close, a failed show and a miss outside the shop erase, so a reward has to be reported
 * before the close. Opening also advances the lifetime counters. Unlike the full-screen ads,
 * nothing here filters duplicates within a session.
 */
using Starlume.Engine;

namespace Starlume;

// Rewarded videos. One for the cosmetic shop reports the chosen item, any other the song.
public sealed partial class AdsAnalyticsHelper
{
    private const string VideoCategory = "af_video_reward_ads";
    private const string ShopPlacement = "shop";

    private static object?[] Reward => ["reward", AdHelper.Instance.CurrentVideoAdReward];

    /// <summary>
    /// The network goes under "adsid" and the placement under "from"; full-screen ads put the
    /// network under "From".
    /// </summary>
    public static void Reward_LogEvent(string? adsId, string normalName, string afCategory, string status, string? placementId,
        object?[] listParams) =>
        LogEvent(adsId, normalName, afCategory, status, "adsid", placementId, listParams);

    public static void Reward_LogEventWithList(
        string? adsId, string normalName, string afCategory, string status, string? placementId, object?[] listParams) =>
        Reward_LogEvent(adsId, normalName, afCategory, status, placementId, listParams);

    /// <summary>Logs the first <paramref name="countLimit"/> calls on this install, each with its number after the name.</summary>
    public static void Reward_LogEventWithListAccumulate(
        string? adsId, string normalName, string afCategory, string status, string? placementId, int countLimit, object?[] listParams)
    {
        var key = "accumulate_count_" + normalName;
        // With a limit of 5, the fifth call sends the name with "_5" and the sixth returns here,
        // so the stored count stops at the limit.
        if (Prefs.GetInt(key) >= countLimit) return;
        Reward_LogEvent(adsId, $"{normalName}_{AnalyticsHelper.CountUp(key)}".ToLowerInvariant(), afCategory, status, placementId,
            listParams);
    }

    /// <summary>
    /// Passes no placement, which leaves the "from" pair out.
    /// </summary>
    private static void RewardAds_Request(AdsEvent evt) =>
        Reward_LogEvent(evt.adsNetworkId, "VideoAds_Request", VideoCategory, "ads_request_start", null, Source(evt));

    private static void RewardAds_LoadSuccess(AdsEvent evt) =>
        LogVideo(evt, "VideoAds_Request_Success", "ads_request_finish", ["duration", evt.responseTime, .. Source(evt)]);

    private static void RewardAds_LoadFailed(AdsEvent evt) => Reward_LogEvent(
        evt.adsNetworkId, "VideoAds_Request_Failed", VideoCategory, "ads_request_failed", null,
        ["duration", evt.responseTime, .. Source(evt)]);

    private static void RewardAds_ShowReady(AdsEvent evt) => LogVideo(evt, "videoads_show_ready", "ads_show_ready", Source(evt));

    private static void RewardAds_ShowNotReady(AdsEvent evt)
    {
        AnalyticsHelper.LogStandardizedEvent("videoads_show_notready", name => Send(name, Source(evt)), name =>
        {
            // The shop's event advances the count without carrying it.
            var context = Context(name);
            Send(name, IsShop(evt)
                ? [.. Place, .. Reward, .. ShopItem(), .. Source(evt)]
                : [.. context, .. RewardedSong(hasSession: true), .. Reward, .. Source(evt)]);
            // Only the branch that reported the song erases it; a miss in the shop leaves it in
            // place.
            if (!IsShop(evt)) ForgetSong();
        });

        // The network is null, so the event has no "adsid" and its attribution event no content.
        void Send(string name, object?[] pairs) => Reward_LogEvent(null, name, VideoCategory, "ads_show_notready", evt.placementId, pairs);
    }

    private static void RewardAds_Open(AdsEvent evt)
    {
        var section = PlayerDataService.Instance.DiscoverySection;
        // An empty section becomes null, which leaves the pair out instead of sending an empty
        // category.
        object?[] basics = ["category", string.IsNullOrEmpty(section) ? null : section, .. Source(evt)];
        AnalyticsHelper.LogStandardizedEvent("videoads_show",
            name => LogVideo(evt, name, "ads_show", basics),
            name => LogVideo(evt, name, "ads_show",
                [.. basics, .. Context(name), .. IsShop(evt) ? ShopItem() : RewardedSong(hasSession: true), .. Reward]));
        if (SceneManager.Instance.SceneLocation == SceneLocationForAnalytics.revive) CountRevive();
        // The numbered events of the first five openings come on top of the regular ones and carry
        // only the basic pairs.
        Reward_LogEventWithListAccumulate(evt.adsNetworkId, "videoads_show", VideoCategory, "ads_show", evt.placementId, 5, basics);
        LogActionService.Instance.LogVideoReward();
        LogIncVideoAds();
        Log("VideoAds_Show_total", ["placement", evt.placementId]);
        AdHelper.FireEventCountImpTotal(true);
    }

    private static void RewardAds_ShowFail(AdsEvent evt) => AnalyticsHelper.LogStandardizedEvent("videoads_show_failed",
        name => LogVideo(evt, name, "ads_error", Source(evt)),
        name =>
        {
            // Outcome reads the rewarded song, so it has to be built before ForgetSong.
            LogVideo(evt, name, "ads_error", Outcome(evt, name, hasSession: true));
            ForgetSong();
        });

    private static void RewardAds_InAdsClick(AdsEvent evt)
    {
        const string category = "af_video_reward_inads_click";
        // The first form keeps the click category throughout, while the second files a shop click
        // under the general video category.
        AnalyticsHelper.LogStandardizedEvent("videoads_click",
            name => LogVideo(evt, name, "ads_inads_click", Source(evt), category),
            name => LogVideo(evt, name, "ads_inads_click", Outcome(evt, name), IsShop(evt) ? VideoCategory : category));
        AnalyticsHelper.LogEventWithNumber("videoads_click", "pref_videoads_inad_click", GameConsts.LOG_VIDEOADS_INAD_CLICK_LIST,
            ["from", evt.placementId, "adsid", evt.adsNetworkId]);
    }

    /// <summary>
    /// The item's progress does not include this video yet, so one is added: with 2 of 3 videos
    /// stored, unlock_progress is reported as 3.
    /// </summary>
    private static void RewardAds_Reward(AdsEvent evt) => AnalyticsHelper.LogStandardizedEvent("videoads_finish",
        name => LogVideo(evt, name, "ads_finish", Source(evt)),
        name => LogVideo(evt, name, "ads_finish", Outcome(evt, name, pendingVideos: 1)));

    /// <summary>Despite its name, the event is logged for a video that has paid, too.</summary>
    private static void RewardAds_Close(AdsEvent evt)
    {
        MessageBus.Annouce(new Message(MessageBusType.RewardClose));
        LogVideo(evt, "VideoAds_Cancel", "ads_closed", Source(evt));
        // Erased once the video is over, so that a later video with no song of its own reports the
        // current song, not this one.
        ForgetSong();
    }

    private static void CountRevive()
    {
        const string key = "videoads_show_revive";
        // Holds the number of the show now being counted, hence the default of 1. The third show
        // reads 3 and sends the event; the fourth reads 4, so it is sent once.
        var number = Prefs.GetInt(key, 1);
        if (number == 3) AttributionSdk.SendEvent("videoads_show_revive_min2", []);
        Prefs.SetInt(key, number + 1);
    }

    private static void LogIncVideoAds()
    {
        // The milestone lists differ: a total of 5 goes to both channels, 2 to analytics only.
        // LogTotal reports each total.
        var total = AnalyticsHelper.CountUp("INC_VIDEO_ADS");
        if (total is 2 or 3 or 5 or 10 or 15 or 20 or 30) Log($"Video_Ads_{total}", []);
        if (total is 5 or 10 or 15) AnalyticsHelper.LogAFAnalytic($"Video_Ads_{total}", "af_quantity", $"{total}");
        LogTotal("RAd", "af_video_reward_ads_seen", total);
    }

    private static void LogVideo(AdsEvent evt, string name, string status, object?[] pairs, string category = VideoCategory) =>
        Reward_LogEvent(evt.adsNetworkId, name, category, status, evt.placementId, pairs);

    private static bool IsShop(AdsEvent evt) => evt.placementId == ShopPlacement;

    /// <summary>
    /// Gathers the full context for a video that was shown or failed to show. Each branch takes the
    /// event's count once, so calling this twice for one event would skip a number.
    /// </summary>
    private static object?[] Outcome(AdsEvent evt, string name, bool hasSession = false, int pendingVideos = 0) => IsShop(evt)
        ? [.. Place, .. Reward, .. Count(name), .. ShopItem(pendingVideos), .. Source(evt)]
        : [.. Context(name), .. RewardedSong(hasSession), .. Reward, .. Source(evt)];

    /// <param name="pendingVideos">Watched, but not yet added to the item's progress.</param>
    private static object?[] ShopItem(int pendingVideos = 0)
    {
        // With no item selected, cost and id are 0; an item without stored progress starts from 0.
        var item = AnalyticsContext.SelectedShopItem;
        var progress = item == null ? null : PlayerDataService.Instance.GetPlayerData().ShopData.GetItemProgress(item.id);
        float watched = (progress?.progressAmount ?? 0) + pendingVideos;
        return ["unlock_cost", item?.amount ?? 0, "unlock_progress", watched, "cosmetic_id", item?.id ?? 0];
    }

    /// <summary>
    /// Prefers the song the video was requested for over the current one. Without hasSession the
    /// session pair is left out; with it, the pair is empty when no song session is current.
    /// </summary>
    private static object?[] RewardedSong(bool hasSession) => Song(
        GlobalService.Instance.rewardedSongData ?? GlobalService.Instance.CurrentSongPlay, hasSession ? GetSongSessionId(false) : null);

    private static void ForgetSong() => GlobalService.Instance.rewardedSongData = null;
}
