/*
 * Turns purchases, rewards, missions and account actions into named analytics events. Most methods
 * map their arguments to an event name and a list of values for Send; the values carry no keys at
 * the call, so their order is part of the event's definition. Some also report to a second
 * attribution service or through LogAFAnalyticDic. Two static values outlive a call: the
 * parameters of the last song purchase, and the sign-in placement, which LogFBLoginClick must set
 * before the outcome events can carry it.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Events of purchases, rewards, missions and the player's account. Their keys are in <see cref="EventCatalogue"/>.</summary>
public sealed partial class AnalyticsHelper
{
    /// <summary>Parameters of the last song purchase, ids included.</summary>
    private static Dictionary<string, object> _lastPurchase = [];

    /// <summary>Where the player last clicked on sign-in; the events of its outcome carry it.</summary>
    public static string placementFacebookLogin { get; private set; } = "";

    // Economy and themes
    public static void LogNormalSongPurchase(string songName, bool isDiscount, string from = "", bool byDiamonds = true)
    {
        const string name = "Normal song purchase";
        // Coins take precedence over the discount: a discounted song bought with coins is sent as
        // "Coin", and "discount" or "fullprice" applies to diamonds. The dictionary is kept in the
        // field as well as logged.
        _lastPurchase = EventCatalogue.Build(name, songName, !byDiamonds ? "Coin" : isDiscount ? "discount" : "fullprice", from)!;
        LogNormalAnalyticMultipleKeyValue(name, _lastPurchase);
        DebugLog(name, null);
    }

    public static void LogOpenShopPopup(string location) => Send("shop_popup_show", location);

    /// <summary>
    /// The load result is sent as the text "success" or "fail" in last place.
    /// </summary>
    public static void LogThemePreviewEvent(string themeId, int order, string unlockType, string location, bool isLoaded) =>
        LogStandardizedEvent("theme_preview", null,
            name => Send(name, themeId, order, unlockType, location, isLoaded ? "success" : "fail"));

    public static void LogThemeUnlockedEvent(string themeId, int order, string unlockType, string location, bool isLoaded) =>
        LogStandardizedEvent("theme_unlock", null, name => Send(name, themeId, order, unlockType, location, isLoaded ? "success" : "fail"));

    public static void LogPaymentSuccess(string packageId)
    {
        Send("PaymentSuccess", packageId);
        // The package becomes part of the event name here: "pack_a" gives "PaymentSuccess_pack_a".
        if (IsSecondAttributionEnabled) SecondAttributionSdk.FireEvent("PaymentSuccess_" + packageId);
    }

    // Rewards and ads
    public static void LogRewardSongShown(string rewardSongName, int progress)
    {
        // In this test variant both song names are sent as null, which keeps the progress in third
        // place. Otherwise the first name is that of the current song, or null if there is none.
        if (ABTestManager.Instance.IsABISAdsRewardSong4Enabled) Send("is_reward_song_shown", null, null, progress);
        else Send("is_reward_song_shown", GlobalService.Instance.CurrentSongPlay?.songName, rewardSongName, progress);
    }

    public static void LogRewardSongClose() => Send("is_reward_song_close");

    public static void LogRewardSongReceived(string songName, int progress, int ads) =>
        Send("is_reward_song_received", songName, progress, ads);

    /// <summary>
    /// The array is passed on as it is, without going through Send, so the caller decides its whole
    /// content.
    /// </summary>
    public static void LogRewardUnlockEvent(object?[] pairs) => LogNormalAnalyticMultipleKeyValue("reward_unlock", pairs);
    public static void LogSongShardReceived(int amount, string source) => Send("song_shard_received", amount, source);
    public static void LogSongShardClick() => Send("song_shard_click");
    public static void LogSongShardUnlock() => Send("song_unlock_shard_received");

    public static void LogAdsFullStateEvent(bool started)
    {
        // The end of an ad, with started false, sends nothing.
        if (started) Send("fullscreen_started");
    }

    public static void LogAdsRewardStateEvent(bool started, TypeReward type)
    {
        if (started) Send("rewarded_started", GetTypeStringAdsVideo(type));
    }

    /// <summary>
    /// One level-up sends three events: "Lvlup" with the level as a value, "af_level" with details
    /// as text, and one with the level in its name, such as "Lvup_5", without parameters. Note the
    /// different spelling of the first and the last.
    /// </summary>
    public static void LogLevelUp(string level)
    {
        Send("Lvlup", level);
        LogAFAnalyticDic("af_level", new Dictionary<string, string>
        {
            ["af_level"] = level,
            ["af_country"] = Profile.country,
            ["af_time_in_game"] = EventText.Of(Prefs.GetFloat(GameConsts.TimeInGameKey, 1)),
        });
        LogAFAnalyticDic("Lvup_" + level, null);
    }

    // Missions, tournaments and live events
    public static void LogQuestClick(int questId, int packNumber, string category, float progression) =>
        Send("quest_click", questId, packNumber, category, progression);

    /// <summary>
    /// The cycle is sent one higher than the profile stores it, so a stored 0 is reported as 1.
    /// </summary>
    public static void LogQuestCompleted(int questId) =>
        Send("quest_completed", questId, Profile.questCycle + 1, QuestManager.listPlayerQuests.NumCompleted);

    public static void LogQuestReward(string rewardType, string location) => Send("mission_reward_received", rewardType, location);
    public static void LogTourPopupShown() => Send("tour_popup_intro_shown");
    public static void LogTourPopupConfirm() => Send("tour_popup_confirmed");
    public static void LogTourPopupInfo() => Send("tour_info_shown");
    public static void CrossPromo_Click(string partyId) => Send("crosspromo_click", partyId);

    /// <param name="tournament">The one before the present one by default, also for the crowns.</param>
    public static void LogTourReward(int score, int rank, string reward, string? tournament = null, int? crowns = null)
    {
        // The season is the part after the last bar: "x|y|12" gives "12", and a text without a bar
        // is used whole. The preference is read just for a null argument; an empty text is kept.
        var season = (tournament ?? Prefs.GetString(APIRankingController.OLD_TOUR_ID)).Split('|')[^1];
        // Crowns of 0 count as given; null alone falls back to the profile.
        Send("tour_reward_received", season, score, crowns ?? Profile.crownsOldTournament, rank, reward);
    }

    // Account and social
    public static void LogFBLoginClick(string location)
    {
        // An empty location keeps the earlier placement for the outcome events, while the click
        // event below still sends the location as given.
        if (!string.IsNullOrEmpty(location)) placementFacebookLogin = location;
        Send("fb_login_click", location);
    }

    /// <summary>
    /// The placement is an empty text if no click with a location came before.
    /// </summary>
    public static void LogFBLoginFailed() => Send("login_fail_popup_show", placementFacebookLogin);
    public static void LogFBLoginSuccess() => Send("fb_login_success", placementFacebookLogin);

    /// <summary>
    /// Besides the source of the data, this carries the placement of the last sign-in click, so it
    /// too relies on LogFBLoginClick.
    /// </summary>
    public static void LogDataSyncPopupShow(bool usesServer) =>
        Send("data_sync_popup_show", usesServer ? "server" : "local", placementFacebookLogin);

    /// <summary>
    /// The origin is told by the event name, not by a parameter. The success events below begin
    /// with "Fb" instead of "FB", so the names cannot be derived from each other.
    /// </summary>
    public static void LogFBInviteClick(bool fromSettings) =>
        Send(fromSettings ? "FB Invite Friend Click setting" : "FB Invite Friend Click");

    public static void LogFBInviteSuccess(bool fromSettings) => Send(fromSettings ? "Fb Invite Success setting" : "Fb Invite Success");
    /// <summary>
    /// The values are sent in the reverse order of the method's parameters: the avatar first, then
    /// the number owned.
    /// </summary>
    public static void LogAvatarChangeClosed(int owned, string avatarId) => Send("avt_change_close", avatarId, owned);
    public static void LogOpenLeaderBoardClick(string location) => Send("ldb_click", location);
}
