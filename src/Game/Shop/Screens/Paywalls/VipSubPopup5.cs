/*
 * Wraps one of two bodies: OnSet hands the opening data to the host's paywall or builds a plan
 * list, and the back key and Close then go to the one in use. OnEnable prepares what does not
 * depend on that data: the analytics location, the banner, the remove-ads prices and the first
 * day's discount. Two stored dates decide the discount and whether the home's offer is due.
 * Placement, opener and opening time are static, and the remove-ads purchases report them.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The screen of the membership offer. It hosts the body that the configuration's "vipPaywallBody" names, which logs the showing,
/// and adds the offer to remove only the ads. It also paces the home's offer.
/// </summary>
public sealed class VipSubPopup5 : StateView
{
    public const string FirstTimeDateKey = "FirstTimeDateKey";
    public const string OpenSubscriptionPopupTimeKey = "OpenSubscriptionPopupTimeKey";

    private const int SongsBeforeOffer = 3;

    public VipSubPopup2SSControl host = null!;
    public Node noAdsOffer = null!;
    public Node regularView = null!;
    public Node discountView = null!;
    public UiText priceText = null!;
    public UiText originalPriceText = null!;
    public UiText discountPriceText = null!;
    public IAPDiscountCountDown countDown = null!;
    public PurchaseSuccessPopup purchaseSuccessPopup = null!;

    /// <summary>
    /// Null while the host's own paywall is the body; the back key, Close and the purchase handler
    /// choose their path by it.
    /// </summary>
    private VipSubcriptionPopUp5? _planList;

    public static string fromSceneName { get => IAPManager.paywallScreen; set => IAPManager.paywallScreen = value; }
    public static string? currentPlacement { get; private set; }
    public static float timeOpen { get; private set; }

    public DataOnLoad? popupData { get; private set; }

    /// <summary>The first day begins when this is first asked.</summary>
    public static bool IsInDay0()
    {
        // The date must be looked for first, since a missing one also leaves a remainder of zero
        // and would read as a day that is over. With a date stored 23 hours ago one hour remains
        // and the answer is true; after 24 hours it is false.
        if (ReadDate(FirstTimeDateKey) != null) return GetRemainDiscountTime() > TimeSpan.Zero;
        WriteNow(FirstTimeDateKey);
        return true;
    }

    /// <summary>Negative once the first day is over.</summary>
    public static TimeSpan GetRemainDiscountTime() => ReadDate(FirstTimeDateKey) - Clock.Now + TimeSpan.FromDays(1) ?? TimeSpan.Zero;

    /// <summary>The home may offer the membership: from the third song on, once a calendar day.</summary>
    public static bool ShouldShowSubscriptionPopup() =>
        GlobalService.Instance.GetSongStartTotal(addOne: false) >= SongsBeforeOffer
        && ReadDate(OpenSubscriptionPopupTimeKey)?.Date != Clock.Today;

    /// <summary>
    /// ShouldShowSubscriptionPopup merely reads this date, so the home's offer stays due until this
    /// is called.
    /// </summary>
    public static void SaveOpenSubscriptionPopupTime() => WriteNow(OpenSubscriptionPopupTimeKey);

    public override void OnEnable()
    {
        PaywallVisit.MarkLocation(this);
        AdsHelperV2.HideBanner(true);
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        // Covers a first day that runs out while the offer is open; the next line covers one that
        // was over before.
        countDown.OnCountdownComplete = () => ShowDiscount(false);
        ShowDiscount(IsInDay0());
        noAdsOffer.Active = !PlayerDataService.Instance.GetRemoveAdsNoLimmit();
        // The regular price is used twice: plain in its own view, and struck through as the old
        // price beside the reduced one. An item that is not found leaves its labels as they are.
        if (IAPManager.Instance.GetItemIAPModel(StorePackageString.REMOVE_ADS) is { } regular)
        {
            priceText.Text = regular.GetCurrentPriceIAP();
            originalPriceText.SetStruck(regular.GetCurrentPriceIAP());
        }

        if (IAPManager.Instance.GetItemIAPModel(StorePackageString.REMOVE_ADS_DISCOUNT) is { } reduced)
            discountPriceText.Text = reduced.GetCurrentPriceIAP();
    }

    public override void OnSet(object? data)
    {
        // Comes before the null check because the host's back key closes through ssControl when
        // its paywall has no data.
        host.popup.ssControl = this;
        popupData = data as DataOnLoad;
        if (popupData == null) return;
        currentPlacement = popupData.placement;
        fromSceneName = popupData.fromSceneName;
        timeOpen = PaywallVisit.Now;
        var body = ConfigManager.Instance.configsFrb.vipPaywallBody;
        // Any other name, an unknown one included, falls to the host's paywall.
        if (body is not ("plans" or "all_plans"))
        {
            host.OnSet(popupData);
            return;
        }

        // On this path the host gets no data, so the list alone is closed and takes the back key.
        _planList = Template.Find("Vip/PlanList").Build<VipSubcriptionPopUp5>(host.vip.Node);
        _planList.ssControl = this;
        _planList.becomeVipPopup = host.popup.becomeVipPopup;
        _planList.IsShowAllPlans = body == "all_plans";
        _planList.OnSet(popupData);
    }

    [Bindable] public void OnBuyNoAdsPackage() => Buy(StorePackageString.REMOVE_ADS);
    [Bindable] public void OnBuyNoAdsD0Package() => Buy(StorePackageString.REMOVE_ADS_DISCOUNT);

    public void OnClosePopup() => Close();

    public override void OnKeyBack()
    {
        // While the thanks are up, the back key ends the whole offer instead of reaching the body.
        if (purchaseSuccessPopup.Node.Active) Close();
        else if (_planList.Alive()) _planList.OnKeyBack();
        else host.OnKeyBack();
    }

    public override void Close()
    {
        // A call on a view that is no longer open stops here, before it could close the body
        // again.
        if (!IsOpen) return;
        base.Close();
        currentPlacement = null;
        if (_planList.Alive()) _planList.OnClose();
        else host.Close();
    }

    /// <summary>A date that cannot be read counts as missing.</summary>
    private static DateTime? ReadDate(string key) =>
        DateTime.TryParse(Prefs.GetString(key), CultureInfo.GetCultureInfo("en-US"), out var date) ? date : null;

    private static void WriteNow(string key)
    {
        // Month first with AM or PM, so that ReadDate's en-US parsing understands it whatever the
        // device's culture. Change the two together.
        Prefs.SetString(key, Clock.Now.ToString("M/d/yyyy h:mm:ss tt", CultureInfo.InvariantCulture));
        Prefs.Save();
    }

    private static void Buy(string package) =>
        IAPManager.Instance.BuyPackage(package, fromSceneName, currentPlacement ?? "", timeOpen, PaywallVisit.Now);

    private void ShowDiscount(bool isOn)
    {
        discountView.Active = isOn;
        regularView.Active = !isOn;
    }

    /// <summary>A body welcomes a new member itself, and the plan list marks its own offers.</summary>
    private void OnProductPurchased()
    {
        // Goes by the player's state, not by the product: for a member nothing happens here. For
        // others an offer opened from a song closes, and otherwise the thanks appear over the
        // host's paywall.
        if (!IsOpen || PlayerDataService.Instance.IsVipSubcriptionPurchase) return;
        if (PaywallVisit.IsFromSong(popupData)) Close();
        else if (!_planList.Alive()) purchaseSuccessPopup.ShowSuccessPopup();
    }
}
