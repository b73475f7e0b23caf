using System.Diagnostics;
using Starlume;
using Starlume.Engine;

namespace Util;

/// <summary>One line of the log with the calls that led to it.</summary>
public sealed record LogMessage(DateTime TimeStamp, string CategoryName, string Text, LogType LogType, string StackTrace);

/// <summary>Hands the lines of the log, by categories, to a log viewer.</summary>
public static class Logger
{
    /// <summary>The viewer; without one nothing is recorded.</summary>
    public static event Action<LogMessage>? onLog;

    public static void Log(string message, string category, LogType type, object? context = null)
    {
        if (onLog == null) return;
        var frames = new StackTrace(fNeedFileInfo: true).GetFrames().Where(frame => !IsOfLog(frame.GetMethod()?.DeclaringType));
        onLog(new LogMessage(Clock.Now, category, message, type, string.Concat(frames)));
    }

    private static bool IsOfLog(Type? type) => type == typeof(Logger) || type == typeof(LogV2) || type == typeof(LogV2Helper) || type == typeof(EngineLog);
}
