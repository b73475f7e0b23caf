/*
 * Sends song, artist, download and licence requests to GameService and brings each answer back to
 * the caller. The interface versions of the calls lead into the public methods, which hand the
 * request on together with a handler built by Answer. That handler picks the callback and then
 * raises the signal that belongs to the call, while Guard wraps the progress callbacks of the two
 * downloads. The SearchSong family works differently: it returns a search action built directly on
 * GameService. GameService must exist before any of these calls, so they need the facade to have
 * been through OnAwake.
 */
using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// The catalogue calls. Each answers one of its two callbacks, once, and then raises its event, even if the callback threw.
/// </summary>
public sealed partial class QVNSDK
{
    /// <summary>
    /// Each signal carries the whole response, so a listener sees failures as well as successes and
    /// has to check IsSuccess before it uses the data.
    /// </summary>
    public SearchSongEvent OnResponse_SearchSong { get; } = new();
    public GetSongEvent OnResponse_GetSong { get; } = new();
    public DownloadContentEvent OnResponse_DownloadContent { get; } = new();
    public SearchArtistEvent OnResponse_SearchArtist { get; } = new();
    public DownloadContentEvent OnResponse_DownloadArtistImage { get; } = new();
    public LicenseCheckEvent OnResponse_LicenseCheck { get; } = new();

    /// <summary>
    /// The page arrives under a more general type and is cast inside the success callback. The cast
    /// therefore runs under the protection of Answer, and is not evaluated at all when onSuccess is
    /// null.
    /// </summary>
    public void Search(SearchSongRequest request, string? pageToken, Action<string>? onError, Action<SearchSongResponse>? onSuccess) =>
        GameService.GetSearchSong(
            request.keyword, request.playlistId, request.type, request.songParamKey, request.songParamValue, request.songIds,
            request.contentIds, pageToken, Answer(OnResponse_SearchSong, onError, page => onSuccess?.Invoke((SearchSongResponse)page)),
            request.sortBy, request.sortType, request.isOnlyPlaylist, QVNConstant.SONG_PER_PAGE, request.where, request.orderBy,
            request.extraFields);

    /// <summary>
    /// Packs loose arguments into a request for the overload above. It has no parameter for
    /// extraFields, so the request keeps its own initial value; a caller who needs extra fields
    /// must build the request.
    /// </summary>
    public void Search(
        string? keyword, string? playlist, string? type, string? songParamKey, string? songParamValue, List<string>? songIds,
        List<string>? contentIds, string? pageToken, Action<string>? onError, Action<SearchSongResponse>? onSuccess, string? sortBy = "",
        Sort_Type sortType = Sort_Type.None, bool isOnlyPlaylist = false, string? where = "", string? orderBy = "")
    {
        // The lists are stored by reference, not copied, so the request sees later changes that
        // the caller makes to them.
        var request = new SearchSongRequest
        {
            keyword = keyword,
            playlistId = playlist,
            type = type,
            songParamKey = songParamKey,
            songParamValue = songParamValue,
            songIds = songIds,
            contentIds = contentIds,
            sortBy = sortBy,
            sortType = sortType,
            isOnlyPlaylist = isOnlyPlaylist,
            where = where,
            orderBy = orderBy,
        };
        Search(request, pageToken, onError, onSuccess);
    }

    /// <summary>
    /// Each call starts from a fresh action, so conditions set on one search cannot leak into
    /// another. The callbacks of this class play no part here, because the action receives only
    /// GameService.
    /// </summary>
    public ISearchSongAction SearchSong(string keyword) => NewSearch().Keyword(keyword);
    public ISearchSongAction SearchPlaylist(string playlistId) => NewSearch().InPlaylist(playlistId);
    public ISearchSongAction SearchSong_ByIds(List<string> ids) => NewSearch().SongIds(ids);
    /// <summary>
    /// The methods by name, genre, mood, instrument, tag and artist differ only in the type they
    /// add to a keyword search. SearchSong_ByGenre("jazz"), for example, is SearchSong("jazz")
    /// narrowed to the GENRE type.
    /// </summary>
    public ISearchSongAction SearchSong_ByName(string keyword) => SearchSong(keyword).Type(QVNConstant.SearchType.NAME);
    public ISearchSongAction SearchSong_ByGenre(string keyword) => SearchSong(keyword).Type(QVNConstant.SearchType.GENRE);
    public ISearchSongAction SearchSong_ByMood(string keyword) => SearchSong(keyword).Type(QVNConstant.SearchType.MOOD);
    public ISearchSongAction SearchSong_ByInstrument(string keyword) => SearchSong(keyword).Type(QVNConstant.SearchType.INSTRUMENT);
    public ISearchSongAction SearchSong_ByTag(string keyword) => SearchSong(keyword).Type(QVNConstant.SearchType.TAG);
    public ISearchSongAction SearchSong_ByArtistId(string keyword) => SearchSong(keyword).Type(QVNConstant.SearchType.ARTIST_ID);
    public ISearchSongAction SearchSong_ByArtistName(string keyword) => SearchSong(keyword).Type(QVNConstant.SearchType.ARTIST_NAME);
    /// <summary>
    /// Key and value are set together because they form one condition.
    /// </summary>
    public ISearchSongAction SearchSong_ByParam(string key, string value) => NewSearch().ParamKey(key).ParamValue(value);
    public ISearchSongAction SearchSong_ByPageToken(string pageToken) => NewSearch().PageToken(pageToken);
    public ISearchSongAction SearchSong_ByWhere(string where) => NewSearch().Where(where);

