/*
 * Carries one span's data from its creation to the exporter. The Activity constructor builds the
 * record with fresh ids and a start time; for a child, SetParent then moves it into the parent's
 * trace and the start time is set again. Activity's setters fill the fields while the operation
 * runs, and FinishTrace fixes the end and the duration just before the record is sent. Fields
 * marked ConsistentValue are found by reflection over public fields and copied between the records
 * of a tree, so a marked member must remain a public field.
 */
using System.Security.Cryptography;
using System.Text.Json.Serialization;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>The record of one span: its identity, its times and what the operation noted while it worked.</summary>
public sealed class TraceData(string name) : BaseDataHoneyComb
{
    /// <summary>
    /// AllTrace means that a new child copies the value from its parent, and that ConsistentValue
    /// spreads it from the top of the tree downwards.
    /// </summary>
    [JsonPropertyName("honeycomb.lib_name"), ConsistentValue(ConsistentType.AllTrace)] public string lib_honeycomb_name = "";
    [JsonPropertyName("honeycomb.lib_version")] public string lib_honeycomb_version = "";
    [JsonPropertyName("event_name")] public string event_name = "";
    [JsonPropertyName("endpoint")] public string endpoint = "";
    /// <summary>
    /// Sixteen hex digits are 8 random bytes. Children refer to this id through their parent_id, so
    /// it must not change once a child exists.
    /// </summary>
    [JsonPropertyName("trace.span_id")] public string span_id = NewId(16);
    /// <summary>
    /// Empty on a root span, and filled only by SetParent.
    /// </summary>
    [JsonPropertyName("trace.parent_id")] public string parent_id = "";
    /// <summary>
    /// Each record draws its own 32 digits, but SetParent replaces them in a child, so the root's
    /// id becomes the id of the whole trace.
    /// </summary>
    [JsonPropertyName("trace.trace_id")] public string trace_id = NewId(32);
    /// <summary>
    /// On the right, the name is the constructor's parameter; inside the methods it means this
    /// field.
    /// </summary>
    [JsonPropertyName("name")] public string name = name;
    [JsonPropertyName("service.name")] public string service_name = "qvn-sdk";
    /// <summary>
    /// Holds whole milliseconds. A float is exact for these up to 16,777,216, about 4.6 hours, and
    /// rounds beyond that.
    /// </summary>
    [JsonPropertyName("duration_ms")] public float duration_ms;
    /// <summary>
    /// Milliseconds that CurrentTime adds to the device's clock; a child takes its parent's value.
    /// </summary>
    [JsonPropertyName("deltaTimestamp")] public long deltaTimestamp;
    [JsonPropertyName("content_length")] public long content_length;
    [JsonPropertyName("content_encoding")] public string content_encoding = "";
    [JsonPropertyName("firebase_config_fetched")] public bool firebase_config_fetched = Sdk.IsFirebaseConfigFetched;
    [JsonPropertyName("region_code")] public string region_code = "";

    [JsonPropertyName("search.limit")] public string limit = "";
    [JsonPropertyName("search.keyword")] public string keyword = "";
    [JsonPropertyName("search.playlist")] public string playlist = "";
    [JsonPropertyName("search.sortBy")] public string sortBy = "";
    [JsonPropertyName("search.sortType")] public string sortType = "";
    [JsonPropertyName("search.type")] public string type = "";
    [JsonPropertyName("search.where")] public string where = "";
    [JsonPropertyName("search.orderBy")] public string orderBy = "";
    [JsonPropertyName("search.endpoint_path")] public string endPointPath = "";
    [JsonPropertyName("search.endpoint_hostname")] public string endPointHostName = "";
    [JsonPropertyName("search.endpoint_ip")] public string endPointIp = "";
    [JsonPropertyName("search.search_page_index")] public int searchPageIndex;
    [JsonPropertyName("search.search_token")] public string searchToken = "";
    /// <summary>
    /// Text, because SetSearchResultCount writes "null" for a count below 1; empty means that no
    /// count was set.
    /// </summary>
    [JsonPropertyName("search.result.count")] public string resultCount = "";
    [JsonPropertyName("search.result.song_per_page")] public int resultPerPage;
    [JsonPropertyName("search.result.cache_succeeded")] public string resultCacheSucceeded = "";
    [JsonPropertyName("search.result.from_cache")] public bool searchResultFromCache;
    [JsonPropertyName("search.result.overrided_count")] public int searchResultOverridedCount;
    [JsonPropertyName("error")] public bool error;

    // The blank at the end is part of the key.
    [JsonPropertyName("error.message ")] public string errorMessage = "";
    /// <summary>
    /// FinishSpan fills this for a failure only, and leaves it empty when the parent has already
    /// recorded its own place in the code.
    /// </summary>
    [JsonPropertyName("error.stacktrace")] public string errorStackTrace = "";

