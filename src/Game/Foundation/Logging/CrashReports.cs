namespace Starlume;

/// <summary>
/// Stands in for a crash-reporting service: it keeps the keys that a report would carry, and what it is told ends in the log.
/// </summary>
public static class CrashReports
{
    private static readonly Dictionary<string, string> Values = [];

    public static IReadOnlyDictionary<string, string> Keys => Values;

    public static void SetKey(string key, string value)
    {
        Values[key] = value;
        Write(key + "=" + value);
    }

    /// <summary>Reports an error that the game has dealt with.</summary>
    public static void LogException(Exception exception) => Write(exception.ToString());

    private static void Write(string line) => LogV2.Log(LogV2Type.EVENT_ANALYTICS, "CrashReports: " + line);
}
