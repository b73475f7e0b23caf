using Starlume.Engine;

namespace Starlume;

/// <summary>A row that can stand on the shop's offers tab as the sale of a package.</summary>
public interface IInitSaleOffer
{
    /// <param name="storePackage">A package whose name ends in "_sale".</param>
    /// <param name="viewPort">The row counts as seen once it is inside this node.</param>
    /// <param name="targetReactive">It is counted again after this node was hidden.</param>
    void InitSaleOffer(StorePackage storePackage, Node viewPort, Node targetReactive);
}

/// <summary>A row that sells one package. It redraws after every delivery, since one package can make another one owned.</summary>
public abstract class PackageBase : Component, IInitSaleOffer
{
    public Node? objActivePackage;
    public StorePackage package = StorePackage.none;
    public UiText? title;
    public UiText? lbPriceItem;
    public BtnIapUGUI btnIap = null!;
    public SendEventImp? sendEventImp;

    protected static PlayerDataService Player => PlayerDataService.Instance;

    public BtnIapUGUI getBtnIap() => btnIap;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        ResetUI();
    }

    public abstract void ResetUI();

    [Bindable]
    public abstract void BuyItem();

    public virtual void OnProductPurchased(Message message) => ResetUI();

    public void InitSaleOffer(StorePackage storePackage, Node viewPort, Node targetReactive)
    {
        Sell(storePackage.WithoutSale(), storePackage);
        sendEventImp.IfAlive()?.Watch(viewPort, targetReactive);
    }

    protected void Sell(StorePackage regular, StorePackage sale)
    {
        btnIap.typePackage = regular;
        btnIap.typePackageSale = sale;
        btnIap.RefeshUI();
        package = btnIap.isSale ? sale : regular;
        ResetUI();
    }

    protected void ShowPrice(StorePackage priced)
    {
        objActivePackage.IfAlive()?.Active = false;
        btnIap.Node.Active = true;
        lbPriceItem.IfAlive()?.Text = IAPManager.Instance.GetCurrentPriceItem(priced);
    }

    /// <summary>The button shows a text in place of its prices and takes no more clicks.</summary>
    public void ShowOwned(string key, bool upperCase = false)
    {
        objActivePackage.IfAlive()?.Active = true;
        btnIap.OffFeatureSale();
        btnIap.enableBaseCostObject();
        btnIap.disableClick();
        if ((btnIap.lblcost.IfAlive() ?? lbPriceItem) is not { } label) return;
        label.UpperCase = upperCase;
        label.SetKey(key);
    }
}
