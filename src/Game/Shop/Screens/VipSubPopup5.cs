namespace Starlume;

/// <summary>Stub of the membership offer: it is never due.</summary>
public static class VipSubPopup5
{
    public static bool ShouldShowSubscriptionPopup() => false;
    public static void SaveOpenSubscriptionPopupTime() { }
}
