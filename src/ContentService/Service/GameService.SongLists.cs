namespace Music.QVN;

/// <summary>Stub: the file cache and the packaged copies of playlists. Nothing is cached yet.</summary>
public sealed partial class GameService
{
    public bool SongList_ShouldCache(
        string? keyword, string? playlist, string? type, string? paramKey, List<string>? songIds, string? pageToken) =>
        false;

    public bool SongList_SaveTo_FileCache(
        string? playlist, string? pageToken, string? type, SearchSongResponse response, Activity parent) => false;

    public SearchSongResponse? SongList_LoadFrom_FileCache(string? playlist, string? pageToken, string? type, Activity parent) => null;
}
