using Starlume.Engine;

namespace Starlume;

public static partial class AnalyticsHelper
{
    private const string FirstLoadKey = "is_fired_FN_loading_result";

    /// <summary>How a load ended that the player waited for. The first one ever has a name of its own.</summary>
    public static void LogLoadingResult(string loadingType, string songId, string songName, float time, string result)
    {
        var isFirst = Prefs.GetInt(FirstLoadKey) == 0;
        if (isFirst) Prefs.SetInt(FirstLoadKey, 1);
        LogNormalAnalyticMultipleKeyValue(isFirst ? "FN_loading_result" : "loading_result", new Dictionary<string, object>
        {
            ["loading_type"] = loadingType,
            ["song_id"] = songId,
            ["song_name"] = songName,
            ["time"] = time,
            ["internet_status"] = Device.IsOnline ? "Wifi" : "Offline",
            ["result"] = result,
        });
    }
}