    public void GetSong(string songId, Action<string>? onError, Action<SingleSongResponse>? onSuccess, string extraFields = "") =>
        GameService.GetSong(songId, Answer(OnResponse_GetSong, onError, onSuccess), extraFields);

    /// <summary>
    /// The token is handed on to GameService. Its default is one that can never be cancelled, and
    /// that is what a download started through IQVNSDK gets.
    /// </summary>
    public void DownloadContent(
        string slotId, string songId, string? contentId, Action<string>? onFail, Action<DownloadInfo>? onSuccess,
        Action<float>? onProgress, CancellationToken unwanted = default) => GameService.DownloadContent(
            slotId, songId, contentId, Answer(OnResponse_DownloadContent, onFail, onSuccess), Guard(onProgress), unwanted);

    /// <param name="type">A name of <see cref="SearchArtistType"/> in any letter case. Any other text searches by name.</param>
    public void SearchArtist(
        string? keyword, string? type, int popularityFrom, int popularityTo, string? pageToken, string? orderBy, Action<string>? onError,
        Action<ArtistResponse>? onSuccess) =>
        GameService.SearchArtist(
            keyword, Enum.TryParse(type, ignoreCase: true, out SearchArtistType by) ? by : SearchArtistType.Name, popularityFrom,
            popularityTo, pageToken, orderBy, QVNConstant.ARTIST_PER_PAGE, Answer(OnResponse_SearchArtist, onError, onSuccess));

    /// <summary>
    /// Answers with the same DownloadInfo type as a content download but raises its own signal, so
    /// listeners can tell the two kinds apart.
    /// </summary>
    public void DownloadArtistImage(string contentUrl, Action<string>? onFail, Action<DownloadInfo>? onSuccess,
        Action<float>? onProgress) =>
        GameService.ContentFile_DownloadArtist(contentUrl, Answer(OnResponse_DownloadArtistImage, onFail, onSuccess), Guard(onProgress));

    /// <summary>Asks which of the songs the service still offers.</summary>
    public void CheckLicenseByIds(List<string> songIds, Action<string>? onError, Action<ILicenseCheckResponse>? onSuccess) =>
        GameService.CheckLicenseBySongIds(songIds, Answer(OnResponse_LicenseCheck, onError, onSuccess));

    /// <summary>
    /// Accepts only a SearchSongRequest. Another implementation of the interface fails with an
    /// InvalidCastException before anything is sent, so neither callback runs.
    /// </summary>
    void IQVNSDK.Search(ISearchSongRequest request, string? pageToken, Action<string>? onError, Action<ISearchSongResponse>? onSuccess) =>
        Search((SearchSongRequest)request, pageToken, onError, onSuccess);

    /// <summary>
    /// The callback needs no wrapper: Action is contravariant, so one that takes the interface type
    /// also serves where the concrete response type is expected. The other interface versions below
    /// rely on this too.
    /// </summary>
    void IQVNSDK.GetSong(string songId, Action<string>? onError, Action<ISingleSongResponse>? onSuccess, string extraFields) =>
        GetSong(songId, onError, onSuccess, extraFields);

    void IQVNSDK.DownloadContent(
        string slotId, string songId, string? contentId, Action<string>? onFail, Action<IDownloadInfo>? onSuccess,
        Action<float>? onProgress) =>
        DownloadContent(slotId, songId, contentId, onFail, onSuccess, onProgress);

    void IQVNSDK.SearchArtist(
        string? keyword, string? type, int popularityFrom, int popularityTo, string? pageToken, string? orderBy, Action<string>? onError,
        Action<IArtistResponse>? onSuccess) =>
        SearchArtist(keyword, type, popularityFrom, popularityTo, pageToken, orderBy, onError, onSuccess);

    void IQVNSDK.DownloadArtistImage(string contentUrl, Action<string>? onFail, Action<IDownloadInfo>? onSuccess,
        Action<float>? onProgress) =>
        DownloadArtistImage(contentUrl, onFail, onSuccess, onProgress);

    /// <summary>
    /// Builds the single handler that GameService calls with a response. It keeps no count, so the
    /// promise of one answer per request rests on GameService calling it once.
    /// </summary>
    private static Action<SdkResponse<T>> Answer<T>(Signal<SdkResponse<T>> signal, Action<string>? onError, Action<T>? onSuccess) =>
        response =>
        {
            // Data is read only on success and the message only on failure. A failure without a
            // message reaches onError as an empty string, so onError must not take empty text to
            // mean that nothing went wrong.
            if (response.IsSuccess) Utils.InvokeCallback(onSuccess, response.Data!);
            else Utils.InvokeCallback(onError, response.ErrorMessage ?? "");
            // Runs for both outcomes and after the callback, so the direct caller has already
            // handled the answer when general listeners hear of it.
            Utils.InvokeCallback(signal, response);
        };

    // A progress callback that throws must not end the download without an answer.
    private static Action<float> Guard(Action<float>? onProgress) => fraction => Utils.InvokeCallback(onProgress, fraction);

    /// <summary>
    /// Reads GameService at the time of the call, so the action works on the service that the
    /// facade holds then.
    /// </summary>
    private QVNSearchAction NewSearch() => new(GameService);
}
