/*
 * Sends the cosmetic shop's analytics events through AnalyticsHelper and keeps no state itself.
 * The shop tab and the reward popup report a fixed name, while a preview also carries the item's
 * id, its cost and the player's progress towards it.
 */
namespace Starlume;

/// <summary>The analytics events of the cosmetic shop. Each carries its running count.</summary>
public static class CosmeticShopEventTracking
{
    public const string EVENT_ITEM_PREVIEW = "item_preview";
    public const string EVENT_COSMETIC_REWARD_POPUP_SHOWN = "cosmetic_reward_popup_shown";
    public const string EVENT_COSMETIC_REWARD_POPUP_RECEIVED = "cosmetic_reward_popup_received";

    public static void LogBottomClickShopTab() => AnalyticsHelper.LogBottomClickWithAccum("shop");
    public static void LogPopupRewardCosmeticShown() => AnalyticsHelper.LogWithAccumulatedCount(EVENT_COSMETIC_REWARD_POPUP_SHOWN);
    public static void LogPopupRewardCosmeticReceived() => AnalyticsHelper.LogWithAccumulatedCount(EVENT_COSMETIC_REWARD_POPUP_RECEIVED);

    public static void LogShopItemPreview(ConfigCosmeticsShopModel item)
    {
        // A preview in any other scene returns here, before the helper is called, so it is neither
        // sent nor added to the count.
        if (SceneManager.Instance.SceneLocation != SceneLocationForAnalytics.shop) return;
        AnalyticsHelper.LogEventWithAccummulatedUpdate(EVENT_ITEM_PREVIEW, new()
        {
            ["cosmetic_id"] = item.id,
            ["unlock_cost"] = item.amount,
            ["unlock_progress"] = (float)CosmeticOwnership.Progress(item),
        });
    }
}
