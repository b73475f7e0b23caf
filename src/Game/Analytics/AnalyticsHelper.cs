using Starlume.Engine;

namespace Starlume;

/// <summary>Tells the analytics what happens in the game. Until they have a channel, events go to the log; their counts are kept.</summary>
public static partial class AnalyticsHelper
{
    private const string CountPrefix = "accumulated_count_";

    public static void LogNormalAnalyticMultipleKeyValue(string name, Dictionary<string, object> data) =>
        LogV2.Log(LogV2Type.EVENT_ANALYTICS, $"{name} {string.Join(", ", data.Select(pair => $"{pair.Key}={pair.Value}"))}");

    public static void LogNormalAnalytic(string name, string key = "", string value = "") =>
        LogNormalAnalyticMultipleKeyValue(name, key.Length == 0 ? [] : new Dictionary<string, object> { [key] = value });

    public static void LogNormalAnalyticParamInt(string name, string key, int value) =>
        LogNormalAnalyticMultipleKeyValue(name, new Dictionary<string, object> { [key] = value });

    public static void LogAnalyticDic(string name, Dictionary<string, object> data) => LogNormalAnalyticMultipleKeyValue(name, data);
    public static void LogIntAnalyticDic(string name, Dictionary<string, object> data) => LogNormalAnalyticMultipleKeyValue(name, data);

    public static void LogAFAnalyticDic(string name, Dictionary<string, string> data) =>
        LogNormalAnalyticMultipleKeyValue(name, data.ToDictionary(pair => pair.Key, pair => (object)pair.Value));

    /// <summary>An event with nothing but its own count.</summary>
    public static void LogNormal(string name) => LogEventWithAccummulatedUpdate(name);

    public static void LogWithAccumulatedCount(string name) => LogEventWithAccummulatedUpdate(name);

    /// <summary>Counts the event, and tells the count with it.</summary>
    public static void LogEventWithAccummulatedUpdate(string name, Dictionary<string, object>? data = null)
    {
        data ??= [];
        if (!data.ContainsKey("accumulated_count"))
        {
            var count = GetAccumulatedCount(name, 1);
            data["accumulated_count"] = count;
            SetAccummulatedCount(name, count + 1);
        }

        LogNormalAnalyticMultipleKeyValue(name, data);
    }

    /// <summary>The counts at which a click on continue is an event.</summary>
    public static readonly int[] LOG_CONTINUE_CLICK_LIST = [9, 12];

    /// <summary>Counts up; the call is an event, with its number in the name, only at the given counts.</summary>
    public static void LogEventWithNumber(string name, string counter, int[] counts, Dictionary<string, object> data)
    {
        var count = Prefs.GetInt(counter, 1);
        if (Array.IndexOf(counts, count) >= 0) LogNormalAnalyticMultipleKeyValue($"{name}_{count}", data);
        Prefs.SetInt(counter, count + 1);
    }

    /// <summary>Every second call is an event.</summary>
    public static void LogEventPer2Times(string name)
    {
        var count = Prefs.GetInt(name + "_count");
        if (count % 2 == 1) LogNormalAnalytic(name);
        Prefs.SetInt(name + "_count", count + 1);
    }

    public static int GetAccumulatedCount(string name, int fallback) => Prefs.GetInt(CountPrefix + name, fallback);

    public static void SetAccummulatedCount(string name, int count) => Prefs.SetInt(CountPrefix + name, count);

    public static void AddFirebaseUserProperties(string name, string value) => LogV2.Log(LogV2Type.EVENT_ANALYTICS, $"property {name}={value}");

    public static void LogOpenScene(string name) => LogNormalAnalytic("Open scene", "scene Name", name);

    public static void ResetGameSessionLoadingEvent() { }

    public static void LogGameSessionLoadingEvent(string name, List<object> items) =>
        LogV2.Log(LogV2Type.EVENT_ANALYTICS, $"{name} {string.Join(' ', items)}");
}
