/*
 * Shows one plan with its price, or as held, and sells it from the profile screen. InitData hands
 * over the model and draws it through RefreshUI; until then there is nothing to show or buy. A
 * click on buyBtn runs BuyProduct, which sets IAPManager's tracking fields, logs the click and
 * starts the purchase.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>One plan of the membership on the profile screen (template "Shop/ProfilePlan").</summary>
public sealed class IapProductUserProfile : Component
{
    private const string Screen = "profile_screen";

    public UiText titleText = null!;
    public UiText equipText = null!;
    public UiText priceText = null!;
    public UiImage equipBG = null!;
    public UiButton buyBtn = null!;
    public UiGroup? saleTag;

    /// <summary>The period after the price: a word or its key.</summary>
    public string typeSub = "";

    [NotAuthored] public IAPItemModel? model;

    public bool bIsBought { get; private set; }

    public static void LogEventIAP(string eventName, string location, string product_id)
    {
        var data = new Dictionary<string, object> { ["screen"] = location };
        // An empty product id leaves the "package" entry out of the event.
        if (product_id.Length > 0) data["package"] = product_id;
        AnalyticsHelper.LogOfferIAPEvent(eventName, data);
    }

    public override void OnEnable() => Listen(buyBtn.Click, BuyProduct);

    public void InitData(IAPItemModel? dataModel)
    {
        model = dataModel;
        RefreshUI();
    }

    /// <summary>A plan counts as bought when the player holds it or a higher one, since buying it would give nothing.</summary>
    public void RefreshUI()
    {
        if (model == null) return;
        var plan = (int)StorePackages.PlanOf(model.googleStoreSpecificId);
        // The check for plan > 0 matters for a player whose currentVipSubscription is 0: without
        // it, a product of plan value 0 would pass as bought.
        bIsBought = plan > 0 && PlayerDataService.Instance.currentVipSubscription >= plan;
        priceText.SetMarkup("{0}/{1}", model.GetCurrentPriceIAP(), new TextKey(typeSub));
        buyBtn.Interactable = !bIsBought;
        titleText.Node.Active = !bIsBought;
        equipText.Node.Active = bIsBought;
        priceText.Color = bIsBought ? Color.White : Look.Umber;
        var alpha = bIsBought ? 0.5f : 1;
        // Only the alpha changes, so the background keeps its authored tint while a held plan is
        // drawn at half strength.
        equipBG.Color = equipBG.Color with { A = alpha };
        if (saleTag.Alive()) saleTag.Alpha = alpha;
    }

    public void BuyProduct()
    {
        if (model?.googleStoreSpecificId is not { } id) return;
        // Weekly and monthly plans are bought under fixed package names with short tracking
        // labels. Any other product uses its own definition id and is tracked by its store id.
        var (package, label) = StorePackages.PlanOf(id) switch
        {
            VIPSUBCRIPTION_TYPE.WEEK => (StorePackageString.VIP_WEEKLY, "week_sub"),
            VIPSUBCRIPTION_TYPE.MONTH => (StorePackageString.VIP_MONTHLY, "month_sub"),
            _ => (model.productDefinitionId, id),
        };
        (IAPManager.fromSceneName, IAPManager.currentProductIdTracking) = (Screen, label);
        LogEventIAP("sub_offer_click", Screen, label);
        var now = (float)Clock.RealTime;
        IAPManager.Instance.BuyPackage(package, Screen, Screen, now, now);
    }
}
