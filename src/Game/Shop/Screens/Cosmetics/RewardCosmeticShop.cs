/*
 * Shows a cosmetic reward with texts chosen by its kind and, on the equip click, sends the item
 * over the message bus to UGUI_Shop, which unlocks and equips it.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Presents a tile set or theme. The shop's page, which lies below, grants it.</summary>
public sealed class RewardCosmeticShop : StateView
{
    public UiText titleTxt = null!;
    public UiText congratText = null!;
    public LoadWebImage iconReward = null!;

    private ConfigCosmeticsShopModel? _cosmetic;

    public override void OnSet(object? data)
    {
        // Missing data or another type gives null here, and the popup then closes without setting
        // a text.
        _cosmetic = data as ConfigCosmeticsShopModel;
        if (_cosmetic == null)
        {
            LogV2.LogError("RewardCosmeticShop was opened without an item.");
            Close();
            return;
        }

        CosmeticShopEventTracking.LogPopupRewardCosmeticShown();
        titleTxt.SetKey(_cosmetic.IsTileSet ? "1346" : "1347");
        congratText.SetKey(_cosmetic.IsTileSet ? "1348" : "1349");
        iconReward.UpdateImageURL(_cosmetic.urlIcon);
    }

    [Bindable]
    public void OnEquipClicked()
    {
        // A click after Close must not announce the reward again.
        if (!IsOpen) return;
        CosmeticShopEventTracking.LogPopupRewardCosmeticReceived();
        MessageBus.Annouce(new Message(MessageBusType.UnlockFreeCosmetic, _cosmetic));
        Close();
    }
}
