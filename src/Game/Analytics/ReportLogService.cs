namespace Starlume;

/// <summary>Reports failures to the analytics.</summary>
public static class ReportLogService
{
    public static void LogException(string message) => AnalyticsHelper.LogNormalAnalytic("LogException", "Message", message);
}
