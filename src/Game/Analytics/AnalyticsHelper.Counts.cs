using Starlume.Engine;

namespace Starlume;

/// <summary>How often an event has happened on this install. The stored count is the number that the next one will carry.</summary>
public sealed partial class AnalyticsHelper
{
    private const string CountPrefix = "accumulated_count_";

    // The occurrences at which numbered events are sent
    public static readonly int[] LOG_CONTINUE_CLICK_LIST = [9, 12];
    public static readonly int[] LOG_SONG_START_LIST = [2, 3, 4, 5];
    public static readonly int[] LOG_VIPSUB_POPUP_SHOW_LIST = [4];
    public static readonly int[] LOG_TAB_CLICK_LIST = [5];

    public static int GetAccumulatedCount(string name, int fallback) => Prefs.GetInt(CountPrefix + name, fallback);

    public static void SetAccummulatedCount(string name, int count) => Store(CountPrefix + name, count);

    /// <summary>An event with nothing but its own count.</summary>
    public static void LogNormal(string name) => LogEventWithAccummulatedUpdate(name);

    public static void LogWithAccumulatedCount(string name) => LogEventWithAccummulatedUpdate(name);

    /// <summary>Counts the event and adds the count to its parameters, unless the caller has given one.</summary>
    public static void LogEventWithAccummulatedUpdate(string name, Dictionary<string, object>? data = null)
    {
        data ??= [];
        if (!data.ContainsKey(ACCUMULATED_COUNT)) data[ACCUMULATED_COUNT] = TakeCount(name);
        LogNormalAnalyticMultipleKeyValue(name, data);
    }

    public static void LogOfferIAPEvent(string name, Dictionary<string, object>? data)
    {
        if (!string.IsNullOrEmpty(name)) LogEventWithAccummulatedUpdate(name, data);
    }

    /// <summary>Counts the call; at the given numbers it is an event, with the number at the end of its name.</summary>
    public static void LogEventWithNumber(string name, string counter, int[]? numbers, object?[] pairs)
    {
        if (string.IsNullOrEmpty(name) || string.IsNullOrEmpty(counter) || numbers == null) return;
        var number = Prefs.GetInt(counter, 1);
        if (Array.IndexOf(numbers, number) >= 0) LogNormalAnalyticMultipleKeyValue($"{name}_{number}", pairs);
        Store(counter, number + 1);
    }

    /// <summary>Every second call is an event.</summary>
    public static void LogEventPer2Times(string name)
    {
        if (CountUp(name + "_count") % 2 == 0) LogNormalAnalytic(name);
    }

    /// <summary>Returns the count that the event carries now, and advances it.</summary>
    internal static int TakeCount(string name)
    {
        var count = GetAccumulatedCount(name, 1);
        SetAccummulatedCount(name, count + 1);
        return count;
    }

    /// <summary>Adds one to a plain counter, which starts at 0, and returns the sum.</summary>
    internal static int CountUp(string key)
    {
        var count = Prefs.GetInt(key) + 1;
        Store(key, count);
        return count;
    }

    /// <summary>True only at the first call for this key on the install.</summary>
    internal static bool IsFirstTime(string key)
    {
        if (Prefs.GetInt(key) != 0) return false;
        Store(key, 1);
        return true;
    }

    // Events happen in the middle of a song, where no frame can wait for the disk.
    private static void Store(string key, int value)
    {
        Prefs.SetInt(key, value);
        Prefs.SaveSoon();
    }
}
