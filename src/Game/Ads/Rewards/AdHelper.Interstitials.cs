using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Interstitials: who gets one, and how often.</summary>
public sealed partial class AdHelper
{
    private static int? _intervalOption;
    private static (bool IsActive, int Songs)? _uniqueSongRule;
    private Action? _fallback;
    private bool _isInBreak;

    /// <summary>The placement of the interstitial in progress.</summary>
    public static string fullads_call_from_scene { get; set; } = "";

    public static int AdsIntervalOption => _intervalOption ??= AbtestController.Instance.GetOptionAb(ABName.AB_ADS_INTERVAL);
    public static bool IsActiveABShowFullAdsUniqueSong => UniqueSongRule.IsActive;
    public static int UniqueSongShowFullAds => UniqueSongRule.Songs;

    /// <summary>Real seconds since the start of the game at which the last interstitial was shown or closed.</summary>
    public float lastTimeISAdsShown { get; set; }

    /// <summary>Show failures that are still awaited before the fallback runs.</summary>
    public int CacheCount { get; private set; }

    /// <summary>No rule keeps an interstitial away now. Whether one is loaded is another matter.</summary>
    public bool IsFullAdDue
    {
        get
        {
            var settings = ConfigManager.Instance.spinoffConfig ?? new();
            var games = AnalyticsHelper.GetAccumulatedCount("me_start", 1) - 1;
            if ((settings.me_start15_ads && games <= ABTestManager.Instance.ABTestNoISNumMeStart) || IsFreeOfAds) return false;
            if (IsActiveABShowFullAdsUniqueSong && GlobalService.Instance.GetSongStartUnique(addOne: false) < UniqueSongShowFullAds)
                return false;
            return Clock.RealTime - lastTimeISAdsShown >= settings.ISAdsInterval;
        }
    }

    /// <summary>An ad, or the break before one, is on the screen. Popups that follow an ad wait for this to end.</summary>
    public bool IsBusy => _isInBreak || AdsV2.IsShowing;

    private static bool IsFreeOfAds =>
        IsVip() || PlayerDataService.Instance.GetRemoveAdsNoLimmit() || PlayerDataService.Instance.GetVipPass();

    private static (bool IsActive, int Songs) UniqueSongRule => _uniqueSongRule ??= ReadUniqueSongRule();

    /// <summary>Whether an interstitial that arrives late is still wanted.</summary>
    public static bool CanRetryShowAds() => SceneManager.Instance.CurrentScene == Scenes.ResultUI || SceneManager.Instance.needAds;

    /// <summary>For testers: an interstitial without any rule.</summary>
    public static void GMIronAds() => Core.Inter_Show(null);

    public static void GMAds() => Core.Inter_Show(CanRetryShowAds);

    /// <summary>Shows an interstitial if one is due and loaded.</summary>
    /// <param name="showPromotion">Runs only when the ad was started and failed to show; not when a rule refuses or none is loaded.</param>
    public void StartCoroutine_ShowFullAds(Action? showPromotion, string from) => StartRoutine(ShowFullAds(showPromotion, from));

    /// <summary>The same for a routine, which goes on when the ad is over or none has come.</summary>
    public IEnumerator ShowFullAdsRoutine(Action? showPromotion, string from)
    {
        StartCoroutine_ShowFullAds(showPromotion, from);
        while (IsBusy) yield return null;
    }

    /// <summary>An interstitial without a break, for a caller that follows the ad events itself.</summary>
    /// <param name="showPromotion">Runs when there is no ad.</param>
    /// <param name="isShowUIProgress">The membership video stands in for a missing ad.</param>
    public IEnumerator ShowFSAdsForReward(Action? showPromotion, string from, bool isShowUIProgress)
    {
        if (!BeginInterstitial(from))
        {
            showPromotion?.Invoke();
            yield break;
        }

        if (Core.nAdsCached >= 1)
        {
            ShowInterstitial(null);
            yield break;
        }

        if (isShowUIProgress) PromoteVIPVideoHelper.ShowPromotionVideo("is", from, _ => showPromotion?.Invoke());
        else showPromotion?.Invoke();
        Core.TriggerHookInterShowNotReady();
    }

    private static (bool, int) ReadUniqueSongRule()
    {
        var config = Remote.defaultConfig?.showFullAdsUniqueSongConfig ?? new();
        var tests = AbtestController.Instance;
        var data = tests.GetDataOptionAb(ABName.AB_SHOW_FULLADS_UNIQUE_SONG);
        return (config.enable || tests.GetOptionAb(ABName.AB_SHOW_FULLADS_UNIQUE_SONG) >= 0,
            int.TryParse(data, CultureInfo.InvariantCulture, out var songs) ? songs : config.number);
    }

    private IEnumerator ShowFullAds(Action? showPromotion, string from)
    {
        if (IsBusy || !BeginInterstitial(from)) yield break;
        if (Core.nAdsCached < 1)
        {
            Core.TriggerHookInterShowNotReady();
            yield break;
        }

        var (pause, screen) = (InterstitialBreakHandler.Instance, SceneManager.Instance.CurrentScene);
        _isInBreak = true;
        yield return pause.ShowPopup();
        _isInBreak = false;
        // On another screen a song may have begun, and a second ad would hide the end of the first.
        if (pause.IsVipBought || screen != SceneManager.Instance.CurrentScene || AdsV2.IsShowing) pause.ClosePopup();
        else ShowInterstitial(showPromotion);
    }

    private bool BeginInterstitial(string from)
    {
        LogV2.Log(LogV2Type.LOG_CONFIG, "AdHelper ShowFullAds Callled");
        if (!IsFullAdDue) return false;
        AnalyticsHelper.LogAdsFullStateEvent(started: true);
        fullads_call_from_scene = from;
        return true;
    }

    private void ShowInterstitial(Action? fallback)
    {
        // Counted as a double show until the core tells otherwise, since a failure may come inside the call.
        _fallback = fallback;
        CacheCount = 2;
        if (!Core.Inter_Show(static () => CanRetryShowAds() && !IsFreeOfAds && !Overlays.Any)) CountDown();
    }

    private void CountDown()
    {
        if (CacheCount == 0 || --CacheCount > 0) return;
        var fallback = _fallback;
        _fallback = null;
        fallback?.Invoke();
    }

    private void FollowInterstitial(AdsEventType type)
    {
        if (type == AdsEventType.INTER_SHOW_FAILED) CountDown();
        if (type == AdsEventType.INTER_CLOSE) InterstitialBreakHandler.Instance.ClosePopup();
        if (type is not (AdsEventType.INTER_SHOW_SUCCESS or AdsEventType.INTER_CLOSE)) return;
        CacheCount = 0;
        _fallback = null;
        lastTimeISAdsShown = (float)Clock.RealTime;
    }
}
