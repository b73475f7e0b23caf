/*
 * Answers each banner question with a fixed no and leaves the other calls empty, so screens can
 * call it without a check of their own.
 */
namespace Starlume;

/// <summary>Banners; there are none.</summary>
public static class AdsHelperV2
{
    public static bool enableBanner => false;

    public static bool CheckShowBanner(string placement)
    {
        LogV2.Log(LogV2Type.ADS, "CheckShowBanner called : " + placement);
        return false;
    }

    public static void ShowBanner(string origin, string location, bool force) { }
    public static void HideBanner(bool force = false) { }

    public static void Init() { }
    public static void ShowAppOpenAds(bool isLaunch) { }
}
