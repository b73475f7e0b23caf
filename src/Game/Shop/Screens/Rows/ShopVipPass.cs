using Starlume.Engine;

namespace Starlume;

/// <summary>The shop's row for VIP without end, for players who are not offered the plans.</summary>
public sealed class ShopVipPass : PackageBase
{
    public UiText lbTimer = null!;

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen<int>(MessageBusType.TimeDiscountVippassCountDown, InitTimeDiscount);
    }

    public override void OnStart()
    {
        AnalyticsHelper.LogNormalAnalytic("Vippass_Click");
        Sell(StorePackage.AB_VIP_15, StorePackage.AB_VIP_15_sale);
    }

    public override void ResetUI()
    {
        lbTimer.Node.Active = false;
        if (Player.GetVipPass()) ShowOwned("597", upperCase: true);
        else ShowPrice(!ConfigManager.Instance.configsFrb.discountVippassEvent ? StorePackage.AB_VIP_15 : StorePackage.AB_VIP_10);
    }

    public void InitTimeDiscount(int secondsLeft)
    {
        if (secondsLeft < 1)
        {
            ResetUI();
            return;
        }

        lbTimer.Node.Active = true;
        lbTimer.Text = VippassDiscount.TimerText(secondsLeft);
    }

    /// <summary>The price button's own action for this package would only lead to the shop again.</summary>
    public override void BuyItem()
    {
        if (Player.GetVipPass() || DoubleClick.FollowsPurchase) return;
        if (btnIap.isSale) IAPManager.Instance.BuyPackage(btnIap.typePackageSale.ToString());
        else IAPManager.Instance.BuyVipPass();
    }
}
