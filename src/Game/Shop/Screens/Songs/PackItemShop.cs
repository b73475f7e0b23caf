/*
 * Fills a package's row when it is enabled, and after each purchase decides again between the buy
 * button and the purchased mark. The button takes no payment itself: it opens the shop popup at
 * the section that fits typePack. That field must be set before OnEnable, which reads it for the
 * price and the text.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A package with its price on the song shop's second tab. It is bought in the shop, which the button opens.</summary>
public sealed class PackItemShop : Component
{
    public StorePackage typePack;
    public Node btnBuyObj = null!;
    public Node purchasedObj = null!;
    public UiText? lbDecription;
    public UiText lbPriceItem = null!;

    private bool HoldsDiamonds => typePack is StorePackage.tier1DiamondPackage or StorePackage.tier2DiamondPackage;

    public override void OnEnable()
    {
        lbPriceItem.Text = IAPManager.Instance.GetCurrentPriceItem(typePack);
        if (HoldsDiamonds) lbDecription.IfAlive()?.SetMarkup("{0}{1}", new TextKey("377"), IAPManager.DiamondsIn(typePack));
        ResetUI();
        this.Listen(MessageBusType.ProductPurchased, Purchased);
    }

    /// <summary>
    /// Ownership is looked up for the two lasting packages alone. Diamonds fall to the default, so
    /// their buy button stays after a purchase and they can be bought again.
    /// </summary>
    public void ResetUI() => OnOffPurchased(typePack switch
    {
        StorePackage.removeAds => PlayerDataService.Instance.GetRemoveAds(),
        StorePackage.UNLIMITED_LIFE => PlayerDataService.Instance.GetUnlimitlifeNoLimmit(),
        _ => false,
    });

    public void Purchased() => ResetUI();

    public void OnOffPurchased(bool purchased) => (btnBuyObj.Active, purchasedObj.Active) = (!purchased, purchased);

    [Bindable]
    public void BuyBtnTap()
    {
        if (HoldsDiamonds)
        {
            LogV2.Log(typePack == StorePackage.tier1DiamondPackage ? "Buy Small Diamond package" : "Buy Medium Diamond package");
            SceneManager.Instance.OpenPopup(Scenes.ShopPopup, ShopItemType.Diamond);
        }
        else if (typePack is StorePackage.removeAds or StorePackage.UNLIMITED_LIFE)
        {
            SceneManager.Instance.OpenPopup(Scenes.ShopPopup, ShopItemType.NoAds);
        }
        else
        {
            // A package of another kind opens no popup; the tap leaves just this error in the log.
            LogV2.LogError($"The shop does not sell {typePack} from this row");
        }
    }
}
