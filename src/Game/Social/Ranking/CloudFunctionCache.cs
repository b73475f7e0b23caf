using Starlume.Engine;

namespace Starlume;

/// <summary>A remembered call: pending or finished, succeeded or failed.</summary>
/// <param name="request">The function's name.</param>
/// <param name="timeRequest">Real time at which it was started.</param>
public sealed record CachedCloudCall(string key, string request, Task data, double timeRequest);

/// <summary>Hands the same cloud call to everybody who asks for its key within a minute.</summary>
public static class CloudFunctionCache
{
    public const float timeOut = 60;

    public static List<CachedCloudCall> listCachedCalls { get; private set; } = [];

    /// <summary>Null when the key's call was made for another type of result.</summary>
    /// <param name="name">"Function" or "Function|key". The key alone identifies a call, whatever its function and parameters.</param>
    public static Task<CloudResultData<T>>? CallFunctionAsync<T>(string name, Dictionary<string, object?> parameters,
        bool isForceRequest = false)
    {
        var pieces = name.Split('|');
        var (function, key) = (pieces[0], pieces[pieces.Length > 1 ? 1 : 0]);
        if (function.Length == 0)
        {
            LogV2.LogError("CallFunctionAsync: name invalid");
            return null;
        }

        if (listCachedCalls.Find(call => call.key == key) is { } known)
        {
            var elapsed = Clock.RealTime - known.timeRequest;
            if (!isForceRequest && elapsed < timeOut)
            {
                LogV2.Log($"GET ============== keyDict: {key} request {function} timeRequest: {elapsed}");
                return known.data as Task<CloudResultData<T>>;
            }

            listCachedCalls.Remove(known);
        }

        var task = CloudBackend.CallAsync<T>(function, parameters);
        listCachedCalls.Add(new(key, function, task, Clock.RealTime));
        LogV2.Log($"REQUEST ============== keyDict: {key} request {function} timeRequest: 0");
        return task;
    }

    /// <summary>The same with a callback on the main thread, which receives the result, or null after any failure.</summary>
    public static void Call<T>(string name, Dictionary<string, object?> parameters, bool isForceRequest, Action<T?> onDone) where T : class
    {
        if (CallFunctionAsync<T>(name, parameters, isForceRequest) is not { } task)
        {
            onDone(null);
            return;
        }

        task.ContinueWith(
            done => MainThread.Do(() => onDone(done is { IsCompletedSuccessfully: true, Result.code: 0 } ? done.Result.result : null)),
            CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
    }

    /// <summary>Drops the call of a key whose answer is known to be out of date.</summary>
    public static void Forget(string key) => listCachedCalls.RemoveAll(call => call.key == key);

    /// <summary>Answers hold the asking player's rank, so they are dropped when the account changes.</summary>
    public static void Clear() => listCachedCalls = [];
}
