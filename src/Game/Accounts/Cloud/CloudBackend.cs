using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Calls the named functions of the cloud backend. Every call is answered once, on the main thread, whatever the server does.
/// </summary>
public static class CloudBackend
{
    /// <summary>The code of a call that got no readable answer.</summary>
    public const int NoAnswer = -1;

    private static ParseServerConfig? Settings => ConfigManager.Instance.configsFrb.serverParseConfig;

    /// <summary>Seconds that a request to the shared server may take.</summary>
    public static float TimeLimit => Settings is { timeout: > 0 } settings ? settings.timeout : 10;

    /// <summary>The task never faults: a failure has a code other than 0.</summary>
    public static Task<CloudResultData<T>> CallAsync<T>(string name, Dictionary<string, object?> parameters)
    {
        var answer = new TaskCompletionSource<CloudResultData<T>>();
        Call<T>(name, parameters, answer.SetResult);
        return answer.Task;
    }

    public static void Call<T>(string name, Dictionary<string, object?> parameters, Action<CloudResultData<T>>? onDone)
    {
        var server = Settings?.serverList.FirstOrDefault()?.serverUrl ?? Deployment.Backend;
        var request = WebCall.Send(HttpMethod.Post, $"{server}functions/{name}", JsonMapper.General.Write(parameters));
        Send(request, call => onDone?.Invoke(Read<T>(call)));
    }

    /// <summary>Runs a request to the shared server. It outlives the screen that asked for it.</summary>
    public static void Send(WebCall call, Action<WebCall> onDone)
    {
        call.TimeLimit = TimeLimit;
        Async.Api?.StartRoutine(Run());

        IEnumerator Run()
        {
            using (call)
            {
                yield return call.Start();
                onDone(call);
            }
        }
    }

    private static CloudResultData<T> Read<T>(WebCall call)
    {
        if (call.Error != null) return new(call.IsHttpError ? call.Status : NoAnswer, call.Error);
        if (!JsonMapper.General.TryRead<CloudResultData<T>>(call.Text, out var answer, out _))
            return new(NoAnswer, "The answer cannot be read");
        return answer is { code: 0, result: null } ? new(NoAnswer, "The answer has no result") : answer;
    }
}
