namespace Starlume;

/// <summary>Whether the game may post notifications. There is no setting yet.</summary>
public static class NotificationsSettingHandler
{
    public static bool IsNotificationOn() => true;
}
