/*
 * Builds the request for each catalogue query, awaits its exchange and reports the result to a
 * span and a callback. A query starts a root span, stops at RefuseWithoutKey if there is no access
 * key, and then ends through Succeed, Fail or FailWithException. These three close the span
 * through Conclude before they call back. The queries are async void, so a caller cannot await
 * them or catch what they throw; the catch block around each exchange turns exceptions into an
 * answer. Song answers are patched from the override table on the way, and searches can also use
 * the file cache.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// The four catalogue queries. Each returns at once and calls back with 1000, 2002 before sign-in has begun, or 3005 for a failed
/// exchange. A callback that throws is called a second time, with 2001.
/// </summary>
public sealed partial class GameService
{
    /// <summary>
    /// The records hold their response code as an int, so the enum value is cast once for all
    /// comparisons.
    /// </summary>
    private const int Succeeded = (int)ResultCode.Success;

    private static APIQueryKey Key => APIConstant.QueryKey;

    /// <summary>Searches songs. When the exchange fails, the first page of a playlist comes from the file cache.</summary>
    public async void GetSearchSong(
        string? keyword, string? playlist, string? type, string? paramKey, string? paramValue, List<string>? songIds,
        List<string>? includeContentIds, string? pageToken, Action<SdkResponse<ISearchSongResponse>>? callback, string? sortBy = "",
        Sort_Type sortType = Sort_Type.None, bool isOnlyPlaylist = false, int limit = QVNConstant.SONG_PER_PAGE, string? where = "",
        string? orderBy = "", string? extraFields = "")
    {
        var span = StartRootSpan(HoneycombEvents.GET_SEARCH_SONG, _searchSampling);
        if (RefuseWithoutKey(span, callback, "No AccessKey to calling API", "No AccessKey to calling API")) return;
        var path = Endpoint + APIConstant.Api.SEARCH;
        // Sort_Type.None becomes an empty value and is left out like the other empty pairs,
        // whereas the only-playlist flag is sent either way, as "true" or "false".
        var url = WithQuery(
            path, (Key.KEYWORD, keyword), (Key.PLAYLIST, playlist), (Key.TYPE, type), (Key.SONG_PARAMS_KEY, paramKey),
            (Key.SONG_PARAMS_VALUE, paramValue), (Key.PAGE_TOKEN, pageToken), (Key.SORT_BY, sortBy),
            (Key.SORT_TYPE, sortType == Sort_Type.None ? "" : sortType.ToString()), (Key.ONLY_PLAYLIST, isOnlyPlaylist ? "true" : "false"),
            (Key.ID_LIST, Utils.ArrayToString(songIds, ',', false)),
            (Key.INCLUDE_CONTENTS, Utils.ArrayToString(includeContentIds, ',', false)),
            (Key.LANGUAGE, Language), (Key.LIMIT, Text(limit)), (Key.WHERE, where), (Key.ORDER_BY, orderBy),
            (Key.EXTRA_FIELDS, extraFields));
        span.SetSearchSongProperties(url, keyword, playlist, type, sortBy, sortType, limit, where, orderBy)
            .SetRequestData(RestType.GET, APIConstant.Api.SEARCH);
        try
        {
            var page = await ExecuteGetSearchSongApi(url, RestType.GET, span);
            // One decision serves both directions: whether a good page may be saved and whether a
            // failed search may be answered from the cache.
            var isCacheable = SongList_ShouldCache(keyword, playlist, type, paramKey, songIds, pageToken);
            // Service errors and unreadable bodies, which have code 0, go on to the cache lookup
            // below. An empty success does not: it has already thrown and ends in the catch block.
            if (page.ResponseCode == Succeeded)
            {
                // Patching comes before saving, so the cached page holds the overridden
                // parameters.
                if (HasOverrides) OverrideSongParam(page, span);
                // The page is saved in the service's order, before it is sorted for this caller.
                // The save is not attempted for a search that may not be cached, and the flag is
                // then false.
                var saved = isCacheable && SongList_SaveTo_FileCache(playlist, pageToken, type, page, span);
                _logService.SendEvent_Search(path, Utils.GetHost(path), pageToken ?? "", page.total, page.data.Length, saved);
                SortSongsBySongIds(page, songIds);
                // An empty page is still a success. The first song is serialized only when
                // debugging, to spare that work otherwise.
                if (page.data.Length == 0) QVNDebug.Warning("Song response data is empty");
                else if (QVNDebug.IsDebuggable)
                    QVNDebug.Log("Song response, first song data: " + JsonMapper.Plain.Write(page.data[0], indented: true));
                span.SetSearchSongParams(path, Utils.GetHost(path), pageToken ?? "", page.total, page.data.Length, saved);
                Succeed(span, callback, page);
                return;
            }

            // Records the failed exchange on a child span, so it stays visible in the trace even
            // when the cache saves the search.
            var errorSpan = span.CreateChild(HoneycombEvents.CALL_API_ERROR).SetResponseCode(page.ResponseCode)
                .SetResultCode(ResultCode.NullResponseData);
            var cached = isCacheable ? SongList_LoadFrom_FileCache(playlist, pageToken, type, errorSpan) : null;
            if (cached != null)
            {
                span.SetSearchResultFromCache(true);
                // The table may have changed since the page was saved. Merge replaces keys that
                // are already there, so patching a second time adds no duplicates.
                if (HasOverrides) OverrideSongParam(cached, span);
            }

            // The child has to be finished before Succeed or Fail finishes its parent.
            errorSpan.FinishSpan();
            // A cached page is delivered with the ordinary success code; the mark that it came
            // from the cache is on the span.
            if (cached != null) Succeed(span, callback, cached);
            else Fail(span, callback, page, page.ErrorMessage);
        }
        catch (Exception exception)
        {
            FailWithException(span, callback, "Search song task exception: ", exception);
        }
    }

    /// <summary>
    /// Fetches one song by its id. It passes no separate root, so this query's own span is the one
    /// that Observe receives.
    /// </summary>
    public async void GetSong(string songId, Action<SdkResponse<SingleSongResponse>>? callback, string? extraFields = "")
    {
        var span = StartRootSpan(HoneycombEvents.GET_SONG, _contentSampling).SetSongId(songId);
        if (RefuseWithoutKey(span, callback)) return;
        span.SetRequestData(RestType.GET, APIConstant.Api.GET_SONG);
        try
        {
            var url = WithQuery(SongUrl(songId), (Key.LANGUAGE, Language), (Key.EXTRA_FIELDS, extraFields));
            var song = await ExecuteGetSongApi(url, RestType.GET, songId, span, null);
            if (song.ResponseCode != Succeeded)
            {
                // The callback gets this fixed text, while the service's own message goes to the
                // span.
                Fail(span, callback, song, "SingleSongResponse is null");
                return;
            }

            if (HasOverrides) OverrideSongParam(song, span);
            Succeed(span, callback, song);
        }
        catch (Exception exception)
        {
            // Failed answers were already reported by ExecuteGetSongApi; this event covers what
            // was thrown, such as the empty body.
            _logService.SendEvent_Download(new DataRequest_Download { failure_reason = exception.Message });
            FailWithException(span, callback, "GetSong task exception: ", exception);
        }
    }

    /// <summary>
    /// Searches artists by genre, by popularity range or by keyword. The keyword is not used for a
    /// popularity search, and the range is not used for the other two.
    /// </summary>
    public async void SearchArtist(
        string? keyword, SearchArtistType type, int popularityFrom, int popularityTo, string? pageToken, string? orderBy, int limit,
        Action<SdkResponse<ArtistResponse>>? callback)
    {
        var path = Endpoint + APIConstant.Api.GET_ARTISTS;
        // The span's name depends on the kind of search, so this choice comes before the span and
        // the key check. Both bounds are inclusive: 40 and 80 give
        // "popularity>=40,popularity<=80".
        var (name, url) = type switch
        {
            SearchArtistType.Genre =>
                (HoneycombEvents.SEARCH_ARTIST_BY_ARTIST_GENRE, WithQuery(path, (Key.TYPE, "genres"), (Key.KEY_VALUE, keyword))),
            SearchArtistType.Popularity => (HoneycombEvents.SEARCH_ARTIST_BY_ARTIST_POPULARITY,
                WithQuery(path, (Key.POPULARITY, $"popularity>={Text(popularityFrom)},popularity<={Text(popularityTo)}"))),
            _ => (HoneycombEvents.SEARCH_ARTIST, WithQuery(path, (Key.KEYWORD, keyword))),
        };
        var span = StartRootSpan(name, _contentSampling);
        if (RefuseWithoutKey(span, callback)) return;
        // Adds the pairs common to all three kinds. Only the new values are escaped, so those
        // already in the URL are not escaped twice.
        url = WithQuery(url, (Key.PAGE_TOKEN, pageToken), (Key.LANGUAGE, Language), (Key.LIMIT, Text(limit)), (Key.ORDER_BY, orderBy));
        try
        {
            var (call, request) = StartCall(span.SetRequestData(RestType.GET, APIConstant.Api.GET_ARTISTS), url);
            var page = await ExecuteArtistApi(url, RestType.GET, span, call, request);
            if (page.ResponseCode == Succeeded) Succeed(span.SetSearchResultCount(page.total), callback, page);
            else Fail(span, callback, page, "ArtistResponse is null");
        }
        catch (Exception exception)
        {
            FailWithException(span, callback, "Get song task exception: ", exception);
        }
    }

    /// <summary>Asks which of the songs the service still offers.</summary>
    public async void CheckLicenseBySongIds(List<string> songIds, Action<SdkResponse<ILicenseCheckResponse>>? callback)
    {
        var span = StartRootSpan(HoneycombEvents.LICENSE_CHECK, _contentSampling);
        if (RefuseWithoutKey(span, callback)) return;
        try
        {
            var url = Endpoint + APIConstant.Api.LICENSE;
            // The ids travel in the POST body, so they need no query escaping.
            var body = JsonMapper.Plain.Write(new LicenseCheckRequest { song_ids = songIds });
            var (call, request) = StartCall(span.SetRequestData(RestType.POST, APIConstant.Api.LICENSE), url);
            var answer = await ExecuteCheckLicenseApi(url, RestType.POST, body, span, call, request);
            // An empty body counts as an empty list here, so it can arrive as a success with no
            // songs.
            if (answer.ResponseCode == Succeeded) Succeed(span, callback, answer);
            else Fail(span, callback, answer, answer.ErrorMessage);
        }
        catch (Exception exception)
        {
            FailWithException(span, callback, "GetSong task exception: ", exception);
        }
    }

    /// <summary>Puts the page's songs into the order of the ids. Songs that were not asked for come first.</summary>
    public static void SortSongsBySongIds(SearchSongResponse page, List<string>? songIds)
    {
        // Sorts in place. IndexOf gives -1 for an unknown id, which puts it first: with ids b, a,
        // the songs a, x, b become x, b, a. The sort is not stable, so several unknown songs may
        // change places among themselves. Without ids the page keeps its order.
        if (songIds is { Count: > 0 }) page.data.AsSpan().Sort((a, b) => songIds.IndexOf(a.id) - songIds.IndexOf(b.id));
    }

    /// <summary>Appends the pairs that have a value, escaped so that no value ("rock&amp;roll") can change the request.</summary>
    private static string WithQuery(string url, params (string Key, string? Value)[] pairs) => pairs.Aggregate(
        url,
        (built, pair) => built.AddQuery(pair.Key, QuerySyntax().Replace(pair.Value ?? "", found => Uri.EscapeDataString(found.Value))));

    // "=" and "," stay: they cannot end a value, and the service's filters are written with them.
    [GeneratedRegex("[%&#+ ]")]
    private static partial Regex QuerySyntax();

    /// <summary>
    /// The current culture could write the minus sign with another character, which the service
    /// might not read.
    /// </summary>
    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Returns true when the query must stop; span and callback are then already served, and the
    /// callback has run before the query returns. The span and the caller may get different texts.
    /// </summary>
    private bool RefuseWithoutKey<T>(
        Activity span, Action<SdkResponse<T>>? callback, string spanError = "AccessKey is empty", string message = "AccessKey is empty.")
    {
        if (HasAccessKey) return false;
        span.SetResultCode(ResultCode.InvalidAccessKey).FinishSpan(spanError);
        callback?.Invoke(new(ResultCode.InvalidAccessKey, message));
        return true;
    }

    private static void Succeed<T>(Activity span, Action<SdkResponse<T>>? callback, T data)
    {
        // Closing the span first matters when the callback throws: FailWithException then runs,
        // but Conclude leaves the recorded success as it is.
        Conclude(span, ResultCode.Success, "");
        callback?.Invoke(new(ResultCode.Success, data));
    }

    /// <summary>
    /// The service's code and message go to the span. The callback gets only the general code and
    /// the text chosen by the query.
    /// </summary>
    private static void Fail<T>(Activity span, Action<SdkResponse<T>>? callback, IResponse answer, string message)
    {
        Conclude(span.SetResponseCode(answer.ResponseCode), ResultCode.NullResponseData, answer.ErrorMessage);
        callback?.Invoke(new(ResultCode.NullResponseData, message));
    }

    /// <summary>
    /// Also ends the downloads. The log gets the whole exception with its stack trace, the span and
    /// the callback only its message.
    /// </summary>
    private static void FailWithException<T>(Activity span, Action<SdkResponse<T>>? callback, string logPrefix, Exception exception)
    {
        QVNDebug.Warning(logPrefix + exception);
        Conclude(span, ResultCode.ExceptionFlow, exception.Message);
        callback?.Invoke(new(ResultCode.ExceptionFlow, exception.Message));
    }

    /// <summary>A span that is already finished, as after a 401, keeps the result with which it was sent.</summary>
    private static void Conclude(Activity span, ResultCode code, string error)
    {
        if (!span.IsFinished) span.SetResultCode(code).FinishSpan(error);
    }
}
