using System.Collections;
using Starlume.Engine;
using static Starlume.RewardVideoResult;

namespace Starlume;

/// <summary>Rewarded videos: each request is followed by a <see cref="VideoRequest"/>.</summary>
public sealed partial class AdHelper
{
    private const string NoVideoText = "1226";
    private const string LimitText = "529";
    private const float RetryAfter = 6;

    private Routine? _timeOut;

    /// <summary>The last request. Before the first one there is nothing to pay.</summary>
    private VideoRequest _video = new() { IsPaid = true, HasResult = true, IsGivenUp = true };

    /// <summary>The request before it.</summary>
    private VideoRequest? _previous;
    private bool _hasOverlay;
    private bool _resumesMusic;

    /// <summary>Set by the continue popup: whether the video is a new player's first continue.</summary>
    public Func<bool>? IsFirstContinue { get; set; }

    /// <summary>A request is in progress; another one starts no second video.</summary>
    public bool isClicked => _video.IsRunning;

    /// <summary>Cleared when the time-out has given up; a failure that comes later pays.</summary>
    public bool isAllowShowReward => !_video.IsGivenUp;

    public bool isRetryAllShowRewardAdsError => _video.IsRefused;
    public int indexTimeout { get; private set; }

    public void ShowRewardedVideoAds(
        TypeReward type, string fromScene, string placementId, ConfigSongDataItem? song = null, bool selectTheme = false)
    {
        GlobalService.Instance.rewardedSongData = song;
        currentVideoAdReward = RewardTextOf(type);
        ConfigABThemeSelection.EventFromTheme = selectTheme ? placementId : "";
        CountClick(placementId);
        _subject = _subject with { Placement = placementId };
        if (type == TypeReward.Ruby && !DiamondVideoLimit.CheckAvailable())
        {
            ShowNotice(LimitText, needBackBtn: true);
            Announce(MessageBusType.ShowRewardFail);
            return;
        }

        StopPreview();
        _subject = _subject with { Kind = type };
        AdLog.Info("ShowRewardedVideoAds:" + type);
        if (!isClicked) BeginRequest();
    }

    /// <summary>For testers: a video of the last kind, without a placement and without the daily limit.</summary>
    public void GMIronVideoAds()
    {
        _subject = _subject with { Placement = "" };
        BeginRequest();
    }

    public void ResetVideoRewardRetry()
    {
        _video.IsRefused = false;
        indexTimeout++;
        StopRoutine(_timeOut);
    }

    /// <summary>Ends the request with a result.</summary>
    public void OnFinishRewardVideo(RewardVideoResult result)
    {
        var wasUndecided = !_video.HasResult;
        _video.HasResult = true;
        StopRoutine(_timeOut);
        Release();
        if (result == FINISH_REWARD_ADS)
        {
            if (wasUndecided && !_video.WasAccepted) TellWaitingPopup(true);
            Pay(_video);
        }
        else if (result is JUST_CLOSE or BEGIN_SHOW)
        {
            AdLog.Warn("Video function extra");
            TellWaitingPopup(true);
        }
        else if (wasUndecided)
        {
            if (result == CANCEL) Announce(MessageBusType.ShowRewardFail);
            else if (!isAllowShowReward || !Remote.enableVideoAdsLocal) Pay(_video);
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
        _previous = _video;
        // Without the switch the core does the retrying, and the popup would have nothing to wait for.
        var hasPopup = Remote.enableVideoAdsLocal && AbtestController.Instance.GetOptionAb(ABName.AB_WAITING_ADS_POPUP) >= 0;
        _video = new() { IsRunning = true, HasWaitingPopup = hasPopup };
        StopRoutine(_timeOut);
        if (Remote.enableVideoAdsLocal) _timeOut = StartRoutine(hasPopup ? WaitInPopup() : WaitBehindOverlay());
        if (!hasPopup && !_hasOverlay)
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
        _video.IsRefused = !isAccepted;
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

        _video.IsGivenUp = true;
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

    private void FollowVideo(AdsEvent ad)
    {
        switch (ad.type)
        {
            case AdsEventType.REWARD_ADS_OPEN or AdsEventType.REWARD_ADS_SHOW_SUCCESS:
                _video.AdId = ad.videoAdId;
                AnalyticsHelper.LogAdsRewardStateEvent(started: ad.type == AdsEventType.REWARD_ADS_OPEN, typeReward);
                if (typeReward == TypeReward.ContinueGame && IsFirstContinue?.Invoke() == true)
                    AnalyticsHelper.LogNormalAnalytic("FN_Continue_Show");
                break;
            case AdsEventType.REWARD_ADS_CLOSE:
                if (!_video.IsPaid) _video.Owed ??= _subject;
                OnFinishRewardVideo(JUST_CLOSE);
                break;
            case AdsEventType.REWARD_ADS_REWARD_RECEIVED when ad.videoAdId.Length > 0 && ad.videoAdId == _previous?.AdId:
                Pay(_previous);
                break;
            case AdsEventType.REWARD_ADS_REWARD_RECEIVED:
                OnFinishRewardVideo(FINISH_REWARD_ADS);
                break;
            case AdsEventType.REWARD_ADS_SHOW_READY:
                _video.WasAccepted = true;
                StopRoutine(_timeOut);
                break;
            case AdsEventType.REWARD_ADS_SHOW_FAILED:
            case AdsEventType.REWARD_ADS_SHOW_NOTREADY when !_video.HasWaitingPopup:
                OnFinishRewardVideo(FAILED);
                break;
        }
    }

    /// <summary>A cancel that crosses the video's start comes too late.</summary>
    private void OnCancelWaitingVideoAds()
    {
        if (!_video.WasAccepted) OnFinishRewardVideo(CANCEL);
    }

    private void OnOverlayTimeOut()
    {
        _hasOverlay = false;
        Release();
    }

    /// <summary>Gives the game back to the player.</summary>
    private void Release()
    {
        _video.IsRunning = false;
        Core.CancelRewardRetries();
        if (_hasOverlay) SceneManager.Instance.SetLoadingVisible(false);
        if (_resumesMusic) AudioEffectManager.Instance.ResumeMusic();
        _hasOverlay = false;
        _resumesMusic = false;
    }

    /// <summary>Offers the membership video in place of the ad, or tells the player that there is none.</summary>
    private void Fail(MessageBusType message)
    {
        var video = _video;
        var isPromoted = PromoteVIPVideoHelper.CheckAndShowPromoteVIPVideo("rw", rewardVideoPlacementId, isWatched =>
        {
            if (isWatched) Pay(video);
        });
        TellWaitingPopup(isPromoted);
        // The waiting popup tells it itself, unless it closed when the video was accepted.
        if (!isPromoted && (!_video.HasWaitingPopup || _video.WasAccepted)) ShowNotice(NoVideoText);
        Announce(message);
    }

    private void TellWaitingPopup(bool hasVideo)
    {
        if (_video.HasWaitingPopup) Announce(MessageBusType.WaitingAdsCallback, hasVideo);
    }

    private void Pay(VideoRequest video)
    {
        if (video.IsPaid) return;
        video.IsPaid = true;
        // The screens that hear of the reward ask what it is for.
        var current = _subject;
        var isLate = video != _video;
        if (isLate) _subject = video.Owed ?? current;
        RewardFinishVideoAd();
        if (isLate) _subject = current;
    }
}
