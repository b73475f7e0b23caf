/*
 * Runs a paywall body that sells the weekly and monthly plans and three single offers.
 * OnEnableScript fills the prices and marks what is owned, while OnSet takes the placement and
 * scene of one visit, picks the view and logs the show event. The bound buy methods go through
 * BuyPlan or BuyItem, which record the product for tracking before the purchase starts;
 * ProductPurchased then redraws the owned marks. Placement, open time and the click flag are
 * static, so instances share them and OnSet has to renew them on each visit.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The paywall's other body: the weekly plan, and a list of five offers with a button each.</summary>
public sealed class VipSubcriptionPopUp5 : PaywallBody
{
    /// <summary>
    /// Counts characters of the whole price text, sign and separators included: "$1234.56" has 8
    /// and keeps its size, "$12345.67" has 9 and is set to size 20.
    /// </summary>
    private const int LongestLargePrice = 8;

    /// <summary>The body opens on the list, and closing the list closes the paywall.</summary>
    public bool IsShowAllPlans;

    public UiText textWeeklyPrice = null!;
    public UiText textMonthlyPrice = null!;
    public UiText textMonthlyPriceDes = null!;
    public UiText textRemoveAdsPrice = null!;
    public UiText textUnlockFreeSongPrice = null!;
    public UiText textFreeRevivePrice = null!;

    // State 1 marks an offer as owned.
    public UiStates weeklyState = null!;
    public UiStates monthlyState = null!;
    public UiStates removeAdsState = null!;
    public UiStates unlockFreeSongState = null!;
    public UiStates freeReviveState = null!;

    /// <summary>
    /// In state 0 closing the list returns to the offer, in state 1 it closes the paywall. OnSet
    /// picks the state from IsShowAllPlans and CloseAllPlans reads it back.
    /// </summary>
    public UiStates allPlanCloseGroupButton = null!;
    public Node legalGroup = null!;

    public static string? currentPlacement { get; set; }
    public static float timeOpen { get; set; }
    public static bool isBuySubClicked { get; set; }

    /// <summary>The plan last selected. Each offer here has a button of its own, so none depends on it.</summary>
    public static StorePackage currentPackageSubscription { get; private set; } = StorePackage.VIP_subscription_1month;

    /// <summary>
    /// The setter keeps IAPManager's copy in step. The initialiser fills only the backing field, so
    /// creating a body does not wipe the scene IAPManager already holds.
    /// </summary>
    public override string fromSceneName { get; protected set => IAPManager.fromSceneName = field = value; } = "";
    public string currentProductIdTracking { get; private set => IAPManager.currentProductIdTracking = field = value; } = "";

    protected override string? Placement { get => currentPlacement; set => currentPlacement = value; }

    /// <summary>
    /// Weekly whatever plan was last selected, in line with the price and tracking id that
    /// OnEnableScript sets.
    /// </summary>
    public static string GetCurrentSubscriptionString() => StorePackageString.VIP_WEEKLY;

    public static StorePackage GetWeeklySubscription() => VipSubcriptionPopUp.GetWeeklySubscription();
    /// <summary>
    /// The answer comes from VipSubcriptionPopUp, not from currentPackageSubscription above, so
    /// changing the plan here does not by itself change it.
    /// </summary>
    public static StorePackage GetCurrentPackageSubscription() => VipSubcriptionPopUp.GetCurrentPackageSubscription();
    public static int GetCurrentPackageSubscriptionIndex(StorePackage package) =>
        VipSubcriptionPopUp.GetCurrentPackageSubscriptionIndex(package);
    public static bool CheckIncludeSubscription(StorePackage package) => VipSubcriptionPopUp.CheckIncludeSubscription(package);

    public static string GetOriginalPriceText(float factor) => BtnIapUGUI.GetOriginalPriceText(factor);

    public override void OnEnable() => OnEnableScript();

    public override void OnDisable() => OnDisableScript();

    public void OnEnableScript()
    {
        // Called through base to skip this class's own override, which would lead straight back
        // here without end.
        base.OnEnable();
        AdsHelperV2.HideBanner(true);
        price = Store.GetCurrentPriceItem(StorePackageString.VIP_WEEKLY);
        textPrice.ShowPlanPrice(StorePackageString.VIP_WEEKLY);
        textPriceAllPlan.ShowPlanPrice(StorePackageString.VIP_WEEKLY);
        currentProductIdTracking = "week_sub";
        closeBtn.Active = true;
        legalGroup.Active = true;
        (UiText Label, string Package)[] prices =
        [
            (textWeeklyPrice, StorePackageString.VIP_WEEKLY), (textMonthlyPrice, StorePackageString.VIP_MONTHLY),
            (textRemoveAdsPrice, StorePackageString.REMOVE_ADS), (textUnlockFreeSongPrice, StorePackageString.PLAYALLSONGS),
            (textFreeRevivePrice, StorePackageString.FREE_REVIVE),
        ];
        // A package the store has no item for leaves its label with the text it had.
        foreach (var (label, package) in prices)
            if (Store.GetItemIAPModel(package) is { } item) label.Text = item.GetCurrentPriceIAP();
        // Twice the monthly price, shown for comparison. With no item or no computed price, both
        // the text and its size stay untouched.
        if (Store.GetItemIAPModel(StorePackageString.VIP_MONTHLY)?.GetCurrentPriceIAPWhenMultiply(2) is { } twice)
        {
            textMonthlyPriceDes.SetKey("vip.two_months", twice);
            if (twice.Length > LongestLargePrice) textMonthlyPriceDes.Size = 20;
        }

        MarkOwned();
    }

    public void OnDisableScript()
    {
        base.OnDisable();
        legalGroup.Active = false;
    }

    public override void OnSet(DataOnLoad? data)
    {
        if (data == null) return;
        Node.Active = true;
        Begin(data);
        currentPlacement = data.placement;
        timeOpen = PaywallVisit.Now;
        isBuySubClicked = VipSubcriptionPopUp.isBuySubClicked = false;
        // An empty view name renews only the placement, time and flags; scene, view and list stay
        // as they are and no show event is logged.
        if (data.stateView.Length == 0) return;
        fromSceneName = data.fromSceneName;
        // The "song" placement wins over whatever view the caller asked for.
        currentView = data.placement == "song" ? UNLOCK_ALL_SONG : data.stateView;
        ShowView();
        ShowPlanList(IsShowAllPlans);
        allPlanCloseGroupButton.Set(IsShowAllPlans ? 1 : 0);
        AnalyticsHelper.LogOfferIAPEvent(ShowEvent, new() { ["screen"] = fromSceneName });
    }

    [Bindable] public void BuySub() => BuyPlan(StorePackageString.VIP_WEEKLY, "week_sub");
    [Bindable] public void BuySubMonthly() => BuyPlan(StorePackageString.VIP_MONTHLY, "month_sub");
    [Bindable] public void BuyRemoveAdsItem() => BuyItem("noads_IAP", Store.BuyRemoveAdsPackage);
    [Bindable] public void BuyUnlockFreeSongItem() => BuyItem("allsongs_IAP", Store.BuyUnlockAllSongPackage);
    [Bindable] public void BuyFreeReviveItem() => BuyItem("freerevive_IAP", Store.BuyFreeReviveSongPackage);

    [Bindable]
    public void LogSeeAllPlans()
    {
        // Has to come before the log call, which sends it as the event's screen. Later events keep
        // this scene until OnSet names another.
        fromSceneName = "see_all_plans";
        LogPlacement(ShowEvent);
        ShowPlanList(true);
    }

    [Bindable]
    public override void CloseAllPlans()
    {
        if (allPlanCloseGroupButton.Index == 0) ShowPlanList(false);
        else OnClose();
        // Clears the controller's static flag on both paths; this body's own IsShowAllPlans keeps
        // its value.
        VipSubcriptionCtrl.IsShowAllPlans = false;
    }

    public override void OnPlanChange(StorePackage plan)
    {
        base.OnPlanChange(plan);
        currentPackageSubscription = plan;
        textPrice.ShowPlanPrice(plan.ToString());
    }

    public override void ProductPurchased(Message message)
    {
        MarkOwned();
        // The marks above are redrawn after any purchase, but the welcome needs both a held
        // membership and a subscription as the product in the message.
        if (Player.IsVipSubcriptionPurchase && IAPManager.CheckProductSub(message.data?.ToString() ?? "")) Welcome();
    }

    protected override void LogClose() => LogPlacement(CloseEvent);

    private void MarkOwned()
    {
        // Plans are ranked by their enum value, so holding a plan also marks those ranked below it
        // as owned.
        weeklyState.Set(Player.currentVipSubscription >= (int)VIPSUBCRIPTION_TYPE.WEEK ? 1 : 0);
        monthlyState.Set(Player.currentVipSubscription >= (int)VIPSUBCRIPTION_TYPE.MONTH ? 1 : 0);
        removeAdsState.Set(Player.GetRemoveAdsNoLimmit() ? 1 : 0);
        unlockFreeSongState.Set(Player.GetUnLockAllFreeSongs() ? 1 : 0);
        freeReviveState.Set(Player.GetUnlimitlifeNoLimmit() ? 1 : 0);
    }

    private void BuyPlan(string package, string trackingId)
    {
        // The playlist screen asks the main body's flag.
        isBuySubClicked = VipSubcriptionPopUp.isBuySubClicked = true;
        currentProductIdTracking = trackingId;
        LogPlacement(ClickEvent, trackingId);
        Buy(package, timeOpen);
    }

    /// <summary>
    /// Takes the store's purchase method as a delegate. Unlike BuyPlan it leaves isBuySubClicked
    /// alone and passes no open time.
    /// </summary>
    private void BuyItem(string trackingId, Action buy)
    {
        currentProductIdTracking = trackingId;
        LogPlacement("iap_offer_click", trackingId);
        buy();
    }

    private void LogPlacement(string eventName, string product = "")
    {
        Dictionary<string, object> data = [];
        // Without a placement the event still goes out, but with empty data: the product is left
        // out along with the screen.
        if (!string.IsNullOrEmpty(currentPlacement))
        {
            data["screen"] = fromSceneName;
            if (product.Length > 0) data["package"] = product;
        }

        AnalyticsHelper.LogOfferIAPEvent(eventName, data);
    }
}
