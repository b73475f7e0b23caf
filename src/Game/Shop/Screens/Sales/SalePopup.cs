using Starlume.Engine;

namespace Starlume;

/// <summary>A picture and the package that it stands for.</summary>
[AuthoredRecord]
public sealed class SpriteInfo
{
    public Sprite sprite = null!;
    public string name = "";
}

/// <summary>What both popups of the weekend sale share. They list what the player does not own, anew after every delivery.</summary>
public abstract class SalePopup : SSController
{
    /// <summary>Shown when everything is owned.</summary>
    public Node soldOut = null!;

    public static StorePackage ToEnum(string strEnumValue, StorePackage defaultValue) => Helpers.StringToEnum(strEnumValue, defaultValue);

    public static bool CheckBuyPackage(StorePackage package) => IAPBtnItem.CheckBuyPackage(package);

    /// <summary>Song packs are bought on the spot; the other packages are explained and bought in the shop.</summary>
    public static void buyPackage(StorePackage typePackageSale)
    {
        if (DoubleClick.FollowsPurchase) return;
        AnalyticsHelper.LogNormalAnalytic("Weekend_sale_popup_clickbuy", typePackageSale.ToString());
        if (typePackageSale is >= StorePackage.tier1DiamondPackage_sale and <= StorePackage.GACHA_KEY_BIG_sale
            or StorePackage.AB_VIP_15_sale)
            SceneManager.Instance.OpenPopup(Scenes.ShopPopup, ShopItemType.StarterPack);
        else
            IAPBtnItem.BuyPack(typePackageSale.WithoutSale(), typePackageSale, isSale: true);
    }

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.ProductPurchased, () => Init(fromEnable: false));
        AnalyticsHelper.LogNormalAnalytic("Weekend_sale_popup_show");
        WeekendSale.MarkShown();
        Init(fromEnable: true);
    }

    public abstract void Init(bool fromEnable);

    /// <summary>A configured list may name what the store does not sell.</summary>
    protected static bool IsOffered(StorePackage package) =>
        IAPManager.Instance.GetItemIAPModel(package.ToString()) != null && !CheckBuyPackage(package);
}
