// What the configuration asks of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

internal static class AnalyticsHelper
{
    public static void LogNormalAnalytic(string name, string key = "", string value = "") => EngineLog.Info($"[event] {name} {key} {value}".TrimEnd());

    public static void LogAnalyticDic(string name, Dictionary<string, object> data) => EngineLog.Info($"[event] {name}");

    public static void AddFirebaseUserProperties(string name, string value) => EngineLog.Info($"[property] {name} {value}");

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
