using Starlume.Engine;

namespace Starlume;

/// <summary>A button that sells a package, or its sale twin during the weekend sale. Bind its click to <see cref="buyPackage"/>.</summary>
public class IAPBtnItem : Component
{
    public StorePackage typePackage = StorePackage.none;
    public StorePackage typePackageSale = StorePackage.none;

    /// <summary>The name of a song pack's package that has no <see cref="StorePackage"/> value.</summary>
    public string typeSongPackPrice = "";

    public Node? tagSale;
    public Node? groupSale;
    public Node? groupNormal;
    public bool isAutoRefeshUI = true;
    [NotAuthored] public bool isSale;

    /// <summary>Buys the package. Those that need explaining are only bought in the shop, which opens instead.</summary>
    public static void BuyPack(StorePackage typePackage, StorePackage typePackageSale, bool isSale)
    {
        if (DoubleClick.FollowsPurchase) return;
        var package = isSale ? typePackageSale : typePackage;
        ShopItemType? item = package switch
        {
            StorePackage.removeAds or StorePackage.removeAds_sale => ShopItemType.NoAds,
            StorePackage.UNLIMITED_LIFE or StorePackage.UNLIMITED_LIFE_sale => ShopItemType.UnlimitLife,
            StorePackage.AB_VIP_15 or StorePackage.AB_VIP_15_sale => ShopItemType.VipPass,
            _ => null,
        };
        if (item != null) SceneManager.Instance.OpenPopup(Scenes.ShopPopup, item);
        else IAPManager.Instance.BuyPackage(package.ToString());
    }

    /// <summary>The package is owned. Unlike the profile's own test, the seasonal pack never counts.</summary>
    public static bool CheckBuyPackage(StorePackage package) =>
        package != StorePackage.pack_christmas && PlayerDataService.Instance.CheckBuyPackage(package);

    public override void OnEnable()
    {
        if (!isAutoRefeshUI) return;
        isSale = GlobalService.Instance.CheckOpenSaleIap();
        RefeshUI();
        this.Listen(MessageBusType.ProductPurchased, RefeshUI);
    }

    public virtual void RefeshUI()
    {
        Show(tagSale, isSale);
        Show(groupSale, isSale);
        Show(groupNormal, !isSale);
    }

    [Bindable]
    public virtual void buyPackage() => BuyPack(typePackage, typePackageSale, isSale);

    [Bindable]
    public void BuySongPack()
    {
        if (typeSongPackPrice.Length == 0) buyPackage();
        else if (!DoubleClick.FollowsPurchase) IAPManager.Instance.BuyPackage(typeSongPackPrice);
    }

    public void DiableAutoRefeshUI() => isAutoRefeshUI = false;

    protected static void Show(Node? node, bool isShown)
    {
        if (node.Alive()) node.Active = isShown;
    }
}
