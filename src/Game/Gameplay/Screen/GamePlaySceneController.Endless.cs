using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The offer to play the song again, faster. An ad may come before it; a silent ad does not keep it away.</summary>
public sealed partial class GamePlaySceneController
{
    // Seconds to wait for an ad: until it opens, and until it closes again.
    private const float AdOpensWithin = 5;
    private const float AdClosesWithin = 120;

    public UIEndLessModePopup uiEndLessModePopup = null!;

    /// <summary>No ad is in the way, or after this time none is waited for.</summary>
    private bool canShowPopupAskEndless;
    private double endOfPatience;

    public bool IsEndLessPopupShowing => uiEndLessModePopup.Node.Active;

    public void ShowEndlessPopup(Action onFinishShowAds, Action onYes, Action onNo)
    {
        if (ConfigManager.Instance.configsFrb.showFSForEndlessMode) StartRoutine(ShowEndlessAfterAd(onFinishShowAds, onYes, onNo));
        else uiEndLessModePopup.Show(onYes, onNo);
    }

    private IEnumerator ShowEndlessAfterAd(Action onFinishShowAds, Action onYes, Action onNo)
    {
        yield return Wait.EndOfFrame;
        canShowPopupAskEndless = !IsAdBeforeEndless;
        if (!canShowPopupAskEndless)
        {
            endOfPatience = Clock.RealTime + AdOpensWithin;
            ShowEndlessModeAd();
        }

        while (!canShowPopupAskEndless && (Clock.RealTime < endOfPatience || AdHelper.Instance.IsBusy)) yield return null;
        AdsV2.eventHook -= HandleEventAdsWhenShowEndlessPopup;
        onFinishShowAds();
        uiEndLessModePopup.Show(onYes, onNo);
    }

    /// <summary>Not for those who are free of ads, and not soon after the ad at a lost tile.</summary>
    private static bool IsAdBeforeEndless
    {
        get
        {
            var player = PlayerDataService.Instance;
            if (player.GetVipPass() || player.GetRemoveAdsNoLimmit()) return false;
            return ConfigManager.Instance.configsFrb.ad_song_fail is not { isFSAdType: true }
                || GlobalService.Instance.isShowFSAdsEndGameMode();
        }
    }

    private void ShowEndlessModeAd()
    {
        if (ConfigManager.Instance.configsFrb.fs_commercial_break_new_ui)
        {
            endOfPatience = double.MaxValue;
            ShowAdProgression("fs_progression_endless", "endless", () =>
            {
                canShowPopupAskEndless = true;
                GlobalService.Instance.lastTimeShowedFSRevive = Clock.Now;
            });
            return;
        }

        AdsV2.eventHook += HandleEventAdsWhenShowEndlessPopup;
        AnalyticsHelper.LogScreenView("endless_mode");
        AdHelper.Instance.StartCoroutine_ShowFullAds(null, "gameplay");
        // No event tells of an ad that the rules refuse.
        canShowPopupAskEndless |= !AdHelper.Instance.IsBusy;
    }

    private void HandleEventAdsWhenShowEndlessPopup(AdsEvent ad)
    {
        if (ad.type is AdsEventType.INTER_OPEN or AdsEventType.INTER_SHOW_SUCCESS) endOfPatience = Clock.RealTime + AdClosesWithin;
        canShowPopupAskEndless |= ad.type is AdsEventType.INTER_SHOW_FAILED or AdsEventType.INTER_CLOSE or AdsEventType.INTER_SHOW_NOTREADY;
    }
}
