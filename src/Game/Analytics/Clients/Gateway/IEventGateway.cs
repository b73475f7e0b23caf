/*
 * Defines the analytics services that the SDK can hand out and gives the typed gateway events
 * their default bodies. An implementer supplies SetInstallSource and the two LogEvent methods; the
 * typed calls forward to the static event families. Those end in EventGateway.Dispatch, which uses
 * EventGateway.Instance and not the object the call was made on. Another implementation therefore
 * does not see typed events in its own LogEvent unless it also replaces the default bodies.
 */
using Zelltone.ZelSDK;

namespace Starlume;

/// <summary>A service of the SDK that takes named events.</summary>
public interface IAnalytics : IZelSDKService
{
    /// <summary>
    /// EventGateway treats this as an event with an empty set of values; the common fields are not
    /// added.
    /// </summary>
    void LogEvent(string name);
    /// <summary>
    /// The values are taken as given. The event families and EGHelper add the common fields before
    /// they call this, so a direct caller has to bring its own.
    /// </summary>
    void LogEvent(string name, Dictionary<string, object?> parameters);
}

/// <summary>An analytics service that gets a copy of every gateway record. The game ships none.</summary>
public interface IFirebaseAnalytics : IAnalytics;

/// <summary>The typed events of the SDK. Each is built by its family, without custom parameters.</summary>
public interface IEventGateway : IAnalytics
{
    /// <summary>
    /// Has no default body, so each implementer must write it. EventGateway keeps the value in
    /// AppInfo, which CommonFields does not copy into records.
    /// </summary>
    void SetInstallSource(string installSource);

    /// <summary>
    /// EventGateway does not declare the typed methods itself, so they can be called only through a
    /// reference of type IEventGateway. To add custom fields, call the static family directly.
    /// </summary>
    void LogFullAdsRequest(GatewayAd ad) => AdsEvents.LogFullAdsRequest(ad);
    void LogFullAdsRequestFailed(GatewayAd ad) => AdsEvents.LogFullAdsRequestFailed(ad);
    void LogFullAdsRequestSuccess(GatewayAd ad) => AdsEvents.LogFullAdsRequestSuccess(ad);
    /// <summary>
    /// The show events need the song's data as well as the ad's, hence the wider argument type.
    /// </summary>
    void LogFullAdsShowReady(GatewayAdShow ad) => AdsEvents.LogFullAdsShowReady(ad);
    void LogFullAdsShowNotReady(GatewayAdShow ad) => AdsEvents.LogFullAdsShowNotReady(ad);
    void LogFullAdsShow(GatewayAdShow ad) => AdsEvents.LogFullAdsShow(ad);
    void LogFullAdsShowFailed(GatewayAdShow ad) => AdsEvents.LogFullAdsShowFailed(ad);
    void LogFullAdsFinish(GatewayAdShow ad) => AdsEvents.LogFullAdsFinish(ad);
    void LogFullAdsClick(GatewayAdShow ad) => AdsEvents.LogFullAdsClick(ad);
    /// <summary>
    /// The reward text becomes ep_reward, the one value that the full-screen events lack.
    /// </summary>
    void LogVideoAdsShowReady(GatewayAdShow ad, string reward) => AdsEvents.LogVideoAdsShowReady(ad, reward);
    void LogVideoAdsShowNotReady(GatewayAdShow ad, string reward) => AdsEvents.LogVideoAdsShowNotReady(ad, reward);
    void LogVideoAdsShow(GatewayAdShow ad, string reward) => AdsEvents.LogVideoAdsShow(ad, reward);
    void LogVideoAdsShowFailed(GatewayAdShow ad, string reward) => AdsEvents.LogVideoAdsShowFailed(ad, reward);
    void LogVideoAdsFinish(GatewayAdShow ad, string reward) => AdsEvents.LogVideoAdsFinish(ad, reward);
    void LogVideoAdsClick(GatewayAdShow ad, string reward) => AdsEvents.LogVideoAdsClick(ad, reward);
    /// <summary>
    /// Without custom parameters a banner record holds only the six common values.
    /// </summary>
    void LogBannerRequest() => AdsEvents.LogBannerRequest();
    void LogBannerRequestFailed() => AdsEvents.LogBannerRequestFailed();
    void LogBannerRequestSuccess() => AdsEvents.LogBannerRequestSuccess();
    void LogBannerReady() => AdsEvents.LogBannerReady();
    void LogBannerNotReady() => AdsEvents.LogBannerNotReady();
    void LogBannerShow() => AdsEvents.LogBannerShow();
    void LogBannerClick() => AdsEvents.LogBannerClick();

