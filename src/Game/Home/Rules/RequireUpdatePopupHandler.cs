namespace Starlume;

/// <summary>Stub of the update offers: no update is ever due.</summary>
public static class RequireUpdatePopupHandler
{
    public static bool IsForceUpdate() => false;

    public static bool IsOptionalUpdate() => false;

    public static void LogForceUpdateShown(string? configVersion, string appVersion) { }

    public static void ShowRequireUpdatePopup(bool isForce, Action? onClose) => onClose?.Invoke();
}
