using Starlume.Engine;

namespace Starlume;

/// <summary>Membership. Nobody is a member, and the offer closes as soon as it is asked for.</summary>
public static class VipSubcriptionCtrl
{
    private const string DelayKey = "PREF_DELAY_NEXT_RESULT";

    /// <summary>The offer was put off to the next result.</summary>
    public static bool DelayNextResult
    {
        get => Prefs.GetInt(DelayKey) == 1;
        set => Prefs.SetInt(DelayKey, value ? 1 : 0);
    }

    public static bool IsVip => false;

    /// <summary>The offer may come up where membership would help.</summary>
    public static bool CanShowVipByContextual => false;

    /// <summary>Offers of the shop and the daily calendar are held back.</summary>
    public static bool StopFeatures => false;

    public static bool CanShowContinueByDiamond => false;
    public static bool CanUseConfigSong => false;

    public static string GetConfigSongURL() => "";

    public static void Initialize() { }

    public static void OpenVipSubPopup(string placement, string source, string viewState = "diamond", Action? onClose = null, bool asPopup = false) => Helpers.Callback(onClose);

    public static bool CanShowIntro() => false;

    public static bool CanShowVipPromote => false;
    public static bool CanShowFreeDiamondByDay => false;

    /// <summary>The next offer is that for a former member.</summary>
    public static bool retainMonthlyPackage { get; set; }
}
