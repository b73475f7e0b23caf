/*
 * Offers one fixed package until its discount runs out. Enabling fills in the price and the owned
 * state, after which two bus messages drive the view: the countdown rewrites the timer or closes
 * the popup, and a purchase swaps the buy button and timer for the owned mark.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Sells the VIP pass package while its discount counts down.</summary>
public sealed class VippassDiscountPopUp : SSController
{
    private const StorePackage Package = StorePackage.AB_VIP_10;

    public AudioClip? auEffect;
    public UiText lbPrice = null!;
    public UiText lbTimer = null!;
    public Node btnBuyObj = null!;
    public Node purchassedObj = null!;

    public static void Open() => SceneManager.Instance.OpenPopupByName(nameof(VippassDiscountPopUp));

    public override void OnEnable()
    {
        base.OnEnable();
        lbPrice.Text = IAPManager.Instance.GetCurrentPriceItem(Package);
        // Ownership is read before the listeners are added, so a player who already has the pass
        // sees no buy button.
        ShowOwned(PlayerDataService.Instance.GetVipPassNoLimmit());
        AudioEffectManager.Instance.PlaySound(auEffect);
        DiscountSongsService.Instance.OffShowPopUpVippass();
        this.Listen<int>(MessageBusType.TimeDiscountVippassCountDown, OnCountDown);
        this.Listen(MessageBusType.ProductPurchased, () => ShowOwned(true));
    }

    [Bindable]
    public void OnBuy() => IAPManager.Instance.BuyPackage(Package.ToString());

    private void OnCountDown(int seconds)
    {
        // The last second is still shown; 0 or less closes the popup, also when the pass is owned.
        if (seconds >= 1) lbTimer.Text = VippassDiscount.TimerText(seconds);
        else OnClose();
    }

    private void ShowOwned(bool isOwned)
    {
        btnBuyObj.Active = !isOwned;
        lbTimer.Node.Active = !isOwned;
        purchassedObj.Active = isOwned;
    }
}
