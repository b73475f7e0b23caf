using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>The diamonds that a member gets once a day. The day is the server's; offline it is the device's.</summary>
public static class VipDailyDiamonds
{
    /// <summary>Preference: the time of the last claim, in ticks.</summary>
    public const string ClaimKey = "last_time_claim_vip_daily_diamond";

    public static int Amount => ConfigManager.Instance.configsFrb.globalConfig.freediamondvip;
    public static DateTime Now => GlobalService.Instance.GetCurrentServerTimeWithTimeZone();

    public static bool IsDue =>
        PlayerDataService.Instance.GetVipPass() && VipSubcriptionCtrl.CanShowFreeDiamondByDay && Amount > 0
        && TimeHelper.IsNextDay(LastClaim, Now);

    /// <summary>One far ahead comes from a wrong clock and counts as yesterday's. The last possible date means never again.</summary>
    private static DateTime LastClaim =>
        long.TryParse(Prefs.GetString(ClaimKey), CultureInfo.InvariantCulture, out var ticks) && ticks > 0
        && ticks <= DateTime.MaxValue.Ticks
            ? ticks > Now.AddDays(1).Ticks && ticks < DateTime.MaxValue.Ticks ? Now.AddDays(-1) : new DateTime(ticks)
            : DateTime.MinValue;

    /// <summary>Opens the popup if today's diamonds wait.</summary>
    public static bool ShowIfDue() => IsDue && ViewFramework.OpenPopup(nameof(VipDailyFreeDiamondPopup), LastClaim).Alive();

    /// <summary>The diamonds are written first, so that the day is never used up without them.</summary>
    public static bool Claim()
    {
        if (!TimeHelper.IsNextDay(LastClaim, Now)) return false;
        PlayerDataService.Instance.AddRuby(Amount, false);
        PlayerDataService.Instance.ForceSave(true);
        Prefs.SetString(ClaimKey, Now.Ticks.ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
        return true;
    }
}
