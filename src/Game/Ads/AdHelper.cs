using System.Collections;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>
/// Where screens ask for ads. There is no ad network: a rewarded video is granted after a short friendly notice, and a
/// full-screen ad is never ready. Every request ends in an event, so that nobody waits for ever.
/// </summary>
public sealed class AdHelper : MonoSingleton<AdHelper>
{
    private const float NoticeSeconds = 1.2f;
    private int idSongForUnlock;
    private string nameTheme = "";
    private bool isClicked;

    /// <summary>The player is free of ads.</summary>
    public bool isVip { get; set; }

    public TypeReward typeReward { get; private set; } = TypeReward.Ruby;

    /// <summary>The song that a video is about to unlock: its id and its id in the content service.</summary>
    public (int Id, string QvnId) songIdToUnlock { get; private set; }

    public static bool IsVip() => PlayerDataService.Instance.GetRemoveAds();

    public void SetVip(bool value) => isVip = value;

    /// <summary>Follows the sign-in, which can bring a player who is free of ads. Once is enough.</summary>
    public void InitMessegeVip()
    {
        MessageBus.Instance.Unsubscribe(MessageBusType.FinishSyncLevelRanking, OnLoggedInServer);
        MessageBus.Instance.Subscribe(MessageBusType.FinishSyncLevelRanking, OnLoggedInServer);
    }

    /// <summary>Asks for a rewarded video. Its outcome comes as a message of the bus; a second request while one runs is ignored.</summary>
    public void ShowRewardedVideoAds(TypeReward type, string fromScene, string placementId, ConfigSongDataItem? song = null, bool selectTheme = false)
    {
        if (isClicked) return;
        isClicked = true;
        typeReward = type;
        PlaySongPreviewManager.Instance.StopPreview();
        StartRoutine(Grant());
    }

    public void UnlockSongsWithVideo(ConfigSongDataItem? song, string fromScene, string placementId = "")
    {
        if (song == null || isClicked) return;
        (idSongForUnlock, songIdToUnlock) = (song.id, (song.id, song.qvnID));
        ShowRewardedVideoAds(TypeReward.UnlockSong, fromScene, placementId.Length == 0 ? "Special song" : placementId, song);
    }

    public void WatchAdsSelectionThemeV2(string nameTheme, string fromScene, string placementId)
    {
        this.nameTheme = nameTheme;
        ShowRewardedVideoAds(TypeReward.UnlockSelectionThemeV2, fromScene, placementId, selectTheme: true);
    }

    /// <summary>A full-screen ad, then whatever follows it.</summary>
    public void StartCoroutine_ShowFullAds(Action? showPromotion, string from) => StartRoutine(ShowFullAdsRoutine(showPromotion, from));

    public IEnumerator ShowFullAdsRoutine(Action? showPromotion, string from)
    {
        yield return null;
        AdsV2.Raise(AdsEventType.INTER_SHOW_NOTREADY);
        Helpers.Callback(showPromotion);
    }

    private void OnLoggedInServer(Message message) => SetVip(IsVip());

    private IEnumerator Grant()
    {
        ToastMessage.Instance.ShowText(Localization.Get("ads.none_reward"), showInCenter: false, 0.4f);
        LogActionService.Instance.LogVideoReward();
        yield return Wait.RealSeconds(NoticeSeconds);
        isClicked = false;
        AdsV2.Raise(AdsEventType.REWARD_ADS_REWARD_RECEIVED);
        if (MessageOf(typeReward) is { } message) MessageBus.Annouce(message);
        MessageBus.Annouce(new Message(MessageBusType.VideoAdsRewarded, typeReward));
        AdsV2.Raise(AdsEventType.REWARD_ADS_CLOSE);
        MessageBus.Annouce(new Message(MessageBusType.RewardClose));
    }

    private Message? MessageOf(TypeReward type) => type switch
    {
        TypeReward.UnlockSong => new Message(MessageBusType.UnlockSongWithVideo, idSongForUnlock),
        TypeReward.ContinueGame => new Message(MessageBusType.RewardForContinueGame),
        TypeReward.UnlockSelectionThemeV2 => new Message(MessageBusType.UnlockSelectionThemeV2, nameTheme),
        TypeReward.unlock_theme => new Message(MessageBusType.UnlockTheme),
        TypeReward.avatar_unlock => new Message(MessageBusType.UnlockAvatar),
        TypeReward.WatchRewardAdsToPlayEndless => new Message(MessageBusType.WatchRewardAdsToPlayEndless, idSongForUnlock),
        _ => null,
    };
}
