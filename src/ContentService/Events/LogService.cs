/*
 * Turns each SendEvent call into a record whose public fields become the event's parameters. Send
 * writes the record as JSON and reads the event's name back from it, and Log adds the common
 * facts, has EventParameters check the result and hands it to the static Analytics. Sending is
 * synchronous up to LogEvent, with no queue: an event logged while Analytics is null is lost. The
 * enable flag belongs to the instance, whereas Analytics is shared by all instances.
 */
using System.Globalization;
using Music.QVN.Playback;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>Builds the record of each event and sends it, with the SDK, device and application facts, to <see cref="Analytics"/>.</summary>
public sealed class LogService : ILogService
{
    /// <summary>
    /// Events are on until the game turns them off. Log looks at the flag late, so its log line and
    /// the check of the event name happen even when it is false.
    /// </summary>
    private bool _enableFirebaseAnalytics = true;

    /// <summary>The game sets it; without one the events go nowhere.</summary>
    public static ISdkAnalytics? Analytics { get; set; }

    public void SetEnable_FirebaseAnalytics(bool enable) => _enableFirebaseAnalytics = enable;

    public void SetFireBaseProperty_UserZelId(string userId)
    {
        if (_enableFirebaseAnalytics) Analytics?.SetUserProperty("zel_id", userId);
        else QVNDebug.Warning("Please Enable Firebase Analytics");
    }

    /// <summary>
    /// The last flag is a boolean in the record, and EventParameters turns it into the text "True"
    /// or "False", since parameters are numbers or texts.
    /// </summary>
    public void SendEvent_Init(
        string honeyCombPluginVersion, string endPointPath, string endPointHostName, string gameId, string gameName, string productCode,
        string mediaBaseUrl, string cdnProvider, bool useFrameDownloader, string failureReason) => Send(new DataRequest_Init
        {
            honeycomb_version = honeyCombPluginVersion,
            endpoint_path = endPointPath,
            endpoint_hostname = endPointHostName,
            game_id = gameId,
            game_name = gameName,
            product_code = productCode,
            media_base_url = mediaBaseUrl,
            cdn_provider = cdnProvider,
            use_unity_downloader = useFrameDownloader,
            failure_reason = failureReason,
        });

    public void SendEvent_Search(
        string endPointPath, string endPointHostName, string searchToken, int resultCount, int resultPerPage, bool resultIsCached) =>
        Send(new DataRequest_Search
        {
            endpoint_path = endPointPath,
            endpoint_hostname = endPointHostName,
            search_token = searchToken,
            result_count = resultCount,
            result_per_page = resultPerPage,
            result_cache_succeeded = resultIsCached,
        });

    public void SendEvent_Download(DataRequest_Download record) => Send(record);

    public void SendEvent_DownloadContent_Start(string fileType, string songId, string songName, string downloadCDN) =>
        Send(new DataDownloadContentStart { file_type = fileType, song_id = songId, song_name = songName, download_CDN = downloadCDN });

    public void SendEvent_DownloadContent_Success(
        string fileType, string songId, string songName, string downloadCDN, long completeTimeMs, int retryTime, long fileSize)
    {
        // Kilobytes of 1024 bytes per second: 2,048,000 bytes in 4000 ms are 2000 KB in 4 s, sent
        // as "500.00KB/s". A time below 1 ms gives 0 and avoids a division by zero. The invariant
        // culture below keeps the decimal point the same on every device.
        var speed = completeTimeMs < 1 ? 0 : fileSize / 1024f / (completeTimeMs / 1000f);
        Send(new DataDownloadContentSuccess
        {
            file_type = fileType,
            complete_time = completeTimeMs,
            retry_time = retryTime,
            song_id = songId,
            song_name = songName,
            download_CDN = downloadCDN,
            file_size = fileSize,
            download_speed = string.Create(CultureInfo.InvariantCulture, $"{speed:#0.00}KB/s"),
        });
    }

