/*
 * Puts a tag before each message and hands it to the engine's log, as long as the shared switch
 * IsDebuggable is on. Log, Warning and Error go through their conditional twins with true, so the
 * switch is tested only there.
 */
using Starlume.Engine;

namespace Music.QVN;

/// <summary>The SDK's log. Its errors are warnings in the engine's log, since the game carries on without the service.</summary>
public static class QVNDebug
{
    public const string TAG_NORMAL = "[QVNSDK] ";
    public const string TAG_WARNING = "[QVNSDK] <color=#CD6600>[WARNING]</color> ";
    public const string TAG_ERROR = "[QVNSDK] <color=#C0392B>[ERROR]</color> ";

    public static bool IsDebuggable { get; private set; } = true;

    public static void SetDebuggable(bool debuggable) => IsDebuggable = debuggable;

    public static void Log(string message) => LogIf(true, message);
    public static void Warning(string message) => WarningIf(true, message);
    public static void Error(string message) => ErrorIf(true, message);

    /// <summary>
    /// The caller builds the message before the call, so its cost is paid even when the condition
    /// is false or the log is off.
    /// </summary>
    public static void LogIf(bool condition, string message)
    {
        if (IsDebuggable && condition) EngineLog.Info(TAG_NORMAL + message);
    }

    public static void WarningIf(bool condition, string message)
    {
        if (IsDebuggable && condition) EngineLog.Warning(TAG_WARNING + message);
    }

    public static void ErrorIf(bool condition, string message)
    {
        if (IsDebuggable && condition) EngineLog.Warning(TAG_ERROR + message);
    }
}
