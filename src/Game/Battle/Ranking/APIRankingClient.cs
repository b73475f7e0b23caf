using System.Collections;
using Starlume;
using Starlume.Engine;

namespace BattleMode;

/// <summary>Posts requests to the ranking and tournament services. Every request is answered once, whatever the service does.</summary>
public sealed class APIRankingClient : Component
{
    public const int TIME_2_SYNC_DATA = 60;

    private const string NoData = "Error! data couldn't get.";

    public string uri = "";
    public string accessKey = "";
    public bool needUpdate;
    public bool isInited;
    public UserRankingModel? userRankingData;
    public SeasonRanking? sessionRanking;

    public UserRankingModel? UserRankingData
    {
        get => userRankingData;
        set
        {
            userRankingData = value;
            needUpdate = true;
        }
    }

    public void Initialize(string key) => accessKey = key;

    /// <summary>Sends the JSON text, if there is one. A failure is an answer with the code -3 and the reason as its detail.</summary>
    public void SendRequest<T>(string url, string? data, Action<T>? act) where T : ResultData, new() =>
        StartRoutine(IESendRequest(url, data, act));

    private IEnumerator IESendRequest<T>(string url, string? data, Action<T>? act) where T : ResultData, new()
    {
        var form = new Dictionary<string, string> { ["accessKey"] = accessKey, ["version"] = GameConsts.VERSION };
        if (data != null) form["data"] = data;
        using var call = WebCall.PostForm(url, form);
        call.Headers["accesskey"] = accessKey;
        call.TimeLimit = CloudBackend.TimeLimit;
        yield return call.Start(Lifetime);
        act?.Invoke(Read<T>(call));
    }

    private static T Read<T>(WebCall call) where T : ResultData, new()
    {
        if (!call.IsNetworkError && JsonMapper.General.TryRead<T>(call.Text, out var answer, out _)) return answer;
        var reason = call.Error ?? NoData;
        LogV2.LogWarning($"No answer from {call.Url}: {reason}");
        return new() { detail = reason };
    }
}
