using Starlume.Engine;

namespace Starlume;

/// <summary>A package button with its prices: the usual one, or during a sale the old one struck through beside the new one.</summary>
public class BtnIap : IAPBtnItem
{
    public UiText? lblcost;
    public UiText? lblcostOld;
    public UiText? lblcostSale;

    /// <summary>The percent saved.</summary>
    public UiText? lbsale;

    /// <summary>The package whose price is the usual one; empty until the button is given one.</summary>
    protected string PricedPackage => typePackage switch
    {
        StorePackage.songpack_config => typeSongPackPrice,
        StorePackage.none => "",
        _ => typePackage.ToString(),
    };

    protected virtual bool WritesCost => true;

    public override void RefeshUI()
    {
        isSale = typePackageSale.IsOnSale();
        base.RefeshUI();
        var isOwned = CheckBuyPackage(typePackage);
        var showsSale = isSale && !isOwned;
        ShowPrices(isOwned ? typePackageSale.ToString().Contains(nameof(StorePackage.UNLIMITED_LIFE)) : !isSale, showsSale);
        if (PricedPackage.Length == 0) return;
        var store = IAPManager.Instance;
        if (WritesCost && lblcost.Alive()) lblcost.Text = store.GetCurrentPriceItem(PricedPackage);
        if (showsSale) initOldCost();
        if (showsSale && lblcostSale.Alive()) lblcostSale.Text = store.GetCurrentPriceItem(typePackageSale);
        if (lbsale.Alive()) lbsale.Text = store.GetPercentWeeklySale(typePackage, typePackageSale);
    }

    /// <summary>Sells a song pack. One whose package has no value of its own is bought by its name.</summary>
    public void SellPack(string name)
    {
        typePackage = StorePackages.ToEnum(name, StorePackage.songpack_config);
        typePackageSale = StorePackages.ToEnum($"{name}_{IAPManager.SALE}", StorePackage.songpack_config_sale);
        typeSongPackPrice = typePackage == StorePackage.songpack_config ? name : "";
        RefeshUI();
    }

    public void initOldCost() => lblcostOld.IfAlive()?.SetStruck(IAPManager.Instance.GetCurrentPriceItem(PricedPackage));

    public void OffFeatureSale() => ShowPrices(usual: true, sale: false);

    private void ShowPrices(bool usual, bool sale)
    {
        Show(lblcost.IfAlive()?.Node, usual);
        Show(lblcostOld.IfAlive()?.Node, sale);
        Show(lblcostSale.IfAlive()?.Node, sale);
        Show(tagSale, sale);
    }
}
