namespace Starlume;

/// <summary>The data of a notification, as read from its JSON.</summary>
public sealed class ZelNotificationData
{
    public string? notification_id;
}
