/*
 * Stores one search answer per name as JSON text and reads it back. The file name carries no page
 * token, so the two static tests accept only requests without one; a later page would overwrite
 * the first. Genres go through the playlist methods, so a genre and a playlist with equal names
 * share a file.
 */
using Starlume.Engine;

namespace Music.QVN;

/// <summary>Keeps the last successful first page of each playlist as a file in the data folder.</summary>
public sealed class CachePlaylistService
{
    private readonly FileService _fileService = new();

    public static bool IsPurePlaylist(string? playlist, string? pageToken) =>
        !string.IsNullOrEmpty(playlist) && string.IsNullOrEmpty(pageToken);

    public static bool IsGenrePlaylist(string? type, string? pageToken) =>
        type == QVNConstant.GENRE_TYPE && string.IsNullOrEmpty(pageToken);

    public static string GetLocalPurePlaylistFileName(string playlist) => playlist + QVNConstant.CACHE_PLAYLIST_SUFFIX;

    public static string GetLocalGenrePlaylistFileName(string type) => GetLocalPurePlaylistFileName(type);

    /// <summary>Writes in the background; a failure is only logged.</summary>
    public async void SavePurePlaylist(string name, SearchSongResponse response)
    {
        // Nobody can await an async void method, so an exception that left it could not be caught
        // by the caller. The path check and the serialisation therefore run inside the try too.
        try
        {
            await _fileService.WriteAsync(PathOf(name), JsonMapper.Plain.Write(response), isOverWrite: true);
            QVNDebug.Log($"Cache playlist {name} successful");
        }
        catch (Exception)
        {
            QVNDebug.Error($"Cache playlist {name} failed");
        }
    }

    /// <summary>
    /// The name is tested first because PathOf throws on a bad one; here that simply means "not
    /// cached".
    /// </summary>
    public bool HasLocalPurePlaylistCached(string playlist) => CacheNames.IsPlain(playlist) && _fileService.FileExist(PathOf(playlist));

    public bool HasLocalGenrePlaylistCached(string type) => HasLocalPurePlaylistCached(type);

    /// <summary>Null when the file is missing or unreadable.</summary>
    public SearchSongResponse? GetCachedPurePlaylist(string playlist)
    {
        try
        {
            // PathOf runs inside the try, so a name such as "a/b" gives null as well.
            return JsonMapper.Plain.Read<SearchSongResponse>(_fileService.ReadText(PathOf(playlist)));
        }
        catch (Exception exception)
        {
            EngineLog.Warning(exception.ToString());
            return null;
        }
    }

    public SearchSongResponse? GetCachedGenrePlaylist(string type) => GetCachedPurePlaylist(type);

    private static string PathOf(string name) => CacheNames.IsPlain(name)
        ? Utils.ToSavablePath(GetLocalPurePlaylistFileName(name))
        : throw new ArgumentException($"'{name}' cannot name a file", nameof(name));
}
