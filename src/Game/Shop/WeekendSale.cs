using Starlume.Engine;

namespace Starlume;

/// <summary>When the home shows the weekend sale: once a weekend, to a player who knows the game and is not a member.</summary>
public static class WeekendSale
{
    /// <summary>The scene of the sale's seasonal form; it has no id.</summary>
    public const string SeasonalScene = "ChristmasSalePopup";

    private const string ShownKey = "WEEKEND_SALE_SHOWN_DAY";
    private const int SongsBeforeSale = 3;
    private const int WeekendDays = 3;

    public static bool IsDue => VipSubcriptionCtrl.CanShowVipPromote && GlobalService.Instance.CheckOpenSaleIap()
        && Math.Abs(Today - Prefs.GetInt(ShownKey)) >= WeekendDays
        && GlobalService.Instance.GetSongStartTotal(addOne: false) >= SongsBeforeSale
        && !PlayerDataService.Instance.GetVipPass() && ConfigManager.Instance.configsFrb.defaultConfig.enableIAPChina;

    public static bool IsSeason => GlobalService.Instance.CheckOpenSaleIap() && Now.Month == 12;

    private static DateTime Now => GlobalService.Instance.GetCurrentUSATimeServer();
    private static int Today => DateOnly.FromDateTime(Now).DayNumber;

    public static void Open()
    {
        if (IsSeason) OpenSeasonal();
        else SceneManager.Instance.OpenPopup(Scenes.IAPsale);
    }

    public static void OpenSeasonal() => SceneManager.Instance.OpenPopupByName(SeasonalScene);

    public static void MarkShown()
    {
        Prefs.SetInt(ShownKey, Today);
        Prefs.SaveSoon();
    }
}
