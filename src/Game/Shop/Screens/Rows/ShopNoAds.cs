using Starlume.Engine;

namespace Starlume;

/// <summary>The shop's row for the end of ads.</summary>
public sealed class ShopNoAds : PackageBase
{
    /// <summary>The player has been thanked. Every delivery reports the removal of ads, also one that changes nothing about them.</summary>
    public bool showed { get; private set; }

    public override void OnEnable()
    {
        showed |= Player.GetRemoveAds();
        base.OnEnable();
    }

    public override void OnStart() => Sell(StorePackage.removeAds, StorePackage.removeAds_sale);

    public override void ResetUI()
    {
        if (Player.GetRemoveAds()) ShowOwned(ShopPopup.LOCALIZE_PURCHASED);
        else ShowPrice(StorePackage.removeAds);
    }

    public override void BuyItem()
    {
        if (Player.GetRemoveAds() || DoubleClick.FollowsPurchase) return;
        AnalyticsHelper.LogNormalAnalytic("RemoveAds_Click", "from", "Shop");
        IAPManager.Instance.BuyRemoveAdsPackage();
    }

    public override void OnProductPurchased(Message message)
    {
        ResetUI();
        if (showed || message.data is not StorePackage.removeAds) return;
        showed = true;
        var scenes = SceneManager.Instance;
        scenes.SetLoadingVisible(false);
        scenes.OpenPopup(Scenes.MessageInviteFriends, new MessageBoxDataModel(Localization.Get("211"), () => scenes.CloseScene()));
    }
}
