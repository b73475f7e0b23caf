/*
 * Turns log calls into LogMessage records and hands them to the listeners of onLog, on the calling
 * thread and before the call returns. The shorthands end in Log, which takes the caller's stack
 * and passes it to Record. Engine messages come in through OnEngineLog and OnDebugLog while
 * EnableDebugLog is on, and meet the same Record. The static methods do not use Instance, so they
 * work without a Logger in the scene.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text;
using Starlume;
using Starlume.Engine;

namespace Util;

/// <summary>One line of the log with the calls that led to it.</summary>
public sealed class LogMessage
{
    /// <summary>Local time, as <see cref="DateTime.ToBinary"/> returns it.</summary>
    public long TimeStamp;

    public string CategoryName = "";
    public string Text = "";
    public LogType LogType;
    /// <summary>
    /// One frame a line, innermost caller first, when CallerStack built it; a thrown engine
    /// exception brings its own trace text instead.
    /// </summary>
    public string StackTrace = "";
}

/// <summary>The standard categories; their names are used as category texts.</summary>
public enum LogCat { ALL, Console, Network, Logic, Tracking }

/// <summary>Passes log lines, by category, to a listener such as <see cref="LoggerData"/>. Every record walks the call stack.</summary>
public sealed class Logger : Component
{
    /// <summary>Also the category of the engine's own messages.</summary>
    public const string CategoryNameDefault = nameof(LogCat.Console);

    private const string SourceFolder = "src/";

    /// <summary>Where the sources were at build time. Traces name only files below it, and never the path to it.</summary>
    public static readonly string dataPath = SourceRoot();

    private static bool _isCapturing;

    /// <summary>Without a listener nothing is recorded.</summary>
    public static event Action<LogMessage>? onLog;

    public static Logger? Instance { get; private set; }

    /// <summary>
    /// Reads the attribute that the compiler puts on the assembly. A build with the JIT optimizer
    /// disabled counts as debug, and a missing attribute gives false.
    /// </summary>
    public static bool isDebugBuild =>
        Attribute.GetCustomAttribute(typeof(Logger).Assembly,
            typeof(DebuggableAttribute)) is DebuggableAttribute { IsJITOptimizerDisabled: true };

    /// <summary>Records the engine's log too. Those records arrive on the thread that wrote them.</summary>
    public static bool EnableDebugLog
    {
        get => _isCapturing;
        set
        {
            _isCapturing = value;
            // Detaching first keeps a repeated true from attaching the handler twice, which would
            // record an engine message twice. Detaching a handler that is not attached does
            // nothing.
            EngineLog.Written -= OnEngineLog;
            if (value) EngineLog.Written += OnEngineLog;
        }
    }

    public override void OnCreate()
    {
        // The first living instance keeps its place; a later one returns before it is registered
        // or kept.
        if (Instance.Alive()) return;
        Instance = this;
        Node.Keep();
    }

    public static void Log(string message, string category, LogType type, object? context = null)
    {
        // The listener check must come first, because CallerStack is evaluated as an argument and
        // walking the stack is the costly part.
        if (onLog != null) Record(message, category, type, CallerStack());
    }

    /// <summary>
    /// Without a category the record carries an empty text, which LoggerData treats as a category
    /// of its own, apart from Console.
    /// </summary>
    public static void Info(string message, string category = "") => Log(message, category, LogType.Log);
    public static void Warning(string message, string category = "") => Log(message, category, LogType.Warning);
    public static void Warning(string message, LogCat category) => Warning(message, category.ToString());
    public static void Error(string message, string category = "") => Log(message, category, LogType.Error);
    public static void Error(string message, LogCat category) => Error(message, category.ToString());
    public static void Assert(string message, string category = "") => Log(message, category, LogType.Assert);
    public static void Assert(string message, LogCat category) => Assert(message, category.ToString());
    public static void Exception(string message, string category = "") => Log(message, category, LogType.Exception);
    public static void LogWarning(string message, string category, object? context) => Log(message, category, LogType.Warning, context);
    public static void LogError(string message, string category, object? context) => Log(message, category, LogType.Error, context);
    public static void LogAssert(string message, string category, object? context) => Log(message, category, LogType.Assert, context);
    public static void LogException(string message, string category, object? context) => Log(message, category, LogType.Exception, context);
    public static void HandlerLog(string message) => Info(message, "MsgHandler");
    public static void Network_Warning(string message) => Warning(message, LogCat.Network);
    public static void Network_Error(string message) => Error(message, LogCat.Network);

    /// <summary>Records a line and also writes it to the engine's log.</summary>
    public static void DebugInfo(string message, string category)
    {
        Info(message, category);
        EngineLog.Info($"[{category}] {message}");
    }

    /// <summary>Writes a line to the engine's log only.</summary>
    public static void SendToDebugLog(string message, string category, LogType type, Exception? exception = null)
    {
        var text = $"[{type}] [{category}] {message}";
        // The exception branch needs both the type and an exception object. Assert, and Exception
        // without an object, fall through to Error.
        if (type == LogType.Exception && exception != null) EngineLog.Exception(exception, text);
        else if (type == LogType.Log) EngineLog.Info(text);
        else if (type == LogType.Warning) EngineLog.Warning(text);
        else EngineLog.Error(text);
    }

    public static void OnDebugLog(string condition, string stackTrace, LogType type) =>
        Record(condition, CategoryNameDefault, type, stackTrace);

    private static void OnEngineLog(LogKind kind, string text, Exception? exception)
    {
        if (onLog == null) return;
        var type = kind switch
        {
            LogKind.Info => LogType.Log,
            LogKind.Warning => LogType.Warning,
            LogKind.Error => LogType.Error,
            _ => LogType.Exception,
        };
        // An exception that was never thrown has no stack trace, so the stack of the code that
        // wrote the message is used.
        OnDebugLog(text, exception?.StackTrace ?? CallerStack(), type);
    }

    /// <summary>
    /// SpecifyKind converts nothing; it only marks the time as local so that ToBinary stores it
    /// that way. Without a listener the message is not even built.
    /// </summary>
    private static void Record(string message, string category, LogType type, string stack) => onLog?.Invoke(new LogMessage
    {
        TimeStamp = DateTime.SpecifyKind(Clock.Now, DateTimeKind.Local).ToBinary(),
        CategoryName = category,
        Text = message,
        LogType = type,
        StackTrace = stack,
    });

    private static string CallerStack()
    {
        var text = new StringBuilder();
        // The walk begins in CallerStack itself, so the log's own frames come first and have to be
        // skipped for the trace to open with the real caller.
        foreach (var frame in new StackTrace(fNeedFileInfo: true).GetFrames())
        {
            if (frame.GetMethod() is not { } method || IsOfLog(method.DeclaringType)) continue;
            var parameters = string.Join(", ", method.GetParameters().Select(parameter => parameter.ParameterType.Name));
            text.Append($"{method.DeclaringType?.FullName}:{method.Name}({parameters})");
            if (frame.GetFileName()?.Replace('\\', '/') is { } file && file.StartsWith(dataPath, StringComparison.Ordinal))
                text.Append($" (at {file[dataPath.Length..]}:{frame.GetFileLineNumber()})");
            text.Append('\n');
        }

        return text.ToString();
    }

    /// <summary>
    /// Compares exact types. A new class that wraps these log calls has to be added here, or it
    /// appears in traces as the caller.
    /// </summary>
    private static bool IsOfLog(Type? type) =>
        type == typeof(Logger) || type == typeof(LogV2) || type == typeof(LogV2Helper) || type == typeof(EngineLog);

    /// <summary>
    /// The compiler fills in the path of the source file that makes the call, which is this one, so
    /// callers must leave the argument out.
    /// </summary>
    private static string SourceRoot([CallerFilePath] string file = "")
    {
        file = file.Replace('\\', '/');
        // Cuts before the last "src/", so "/work/src/game/src/Game/A.cs" gives "/work/src/game/".
        // If the folder is not found, Max turns -1 into 0 and the result is empty instead of a
        // failed slice.
        return file[..Math.Max(0, file.LastIndexOf(SourceFolder, StringComparison.Ordinal))];
    }
}
