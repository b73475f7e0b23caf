using System.Collections;
using System.Runtime.CompilerServices;
using Starlume.Engine;

namespace Starlume;

/// <summary>Sends events to the channels and the log, with the ids that they all carry.</summary>
public sealed partial class AnalyticsHelper
{
    private const string Tag = LogV2Type.EVENT_ANALYTICS;

    /// <summary>
    /// Writes the three ids into <paramref name="data"/> and hands a copy to the channels and the log. May be called on any thread.
    /// </summary>
    [OverloadResolutionPriority(1)]
    public static void LogNormalAnalyticMultipleKeyValue(string name, Dictionary<string, object> data)
    {
        data["zel_device_id"] = Prefs.GetString(GameConsts.ZelDeviceIdKey);
        data["zel_id"] = Prefs.GetString(GameConsts.ZelIdKey);
        data["event_id"] = Guid.NewGuid();
        var copy = new Dictionary<string, object>(data.Count);
        foreach (var (key, value) in data) copy[key] = value is string text ? EventText.WithoutSecrets(text) : value;
        if (UsesSdk)
        {
            MainThread.Do(() => SdkChannel?.LogNormalDic(name, copy));
            NYXAAnalytics.CountEvent(name, copy);
        }

        LogAFAnalyticDic(name, copy);
        DebugLog(name, copy);
    }

    /// <summary>Takes key, value, key, value and so on. A pair without key or value is skipped; a bad key ends the list.</summary>
    public static void LogNormalAnalyticMultipleKeyValue(string name, object?[] pairs)
    {
        var data = new Dictionary<string, object>();
        for (var i = 0; i + 1 < pairs.Length; i += 2)
        {
            if (pairs[i] is null or "" || pairs[i + 1] is not { } value) continue;
            if (pairs[i] is string key && data.TryAdd(key, value)) continue;
            LogV2.LogError(Tag, $"Something wrong while parsing parameter: the key '{pairs[i]}' is repeated or not a text");
            break;
        }

        LogNormalAnalyticMultipleKeyValue(name, data);
    }

    public static void LogNormalAnalytic(string name, string key = "", string value = "") => LogPair(name, key, value);
    public static void LogNormalAnalyticParamInt(string name, string key, int value) => LogPair(name, key, value);
    public static void LogAnalyticDic(string name, Dictionary<string, object> data) => LogNormalAnalyticMultipleKeyValue(name, data);
    public static void LogIntAnalyticDic(string name, Dictionary<string, object> data) => LogNormalAnalyticMultipleKeyValue(name, data);
    public static void LogOpenGameError(string name, object?[] pairs) => LogNormalAnalyticMultipleKeyValue(name, pairs);
    public static void LogOnline(string name, string value) => LogPair(name, name, value);
    public static void LogButtonClick(string name, string value) => LogPair(name, name, value);
    public static void LogEventOnline(string key, int value, string name) => LogPair(name, key, value);
    public static void LogDevError(string info) => Send("dev_error", info);

    /// <summary>Logs the name in the next frame.</summary>
    public static void DelayLog(string name) => Instance?.StartRoutine(LogNextFrame(name));

    /// <summary>The reporter of the performance trackers: no ids, and no channel but the analytics SDK.</summary>
    public static void LogRegisteredEvents(string name, Dictionary<string, object> data)
    {
        DebugLog(name, data);
        MyFireBaseAnalytic.Instance?.LogNormalDic(name, data);
    }

    public static void DebugLog(string name, Dictionary<string, object>? data)
    {
        if (!LogV2.IsEnabled(Tag)) return;
        var line = "Log Event:" + MyFireBaseAnalytic.ValidateFirebaseName(name);
        LogV2.Log(Tag, data == null ? line : line + ", param->" + EventText.Json(data));
    }

    public static void LogAFAnalytic(string name, string key, string value) =>
        LogAFAnalyticDic(name, new Dictionary<string, string> { [key] = value });

    /// <summary>Sends to the attribution channel alone, when that is started.</summary>
    [OverloadResolutionPriority(1)]
    public static void LogAFAnalyticDic(string name, Dictionary<string, string>? data)
    {
        if (!userAppsFlyer) return;
        data ??= [];
        AttributionSdk.SendEvent(name, data);
        LogAttributionLine(name, data);
    }

    /// <summary>The same for values of any type; the configuration must have the channel on as well.</summary>
    public static void LogAFAnalyticDic(string name, Dictionary<string, object> data)
    {
        if (!userAppsFlyer || !IsAttributionEnabled) return;
        var texts = new Dictionary<string, string>(data.Count);
        foreach (var (key, value) in data) texts[key] = EventText.Of(value);
        AttributionSdk.SendEvent(name, texts);
        LogAttributionLine(name, data);
    }

    public static void LogAFAnalyticNotDic(string name) => LogAFAnalyticDic(name, new Dictionary<string, object>());

    private static void LogAttributionLine<T>(string name, Dictionary<string, T> data)
    {
        if (LogV2.IsEnabled(Tag)) LogV2.Log(Tag, "LogAFAnalytic:" + name + ", param->" + EventText.Json(data));
    }

    private static void LogPair(string name, string key, object value) => LogNormalAnalyticMultipleKeyValue(name, [key, value]);

    /// <summary>Sends an event of <see cref="EventCatalogue"/>; the values are those of its row's keys, in order.</summary>
    private static void Send(string name, params ReadOnlySpan<object?> values)
    {
        if (EventCatalogue.Build(name, values) is { } data) LogNormalAnalyticMultipleKeyValue(name, data);
    }

    private static IEnumerator LogNextFrame(string name)
    {
        yield return null;
        LogNormalAnalytic(name);
    }
}
