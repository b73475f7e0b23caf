/*
 * Sells the kid mode plan and reports how each showing goes. OnSet starts a showing by resetting
 * its state and noting the time and placement, which the later log events and the purchase call
 * use. Closing by button, by Close or by a delivered purchase leads to Finish, which lets a
 * showing end only once and runs the opener's close action.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The paywall of the plan that adds kid mode to the membership. It is a view of its own or a page of the intro.</summary>
public sealed class KidModeSubscriptionPopup : StateView
{
    public const string PREF_IS_INTRO_KIDMODE_SUBS_POPUP = VipSubcriptionCtrl.KidOfferKey;
    public const string currentLocation = "kid_sub_offer";

    public StorePackage currentPackage = StorePackage.VIP_subscription_kidmode;
    public UiText priceTxt = null!;
    public UiText buyButtonTxt = null!;

    private bool _isOver;

    public static string currentPlacement { get; private set; } = "";

    public DataOnLoad? popupData { get; private set; }
    public float timeOpen { get; private set; }
    public float timeStore { get; private set; }
    public bool isIntroScene { get; private set; }

    public override void OnEnable()
    {
        PaywallVisit.MarkLocation(this, SceneLocationForAnalytics.kid_sub_offer);
        AdsHelperV2.HideBanner(false);
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        isIntroScene = SceneTree.Find<IntroPopup>().Alive();
        buyButtonTxt.Key = PlayerDataService.Instance.IsVipSubcriptionPurchase ? "1308" : "1301";
        priceTxt.ShowPlanPrice(currentPackage.ToString());
    }

    public override void OnSet(object? data)
    {
        // Opened without a DataOnLoad, the view takes the intro as its placement and has empty
        // values for the rest.
        popupData = data as DataOnLoad ?? new("", "") { placement = "intro" };
        _isOver = false;
        timeOpen = PaywallVisit.Now;
        currentPlacement = popupData.placement;
        // This paywall stands in for the main one once, so what waits for a purchase there must hear of one here.
        VipSubcriptionPopUp.isBuySubClicked = false;
        Log("kid_sub_offer_show", new() { ["location"] = currentLocation });
        // Showings from these two homes do not mark the offer as seen; those from other placements
        // do, and save it at once.
        if (currentPlacement is "kid_home" or "indi_home") return;
        Prefs.SetInt(PREF_IS_INTRO_KIDMODE_SUBS_POPUP, 1);
        Prefs.Save();
    }

    [Bindable]
    public void OnBuySubscription()
    {
        Log("kid_sub_offer_click", []);
        timeStore = PaywallVisit.Now;
        VipSubcriptionPopUp.isBuySubClicked = true;
        IAPManager.Instance.BuyPackage(currentPackage.ToString(), "", currentPlacement, timeOpen, timeStore);
    }

    [Bindable]
    public void OnCloseClick()
    {
        // Logged before Finish, because Finish empties currentPlacement, which Log sends as the
        // screen.
        if (!_isOver) Log("kid_sub_offer_close", []);
        Finish();
    }

    /// <summary>
    /// Sends closing from outside through the same path as the button. Finish must therefore call
    /// base.Close, as calling Close there would come back here.
    /// </summary>
    public override void Close() => OnCloseClick();

    [Bindable] public void OnPrivatePolicyClicked() => PaywallVisit.OpenPrivacyPolicy();
    [Bindable] public void OnTermsOfUseClicked() => PaywallVisit.OpenTermsOfUse();

    private void OnProductPurchased()
    {
        // Other products can be delivered while this is open, so the view ends only if kid mode is
        // now owned. No close event is logged on this path.
        if (!_isOver && PlayerDataService.Instance.IsBoughtKidMode) Finish();
    }

    private void Finish()
    {
        if (_isOver) return;
        _isOver = true;
        currentPlacement = "";
        IAPManager.Instance.placement = "";
        base.Close();
        AdsHelperV2.ShowBanner("", "subscreen", false);
        // Runs last, when the view is closed and the placement cleared, so that whatever the
        // action opens is not wiped by this cleanup.
        Helpers.Callback(popupData?.OnClose);
    }

    private void Log(string name, Dictionary<string, object> data)
    {
        data["screen"] = currentPlacement;
        data["time"] = PaywallVisit.SecondsSince(timeOpen);
        AnalyticsHelper.LogEventWithAccummulatedUpdate(name, data);
    }
}
