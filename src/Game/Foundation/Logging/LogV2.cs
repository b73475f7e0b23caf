using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>The kinds of log lines, by the numbers that the log's listeners know.</summary>
public enum LogType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 }

/// <summary>
/// The game's log. Every line has a tag; after <see cref="Init"/> only lines of enabled tags and verbose ones are printed.
/// </summary>
public static class LogV2
{
    public const string DEBUG2_PREFS = "debug2";
    private const int _tagLength = 20;
    private static readonly string[] _colorList = ["#0000ffff", "#a52a2aff", "#ff00ffff", "#008000ff", "#800000ff", "#008080ff"];
    private static List<string> _tagHash = [];
    private static StringBuilder? _logStrTemp;
    private static bool _isInitLog;

    /// <summary>Whether <see cref="LogV2Helper"/> may listen.</summary>
    public static bool IsDebug { get; set; } = true;

    /// <summary>Every printed line: its kind, its tag and the message as it was given.</summary>
    public static event Action<LogType, string, object?>? OnLogCallback;

    /// <summary>An error that is not printed because its tag is off. Tests fail on these too.</summary>
    public static event Action<string>? ErrorFiltered;

    /// <summary>The enabled tags.</summary>
    public static List<string> GetListTagHash => _tagHash;

    public static void Init(List<string>? tagHash, bool showAllDefault)
    {
        if (Prefs.Has(DEBUG2_PREFS)) _tagHash = Split(Prefs.GetString(DEBUG2_PREFS));
        else if (showAllDefault && tagHash != null) SetTagHash(tagHash);
        else _tagHash = tagHash ?? [];
        _isInitLog = true;
    }

    /// <summary>Enables these tags instead of those before, now and after the next start.</summary>
    public static void SetTagHash(List<string>? tagHash)
    {
        tagHash ??= [];
        Prefs.SetString(DEBUG2_PREFS, string.Join(":", tagHash));
        Prefs.Save();
        _tagHash = tagHash;
    }

    /// <summary>Whether lines with this tag are printed. Ask before building a costly line.</summary>
    public static bool IsEnabled(string tag) => !_isInitLog || _tagHash.Contains(tag);

    public static void Log(object? message, bool verbose = false) => Write(LogType.Log, LogV2Type.DEV, message, verbose);
    public static void Log(string tag, object? message, bool verbose = false) => Write(LogType.Log, tag, message, verbose);
    public static void LogWarning(object? message, bool verbose = false) => Write(LogType.Warning, LogV2Type.DEV, message, verbose);
    public static void LogWarning(string tag, object? message, bool verbose = false) => Write(LogType.Warning, tag, message, verbose);
    public static void LogError(object? message, bool verbose = false) => Write(LogType.Error, LogV2Type.DEV, message, verbose);
    public static void LogError(string tag, object? message, bool verbose = false) => Write(LogType.Error, tag, message, verbose);
    public static void LogException(Exception? exception, bool verbose = false) => LogException(LogV2Type.DEV, exception, verbose);

    public static void LogException(string tag, Exception? exception, bool verbose = false)
    {
        if (exception != null) Write(LogType.Exception, tag, exception.Message, verbose);
    }

    /// <summary>Collects a line for <see cref="LogEnd"/>, with an empty one after it when it ends a group.</summary>
    public static void LogAppend(string text, bool endLine)
    {
        if (!_isInitLog) return;
        _logStrTemp ??= new StringBuilder();
        _logStrTemp.Append(text).Append(endLine ? "\n\n" : "\n");
    }

    /// <summary>Prints what was collected as one line.</summary>
    public static void LogEnd(LogType type, string tag, bool verbose)
    {
        if (_logStrTemp == null) return;
        var text = _logStrTemp.Append("\n\n\n").ToString();
        _logStrTemp = new StringBuilder();
        if (type is LogType.Log or LogType.Warning or LogType.Error) Write(type, tag, text, verbose);
    }

    private static List<string> Split(string tags) => tags.Length == 0 ? [] : [.. tags.Split(':')];

    private static void Write(LogType type, string tag, object? message, bool verbose)
    {
        var tags = _tagHash;
        var index = tags.IndexOf(tag);
        if (_isInitLog && !verbose && index < 0)
        {
            if (type is not (LogType.Log or LogType.Warning)) ErrorFiltered?.Invoke($"[{tag}] {message}");
            return;
        }

        var color = _colorList[Math.Max(0, index) % _colorList.Length];
        var text = $"<b><color={color}>{$"[{tag}]".PadRight(_tagLength)}</color></b>{message}";
        switch (type)
        {
            case LogType.Log: EngineLog.Info(text); break;
            case LogType.Warning: EngineLog.Warning(text); break;
            default: EngineLog.Error(text); break;
        }

        OnLogCallback?.Invoke(type, tag, message);
    }
}
