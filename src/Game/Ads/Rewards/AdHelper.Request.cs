using System.Collections;
using Starlume.Engine;
using static Starlume.RewardVideoResult;

namespace Starlume;

/// <summary>One request for a rewarded video, from the click to its end. It pays at most once, in whatever order the events come.</summary>
public sealed partial class AdHelper
{
    private const string NoVideoText = "1226";
    private const string LimitText = "529";
    private const float RetryAfter = 6;

    private Routine? _timeOut;

    /// <summary>The request has not been paid. It stays so after a close, since a network may report the reward later.</summary>
    private bool _isUnpaid;

    /// <summary>No result has come yet. A failure after the first result means nothing.</summary>
    private bool _isUndecided;
    private bool _isWaitingPopupUsed;
    private bool _wasAccepted;
    private bool _hasOverlay;
    private bool _resumesMusic;

    /// <summary>Set by the continue popup: whether the video is a new player's first continue.</summary>
    public Func<bool>? IsFirstContinue { get; set; }

    /// <summary>A request is in progress; another one starts no second video.</summary>
    public bool isClicked { get; private set; }

    /// <summary>Cleared when the time-out has given up; a failure that comes later pays.</summary>
    public bool isAllowShowReward { get; private set; }

    /// <summary>The core had no video at the last try.</summary>
    public bool isRetryAllShowRewardAdsError { get; private set; }
    public int indexTimeout { get; private set; }

    public void ShowRewardedVideoAds(
        TypeReward type, string fromScene, string placementId, ConfigSongDataItem? song = null, bool selectTheme = false)
    {
        GlobalService.Instance.rewardedSongData = song;
        currentVideoAdReward = RewardTextOf(type);
        ConfigABThemeSelection.EventFromTheme = selectTheme ? placementId : "";
        CountClick(placementId);
        rewardVideoPlacementId = placementId;
        if (type == TypeReward.Ruby && !DiamondVideoLimit.CheckAvailable())
        {
            ShowNotice(LimitText, needBackBtn: true);
            Announce(MessageBusType.ShowRewardFail);
            return;
        }

        StopPreview();
        typeReward = type;
        AdLog.Info("ShowRewardedVideoAds:" + type);
        if (!isClicked) BeginRequest();
    }

    /// <summary>For testers: a video of the last kind, without a placement and without the daily limit.</summary>
    public void GMIronVideoAds()
    {
        rewardVideoPlacementId = "";
        BeginRequest();
    }

    public void ResetVideoRewardRetry()
    {
        isRetryAllShowRewardAdsError = false;
        indexTimeout++;
        StopRoutine(_timeOut);
    }

    /// <summary>Ends the request with a result.</summary>
    public void OnFinishRewardVideo(RewardVideoResult result)
    {
        var wasUndecided = _isUndecided;
        _isUndecided = false;
        StopRoutine(_timeOut);
        Release();
        if (result == FINISH_REWARD_ADS)
        {
            if (wasUndecided && !_wasAccepted) TellWaitingPopup(true);
            Pay();
        }
        else if (result is JUST_CLOSE or BEGIN_SHOW)
        {
            AdLog.Warn("Video function extra");
            TellWaitingPopup(true);
        }
        else if (wasUndecided)
        {
            if (result == CANCEL) Announce(MessageBusType.ShowRewardFail);
            else if (!isAllowShowReward || !Remote.enableVideoAdsLocal) Pay();
            else Fail(MessageBusType.ShowRewardFail);
        }
    }

    private static void CountClick(string placementId)
    {
        var section = PlayerDataService.Instance.DiscoverySection;
        object?[] pairs = string.IsNullOrEmpty(section) ? ["from", placementId] : ["from", placementId, "category", section];
        AnalyticsHelper.LogEventWithNumber("videoads_click", "pref_videoads_click_counter", GameConsts.LOG_VIDEOADS_CLICK_LIST, pairs);
    }

    private static void ShowNotice(string key, bool needBackBtn = false) => SceneManager.Instance.OpenPopup(Scenes.MessageBoxPopup,
        new MessageBoxDataModel(Localization.Get(key), null, needBackBtn) { messageYes = Localization.Get("254") });

    /// <summary>Stopping the preview may mute the menus' music, also music that has not started yet.</summary>
    private void StopPreview()
    {
        var audio = AudioEffectManager.Instance;
        var (wasPlaying, wasMuted) = (audio.IsMusicPlaying, audio.IsMusicMuted);
        PlaySongPreviewManager.Instance.StopPreview();
        _resumesMusic |= wasPlaying || audio.IsMusicMuted != wasMuted;
    }

