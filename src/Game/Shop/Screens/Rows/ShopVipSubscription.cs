/*
 * Sells one subscription plan from a shop row. The button's typePackage is the state that the rest
 * reads: it picks the texts, decides through checkBuyedPack whether the plan counts as owned, and
 * names the product to buy. BuyItem goes through Buy, which refuses an owned plan, and logs the
 * click only after Buy has passed the order to the store. Subclasses reuse Buy and LogClick with
 * their own placement and screen.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The shop's row for one plan of the membership. The plan is the package of its button.</summary>
public class ShopVipSubscription : PackageBase
{
    private const string ClickEvent = "sub_offer_click";

    private static readonly PlanTexts Week = new("week", "993", "1201", "612", "613");
    private static readonly PlanTexts Month = new("month", "994", "1202", "606", "996");
    private static readonly PlanTexts Year = new("year", "995", "1203", "607", "997");

    public UiText? txtTitle;
    public UiText? txtSubscriptionTime;
    public UiText? txtSubscriptionTime2;
    public TabPackagesShop? packagesShop;

    /// <summary>Seconds since the start at which the row was shown.</summary>
    public float timeOpen { get; private set; }

    protected virtual bool HasOfferTitle => false;

    protected string PackageName => btnIap.typePackage.ToString();

    /// <summary>"week", "month", "year", or null if the package's name has none of them.</summary>
    protected string? Period => Array.Find([Week, Month, Year], plan => PackageName.Contains(plan.Period))?.Period;

    public override void OnCreate()
    {
        // Swapped on creation, so that the owned check, the price and the purchase all work with
        // the same weekly package.
        if (btnIap.typePackage == StorePackage.VIP_subscription_1week) btnIap.typePackage = VipSubcriptionPopUp.GetWeeklySubscription();
    }

    public override void OnEnable()
    {
        // Taken anew at each showing, so the time logged with a click counts from the latest one.
        timeOpen = (float)Clock.RealTime;
        base.OnEnable();
    }

    /// <summary>A longer plan includes the shorter ones.</summary>
    public bool checkBuyedPack() =>
        Player.currentVipSubscription >= VipSubcriptionPopUp.GetCurrentPackageSubscriptionIndex(btnIap.typePackage);

    public override void ResetUI()
    {
        // The default arm takes whatever weekly package OnCreate has put on the button, along with
        // any package that is neither the yearly nor the monthly one.
        var texts = btnIap.typePackage switch
        {
            StorePackage.VIP_subscription_1year => Year,
            StorePackage.VIP_subscription_1month => Month,
            _ => Week,
        };
        txtTitle.IfAlive()?.SetKey(HasOfferTitle ? texts.OfferTitle : texts.Title);
        if (checkBuyedPack() || Player.GetOldVippass()) ShowOwned("597", upperCase: true);
        else btnIap.initOldCost();
        txtSubscriptionTime2.IfAlive()?.Node.Active = false;
        if (!txtSubscriptionTime.Alive()) return;
        if (Prefs.Has(GameConsts.FirstPlanKey)) ShowPricePerPeriod(txtSubscriptionTime, texts);
        else txtSubscriptionTime.SetKey(texts.PerPeriod);
    }

    public override void BuyItem()
    {
        // A monthly plan is bought with the placement "shop_month"; a package name without a
        // period word gives plain "shop". True from Buy means that the order was handed over, not
        // that it was delivered.
        if (!Buy(Period is { } period ? "shop_" + period : "shop")) return;
        LogClick("diamond", timeOpen, location: null);
    }

    /// <summary>Returns false if the player has the plan already.</summary>
    protected bool Buy(string placement)
    {
        if (checkBuyedPack() || Player.GetOldVippass()) return false;
        var store = IAPManager.Instance;
        if (btnIap.typePackage != VipSubcriptionPopUp.GetCurrentPackageSubscription()) store.fromContextualItem = "shop";
        store.BuyPackage(PackageName, placement, placement);
        return true;
    }

    protected void LogClick(string screen, double openedAt, string? location)
    {
        // The count is logged as read and stored one higher: a click that reads 3 logs 3 and
        // leaves 4 for the next, whichever screen that comes from.
        var count = AnalyticsHelper.GetAccumulatedCount(ClickEvent, 1);
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(ClickEvent,
        [
            "screen", screen, "time", (int)Math.Round(Clock.RealTime - openedAt), "productId", PackageName, "location", location,
            "accumulated_count", count,
        ]);
        AnalyticsHelper.SetAccummulatedCount(ClickEvent, count + 1);
    }

    private void ShowPricePerPeriod(UiText label, PlanTexts texts)
    {
        var price = IAPManager.Instance.GetCurrentPriceItem(btnIap.typePackage);
        // Only a text with a placeholder can carry the price. Otherwise the label gets a fixed
        // English sentence, such as "Then $5/ month after" for a price of $5.
        if (Localization.Get(texts.Price).Contains("{0}")) label.SetKey(texts.Price, price);
        else label.Text = $"Then {price}/ {texts.Period} after";
    }

    /// <summary>The word for a plan's period and the keys of its texts.</summary>
    private sealed record PlanTexts(string Period, string Title, string OfferTitle, string PerPeriod, string Price);
}
