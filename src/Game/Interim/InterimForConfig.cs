// What the configuration asks of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

internal static class AnalyticsHelper
{
    /// <summary>
    /// TrimEnd drops the blanks that an empty key and value would leave.
    /// </summary>
    public static void LogNormalAnalytic(string name, string key = "", string value = "") => EngineLog.Info($"[event] {name} {key} {value}".TrimEnd());

    /// <summary>
    /// Only the values are written; the keys of the dictionary do not appear in the log.
    /// </summary>
    public static void LogAnalyticDic(string name, Dictionary<string, object> data) => EngineLog.Info($"[event] {name} {string.Join(' ', data.Values)}");

    public static void LogIntAnalyticDic(string name, Dictionary<string, object> data) => LogAnalyticDic(name, data);

    public static void LogAFAnalyticDic(string name, Dictionary<string, string> data) => EngineLog.Info($"[event] {name} {string.Join(' ', data.Values)}");

    public static void LogNormalAnalyticParamInt(string name, string key, int value) => LogNormalAnalytic(name, key, value.ToString());

    /// <summary>
    /// Logs each second call: the count is read before it is raised, so starting from 0 the first
    /// call stays silent, the second sees 1 and logs, and the third sees 2 and is silent again. The
    /// count is kept in the preferences under the event's name.
    /// </summary>
    public static void LogEventPer2Times(string name)
    {
        var count = Prefs.GetInt(name + "_count");
        if (count % 2 == 1)
            LogNormalAnalytic(name);
        Prefs.SetInt(name + "_count", count + 1);
    }

    public static void AddFirebaseUserProperties(string name, string value) => EngineLog.Info($"[property] {name} {value}");

    /// <summary>
    /// Reads the stored count without raising it.
    /// </summary>
    public static int GetAccumulatedCount(string name, int fallback) => Prefs.GetInt("accumulated_count_" + name, fallback);
}

internal static class ReportLogService
{
    public static void LogException(string message) => AnalyticsHelper.LogNormalAnalytic("LogException", "Message", message);
}

internal static class VipSubcriptionCtrl
{
    public static bool DelayNextResult => Prefs.GetInt("PREF_DELAY_NEXT_RESULT") == 1;
}
