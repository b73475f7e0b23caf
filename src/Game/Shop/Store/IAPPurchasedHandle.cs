/*
 * Sorts a purchased item by whether the store's table knows it and whether its store id names a
 * plan. Plans go on to VipsubcriptionHandle, which applies them through IAPManager before
 * Promotions reports them. Other items are only checked against the song packs, and a mismatch is
 * logged.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The store's companion: applies a plan that is reported outside a delivery, and names packages that match nothing.</summary>
public sealed class IAPPurchasedHandle : Component
{
    public void NewItemIAPPurchased(IAPItemModel item)
    {
        if (IAPManager.Instance.GetItemIAPModel(item.productDefinitionId) == null)
            LogV2.LogError("item iap can't be found");
        else if (IAPManager.CheckProductSub(item.googleStoreSpecificId))
            VipsubcriptionHandle(item.googleStoreSpecificId);
        else if (ConfigManager.Instance.configSongPack?.GetPackByPrice(item.productDefinitionId) == null)
            LogV2.LogError("another item iap : " + IAPManager.tranlateionPacsafe(item.productDefinitionId));
    }

    public void VipsubcriptionHandle(string productIdentifier, string fromItem = "", string fromContextualItem = "")
    {
        // PlanOf tests "kidmode" first, so an id with both "kidmode" and "month" gives
        // MONTH_KID_MODE, passed on as 69.
        var plan = StorePackages.PlanOf(productIdentifier);
        if (plan == VIPSUBCRIPTION_TYPE.NONE) return;
        IAPManager.Instance.ApplyVipSubcription((int)plan, true, "");
        Promotions.CheckAndSentEvent("vip_subscription");
    }
}

/// <summary>Reports purchases of what the configuration promotes.</summary>
public static class Promotions
{
    public static void CheckAndSentEvent(string id)
    {
        // A null or inactive configuration, or null data, fails the pattern, so nothing is logged.
        if (ConfigManager.Instance.configsFrb.promotionConfig is { isActive: true, data: { } promoted }
            && promoted.Exists(item => item.id == id))
            AnalyticsHelper.LogNormalAnalytic("promotion_system_success", "id", id);
    }
}