    /// <summary>
    /// The song and place groups have no key in common, so they can be joined in one record.
    /// </summary>
    void LogSongStart(GatewaySong song, GatewayPlace place) => EngagementEvents.LogSongStart(song, place);
    void LogSongImpression(GatewaySong song, GatewayPlace place) => EngagementEvents.LogSongImpression(song, place);
    void LogSongClick(GatewaySong song, GatewayPlace place) => EngagementEvents.LogSongClick(song, place);
    void LogSongAP(GatewaySong song, GatewayPlace place) => EngagementEvents.LogSongAP(song, place);
    void LogSongUnlock(GatewaySong song, GatewayPlace place) => EngagementEvents.LogSongUnlock(song, place);
    void LogMeStart(GatewaySong song, GatewayPlace place) => EngagementEvents.LogMeStart(song, place);
    /// <summary>
    /// Takes just the play time; the full set of result values goes with LogSongResult and
    /// LogMeResult.
    /// </summary>
    void LogSongEnd(GatewaySong song, GatewayPlace place, int songPlayTime) => EngagementEvents.LogSongEnd(song, place, songPlayTime);
    void LogSongResult(GatewaySong song, GatewayPlace place, GatewayResult result) => EngagementEvents.LogSongResult(song, place, result);
    void LogMeResult(GatewaySong song, GatewayPlace place, GatewayResult result) => EngagementEvents.LogMeResult(song, place, result);

    /// <summary>
    /// The last two arguments are both text, so swapping them compiles and puts each value under
    /// the other's key.
    /// </summary>
    void LogSongFailed(GatewaySong song, GatewayPlace place, GatewayResult result, string ostacleType, string ableToRevive) =>
        EngagementEvents.LogSongFailed(song, place, result, ostacleType, ableToRevive);

    /// <summary>
    /// Neither revive event says where in the game it happened, as no place is passed.
    /// </summary>
    void LogSongRevive(GatewaySong song) => EngagementEvents.LogSongRevive(song);
    void LogSongReviveImpression(GatewaySong song) => EngagementEvents.LogSongReviveImpression(song);

    /// <summary>
    /// Screen comes before time in all five offer events. Both are text, so the compiler does not
    /// notice a swap.
    /// </summary>
    void LogSubCataShow(string screen, string time, int accumulatedCount) => IAPEvents.LogSubCataShow(screen, time, accumulatedCount);
    void LogSubOfferShow(string screen, string time, int accumulatedCount) => IAPEvents.LogSubOfferShow(screen, time, accumulatedCount);
    void LogSubOfferClose(string screen, string time, int accumulatedCount) => IAPEvents.LogSubOfferClose(screen, time, accumulatedCount);
    void LogSubOfferClick(string screen, string time) => IAPEvents.LogSubOfferClick(screen, time);
    void LogSubOfferCancel(string screen, string time) => IAPEvents.LogSubOfferCancel(screen, time);

    void LogButtonClick(string buttonName, string artistChoice, string genreChoice) =>
        IAPEvents.LogButtonClick(buttonName, artistChoice, genreChoice);

    /// <summary>
    /// The tokens are hashed while the record is built, before Dispatch, so the analytics services
    /// get only the digests.
    /// </summary>
    void LogSubSuccess(GatewayReceipt receipt, GatewayProduct product, string songName) =>
        IAPEvents.LogSubSuccess(receipt, product, songName);

    void LogSubFailed(GatewayProduct product, string reason) => IAPEvents.LogSubFailed(product, reason);

    /// <summary>
    /// The app and login events go to ZelPassportEvents and not to one of the three families above,
    /// so a change to LogEvent in those families does not alter them.
    /// </summary>
    void LogAppFirstOpen() => ZelPassportEvents.LogAppFirstOpen();
    void LogAppOpen() => ZelPassportEvents.LogAppOpen();
    void LogAppClose() => ZelPassportEvents.LogAppClose();
    void LogUserLogin() => ZelPassportEvents.LogUserLogin();
    void LogUserLogout() => ZelPassportEvents.LogUserLogout();
    void PauseApp() => ZelPassportEvents.PauseApp();
}