    [JsonPropertyName("download.file_type")] public string download_file_type = "";
    [JsonPropertyName("download.song_id")] public string download_song_id = "";
    [JsonPropertyName("download.song_name")] public string download_song_name = "";
    [JsonPropertyName("download.cdn")] public string download_cdn = "";
    [JsonPropertyName("download.cdn_name"), ConsistentValue(ConsistentType.AllTrace)] public string download_cdn_name = "";
    [JsonPropertyName("download.retry_time")] public int download_retry_time;
    [JsonPropertyName("download.ttfb_ms")] public int download_ttfb;
    [JsonPropertyName("download.download_link")] public string download_link = "";
    [JsonPropertyName("download.complete_time_ms")] public int download_complete_time;
    [JsonPropertyName("download.file_size_bytes")] public int download_file_size;
    [JsonPropertyName("download.download_speed_bps")] public int download_speed;
    [JsonPropertyName("download.reason")] public string download_reason = "";
    [JsonPropertyName("download.condition")] public string download_condition = "";
    [JsonPropertyName("download.result")] public string download_result = "";
    [JsonPropertyName("download.method")] public string download_method = "";

    [JsonPropertyName("override.data_hash")] public string override_data_hash = "";
    [JsonPropertyName("override.data_size_byte")] public int override_data_size;
    [JsonPropertyName("override.song_count")] public int override_song_count;
    [JsonPropertyName("override.data_header")] public string override_data_header = "";
    /// <summary>
    /// One trace in this many is kept. FinishTrace treats 0 as not set, and PreSampling keeps
    /// nothing at 0. Children means that a change spreads down from a span, never up.
    /// </summary>
    [JsonPropertyName("sampling_value"), ConsistentValue(ConsistentType.Children)] public int samplingValue;

    [JsonPropertyName("app.pause_system_time_ms")] public long app_pause_system_time_ms;
    [JsonPropertyName("app.resume_system_time_ms")] public long app_resume_system_time_ms;
    [JsonPropertyName("app.pause_unity_time_ms")] public long app_pause_unity_time_ms;
    [JsonPropertyName("app.resume_unity_time_ms")] public long app_resume_unity_time_ms;
    [JsonPropertyName("app.pause_duration_ms")] public long app_pause_duration_ms;
    [JsonPropertyName("app.user_minimized")] public bool app_user_minimized;

    /// <summary>
    /// The times marked JsonIgnore stay out of the JSON, which gets the duration computed from them
    /// instead.
    /// </summary>
    [JsonIgnore] public DateTime startTime;
    [JsonIgnore] public DateTime endTime;
    [JsonIgnore] public DateTime timestamp;
    [JsonIgnore, ConsistentValue(ConsistentType.Children)] public bool samplingStatus;
    /// <summary>
    /// Also left out of the JSON, so code that exports a record has to write these pairs itself.
    /// Activity.SetAttribute adds them, and a repeated key throws.
    /// </summary>
    [JsonIgnore] public Dictionary<string, string> dynamicAttributes = [];

    /// <summary>The span that owns the record.</summary>
    [JsonIgnore] public Activity? Activity { get; internal set; }
    [JsonIgnore] public bool SamplingStatus => samplingStatus;
    [JsonIgnore] public int SamplingValue => samplingValue;
    [JsonIgnore] public DateTime Timestamp => timestamp;
    /// <summary>
    /// Returns the dictionary itself, so a change made through this property changes the record.
    /// </summary>
    [JsonIgnore] public Dictionary<string, string> DynamicAttributes => dynamicAttributes;

    /// <summary>The device's time with the clock correction.</summary>
    [JsonIgnore] public DateTime CurrentTime => Clock.UtcNow.AddMilliseconds(deltaTimestamp);

    /// <summary>
    /// Both fields move together, because Activity.SetDeltaTime computes the shifted start from
    /// timestamp while FinishTrace measures from startTime.
    /// </summary>
    public void SetStartTime(DateTime time)
    {
        startTime = time;
        timestamp = time;
    }

    public void SetParent(TraceData parent)
    {
        trace_id = parent.trace_id;
        parent_id = parent.span_id;
        // The child must share the correction: its start comes from the parent's corrected clock,
        // and its end from its own CurrentTime.
        deltaTimestamp = parent.deltaTimestamp;
        samplingStatus = parent.samplingStatus;
        samplingValue = parent.samplingValue;
        // This field has no ConsistentValue mark, so this copy at creation is how a child gets the
        // parent's method.
        download_method = parent.download_method;
    }

    /// <param name="manualEndTime">Unix milliseconds, or 0 for now.</param>
    public void FinishTrace(long manualEndTime)
    {
        // A manual end is used as given, without deltaTimestamp, so it has to be on the same
        // corrected clock as the start. As 0 stands for now, the Unix epoch itself cannot be
        // passed.
        endTime = manualEndTime != 0 ? Utils.FromUnixTime(manualEndTime) : CurrentTime;
        // The cast drops the fraction, so 1234.9 ms becomes 1234. The correction cancels out when
        // start and end both carry it: with 500 ms added, 1000 to 4000 becomes 1500 to 4500, still
        // 3000.
        duration_ms = (long)(endTime - startTime).TotalMilliseconds;
        // Only a warning: the span still finishes and is sent.
        QVNDebug.WarningIf(samplingValue == 0, name + " not set sampling value");
    }

    /// <summary>
    /// The argument counts hex characters, not bytes. Static, so that the field initializers can
    /// call it.
    /// </summary>
    private static string NewId(int digits) => RandomNumberGenerator.GetHexString(digits, lowercase: true);
}