    public void SendEvent_DownloadContent_Fail(string fileType, string songId, string songName, string downloadCDN, string reason) => Send(
        new DataDownloadContentFail
        {
            file_type = fileType,
            reason = reason,
            song_id = songId,
            song_name = songName,
            download_CDN = downloadCDN,
        });

    /// <summary>
    /// No song name is taken here, so song_name stays empty in the record and EventParameters.From
    /// leaves it out of the event.
    /// </summary>
    public void SendEvent_GetSongContent_Condition(string fileType, string songId, string downloadCDN, string condition) =>
        Send(
            new DataGetContentCondition
            {
                file_type = fileType,
                song_id = songId,
                download_CDN = downloadCDN,
                download_condition = condition,
            });

    public void SendEvent_GetSongContent_Result(string fileType, string songId, string downloadCDN, string result) =>
        Send(new DataGetContentResult { file_type = fileType, song_id = songId, download_CDN = downloadCDN, result = result });

    /// <summary>
    /// Like the four methods below, it sets only what it is given. Texts left empty are dropped
    /// later, but numbers are sent even when they are 0.
    /// </summary>
    public void SendEventSongRequest(string songId) => Send(new DataSongRequest { song_id = songId });

    public void SendEventSongStart(string songId, int level, string unlock) =>
        Send(new DataSongStartRequest { song_id = songId, level = level, unlock = unlock });

    public void SendEventSongEnd(string songId, int level, string unlock) =>
        Send(new DataSongEndRequest { song_id = songId, level = level, unlock = unlock });

    public void SendEventSongFail(string songId, int level, string unlock) =>
        Send(new DataSongFailRequest { song_id = songId, level = level, unlock = unlock });

    public void SendEventSongResult(string songId, int level, string unlock, int playtime) =>
        Send(new DataSongResultRequest { song_id = songId, level = level, unlock = unlock, playtime = playtime });

    public void SendEvent_Session_Start(Session session, string startType) => Send(new Data_SessionStart(session, startType));
    public void SendEvent_Session_End(Session session, string reason) => Send(new Data_SessionEnd(session, reason));
    public void SendEvent_Session_Pause(Session session, string reason) => Send(new Data_SessionPause(session, reason));
    public void SendEvent_Session_Resume(Session session, string reason) => Send(new Data_SessionResume(session, reason));
    public void SendEvent_Session_ThresholdHit(Session session, int threshold) => Send(new Data_SessionThresholdHit(session, threshold));

    /// <summary>
    /// Expects the JSON of one object. Text that cannot be parsed throws out of this method,
    /// because the event's own members are read before the try begins.
    /// </summary>
    internal void Log(string eventName, string json)
    {
        QVNDebug.Log("Send analytics log, event name : " + eventName);
        EventParameters.CheckEventName(eventName);
        var values = EventParameters.Read(json);
        try
        {
            // The facts follow the event's own members. Add throws on a name that is already
            // present; the catch then logs it, and the event goes out with the facts added up to
            // that point. A clash in DeviceInfo, for example, keeps those of SDKInfo but skips
            // ApplicationInfo.
            foreach (var facts in (object[])[new SDKInfo(), new DeviceInfo(), new ApplicationInfo()])
            {
                foreach (var (key, value) in EventParameters.Read(JsonMapper.Plain.Write(facts))) values.Add(key, value);
            }
        }
        catch (Exception exception)
        {
            EngineLog.Error(exception.ToString());
        }

        if (!_enableFirebaseAnalytics) return;
        var parameters = EventParameters.From(values);
        Analytics?.LogEvent(eventName, parameters);
    }

    private void Send(BaseData record)
    {
        // The JSON must hold the fields of the derived record, not just those of BaseData, because
        // the next line looks up event_name, which BaseData does not declare.
        var json = JsonMapper.Plain.Write<object>(record);
        // A record without an event_name field fails here with a KeyNotFoundException. The name is
        // only read, not removed, so it also reaches the analytics as a parameter.
        Log((string)EventParameters.Read(json)["event_name"]!, json);
    }
}
