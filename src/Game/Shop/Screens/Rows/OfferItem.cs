/*
 * Gives rows of the offers tab their prices: OfferItem writes its button's price when ShowPrice is
 * called, while HalloweenOffer fills its own three texts on enabling, from fixed packages and not
 * from its package field.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A row of the offers tab that sells one package.</summary>
public class OfferItem : Component
{
    public StorePackage package = StorePackage.none;
    public UiText title = null!;
    public UiText? txtTimmer;
    public BtnIapUGUI btnIap = null!;

    public void ShowPrice() => btnIap.lblcost.IfAlive()?.Text = IAPManager.Instance.GetCurrentPriceItem(package);
}

/// <summary>The seasonal pack, which is only ever sold at its sale price.</summary>
public sealed class HalloweenOffer : OfferItem
{
    public UiText txtOldPrice = null!;
    public UiText txtPrice = null!;
    public UiText txtDiscount = null!;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        var store = IAPManager.Instance;
        txtPrice.Text = store.GetCurrentPriceItem(StorePackage.pack_christmas_sale);
        txtOldPrice.SetStruck(store.GetCurrentPriceItem(StorePackage.pack_christmas));
        txtDiscount.Text = IAPManager.getChirstmasSalePercent();
    }

    private void OnProductPurchased(Message message)
    {
        // A substring test, so buying either pack_christmas or pack_christmas_sale hides the row;
        // a message without data leaves it visible.
        if (message.data?.ToString()?.Contains(nameof(StorePackage.pack_christmas)) == true) Node.Active = false;
    }
}
