// What the configuration asks of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

public abstract class Singleton<T>
    where T : class, new()
{
    private static readonly PerWorld<T> Kept = new();

    public static T Instance => Kept.Value ??= new T();
}

public static class GameConsts
{
    public const string BUILD_NUMBER = "28";
}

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

internal static class GroundAnswers
{
    extension(LogV2)
    {
        public static void Log(string tag, string text) => EngineLog.Info($"[{tag}] {text}");

        public static void SetTagHash(List<string>? tags)
        {
        }
    }

    extension(FileUtilities)
    {
        public static string EncodeData(string text) => text;
        public static string DecodeData(string text) => text;
    }
}
