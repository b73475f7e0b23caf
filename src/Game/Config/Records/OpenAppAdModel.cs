/*
 * Settings for ads at app opening, with two properties that turn the raw values into an ad type
 * and a launch decision.
 */
namespace Starlume;

/// <summary>Ads shown when the app opens or returns.</summary>
public sealed class OpenAppAdModel
{
    public string type = "interstitial";
    public bool bIsEnableAdOpenApp;
    public int numDayAdOpenShow;
    public int numMeStartAdOpenShow;
    public int fromAppOpen;
    public bool showWhenLaunch = true;
    public bool bIsShowAdsLaunchExclude1stOpen = true;
    public bool bIsShowOpenAdsAll = true;
    public bool bIsShowOpenAdsWithRule = true;
    public bool bIsShowOpenAdsWhenLaunch = true;
    public bool enableForegroundFS;
    public int foregroundFSTriggerDay = 2;
    public int foregroundFSTriggerTime = 30;

    /// <summary>
    /// The comparison is exact and case-sensitive; a text other than "interstitial", even a
    /// misspelt or null one, selects app_open_ad.
    /// </summary>
    public OpenAppAdType GetOpenAppAdType => type == "interstitial" ? OpenAppAdType.interstitial : OpenAppAdType.app_open_ad;

    /// <summary>
    /// With the defaults a new user gets false and others true; clearing
    /// bIsShowAdsLaunchExclude1stOpen admits new users as well.
    /// </summary>
    public bool IsCanShowWhenLaunch => bIsShowOpenAdsWhenLaunch && !(bIsShowAdsLaunchExclude1stOpen && GlobalService.Instance.IsNewUser);
}

public enum OpenAppAdType
{
    app_open_ad,
    interstitial,
}

public sealed class InterstitialOpenApp
{
    public bool enable;
    public int from_app_open;
}
