namespace Music.QVN;

/// <summary>Base of the SDK's events. Field names are the names of the event's parameters.</summary>
public class BaseData
{
    public long device_ts = Utils.UnixNow;
}

/// <summary>The lookup of a song by id. Times are milliseconds, the speed is bytes per second.</summary>
public sealed class DataRequest_Download : BaseData
{
    public string event_name = "qvn_download";
    public string data_type = "";
    public long start_time;
    public long end_time;
    public long duration;
    public long ttfb;
    public long size;
    public int speed;
    public string link = "";
    public string hostname = "";
    public string host_ip = "";
    public string cdn_name = "";
    public string qvn_song_id = "";
    public string failure_reason = "";
}
