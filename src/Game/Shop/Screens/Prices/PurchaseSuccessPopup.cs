using Starlume.Engine;

namespace Starlume;

/// <summary>The panel that takes the place of a paywall's offer after a purchase.</summary>
public sealed class PurchaseSuccessPopup : Component
{
    public Node paywall = null!;
    public StateView popup = null!;

    public void ShowSuccessPopup()
    {
        paywall.Active = false;
        Node.Active = true;
    }

    [Bindable]
    public void OnClosePopup() => popup.Close();
}
