using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Remote values from a file beside the player's data, one JSON object of keys and values. Who changes a value there sees it
/// at the next start; without the file the game is offline.
/// </summary>
public sealed class RemoteConfigFile : IRemoteConfigSource
{
    public const string FileName = "remote_config.json";

    private JsonObject? _fetched;
    private JsonObject? _active;

    public LastFetchStatus LastFetchStatus => LastFetchStatus.Success;
    public FetchFailureReason LastFetchFailureReason => FetchFailureReason.Invalid;
    public DateTime ThrottledUntil => default;
    public IReadOnlyCollection<string>? Keys => _active?.Select(member => member.Key).ToList();

    public async Task Fetch()
    {
        var path = Path.Combine(Files.DataFolder, FileName);
        if (Device.IsForcedOffline || !File.Exists(path))
            throw new IOException("There is no connection.");
        _fetched = JsonTree.ParseObject(await Background.Run(() => File.ReadAllText(path)));
    }

    public Task Activate()
    {
        _active = _fetched ?? _active;
        return Task.CompletedTask;
    }

    public string GetValue(string key) => _active?[key] switch
    {
        null => "",
        JsonValue value when value.TryGetValue(out string? text) => text,
        var node => JsonMapper.General.Write(node),
    };
}
