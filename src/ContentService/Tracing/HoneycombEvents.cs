/*
 * Holds the fixed texts of tracing: the names that spans are created with, and the header names
 * and formats that tie a request to its trace. A span's name goes through the Activity constructor
 * into its record under the key "name", so a changed value changes what readers of the records
 * must look for. The values are compile-time constants copied into each assembly that uses them,
 * so those must be rebuilt after a change.
 */
namespace Music.QVN;

/// <summary>The names of the SDK's spans.</summary>
public static class HoneycombEvents
{
    public const string INIT = "qvn_init";
    public const string REFRESH = "qvn_refresh";
    public const string GET_SONG_CONTENTS = "qvn_get_song_contents";
    public const string GET_SONG_CONTENT_FROM_MEMORY_CACHE = "qvn_get_song_content_from_memory_cache";
    public const string LOAD_SONG_LIST_FROM_FILE_CACHE = "qvn_load_song_list_from_file_cache";
    public const string SAVE_SONG_LIST_TO_FILE_CACHE = "qvn_save_song_list_to_file_cache";
    public const string SET_OVERRIDE_DATA = "qvn_set_override_data";
    public const string DOWNLOAD_ARTIST_CONTENT = "qvn_download_artist_content";
    public const string DOWNLOAD_FILE = "qvn_download_file";
    public const string GET_SONG = "qvn_get_song";
    public const string GET_SEARCH_SONG = "qvn_get_search_song";
    public const string CALL_API = "qvn_call_api";
    public const string API_REQUEST = "qvn_api_request";
    public const string API_RESPONSE = "qvn_api_response";
    public const string RESPONSE_HANDLER = "qvn_response_handler";
    public const string CALL_API_ERROR = "qvn_call_api_error";
    public const string LICENSE_CHECK = "qvn_license_check";
    public const string DOWNLOADER_WEBCLIENT = "qvn_downloader_webclient";
    /// <summary>
    /// A record shows the value and not the constant's name, so look for "unitywebrequest" where
    /// the code says FRAME.
    /// </summary>
    public const string DOWNLOADER_FRAME = "qvn_downloader_unitywebrequest";
    public const string WEBCLIENT_DOWNLOAD = "qvn_webclient_download";
    public const string WEBCLIENT_DOWNLOAD_BACKUP = "qvn_webclient_download_backup";
    public const string FRAME_DOWNLOAD = "qvn_unitywebrequest_download";
    public const string FRAME_DOWNLOAD_BACKUP = "qvn_unitywebrequest_download_backup";
    public const string SEARCH_ARTIST = "qvn_search_artist";
    public const string SEARCH_ARTIST_BY_ARTIST_GENRE = "qvn_search_artist_by_artist_genre";
    public const string SEARCH_ARTIST_BY_ARTIST_POPULARITY = "qvn_search_artist_by_artist_popularity";
    public const string DOWNLOAD_CONTENT = "qvn_download_content";
    public const string LOAD_SONG_CONTENT_FROM_STREAMING_ASSET = "qvn_load_song_content_from_streaming_asset";
    public const string LOAD_SONG_CONTENT_FROM_FILE_CACHE = "qvn_load_song_content_from_file_cache";
    public const string GET_EMBEDDED_PLAYLIST = "qvn_get_embedded_playlist";
    public const string GET_SEARCH_SONG_SUCCESS = "qvn_get_search_song_success";
    public const string CACHE_PLAYLIST = "qvn_cache_playlist";
    public const string NETWORK_TIME = "qvn_network_time";
    public const string LOAD_FROM_CACHE = "qvn_load_from_cache";
    public const string PAUSE_TIME = "qvn_pause_time";
}

/// <summary>The headers and formats with which a request names its span.</summary>
public static class TraceConstants
{
    public const string HEADER_HONEYCOMB_TRACE = "x-honeycomb-trace";
    /// <summary>
    /// Made for string.Format, with the trace id first and the parent id second; swapped arguments
    /// would still give a well-formed header.
    /// </summary>
    public const string HEADER_HONEYCOMB_TRACE_VALUES_FORMAT = "1;trace_id={0},parent_id={1}";
    /// <summary>
    /// The format above spells out this label itself, so change both together.
    /// </summary>
    public const string HONEYCOMB_TRACE_ID = "trace_id";
    public const string HONEYCOMB_PARENT_ID = "parent_id";
    public const string HEADER_HONEYCOMB_TIMESTAMP = "x-honeycomb-timestamp";
    /// <summary>
    /// The quotes make the separators literal, as an unquoted colon would follow the culture. The Z
    /// is literal too and converts nothing, so the time must already be UTC. Fractions are cut to
    /// three digits: 5.9 ms gives ".005Z".
    /// </summary>
    public const string TIMESTAMP_FORMAT = "yyyy'-'MM'-'dd'T'HH':'mm':'ss'.'fff'Z'";
    public const string TIMESTAMP_NETWORK_FORMAT = TIMESTAMP_FORMAT;
}
