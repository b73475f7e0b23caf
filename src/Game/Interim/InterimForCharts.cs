// What the chart loader asks of others; see Interim.cs.
using System.Collections;
using Starlume.Engine;

namespace Starlume.Interim;

public class GameLoadingSongInfo : Component
{
    public void UpdateSongData(ConfigSongDataItem song) => EngineLog.Info("loading " + song.songName);
}

internal sealed class StarlumeGameplayData : Singleton<StarlumeGameplayData>
{
    public Difficulty difficult;
}

internal sealed class DownloadFileUtil : SingletonMonoDontDestroy<DownloadFileUtil>
{
    public void OnDownloadFile2<T>(
        string url, Action<WebCall?, int> resultCallback, Action<float>? processCallback, float secondTimeout, int maxRetry = 3, float wait = 0) =>
        StartRoutine(Run(url, resultCallback, processCallback, maxRetry));

    private static IEnumerator Run(string url, Action<WebCall?, int> resultCallback, Action<float>? processCallback, int maxRetry)
    {
        for (var retry = 0; retry <= maxRetry; retry++)
        {
            using var call = WebCall.Get(url).Start();
            while (!call.IsDone)
            {
                processCallback?.Invoke(call.Progress);
                yield return null;
            }

            if (call.Error != null) continue;
            resultCallback(call, retry);
            yield break;
        }

        resultCallback(null, maxRetry);
    }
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

    extension(SceneManager screens)
    {
        public void OpenPopup(int id) => EngineLog.Info("[popup] " + id);
    }
}
