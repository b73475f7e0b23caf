/*
 * Separates the two sides of event reporting: SDK code calls ILogService with plain values, and
 * the game supplies ISdkAnalytics to receive the finished events. LogService joins them by
 * building a record for each call and passing its name and parameters to LogEvent.
 */
using Music.QVN.Playback;

namespace Music.QVN;

/// <summary>The game's analytics service, as far as the SDK reports to it.</summary>
public interface ISdkAnalytics
{
    /// <param name="parameters">Each value is a long, a double or a string.</param>
    void LogEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters);

    /// <summary>
    /// Called apart from the events: LogService uses it for the user id alone.
    /// </summary>
    void SetUserProperty(string name, string value);
}

/// <summary>Reports the SDK's own events to the analytics.</summary>
public interface ILogService
{
    /// <summary>
    /// In LogService, false holds back both the events and the user property.
    /// </summary>
    void SetEnable_FirebaseAnalytics(bool enable);
    void SetFireBaseProperty_UserZelId(string userId);

    void SendEvent_Init(
        string honeyCombPluginVersion, string endPointPath, string endPointHostName, string gameId, string gameName, string productCode,
        string mediaBaseUrl, string cdnProvider, bool useFrameDownloader, string failureReason);

    void SendEvent_Search(
        string endPointPath, string endPointHostName, string searchToken, int resultCount, int resultPerPage, bool resultIsCached);

    /// <summary>
    /// Takes a record that the caller has filled, so its device_ts is the time at which the record
    /// was created, not sent.
    /// </summary>
    void SendEvent_Download(DataRequest_Download record);
    void SendEvent_DownloadContent_Start(string fileType, string songId, string songName, string downloadCDN);

    /// <summary>
    /// The time is in milliseconds and the size in bytes; LogService derives the speed from the
    /// two.
    /// </summary>
    void SendEvent_DownloadContent_Success(
        string fileType, string songId, string songName, string downloadCDN, long completeTimeMs, int retryTime, long fileSize);

    void SendEvent_DownloadContent_Fail(string fileType, string songId, string songName, string downloadCDN, string reason);
    void SendEvent_GetSongContent_Condition(string fileType, string songId, string downloadCDN, string condition);
    void SendEvent_GetSongContent_Result(string fileType, string songId, string downloadCDN, string result);

    void SendEventSongRequest(string songId);
    void SendEventSongStart(string songId, int level, string unlock);
    void SendEventSongEnd(string songId, int level, string unlock);
    void SendEventSongFail(string songId, int level, string unlock);
    void SendEventSongResult(string songId, int level, string unlock, int playtime);

    /// <summary>
    /// The session events copy the position and the other values out of the session during the
    /// call, so call them while it still shows the state to report.
    /// </summary>
    void SendEvent_Session_Start(Session session, string startType);
    void SendEvent_Session_End(Session session, string reason);
    void SendEvent_Session_Pause(Session session, string reason);
    void SendEvent_Session_Resume(Session session, string reason);
    void SendEvent_Session_ThresholdHit(Session session, int threshold);
}
