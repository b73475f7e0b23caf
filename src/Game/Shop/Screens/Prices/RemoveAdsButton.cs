using Starlume.Engine;

namespace Starlume;

/// <summary>Hides its node once the player has bought any package.</summary>
public sealed class RemoveAdsButton : Component
{
    public override void OnEnable()
    {
        this.Listen(MessageBusType.ProductPurchased, UpdateUI);
        UpdateUI();
    }

    public void UpdateUI() => Node.Active = !PlayerDataService.Instance.GetUnLockAllFreeSongs();
}
