namespace Music.QVN;

/// <summary>Reports the SDK's own events to the analytics.</summary>
public interface ILogService
{
    void SendEvent_Init(
        string honeyCombPluginVersion, string endPointPath, string endPointHostName, string gameId, string gameName, string productCode,
        string mediaBaseUrl, string cdnProvider, bool useFrameDownloader, string failureReason);

    void SendEvent_Search(
        string endPointPath, string endPointHostName, string searchToken, int resultCount, int resultPerPage, bool resultIsCached);

    void SendEvent_Download(DataRequest_Download record);
}

/// <summary>Stub: events are only named in the debug log.</summary>
public sealed class LogService : ILogService
{
    public void SendEvent_Init(
        string honeyCombPluginVersion, string endPointPath, string endPointHostName, string gameId, string gameName, string productCode,
        string mediaBaseUrl, string cdnProvider, bool useFrameDownloader, string failureReason) => Log("qvn_init");

    public void SendEvent_Search(
        string endPointPath, string endPointHostName, string searchToken, int resultCount, int resultPerPage, bool resultIsCached) =>
        Log("qvn_search");

    public void SendEvent_Download(DataRequest_Download record) => Log(record.event_name);

    private static void Log(string eventName) => QVNDebug.Log("Send analytics log, event name : " + eventName);
}
