/*
 * Writes what an operation learns while it runs into its span's TraceData, the record that
 * FinishSpan later hands to the exporter. The setters pass their change to the private Set, which
 * applies it at once to the shared Trace object. A change stays on this one span, except that the
 * CDN name spreads over the trace through ConsistentValue and the HTTP status climbs the parents.
 * Call the setters before the span is finished, since Finish sends the record only once and a
 * later change is not sent again.
 */
using System.Globalization;

namespace Music.QVN;

/// <summary>Setters of the span's record. Each returns the span, so that calls chain.</summary>
public sealed partial class Activity
{
    /// <summary>
    /// Replaces the default "qvn-sdk" on this span alone. Children do not inherit it, so each needs
    /// its own call, as CreateChildWithServiceName makes.
    /// </summary>
    public Activity SetServiceName(string serviceName) => Set(data => data.service_name = serviceName);
    public Activity SetEndpoint(string url) => Set(data => data.endpoint = url);
    public Activity SetRegionCode(string code) => Set(data => data.region_code = code);
    public Activity SetSongId(string id) => Set(data => data.song_id = id);
    public Activity SetSlotId(string id) => Set(data => data.slot_id = id);
    public Activity SetSearchResultFromCache(bool fromCache) => Set(data => data.searchResultFromCache = fromCache);
    public Activity SetSearchResultOverideCount(int count) => Set(data => data.searchResultOverridedCount = count);

    public Activity SetFileType(string type) => Set(data => data.download_file_type = type);
    public Activity SetSongName(string name) => Set(data => data.download_song_name = name);
    public Activity SetDownloadCDN(string cdn) => Set(data => data.download_cdn = cdn);
    public Activity SetDownloadLink(string url) => Set(data => data.download_link = url);
    /// <summary>
    /// A child copies this value once, in TraceData.SetParent, so set it before creating the
    /// children; a later change does not reach those that exist.
    /// </summary>
    public Activity SetDownloadMethod(string method) => Set(data => data.download_method = method);
    public Activity SetDownloadRetryTime(int attempt) => Set(data => data.download_retry_time = attempt);
    public Activity SetTimeToFirstByte_Milisec(int milliseconds) => Set(data => data.download_ttfb = milliseconds);
    public Activity SetCompleteTime(int milliseconds) => Set(data => data.download_complete_time = milliseconds);
    public Activity SetFileSize(int bytes) => Set(data => data.download_file_size = bytes);
    public Activity SetDownloadSpeed(int bytesPerSecond) => Set(data => data.download_speed = bytesPerSecond);
    public Activity SetReason(string reason) => Set(data => data.download_reason = reason);
    public Activity SetDownloadCondition(string condition) => Set(data => data.download_condition = condition);
    public Activity SetDownloadResult(string result) => Set(data => data.download_result = result);

    public Activity SetOverrideData_Hash(string hash) => Set(data => data.override_data_hash = hash);
    public Activity SetOverrideData_Header(string header) => Set(data => data.override_data_header = header);
    public Activity SetOverrideData_Size(int size) => Set(data => data.override_data_size = size);
    public Activity SetOverrideData_SongCount(int count) => Set(data => data.override_song_count = count);

    /// <exception cref="ArgumentException">The key is already set.</exception>
    public Activity SetAttribute(string key, string value) => Set(data => data.dynamicAttributes.Add(key, value));

    /// <summary>
    /// Any count below 1 becomes the text "null", so an empty result and a negative count read
    /// alike: 0 gives "null", 12 gives "12".
    /// </summary>
    public Activity SetSearchResultCount(int count) => Set(data => data.resultCount = count < 1 ? "null" : Text(count));

    /// <summary>Sets the name on the whole trace.</summary>
    public Activity SetCDNName(string name) => Set(data =>
    {
        data.download_cdn_name = name;
        // Must follow the assignment, because ConsistentValue reads the value back from this
        // record. It climbs at most 50 ancestors and writes to the whole subtree of the topmost
        // one reached.
        ConsistentValue(data, nameof(TraceData.download_cdn_name));
    });

