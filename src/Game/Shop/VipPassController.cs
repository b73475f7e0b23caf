namespace Starlume;

/// <summary>Stub of the membership by days: its status never changes.</summary>
public static class VipPassController
{
    public static event Action? OnUpdateStatusVipPass;

    public static void NotifyStatus() => OnUpdateStatusVipPass?.Invoke();
}
