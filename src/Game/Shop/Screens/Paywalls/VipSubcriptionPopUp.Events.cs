/*
 * Reports what happens on the main paywall, and holds the button handlers that open and close the
 * list of plans along with their events. The methods read the static placement, opening time and
 * chosen plan, so OnSet has to fill these before a showing is logged. LogStandardizedEvent is
 * handed two payloads under one event name, a short list of pairs and a fuller offer event.
 */
using Starlume.Engine;

namespace Starlume;

// The analytics events of the main paywall.
public sealed partial class VipSubcriptionPopUp
{
    private const string AllPlansLocation = "view_all_plans";

    private static string AllPlans => $"{GetWeeklySubscription()},{GetCurrentPackageSubscription()},{StorePackage.VIP_subscription_1year}";

    [Bindable]
    public void LogSeeAllPlans()
    {
        AnalyticsHelper.LogNormal("sub_view_all_plans_click");
        AnalyticsHelper.LogNormal("sub_view_all_plans_shown");
        LogPlacement(ShowEvent, AllPlans, AllPlansLocation);
        ShowPlanList(true);
    }

    [Bindable]
    public override void CloseAllPlans()
    {
        ShowPlanList(false);
        LogPlacement(CloseEvent, AllPlans, AllPlansLocation);
    }

    public override void ToggleDontShowMonthly_OnToggle(bool on)
    {
        // Switching the toggle back off is no decline, but the base still has to hear of it.
        if (on) AnalyticsHelper.LogNormal("sub_m_upgrade_decline");
        base.ToggleDontShowMonthly_OnToggle(on);
    }

    public void LogMonthlyOfferAccept() => AnalyticsHelper.LogNormal("sub_m_upgrade_accept");
    public void LogMonthlyOfferClose() => AnalyticsHelper.LogNormal("sub_m_upgrade_close");
    public void OnEventBuySubClick(string placement) => AnalyticsHelper.LogNormalAnalytic("vipscreen_click", "placement", placement);

    protected override void OnBenefitShown() => LogTour("VIP_onboarding_benefit_click");

    protected override void LogClose()
    {
        var placement = currentPlacement ?? "";
        var time = PaywallVisit.SecondsSince(timeOpen);
        // The tour is told from the other placements by its location; those report "main".
        AnalyticsHelper.LogStandardizedEvent(CloseEvent,
            name => AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name,
                ["placement", placement, "time", time, "productId", currentProductId]),
            name => AnalyticsHelper.LogOfferIAPEvent(name, new()
            {
                ["screen"] = placement,
                ["time"] = time,
                ["productId"] = currentProductId,
                ["benfit_screen"] = currentBenefit,
                ["location"] = placement == TourPlacement ? TourPlacement : "main",
            }));
    }

    private void LogShow()
    {
        // Outside the tour the plan offered first stands for the whole showing.
        if (currentPlacement != TourPlacement)
        {
            LogPlacement(ShowEvent, GetCurrentPackageSubscription().ToString());
            return;
        }

        // Lists the plans ranked above the player's own, with several rows of one plan counted
        // once. Month and year have the same number in both enums and can be cast; the weekly
        // product varies with a test and must be looked up.
        var higher = planPackages.Select(static row => StorePackages.PlanOf(row.GetSelectedPackageType().ToString())).Distinct()
            .Where(static plan => (int)plan > Player.currentVipSubscription)
            .Select(static plan => plan == VIPSUBCRIPTION_TYPE.WEEK ? GetWeeklySubscription() : (StorePackage)plan);
        // With no higher plan the joined text is empty, and LogPlacement falls back to
        // currentProductId.
        LogPlacement(ShowEvent, string.Join(',', higher), TourPlacement);
    }

    /// <summary>
    /// Takes the plan as it stands at the click, so a caller that changes the plan must do so
    /// before BuySub.
    /// </summary>
    private void LogBuyClick() => AnalyticsHelper.LogOfferIAPEvent(ClickEvent, new()
    {
        ["screen"] = currentPlacement ?? "",
        ["time"] = PaywallVisit.SecondsSince(timeOpen),
        ["productId"] = Store.GetProductID(currentPackageSubscription.ToString()),
        ["location"] = "main",
    });

    private void LogTour(string name) =>
        AnalyticsHelper.LogOfferIAPEvent(name, new() { ["screen"] = currentPlacement ?? "", ["benfit_screen"] = currentBenefit });

    /// <summary>
    /// An empty product means currentProductId, and an empty location means the one derived from
    /// VipSubcriptionCtrl. If the placement is null or empty, the event goes out with its name
    /// alone.
    /// </summary>
    private void LogPlacement(string eventName, string product = "", string location = "")
    {
        if (currentPlacement is not { Length: > 0 } placement)
        {
            AnalyticsHelper.LogNormalAnalytic(eventName);
            return;
        }

        AnalyticsHelper.LogStandardizedEvent(eventName,
            name => AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, ["placement", placement, "productId", currentProductId]),
            name => AnalyticsHelper.LogOfferIAPEvent(name, new()
            {
                ["screen"] = placement,
                ["time"] = 0,
                ["productId"] = product.Length > 0 ? product : currentProductId,
                ["location"] = location.Length > 0 ? location : VipSubcriptionCtrl.IsShowAllPlans ? "view_all_plan" : "main",
            }));
    }
}
