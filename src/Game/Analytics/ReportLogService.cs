/*
 * Passes a log text to AnalyticsHelper as the value of the Message parameter, under an event name
 * fixed by the method called; it keeps no state and does not filter or shorten the text.
 */
namespace Starlume;

/// <summary>Turns a log message into an analytics event.</summary>
public static class ReportLogService
{
    public const string LOGNORMAL = "LogNormal";
    public const string LOGWARNING = "LogWarning";
    public const string LOGERROR = "LogError";
    public const string LOGEXCEPTION = "LogException";
    public const string MESSAGE = "Message";

    /// <summary>
    /// Debug texts go out as LogNormal, the one event name that differs from its method's.
    /// </summary>
    public static void LogDebug(string message) => AnalyticsHelper.LogNormalAnalytic(LOGNORMAL, MESSAGE, message);
    public static void LogWarning(string message) => AnalyticsHelper.LogNormalAnalytic(LOGWARNING, MESSAGE, message);
    public static void LogError(string message) => AnalyticsHelper.LogNormalAnalytic(LOGERROR, MESSAGE, message);
    public static void LogException(string message) => AnalyticsHelper.LogNormalAnalytic(LOGEXCEPTION, MESSAGE, message);
}
