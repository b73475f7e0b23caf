namespace Starlume;

/// <summary>Whether the game may post notifications of the operating system. On a desktop it posts none.</summary>
public static class NotificationsSettingHandler
{
    /// <summary>Set by a host that does post them.</summary>
    public static bool IsAllowed { get; set; }

    public static bool IsNotificationOn() => IsAllowed;
}
