/*
 * Decides on each result whether to show a small membership offer, and tracks it from showing to
 * purchase. OnEnable counts the result in today's record, then keeps the session's entry if the
 * offer may show. That entry feeds the session events, and without it neither the purchase
 * listener nor the logging starts.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The small membership offer on the result screen; <see cref="OfferSubLocal"/> says on which results it shows.</summary>
public sealed class OfferSubscriptionResult : Component
{
    private const string Placement = "result_normal";

    /// <summary>1 shows the offer.</summary>
    public UiStates offerState = null!;
    public AnimButtonSubscription btnBuyAnimator = null!;
    public UiText textPrice = null!;

    /// <summary>
    /// Null while the offer is not to be shown; LogForSession takes the session and count from it.
    /// </summary>
    private OfferSubData? _entry;

    public OfferSubLocal? offerSubLocal { get; private set; }
    public string currentProductId { get; private set; } = "";
    public float timeOpen { get; private set; }

    private static string Plan => VipSubcriptionPopUp.GetCurrentPackageSubscription().ToString();

    /// <summary>The result screen is enabled once for each game.</summary>
    public override void OnEnable()
    {
        timeOpen = PaywallVisit.Now;
        offerSubLocal = OfferSubLocal.LoadToday();
        // Counting comes before the check, which makes the limit exact. With a total of 2, the
        // first two results raise the count to 1 and 2 and show the offer; the third raises it to
        // 3, which is over the total, and shows nothing.
        offerSubLocal.SaveLocal();
        // Members, and games with subscriptions switched off, get no offer, but their result has
        // been counted all the same.
        _entry = PlayerDataService.Instance.GetVipPass() || !GlobalService.ENABLE_SUBSCRIPTION ? null : offerSubLocal.GetValidateData();
        offerState.Set(_entry == null ? 0 : 1);
        if (_entry == null) return;
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        currentProductId = IAPManager.Instance.GetProductID(Plan);
        AnalyticsHelper.LogOfferIAPEvent("sub_offer_show",
            new() { ["screen"] = Placement, ["time"] = 0, ["productId"] = currentProductId });
        LogForSession("shouldshow");
        LogForSession("show");
        textPrice.SetKey("804", PaywallVisit.PlanPrice(Plan));
    }

    [Bindable]
    public void OnBuySub()
    {
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(
            "sub_offer_click", ["screen", Placement, "time", PaywallVisit.SecondsSince(timeOpen), "productId", currentProductId]);
        AnalyticsHelper.TakeCount("sub_offer_click");
        LogForSession("click");
        IAPManager.Instance.BuyPackage(Plan, Placement, Placement, timeOpen, PaywallVisit.Now);
    }

    public void OnButtonDown() => btnBuyAnimator.OnButtonDown();
    public void OnButtonExit() => btnBuyAnimator.OnButtonExit();

    private void OnProductPurchased()
    {
        // Only a subscription ends the offer. State 0 also marks it as done, so a repeated
        // delivery message logs and toasts nothing more.
        if (offerState.Index == 0 || !PlayerDataService.Instance.IsVipSubcriptionPurchase) return;
        offerState.Set(0);
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("vipsubpopup_purchased", ["placement", Placement, "productId", currentProductId]);
        LogForSession("purchased");
        ToastMessage.Instance.ShowText(Localization.Get("340"));
    }

    /// <summary>
    /// The session is part of the event name: step "show" in session 2 gives
    /// vipsubpopup_show_result_normal_s2, with the count as a parameter.
    /// </summary>
    private void LogForSession(string step) => AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(
        $"vipsubpopup_{step}_{Placement}_s{_entry?.session}", ["placement", Placement, "timeeachsession", $"{_entry?.timeeachsession}"]);
}
