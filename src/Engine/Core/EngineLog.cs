namespace Starlume.Engine;

public enum LogKind { Info, Warning, Error, Exception }

/// <summary>The program's log; by default it writes to the standard error stream.</summary>
public static class EngineLog
{
    /// <summary>Every message with its kind, on the thread that wrote it.</summary>
    public static event Action<LogKind, string, Exception?>? Written;

    public static void Info(string text) => Write(LogKind.Info, text);
    public static void Warning(string text) => Write(LogKind.Warning, text);
    public static void Error(string text) => Write(LogKind.Error, text);

    public static void Exception(Exception exception, object? where = null) =>
        Write(LogKind.Exception, where == null ? exception.ToString() : $"{where}: {exception}", exception);

    private static void Write(LogKind kind, string text, Exception? exception = null)
    {
        if (Written != null) Written(kind, text, exception);
        else Console.Error.WriteLine($"{kind}: {text}");
    }
}
