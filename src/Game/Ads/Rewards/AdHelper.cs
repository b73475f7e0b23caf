/*
 * Records what a rewarded video is for and passes the ad core's events on to the video and
 * interstitial logic. An entry method first stores its details, such as a song id or a theme, in
 * _subject and then calls ShowRewardedVideoAds, which adds the placement and the kind. That order
 * matters, because the reward is later paid from _subject. Outcomes come back through
 * AdsV2.eventHook to HandleEvent, which OnCreate connects.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The one entry to ads. A screen asks for a rewarded video by what it is for, and hears of the outcome on the bus:
/// the kind's own message and `VideoAdsRewarded`, or `ShowRewardFail`, `ShowRewardTimeOut` or `RewardClose`.
/// </summary>
public sealed partial class AdHelper : MonoSingleton<AdHelper>
{
    public const string SOTDBannerPlacement = "sotd_banner";
    private const string SpecialSong = "Special song";

    /// <summary>Set when ad removal has been granted; <see cref="IsVip"/> asks the profile instead.</summary>
    public bool isVip { get; set; }

    /// <summary>An ad was shown during the battle; the battle's result clears it.</summary>
    public bool cacheAdsShowForLogOnline { get; set; }

    // The video in progress, and what it is for.
    public TypeReward typeReward => _subject.Kind;
    public string currentVideoAdReward { get; private set; } = "";
    public string CurrentVideoAdReward => currentVideoAdReward;
    public string rewardVideoPlacementId => _subject.Placement;
    public int idSongForUnlock => _subject.SongId;
    public (int Id, string QvnId) songIdToUnlock => _subject.Song;
    public int idSongPlayEndlessMode => _subject.EndlessSongId;
    public string idSongForTrial => _subject.TrialSongId;
    public string nameTheme => _subject.Theme;
    /// <summary>
    /// Changed by replacing it with a copy, so the subject that FollowVideo puts aside in Owed
    /// keeps its values when a later request writes here. Fields that a request does not name carry
    /// over from earlier ones.
    /// </summary>
    private VideoSubject _subject = new();

    private static AdsV2 Core => AdsStart.EnsureCore();
    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb;

    public static bool IsVip() => PlayerDataService.Instance.GetRemoveAds();

    public static string GetAdvertiseId() => "";

    public static void FireEventCountImpTotal(bool isReward)
    {
        var kind = isReward ? "rw" : "is";
        // The count outlives the session: with 4 stored for "rw", 5 is stored and imp_rw is logged
        // with quantity 5.
        var total = Prefs.GetInt("event_count_imp_total_" + kind) + 1;
        Prefs.SetInt("event_count_imp_total_" + kind, total);
        AnalyticsHelper.LogNormalAnalytic("imp_" + kind, "quantity", total.ToString(CultureInfo.InvariantCulture));
    }

    public override void OnCreate()
    {
        // The event is static and would go on holding and calling this object after its end, so
        // the handler is taken off on destruction.
        AdsV2.eventHook += HandleEvent;
        UntilDestroyed(() => AdsV2.eventHook -= HandleEvent);
        this.Listen(MessageBusType.WaitingAdsCancel, OnCancelWaitingVideoAds, Until.Destroyed);
    }

    public void SetVip(bool value) => isVip = value;

    public TypeReward GetTypeReward() => typeReward;

    /// <summary>Follows the sign-in, which can bring a player who is free of ads. Once is enough.</summary>
    public void InitMessegeVip()
    {
        // Removing the handler first keeps a repeated call from adding it again and running it
        // twice for each message.
        MessageBus.Instance.Unsubscribe(MessageBusType.FinishSyncLevelRanking, OnLoggedInServer);
        MessageBus.Instance.Subscribe(MessageBusType.FinishSyncLevelRanking, OnLoggedInServer);
    }

    public void UnlockSongsWithVideo(ConfigSongDataItem? song, string fromScene, string placementId = "")
    {
        if (song == null) return;
        // Written with false too, so a request from elsewhere clears what the banner left. The
        // placement is compared as given, before an empty one becomes SpecialSong.
        GlobalService.Instance.isWatchAdSOTD = placementId == SOTDBannerPlacement;
        _subject = _subject with { SongId = song.id, Song = (song.id, song.qvnID) };
        ShowRewardedVideoAds(TypeReward.UnlockSong, fromScene, string.IsNullOrEmpty(placementId) ? SpecialSong : placementId, song);
    }

    /// <summary>
    /// Changes idSongForUnlock but not songIdToUnlock, and since no song is passed on,
    /// rewardedSongData becomes null.
    /// </summary>
    public void UnlockSongsWithVideo(int id, string fromScene)
    {
        _subject = _subject with { SongId = id };
        ShowRewardedVideoAds(TypeReward.UnlockSong, fromScene, SpecialSong);
    }

    public void UnlockSpecialSongsWithVideo(int id, string fromScene, string placementId)
    {
        _subject = _subject with { SongId = id };
        ShowRewardedVideoAds(TypeReward.UnlockSpecialSong, fromScene, placementId);
    }

    public void TrialSongWithVideo(string songId, string fromScene)
    {
        _subject = _subject with { TrialSongId = songId };
        ShowRewardedVideoAds(TypeReward.AbTrialSong, fromScene, fromScene == "Album" ? "trial_albumtab" : "trial_songlist");
    }

    public void WatchRewardAdsToPlayEndless(int id, string fromScene, string placementId)
    {
        _subject = _subject with { EndlessSongId = id };
        ShowRewardedVideoAds(TypeReward.WatchRewardAdsToPlayEndless, fromScene, placementId);
    }

    public void WatchRWToX2GiftBox(string fromScene, string placementId) =>
        ShowRewardedVideoAds(TypeReward.X2GiftBox, placementId, placementId);

    public void WatchRWToGetVipPassByDay(string fromScene, string placementId) =>
        ShowRewardedVideoAds(TypeReward.VipPassByDay, placementId, placementId);

    public void WatchAdsSelectionThemeV2(string nameTheme, string fromScene, string placementId)
    {
        _subject = _subject with { Theme = nameTheme };
        // With selectTheme the request keeps placementId in EventFromTheme; without it the request
        // empties that field.
        ShowRewardedVideoAds(TypeReward.UnlockSelectionThemeV2, fromScene, placementId, selectTheme: true);
    }

    private static void Announce(MessageBusType type, object? data = null) => MessageBus.Annouce(new Message(type, data));

    private void HandleEvent(AdsEvent ad)
    {
        // The "or" belongs to the pattern, so needAds is required for both kinds of ad. Other
        // events leave the flag as it is.
        if (ad.type is AdsEventType.INTER_OPEN or AdsEventType.REWARD_ADS_OPEN && SceneManager.Instance.needAds)
            cacheAdsShowForLogOnline = true;
        FollowVideo(ad);
        FollowInterstitial(ad.type);
    }

    /// <summary>
    /// Works in both directions: a profile without ad removal also clears a flag set earlier
    /// through SetVip.
    /// </summary>
    private void OnLoggedInServer(Message message) => SetVip(IsVip());
}
