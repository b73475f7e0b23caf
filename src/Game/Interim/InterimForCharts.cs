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

    extension(FileUtilities)
    {
        public static bool IsFileExist(string? path, bool isAbsolutePath = false) => !string.IsNullOrEmpty(path) && File.Exists(Full(path, isAbsolutePath));
        public static byte[]? LoadFile(string path, bool isAbsolutePath = false) => IsFileExist(path, isAbsolutePath) ? File.ReadAllBytes(Full(path, isAbsolutePath)) : null;
        public static void SaveFile(byte[] bytes, string path) => Files.Write(Full(path, false), bytes);
        public static void DeleteFile(string path) => Files.Delete(Full(path, false));
    }

    private static string Full(string path, bool isAbsolute) => isAbsolute ? path : Path.Combine(Files.DataFolder, path);
}
