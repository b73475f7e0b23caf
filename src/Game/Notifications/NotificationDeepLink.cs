namespace Starlume;

/// <summary>Holds the one action that a notification or deep link asks for. Nothing runs it yet.</summary>
public static class NotificationDeepLink
{
    /// <summary>The action's JSON text.</summary>
    public static string? PendingAction { get; private set; }

    public static void ProcessDeeplinkAction(string action) => PendingAction ??= action;
}
