/*
 * Gathers the strings that requests are built from and answers are read with, so that a path,
 * header or key is spelled in one place. Code reaches them through the three instances on
 * APIConstant, for example APIConstant.Api.GET_SONG. Some are compared as well as sent: INIT and
 * REFRESH decide whether a call's bodies are logged, and AUTHORIZATION decides which header value
 * is masked. The member names of RestType go out as the HTTP verb, so renaming one changes the
 * request.
 */
namespace Music.QVN;

/// <summary>The HTTP method of a request.</summary>
public enum RestType { GET, POST, PUT, DELETE }

/// <summary>The paths, header names and query keys of the content API.</summary>
public static class APIConstant
{
    public static API Api { get; } = new();
    public static APIHeader Header { get; } = new();
    public static APIQueryKey QueryKey { get; } = new();
}

/// <summary>Paths below the endpoint.</summary>
public sealed class API
{
    public readonly string INIT = "/init";
    public readonly string SEARCH = "/search";
    public readonly string REFRESH = "/refresh";
    /// <summary>
    /// Ends with a slash because the escaped song id is appended directly: the id "a b" gives
    /// /song/a%20b.
    /// </summary>
    public readonly string GET_SONG = "/song/";
    public readonly string GET_ARTISTS = "/artists";
    public readonly string LICENSE = "/license";
}

/// <summary>Names of request and response headers.</summary>
public sealed class APIHeader
{
    public readonly string AUTHORIZATION = "x-access-token";
    public readonly string VERSION = "version";
    public readonly string COOKIE = "Cookie";
    public readonly string CDN_PROVIDER = "cdn-provider";
    /// <summary>
    /// SetContentCompressed offers gzip and deflate here, the two codings that ResponseBody
    /// unpacks. Offering another would leave such a body undecoded.
    /// </summary>
    public readonly string ACCEPT_ENCODING = "Accept-Encoding";
    /// <summary>
    /// Observability.From reads this name and the two server names below from the headers of an
    /// answer.
    /// </summary>
    public readonly string CLIENT_SENT = "x-honeycomb-timestamp-client-sent";
    public readonly string SERVER_SENT = "x-honeycomb-timestamp-server-sent";
    public readonly string SERVER_RECEIVE = "x-honeycomb-timestamp-server-received";
    public readonly string CLIENT_RECEIVE = "x-honeycomb-timestamp-client-received";
    public readonly string TRACE_PARENT = "traceparent";
    public readonly string TRACE_STATE = "tracestate";
}

/// <summary>Keys of query parameters.</summary>
public sealed class APIQueryKey
{
    public readonly string KEYWORD = "keyword";
    public readonly string PLAYLIST = "playlist";
    public readonly string TYPE = "type";
    public readonly string KEY_VALUE = "keyvalue";
    public readonly string PAGE_TOKEN = "page_token";
    public readonly string SORT_BY = "sort_by";
    public readonly string SORT_TYPE = "sort_type";
    public readonly string ONLY_PLAYLIST = "only_playlist";
    public readonly string LIMIT = "limit";
    public readonly string WHERE = "where";
    public readonly string ORDER_BY = "order_by";
    public readonly string LANGUAGE = "language";
    public readonly string ID_LIST = "id_list";
    public readonly string SONG_PARAMS_KEY = "song_params_key";
    public readonly string SONG_PARAMS_VALUE = "song_params_value";
    public readonly string INCLUDE_CONTENTS = "include_contents";
    public readonly string POPULARITY = "popularity";
    public readonly string EXTRA_FIELDS = "extra_fields";
    public readonly string SONG_IDS = "song_ids";
}
