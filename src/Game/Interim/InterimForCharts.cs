// What the chart loader asks of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

internal sealed class StarlumeGameplayData : Singleton<StarlumeGameplayData>
{
    public Difficulty difficult;
}

internal static class ChartAnswers
{
    extension(AnalyticsHelper)
    {
        public static void ResetGameSessionLoadingEvent()
        {
        }

        public static void LogGameSessionLoadingEvent(string name, List<object> items) => EngineLog.Info($"[event] {name} {string.Join(' ', items)}");
    }
}
