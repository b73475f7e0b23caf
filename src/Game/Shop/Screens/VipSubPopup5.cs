namespace Starlume;

/// <summary>Stub of the membership offer: it is never due.</summary>
public static class VipSubPopup5
{
    public static string fromSceneName { get => IAPManager.paywallScreen; set => IAPManager.paywallScreen = value; }

    public static TimeSpan GetRemainDiscountTime() => TimeSpan.Zero;
    public static bool ShouldShowSubscriptionPopup() => false;
    public static void SaveOpenSubscriptionPopupTime() { }
}