    private void BeginRequest()
    {
        isRetryAllShowRewardAdsError = false;
        isAllowShowReward = true;
        isClicked = true;
        _isUnpaid = true;
        _isUndecided = true;
        _wasAccepted = false;
        // Without the switch the core does the retrying, and the popup would have nothing to wait for.
        _isWaitingPopupUsed = Remote.enableVideoAdsLocal && AbtestController.Instance.GetOptionAb(ABName.AB_WAITING_ADS_POPUP) >= 0;
        StopRoutine(_timeOut);
        if (Remote.enableVideoAdsLocal) _timeOut = StartRoutine(_isWaitingPopupUsed ? WaitInPopup() : WaitBehindOverlay());
        if (!_isWaitingPopupUsed && !_hasOverlay)
        {
            _hasOverlay = true;
            SceneManager.Instance.SetLoadingVisible(completion: OnOverlayTimeOut);
        }

        TryShow();
        indexTimeout++;
    }

    private bool TryShow()
    {
        var isAccepted = Core.RewardAds_Show(rewardVideoPlacementId);
        isRetryAllShowRewardAdsError = !isAccepted;
        return isAccepted;
    }

    private IEnumerator WaitBehindOverlay()
    {
        yield return Wait.Seconds(RetryAfter);
        if (isRetryAllShowRewardAdsError) TryShow();
        yield return Wait.Seconds(1);
        AdLog.Info("TimeOutVideoReward:" + isClicked);
        Release();
        if (!isRetryAllShowRewardAdsError)
        {
            Announce(MessageBusType.ShowRewardTimeOut);
            yield break;
        }

        isAllowShowReward = false;
        Fail(MessageBusType.ShowRewardTimeOut);
    }

    private IEnumerator WaitInPopup()
    {
        SceneManager.Instance.OpenPopup(Scenes.WaitingAdsPopup);
        yield return Wait.Seconds(1);
        if (!isRetryAllShowRewardAdsError)
        {
            AdLog.Info("WaitingAds No need to waiting ads callback here");
            TellWaitingPopup(true);
        }

        for (var waited = 0; waited < Remote.TotalWaitingAds - 1; waited++)
        {
            AdLog.Info("WaitingAds Begin call retry");
            if (TryShow())
            {
                AdLog.Info("WaitingAds Call Break Here");
                yield break;
            }

            AdLog.Info("WaitingAds Still need to waiting for ads");
            yield return Wait.Seconds(1);
        }

        OnFinishRewardVideo(TIME_OUT);
    }

    private void FollowVideo(AdsEventType type)
    {
        switch (type)
        {
            case AdsEventType.REWARD_ADS_OPEN or AdsEventType.REWARD_ADS_SHOW_SUCCESS:
                if (typeReward == TypeReward.ContinueGame && IsFirstContinue?.Invoke() == true)
                    AnalyticsHelper.LogNormalAnalytic("FN_Continue_Show");
                break;
            case AdsEventType.REWARD_ADS_CLOSE:
                OnFinishRewardVideo(JUST_CLOSE);
                break;
            case AdsEventType.REWARD_ADS_REWARD_RECEIVED:
                OnFinishRewardVideo(FINISH_REWARD_ADS);
                break;
            case AdsEventType.REWARD_ADS_SHOW_READY:
                _wasAccepted = true;
                StopRoutine(_timeOut);
                break;
            case AdsEventType.REWARD_ADS_SHOW_FAILED:
            case AdsEventType.REWARD_ADS_SHOW_NOTREADY when !_isWaitingPopupUsed:
                OnFinishRewardVideo(FAILED);
                break;
        }
    }

    /// <summary>A cancel that crosses the video's start comes too late.</summary>
    private void OnCancelWaitingVideoAds()
    {
        if (!_wasAccepted) OnFinishRewardVideo(CANCEL);
    }

    private void OnOverlayTimeOut()
    {
        _hasOverlay = false;
        Release();
    }

    /// <summary>Gives the game back to the player.</summary>
    private void Release()
    {
        isClicked = false;
        Core.CancelRewardRetries();
        if (_hasOverlay) SceneManager.Instance.SetLoadingVisible(false);
        if (_resumesMusic) AudioEffectManager.Instance.ResumeMusic();
        _hasOverlay = false;
        _resumesMusic = false;
    }

    /// <summary>Offers the membership video in place of the ad, or tells the player that there is none.</summary>
    private void Fail(MessageBusType message)
    {
        var isPromoted = PromoteVIPVideoHelper.CheckAndShowPromoteVIPVideo("rw", rewardVideoPlacementId, isWatched =>
        {
            if (isWatched) Pay();
        });
        TellWaitingPopup(isPromoted);
        // The waiting popup tells it itself, unless it closed when the video was accepted.
        if (!isPromoted && (!_isWaitingPopupUsed || _wasAccepted)) ShowNotice(NoVideoText);
        Announce(message);
    }

    private void TellWaitingPopup(bool hasVideo)
    {
        if (_isWaitingPopupUsed) Announce(MessageBusType.WaitingAdsCallback, hasVideo);
    }

    private void Pay()
    {
        if (!_isUnpaid) return;
        _isUnpaid = false;
        RewardFinishVideoAd();
    }
}
