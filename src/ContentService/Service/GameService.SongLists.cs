using Starlume.Engine;

namespace Music.QVN;

/// <summary>What stands in for a playlist when its search fails: the last answer, or else the copy packaged with the game.</summary>
public sealed partial class GameService
{
    private readonly CachePlaylistService _playlistCache = new();

    /// <summary>True only for the first page of a playlist without further conditions.</summary>
    public bool SongList_ShouldCache(
        string? keyword, string? playlist, string? type, string? paramKey, List<string>? songIds, string? pageToken) =>
        !string.IsNullOrWhiteSpace(playlist) && songIds is not { Count: > 0 }
        && Array.TrueForAll([keyword, type, paramKey, pageToken], string.IsNullOrWhiteSpace);

    /// <summary>Returns whether the write was started.</summary>
    public bool SongList_SaveTo_FileCache(string? playlist, string? pageToken, string? type, SearchSongResponse response, Activity parent)
    {
        var span = parent.CreateChild(HoneycombEvents.SAVE_SONG_LIST_TO_FILE_CACHE);
        if (ListName(playlist, pageToken, type) is not { } name)
        {
            span.FinishSpan("Cannot cache song list");
            return false;
        }

        QVNDebug.Log($"SongList cache succeed, {(name == playlist ? "playlist" : "type")}: {name}");
        _playlistCache.SavePurePlaylist(name, response);
        span.FinishSpan();
        return true;
    }

    public SearchSongResponse? SongList_LoadFrom_FileCache(string? playlist, string? pageToken, string? type, Activity parent)
    {
        var span = parent.CreateChild(HoneycombEvents.LOAD_SONG_LIST_FROM_FILE_CACHE);
        var list = GetEmbeddedPLaylist(playlist, pageToken, type);
        span.FinishSpan();
        if (list != null) QVNDebug.Log("SongList is loaded from cached, song count: " + list.data.Length);
        return list;
    }

    /// <summary>The cache file when there is one, even an unreadable one; otherwise the packaged list; otherwise null.</summary>
    public SearchSongResponse? GetEmbeddedPLaylist(string? playlist, string? pageToken, string? type) =>
        ListName(playlist, pageToken, type) is not { } name ? null
        : HasCachedPurePlaylist(name) ? _playlistCache.GetCachedPurePlaylist(name)
        : HasEmbeddedPurePlaylist(name) ? LoadEmbeddedPurePlaylist(name)
        : null;

    public bool HasCachedPurePlaylist(string playlist) => _playlistCache.HasLocalPurePlaylistCached(playlist);
    public bool HasCachedGenrePlaylist(string type) => _playlistCache.HasLocalGenrePlaylistCached(type);

    public static bool HasEmbeddedPurePlaylist(string playlist) => StreamingAssetFileExists(EmbeddedPath(playlist));
    public static bool HasEmbeddedGenrePlaylist(string type) => HasEmbeddedPurePlaylist(type);

    public static SearchSongResponse? LoadEmbeddedPurePlaylist(string playlist)
    {
        if (JsonMapper.General.TryRead<SearchSongResponse>(GetStringFromStreamingAsset(EmbeddedPath(playlist)), out var list,
            out var error))
            return list;
        QVNDebug.Warning("Load embedded playlist encountered an error: " + error);
        return null;
    }

    public static SearchSongResponse? LoadEmbeddedGenrePlaylist(string type) => LoadEmbeddedPurePlaylist(type);

    public static bool StreamingAssetFileExists(string path) => File.Exists(path);

    /// <summary>Empty when the file cannot be read.</summary>
    public static string GetStringFromStreamingAsset(string path)
    {
        try
        {
            return File.ReadAllText(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException)
        {
            QVNDebug.Warning("Load string from streamming assets encountered an error: " + exception);
            return "";
        }
    }

    /// <summary>The name under which a request's list is kept, or null when it is not kept.</summary>
    private static string? ListName(string? playlist, string? pageToken, string? type)
    {
        var name = CachePlaylistService.IsPurePlaylist(playlist, pageToken) ? playlist
            : CachePlaylistService.IsGenrePlaylist(type, pageToken) ? type
            : null;
        return name != null && CacheNames.IsPlain(name) ? name : null;
    }

    private static string EmbeddedPath(string name) =>
        CacheNames.IsPlain(name) ? Utils.GetEmbeddedPlaylistPath(CachePlaylistService.GetLocalPurePlaylistFileName(name)) : "";
}
