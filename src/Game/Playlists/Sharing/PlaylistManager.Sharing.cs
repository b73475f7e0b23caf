using System.Collections;
using System.Text.Json;
using Starlume.Engine;

namespace Starlume;

// Playlists as records for other players.
public sealed partial class PlaylistManager
{
    /// <summary>The record's text; empty for an unknown id.</summary>
    public string ExportPlaylist(string id) => GetPlaylistById(id) is { } playlist ? new CompressedPlaylist(playlist).ToJson() : "";

    /// <summary>The playlist of a record, without an id and outside the store; null if the record cannot be read.</summary>
    public Playlist? ImportPlaylist(string text)
    {
        try
        {
            return CompressedPlaylist.FromJson(text).Decompress();
        }
        catch (Exception exception) when (exception is JsonException or FormatException or InvalidDataException
            or InvalidOperationException or ArgumentException)
        {
            LogV2.LogWarning("The shared playlist cannot be read: " + exception.Message);
            return null;
        }
    }

    /// <summary>Calls back in every case: with null if the record is missing or damaged.</summary>
    public IEnumerator C_DownloadPlaylist(string sharedId, Action<Playlist?> callback)
    {
        var storage = FirebaseStorageService.Instance;
        while (!storage.IsReady) yield return Wait.EndOfFrame;
        string? record = null;
        storage.DownloadPlaylist(sharedId, text => record = text);
        while (record == null) yield return Wait.EndOfFrame;
        var playlist = record.Length > 0 ? ImportPlaylist(record) : null;
        playlist?.OriginalId = sharedId;
        callback(playlist);
    }
}
