namespace Starlume;

/// <summary>Stub of the cosmetics shop's analytics events.</summary>
public static class CosmeticShopEventTracking
{
    public static void LogBottomClickShopTab() => AnalyticsHelper.LogNormalAnalytic("bottom_click", "placement", "shop");
}
