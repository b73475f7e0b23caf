using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>A page of a playlist, or null songs with the error.</summary>
public delegate void OnGetQVNSongFinishDelegate(List<ConfigSongDataItem>? songs, int total, string? error);

/// <summary>
/// Playlists and the songs of artists. Each call fetches the next page into <see cref="CachePlaylists"/>; call again until the
/// entry is complete.
/// </summary>
public partial class QVNHelper
{
    private const int RecommendedPerPage = 20;

    /// <summary>By playlist id or artist id.</summary>
    public Dictionary<string, QVNCache> CachePlaylists { get; } = [];

    /// <summary>
    /// A complete entry answers at once with all its songs. When the service fails, the first page comes from the SDK's cached
    /// or packaged copy.
    /// </summary>
    public void GetSongByPlaylist(string playlistId, int limit, OnGetQVNSongFinishDelegate? onFinish)
    {
        var known = CachePlaylists.GetValueOrDefault(playlistId);
        if (known is { isCompleted: true })
        {
            onFinish?.Invoke(known, known.Count, null);
            return;
        }

        // A request without an id would be answered with the whole catalogue.
        if (!CanAsk || playlistId.Length == 0)
        {
            onFinish?.Invoke(null, 0, CanAsk ? NoData : NoInternet);
            return;
        }

        var token = known?.nextPageToken ?? "";
        var offset = known?.Total ?? 0;
        var search = Sdk.SearchPlaylist(playlistId).IsOnlyPlaylist(true).PageToken(token).Limit(limit);
        Run(search, error => onFinish?.Invoke(null, 0, error), page =>
        {
            var entry = EntryOf(playlistId);
            var songs = ToReadableSongs(page);
            CheckSongSearchForCache(songs);
            if (Append(entry, offset, page, songs) && entry.isCompleted)
                entry.lastCacheTime = (long)(Clock.Now - DateTime.UnixEpoch).TotalSeconds;
            onFinish?.Invoke(songs, page.total, null);
        });
    }

    public void GetRecommendPlaylistBySong(ConfigSongDataItem song, OnGetQVNSongFinishDelegate? onFinish) =>
        GetSongByPlaylist(song.reco_playlist_global_v1 ?? "", RecommendedPerPage, onFinish);

    /// <summary>The callback gets the whole entry and the total, at once when the entry is complete or the device is offline.</summary>
    public void GetSongsByArtistId(string artistId, int limit, Action<QVNCache?, int, string?>? callback)
    {
        var entry = EntryOf(artistId);
        if (entry.isCompleted || !Device.IsOnline)
        {
            callback?.Invoke(entry, entry.Total, null);
            return;
        }

        var offset = entry.Total;
        var search = Sdk.SearchSong_ByArtistId(artistId).OrderBy(ByPopularity).Limit(limit).PageToken(entry.nextPageToken);
        Run(search, LoggedSearch(error => callback?.Invoke(null, 0, error)), page =>
        {
            var songs =
                ToReadableSongs(page, (record, error) => $"ID: {record.id}. Message: {error.Message}. Stacktrace: {error.StackTrace}");
            Append(entry, offset, page, songs);
            CheckSongSearchForCache(entry);
            callback?.Invoke(entry, page.total, null);
        });
    }

    /// <summary>Returns false when an overlapping call has already appended this page.</summary>
    /// <param name="offset">The entry's total when the page was asked for.</param>
    private static bool Append(QVNCache entry, int offset, SearchSongResponse page, List<ConfigSongDataItem> songs)
    {
        if (entry.Total != offset) return false;
        entry.AddRange(songs);
        entry.failedParseItemCount += page.data.Length - songs.Count;
        // Without a token the next call would start over, and its caller would never stop.
        entry.isCompleted = entry.Total >= page.total || page.paging.cursors.after.Length == 0;
        entry.nextPageToken = entry.isCompleted ? "" : page.paging.cursors.after;
        return true;
    }

    private QVNCache EntryOf(string id) => CachePlaylists.TryGetValue(id, out var entry) ? entry : CachePlaylists[id] = [];
}
