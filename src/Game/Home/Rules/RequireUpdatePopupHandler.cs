namespace Starlume;

/// <summary>Stub of the update offers: no update is ever due.</summary>
public sealed class RequireUpdatePopupHandler : Singleton<RequireUpdatePopupHandler>
{
    public bool IsForceUpdate() => false;
    public bool IsOptionalUpdate() => false;
    public void LogForceUpdateShown(string? configVersion, string appVersion) { }
    public void LogOptionalUpdateShown(string? configVersion, string appVersion) { }
    public void StoreCheckedOptionalUpdateVersion() { }
    public void ShowRequireUpdatePopup(bool isForce, Action? onClose) => onClose?.Invoke();
}
