using Starlume.Engine;

namespace Starlume;

/// <summary>A price button that can also show a plan's price by the week and a higher price to compare with.</summary>
public class BtnIapUGUI : BtnIap
{
    public const string priceNumberRegex = @"\d+(,\d+)?(\.\d{1,2})?";

    private const float ComparedPriceFactor = 1.3f;

    public UiText? lblWeeklyCost;
    public UiText? lblOldPrice;

    /// <summary>The old price is filled in outside a sale too.</summary>
    public bool isInitLblCost;

    /// <summary>The button's owner writes the price.</summary>
    public bool lockInitLblCost;

    protected override bool WritesCost => !lockInitLblCost;

    /// <summary>The monthly plan's price times a factor.</summary>
    public static string GetOriginalPriceText(float upScalePercent) =>
        PriceText.Scale(IAPManager.Instance.GetCurrentPriceItem(StorePackage.VIP_subscription_1month), upScalePercent, "N2");

    public override void RefeshUI()
    {
        if (!isAutoRefeshUI) return;
        if (VipSubcriptionCtrl.CanUnlockPack && typePackage.ToString().Contains("songpack"))
        {
            OffFeatureSale();
            return;
        }

        base.RefeshUI();
        if (PricedPackage.Length == 0) return;
        if (WritesCost && lblWeeklyCost.Alive() && typePackage != StorePackage.songpack_config)
            lblWeeklyCost.SetMarkup("{0}/{1}", PriceText.PerWeek(typePackage), new TextKey("vipsub.week"));
        if (isInitLblCost) initOldCost();
        lblOldPrice.IfAlive()?.SetStruck(GetOriginalPriceText(ComparedPriceFactor));
    }

    public void SetLockInitLblCost(bool isSet) => lockInitLblCost = isSet;
    public UiText? getlblcost() => lblcost;
    public UiText? getlblcostSale() => lblcostSale;

    public void disableClick()
    {
        if (Node.Get<UiButton>().IfAlive() is not { } button) return;
        button.Click.Clear();
        button.Interactable = false;
    }

    public void enableBaseCostObject()
    {
        LogV2.Log("enableBaseCostObject");
        DiableAutoRefeshUI();
        Show(lblcostSale.IfAlive()?.Node, false);
        Show(lblcost.IfAlive()?.Node, true);
    }
}
