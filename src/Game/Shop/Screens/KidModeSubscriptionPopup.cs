using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the kid-mode paywall: one button that buys the plan.</summary>
public sealed class KidModeSubscriptionPopup : StateView
{
    private VipSubcriptionPopUp.DataOnLoad? _data;

    public override void OnSet(object? data) => _data = data as VipSubcriptionPopUp.DataOnLoad;

    public override void OnAfterHide() => _data?.OnClose?.Invoke();

    [Bindable]
    public void OnBuy()
    {
        IAPManager.Instance.BuyPackage(nameof(StorePackage.VIP_subscription_kidmode));
        Close();
    }
}
