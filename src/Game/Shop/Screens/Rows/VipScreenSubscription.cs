/*
 * Adapts the shop's plan row to a paywall where plans can be selected before they are bought. A
 * tap on an unselected row with a highlight goes to VipPackageController; SelectPackage and
 * DeselectPackage keep the highlight and isSelected in step. Once a tap may buy, the inherited Buy
 * places the order and the click is logged with the popup's placement and opening time.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A plan's row on a paywall. One that has a highlight is selected by the first tap and bought by the second.</summary>
public sealed class VipScreenSubscription : ShopVipSubscription
{
    public bool forceNewOfferTitle;
    public Node? highlightBG;

    /// <summary>Reported with the purchase; when blank, it is named after the plan.</summary>
    [Authored] public string CurrentPlacement { get; set; } = "";

    public bool isSelected { get; private set; }

    protected override bool HasOfferTitle => forceNewOfferTitle || ABTestManager.Instance.IsShowNewVipBenefit;

    public override void OnCreate()
    {
        // Replaces a package with "week" anywhere in its name, where the base class replaces just
        // VIP_subscription_1week.
        if (PackageName.Contains("week")) btnIap.typePackage = VipSubcriptionPopUp.GetWeeklySubscription();
    }

    public override void OnStart() => ResetUI();

    public StorePackage GetSelectedPackageType() => btnIap.typePackage;

    public void SelectPackage()
    {
        highlightBG.IfAlive()?.Active = true;
        MessageBus.Annouce(new Message(MessageBusType.SelectPlan, btnIap.typePackage));
        isSelected = true;
    }

    public void DeselectPackage()
    {
        highlightBG.IfAlive()?.Active = false;
        isSelected = false;
    }

    public override void BuyItem()
    {
        // Rows without a highlight skip the selection and buy on the first tap.
        if (highlightBG.Alive() && !isSelected)
        {
            VipPackageController.Instance.UpdateSelectedPackage(this);
            return;
        }

        // With a blank CurrentPlacement, a monthly plan reports "monthly_vipscreen". A name
        // without a period word passes the blank value on.
        if (!Buy(string.IsNullOrWhiteSpace(CurrentPlacement) && Period is { } period ? period + "ly_vipscreen" : CurrentPlacement)) return;
        if (ABTestManager.Instance.IsShowNewVipBenefit)
        {
            AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(
                "sub_offer_click_onboarding", ["screen", "VIP_onboarding", "productId", IAPManager.Instance.GetProductID(PackageName)]);
        }

        var screen = VipSubcriptionPopUp.currentPlacement ?? "";
        LogClick(screen, VipSubcriptionPopUp.timeOpen, VipSubcriptionCtrl.IsShowAllPlans ? "view_all_plans" : screen);
    }

    public override void OnProductPurchased(Message message)
    {
        // After any delivery a highlighted row needs two taps again.
        if (highlightBG.Alive()) DeselectPackage();
        ResetUI();
    }
}
