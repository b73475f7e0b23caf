namespace Starlume;

/// <summary>Stands in for a crash-reporting service: what it is told ends in the log.</summary>
public static class CrashReports
{
    /// <summary>A report would carry the key.</summary>
    public static void SetKey(string key, string value) => Write(key + "=" + value);

    /// <summary>Reports an error that the game has dealt with.</summary>
    public static void LogException(Exception exception) => Write(exception.ToString());

    private static void Write(string line) => LogV2.Log(LogV2Type.EVENT_ANALYTICS, "CrashReports: " + line);
}
