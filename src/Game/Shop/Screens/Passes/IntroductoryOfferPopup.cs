/*
 * Shows one pay-as-you-go offer beside the usual weekly price and starts its purchase. OnSet must
 * find the offer first: prices, events and BuyPackage depend on _offer. Buying only hands the
 * product to IAPManager; the result comes back as a ProductPurchased message, which closes the
 * screen once the player has the membership. Closing by hand goes through a yes/no question. Both
 * ways end in Close, which logs the closing, and the events carry the placement or shown count
 * kept from OnSet.
 */
using System.Globalization;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>Sells the first week of membership at a lower price.</summary>
public sealed class IntroductoryOfferPopup : StateView
{
    private const string OfferWeeks = "1";

    public UiText oldPriceText = null!;
    public UiText newPriceText = null!;
    public UiText descriptionText = null!;
    public UiText? subscriptionText;
    public UiStates? contentVS;
    public UiStates offerImageVisuaState = null!;

    private OfferConfig? _offer;
    private string _placement = "";
    private string _showTimes = "0";
    private float _timeOpen;

    private string ProductId => _offer?.storeSpecificId ?? "";
    private int SecondsOpen => PaywallVisit.SecondsSince(_timeOpen);

    public override void OnEnable()
    {
        PaywallVisit.MarkLocation(this);
        this.Listen(MessageBusType.ProductPurchased, ProductPurchased);
    }

    /// <summary>
    /// Data of another type, or an offer that has no config, ends this early: no prices are filled
    /// and no showing is logged.
    /// </summary>
    public override void OnSet(object? data)
    {
        _timeOpen = PaywallVisit.Now;
        if (data is not IntroductoryPopupData given) return;
        offerImageVisuaState.Set(given.offerId == PayAsYouGoHelper.WEEK_OFFER_2 ? 1 : 0);
        contentVS.IfAlive()?.Set(given.layout == 2 ? 1 : 0);
        _offer = PayAsYouGoHelper.GetOfferConfig(given.offerId);
        if (_offer == null) return;
        _placement = given.placement;
        // A notification reports "noti" in place of a number, so such an opening never counts as
        // the first showing below.
        _showTimes = given.fromNotification ? "noti"
            : PayAsYouGoHelper.GetOfferShownTimes(given.offerId).ToString(CultureInfo.InvariantCulture);
        ShowPrices(_offer, given.layout);
        LogStandard("sub_offer_show", seconds: 0);
        LogOffer("paygoffer_show");
        if (_showTimes == "1") LogOffer("paygoffer_show_1st");
    }

    [Bindable]
    public void BuyPackage()
    {
        if (_offer == null || !IsOpen) return;
        LogStandard("sub_offer_click", SecondsOpen, sendsCount: false);
        LogOffer("paygoffer_click");
        IAPManager.Instance.BuyPackage(_offer.productDefinitionId, _placement, _placement, _timeOpen, PaywallVisit.Now);
    }

    /// <summary>One delivery brings several messages; the first closes the screen.</summary>
    public void ProductPurchased(Message message)
    {
        // The message alone is not enough: the screen stays until the profile has the VIP pass.
        if (!IsOpen || !PlayerDataService.Instance.GetVipPass()) return;
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("vipsubpopup_purchased", ["placement", _placement, "productId", ProductId]);
        LogOffer("paygoffer_purchased");
        AudioEffectManager.Instance.PlaySoundUnlockSong();
        ToastMessage.Instance.ShowText(Localization.Get("340"));
        OnClose();
    }

    /// <summary>
    /// Asks before leaving: only Yes closes the screen, while No is just logged and leaves the
    /// offer open.
    /// </summary>
    [Bindable]
    public void OnCloseBtnClicked() => SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData
    {
        type = MessagePopupType.YesNo,
        title = Localization.Get("325"),
        content = Localization.Get("1064"),
        showClose = false,
        OnShowComplete = static () => AnalyticsHelper.LogNormalAnalytic("paygoffer_skip_popup_show"),
        OnNo = static () => LogAnswer("NO"),
        OnYes = () =>
        {
            LogAnswer("YES");
            OnClose();
        },
    });

    public void OnClose() => Close();

    public override void Close()
    {
        // Guards the events as well, so a repeated call logs the closing once.
        if (!IsOpen) return;
        base.Close();
        LogStandard("sub_offer_close", SecondsOpen, oldFormHasTime: true);
        LogOffer("paygoffer_close");
    }

    [Bindable] public void OnPrivacyPolicyClicked() => PaywallVisit.OpenPrivacyPolicy();
    [Bindable] public void OnTermsOfUseClicked() => PaywallVisit.OpenTermsOfUse();

    private static void LogAnswer(string answer) => AnalyticsHelper.LogNormalAnalytic("paygoffer_skip_popup_click", "answer", answer);

    /// <summary>Fills the localized pattern, or the fallback if that lacks a place for one of the values.</summary>
    private static string Fill(string key, string fallback, params object[] values)
    {
        var pattern = Localization.Get(key);
        // For three values the pattern must contain {0}, {1} and {2}. "{0}, then {2}" lacks {1},
        // so the fallback is used and the week count is not lost.
        var isWhole = Enumerable.Range(0, values.Length).All(index => pattern.Contains($"{{{index}}}"));
        return string.Format(CultureInfo.CurrentCulture, isWhole ? pattern : fallback, values);
    }

    private void ShowPrices(OfferConfig offer, int layout)
    {
        var usual = IAPManager.Instance.GetCurrentPriceItem(VipSubcriptionPopUp.GetWeeklySubscription());
        var price = IAPManager.Instance.GetCurrentPriceItem(offer.productDefinitionId);
        oldPriceText.SetStruck(usual);
        newPriceText.Text = price;
        descriptionText.Text = Fill("1063", "{0} per week for {1} week. Then {2} per week", price, OfferWeeks, usual);
        // An option of -1 keeps the price out of the button, and the layout picks its text; other
        // options put the offer's price there.
        subscriptionText.IfAlive()?.Text = VipSubcriptionPopUp.PriceInButtonOption != -1
            ? Fill("1053", "Subscribe for {0} / week", price)
            : Localization.Get(layout == 2 ? "1066" : "679");
    }

    private void LogOffer(string name) =>
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, ["no", _showTimes, "productId", ProductId]);

    /// <summary>
    /// Builds the event in two forms, for its old name and its standard one. The old form has the
    /// time only if oldFormHasTime is set, as on closing; the standard form always has it.
    /// </summary>
    private void LogStandard(string name, int seconds, bool sendsCount = true, bool oldFormHasTime = false) =>
        AnalyticsHelper.LogStandardizedEvent(
        name,
        oldName =>
        {
            Dictionary<string, object> data = new() { ["placement"] = _placement, ["productId"] = ProductId };
            if (oldFormHasTime) data["time"] = seconds;
            AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(oldName, data);
        },
        _ =>
        {
            Dictionary<string, object> data = new() { ["screen"] = _placement, ["time"] = seconds, ["productId"] = ProductId };
            // Taken even when sendsCount is false and the number is left out, as for a click.
            var count = AnalyticsHelper.TakeCount(name);
            if (sendsCount) data["accumulated_count"] = count;
            AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, data);
        });
}