    public Activity SetRequestData(RestType method, string path) => Set(data =>
    {
        data.request_method = method.ToString();
        data.request_path = path;
    });

    /// <summary>Records nothing for an answer that was not encoded.</summary>
    public Activity SetContentData(long length, string? encoding) => Set(data =>
    {
        // The length is skipped along with the encoding, and values from an earlier call stay as
        // they are.
        if (string.IsNullOrEmpty(encoding)) return;
        data.content_length = length;
        data.content_encoding = encoding.Trim();
    });

    /// <summary>
    /// Leaving out the message or detail writes empty text, so a second call with only a code
    /// clears those of the first.
    /// </summary>
    public Activity SetResponseCode(int code, string message = "", string detail = "") => Set(data =>
    {
        data.response_code = code;
        data.response_message = message;
        data.response_detail = detail;
    });

    /// <summary>Sets the HTTP status on this span and all its ancestors.</summary>
    public Activity SetStatusCode(int code) => Set(data =>
    {
        data.status_code = Text(code);
        // The call repeats up to the root, each span writing its own record. An ancestor therefore
        // shows the status set last by itself or any descendant, while siblings are untouched.
        Parent?.SetStatusCode(code);
    });

    public Activity SetResultCode(ResultCode code) => Set(data =>
    {
        data.result_code = (int)code;
        data.result_message = code.ToString();
    });

    public Activity SetSearchSongProperties(
        string endpoint, string? keyword, string? playlist, string? type, string? sortBy, Sort_Type sortType, int limit,
        string? where, string? orderBy) => Set(data =>
    {
        // This is the field that SetEndpoint writes too, so the later of the two calls wins.
        data.endpoint = endpoint;
        data.keyword = keyword ?? "";
        data.playlist = playlist ?? "";
        data.type = type ?? "";
        data.sortBy = sortBy ?? "";
        data.sortType = sortType.ToString();
        data.limit = Text(limit);
        data.where = where ?? "";
        data.orderBy = orderBy ?? "";
    });

    /// <summary>
    /// SetSearchResultCount runs first and returns this same span, so its rule for counts below 1
    /// holds here too.
    /// </summary>
    public Activity SetSearchSongParams(
        string endPointPath, string endPointHostName, string searchToken, int resultCount, int resultPerPage,
        bool resultCacheSucceeded) => SetSearchResultCount(resultCount).Set(data =>
    {
        data.endPointPath = endPointPath;
        data.endPointHostName = endPointHostName;
        data.searchToken = searchToken;
        data.resultPerPage = resultPerPage;
        // Stored as "True" or "False", which differs from the empty text of a record where it was
        // never set.
        data.resultCacheSucceeded = resultCacheSucceeded.ToString();
    });

    public Activity SetAppPauseTime(long systemTimeMs, long engineTimeMs) => Set(data =>
    {
        data.app_pause_system_time_ms = systemTimeMs;
        data.app_pause_unity_time_ms = engineTimeMs;
        // SetAppResumeTime leaves this flag true, so it tells that a pause happened, not that the
        // app is paused now.
        data.app_user_minimized = true;
    });

    public Activity SetAppResumeTime(long systemTimeMs, long engineTimeMs, long pauseDurationMs) => Set(data =>
    {
        data.app_resume_system_time_ms = systemTimeMs;
        data.app_resume_unity_time_ms = engineTimeMs;
        // Pauses add up while the resume times keep only the last one: pauses of 3000 and 4500 ms
        // give 7500.
        data.app_pause_duration_ms += pauseDurationMs;
    });

    /// <summary>
    /// The invariant culture keeps the text independent of the device's language settings, for
    /// example in the minus sign.
    /// </summary>
    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    private Activity Set(Action<TraceData> change)
    {
        change(Trace);
        return this;
    }
}
