using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the kid-mode paywall: it grants the membership without a store.</summary>
public sealed class KidModeSubscriptionPopup : StateView
{
    [Bindable]
    public void OnBuy()
    {
        PlayerDataService.Instance.SetVipSubcription((int)StorePackage.VIP_subscription_kidmode);
        PlayerDataService.Instance.ForceSave(true);
        MessageBus.Annouce(new Message(MessageBusType.ProductPurchased, StorePackage.VIP_subscription_kidmode));
        Close();
    }
}
