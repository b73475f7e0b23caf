/*
 * Declares the SDK's catalogue calls in two styles, and apart from them the endpoint switch for
 * testers. Search, GetSong, SearchArtist and the downloads return nothing and answer through
 * callbacks, which may be null. The SearchSong group and SearchPlaylist take no callbacks and
 * return an ISearchSongAction instead.
 */
namespace Music.QVN;

/// <summary>The catalogue calls of the facade, with read-only views of their records.</summary>
public interface IQVNSDK
{
    string GameId { get; }
    string? GameName { get; }
    string ProductCodeFull { get; }
    string Version { get; }
    string VersionMeta { get; }

    void Search(ISearchSongRequest request, string? pageToken, Action<string>? onError, Action<ISearchSongResponse>? onSuccess);
    /// <summary>
    /// The default of extraFields applies to calls through this interface; a call through an
    /// implementing class uses the default declared there.
    /// </summary>
    void GetSong(string songId, Action<string>? onError, Action<ISingleSongResponse>? onSuccess, string extraFields = "");

    void DownloadContent(
        string slotId, string songId, string? contentId, Action<string>? onFail, Action<IDownloadInfo>? onSuccess,
        Action<float>? onProgress);

    /// <summary>
    /// The text filters may be null, but both popularity bounds are plain integers and must be
    /// given.
    /// </summary>
    void SearchArtist(
        string? keyword, string? type, int popularityFrom, int popularityTo, string? pageToken, string? orderBy, Action<string>? onError,
        Action<IArtistResponse>? onSuccess);

    void DownloadArtistImage(string contentUrl, Action<string>? onFail, Action<IDownloadInfo>? onSuccess, Action<float>? onProgress);

    ISearchSongAction SearchSong(string keyword);
    ISearchSongAction SearchPlaylist(string playlistId);
    ISearchSongAction SearchSong_ByIds(List<string> ids);
    ISearchSongAction SearchSong_ByName(string keyword);
    ISearchSongAction SearchSong_ByGenre(string keyword);
    ISearchSongAction SearchSong_ByMood(string keyword);
    ISearchSongAction SearchSong_ByInstrument(string keyword);
    ISearchSongAction SearchSong_ByTag(string keyword);
    ISearchSongAction SearchSong_ByArtistId(string keyword);
    ISearchSongAction SearchSong_ByArtistName(string keyword);
    ISearchSongAction SearchSong_ByParam(string key, string value);
    ISearchSongAction SearchSong_ByPageToken(string pageToken);
    ISearchSongAction SearchSong_ByWhere(string where);
}

/// <summary>What the testers' tools need of the facade.</summary>
public interface IQVNSDK_GM
{
    /// <summary>
    /// Reports its outcome through the callbacks and accepts a null URL, whereas SetEndpoint needs
    /// a URL and returns no result.
    /// </summary>
    void SubmitSwitching(string? serverUrl, string accessKey, Action<string>? onError, Action? onSuccess);
    void SetEndpoint(string serverUrl, string accessKey);
}
