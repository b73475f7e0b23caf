using Starlume.Engine;

namespace Starlume;

// The rules that all membership offers share: which plans are offered, and how they rank.
public sealed partial class VipSubcriptionPopUp
{
    public static bool hasShownFirstSession
    {
        get => VipSubcriptionCtrl.hasShownFirstSession;
        set => VipSubcriptionCtrl.hasShownFirstSession = value;
    }

    /// <summary>Whether the buy button shows the price; -1 for no.</summary>
    public static int PriceInButtonOption => AbtestController.Instance.GetOptionAb(ABName.AB_PRICE_IN_BUTTON_VIP_SUB) is >= 0 and var option
        ? option
        : ConfigManager.Instance.configsFrb.abPriceInButtonVipSub;

    private static bool IsInJapan => GeoLocationManager.Instance.GetCountryCode().Equals("jp", StringComparison.OrdinalIgnoreCase)
        || Prefs.GetString("cache_language") == "jp" || Localization.Language == "Japanese";

    /// <summary>The weekly plan on offer; a test tries three prices in Japan.</summary>
    public static StorePackage GetWeeklySubscription() =>
        AbtestController.Instance.GetOptionAb(ABName.AB_VIP_JP_PACKAGE) is >= 0 and <= 2 and var option && IsInJapan
            ? StorePackage.VIP_subscription_1week_250jp + option
            : StorePackage.VIP_subscription_1week_template;

    /// <summary>The plan offered first: monthly, and weekly from the session after the offer to a former member.</summary>
    public static StorePackage GetCurrentPackageSubscription() =>
        !Prefs.Has(VipSubcriptionCtrl.PrefShownSessionMaintain) || VipSubcriptionCtrl.retainMonthlyPackage
            ? StorePackage.VIP_subscription_1month
            : GetWeeklySubscription();

    /// <summary>The rank of a plan, to compare with <see cref="PlayerDataService.currentVipSubscription"/>.</summary>
    public static int GetCurrentPackageSubscriptionIndex(StorePackage package) =>
        package == GetWeeklySubscription() ? (int)VIPSUBCRIPTION_TYPE.WEEK
        : package is StorePackage.VIP_subscription_1month or StorePackage.VIP_subscription_1year ? (int)package
        : int.MaxValue;

    public static bool CheckIncludeSubscription(StorePackage package) => package.ToString().Contains("VIP_subscription");
}
