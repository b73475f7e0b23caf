using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Lets the ads ask the board, which lies in a higher layer.</summary>
public interface IReviveTileSource
{
    bool IsReviveTileShowing();
}

// When an app-open ad is allowed.
public sealed partial class AdsHelperV2
{
    /// <summary>The testers' preference that switches app-open ads on, whatever the configuration says.</summary>
    public const string TestAppOpenKey = "gm_app_open_ads";

    private const float LaunchWaitSeconds = 5;

    public static bool IsAppOpenSwitchOn => OpenAd is { } config && (config.bIsEnableAdOpenApp || Prefs.GetInt(TestAppOpenKey) == 1);

    private static OpenAppAdModel? OpenAd => ConfigManager.Instance.configsFrb.open_app_ad;

    /// <summary>The thresholds of days, songs and launches are met. The days count from the first call with the switch on.</summary>
    public static bool IsActiveAdOpenApp()
    {
        if (!IsAppOpenSwitchOn || OpenAd is not { } config) return false;
        if (AppOpenAdController.ReadTime(DAY_DIFF_AD_OPEN_APP) is not { } earliest)
        {
            earliest = Clock.Now.AddDays(Math.Clamp(config.numDayAdOpenShow, 0, 36500));
            AppOpenAdController.StoreTime(DAY_DIFF_AD_OPEN_APP, earliest);
        }

        return AnalyticsHelper.GetAccumulatedCount("me_start", 0) >= config.numMeStartAdOpenShow && Clock.Now >= earliest
            && Prefs.GetInt(GameConsts.OpenCountKey) >= config.fromAppOpen;
    }

    /// <summary>The ad at the launch; it is given a few seconds to load.</summary>
    public static void ShowAppOpenAds(bool isFirst)
    {
        if (!isRemovedAds && !isVip && IsActiveAdOpenApp()) Instance.StartRoutine(ShowWhenLoaded(isFirst));
    }

    /// <summary>Whether an ad may be shown when the window comes back.</summary>
    public static bool CanShowAppOpenAds()
    {
        if (OpenAd is not { } config || CheckRemoveAds() || !IsActiveAdOpenApp()) return false;
        var ads = AppOpenAdController.Instance;
        if (ads.isAdsShowing || ads.TimeDiffFromLastShow < 1) return false;
        if (config.bIsShowOpenAdsAll) return true;
        if (!config.bIsShowOpenAdsWithRule || AdsV2.IsShowing || ads.bIsBackgroundWhenShowingAds) return false;
        return SceneManager.Instance.CurrentScene != Scenes.GamePlay || SceneTree.Find<IReviveTileSource>()?.IsReviveTileShowing() != true;
    }

    private static void StartAppOpenAds(string country)
    {
        AppOpenAdController.Instance.Init();
        AppOpenAdController.Instance.SetCountry(country);
    }

    private static IEnumerator ShowWhenLoaded(bool isFirst)
    {
        var ads = AppOpenAdController.Instance;
        for (var waited = 0f; !ads.IsAdAvailable && waited < LaunchWaitSeconds; waited += Clock.Delta) yield return null;
        if (CheckRemoveAds()) yield break;
        // At the end of this frame, the ad would be drawn once before its layout.
        yield return null;
        ads.ShowAppOpenAd(isFirst);
    }
}
