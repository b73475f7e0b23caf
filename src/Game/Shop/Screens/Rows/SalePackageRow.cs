using Starlume.Engine;

namespace Starlume;

/// <summary>A package that the shop sells only while it is on sale.</summary>
public sealed class SalePackageRow : PackageBase
{
    public override void ResetUI()
    {
        if (IAPManager.KeysIn(btnIap.typePackage) is > 0 and var keys) title.IfAlive()?.Text = "x" + keys;
        else if (Player.GetUnlimitlifeNoLimmit()) ShowOwned(ShopPopup.LOCALIZE_PURCHASED);
    }

    public override void BuyItem()
    {
        if (!DoubleClick.FollowsPurchase) IAPManager.Instance.BuyPackage(btnIap.typePackageSale.ToString());
    }
}
