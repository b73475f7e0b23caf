/*
 * Keeps two snapshots of the remote values: a fetch fills the pending one, activation promotes it,
 * and readers see only the promoted one, so a download alone changes nothing for them. A failed
 * fetch throws instead of reporting a status, which is why the status properties are constants.
 */
using System.Collections;
using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Fetches the remote values, one JSON object, from the configuration service or from the <see cref="RemoteConfigFile"/>.
/// </summary>
public sealed class RemoteConfigClient : IRemoteConfigSource
{
    private const double TimeLimit = 30; // seconds

    private JsonObject? _fetched;
    private JsonObject? _active;

    public LastFetchStatus LastFetchStatus => LastFetchStatus.Success;
    public FetchFailureReason LastFetchFailureReason => FetchFailureReason.Invalid;
    public DateTime ThrottledUntil => default;
    /// <summary>
    /// Members whose value is null are left out, so a caller walking the keys never meets them.
    /// </summary>
    public IReadOnlyCollection<string>? Keys => _active?.Where(member => member.Value != null).Select(member => member.Key).ToList();

    public async Task Fetch()
    {
        if (Device.IsForcedOffline) throw new IOException("There is no connection.");
        using var call = WebCall.Get(RemoteConfigFile.Url ?? Deployment.RemoteConfig);
        call.TimeLimit = TimeLimit;
        var done = new TaskCompletionSource();
        CoroutineHandler.GetStaticCoroutineRunner().StartRoutine(Follow(call, done));
        await done.Task;
        // A failed call or unreadable text throws before the assignment, so an earlier download
        // stays pending.
        _fetched = call.Error == null ? JsonTree.ParseObject(call.Text) : throw new IOException(call.Error);
    }

    public Task Activate()
    {
        _active = _fetched ?? _active;
        return Task.CompletedTask;
    }

    /// <summary>
    /// A JSON string comes back without its quotes, while a number such as 5 is written as JSON,
    /// giving "5".
    /// </summary>
    public string GetValue(string key) => _active?[key] switch
    {
        null => "",
        JsonValue value when value.TryGetValue(out string? text) => text,
        var node => JsonMapper.General.Write(node),
    };

    private static IEnumerator Follow(WebCall call, TaskCompletionSource done)
    {
        yield return call.Start();
        done.SetResult();
    }
}
