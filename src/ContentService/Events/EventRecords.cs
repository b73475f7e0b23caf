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

/// <summary>A sign-in attempt, successful or not.</summary>
public sealed class DataRequest_Init : BaseData
{
    public string event_name = "qvn_init";
    public string honeycomb_version = "";
    public string endpoint_path = "";
    public string endpoint_hostname = "";
    public string game_id = "";
    public string game_name = "";
    public string product_code = "";
    public string media_base_url = "";
    public string cdn_provider = "";
    public bool use_unity_downloader;
    public string failure_reason = "";
}

/// <summary>A successful song search.</summary>
public sealed class DataRequest_Search : BaseData
{
    public string event_name = "qvn_search";
    public string endpoint_path = "";
    public string endpoint_hostname = "";
    public string endpoint_ip = "";
    public int search_page_index;
    public string search_token = "";
    public int result_count;
    public int result_per_page;
    public bool result_cache_succeeded;
}

/// <summary>A song that the player asked for.</summary>
public sealed class DataSongRequest : BaseData
{
    public string event_name = "qvn_song_request";
    public string song_id = "";
    public string song_name = "";
}

/// <summary>Base of the events that mark the start and the end of a play.</summary>
public abstract class DataSongPlay(string eventName) : BaseData
{
    public List<string> content_id = [];
    public string event_name = eventName;
    public int level;
    public string play_type = "";
    public string song_id = "";
    public string song_name = "";
    public string unlock = "";
}

public sealed class DataSongStartRequest() : DataSongPlay("qvn_song_start");

public sealed class DataSongEndRequest() : DataSongPlay("qvn_song_end");

public sealed class DataSongFailRequest() : DataSongPlay("qvn_song_fail");

/// <summary>The result of a play.</summary>
public sealed class DataSongResultRequest : BaseData
{
    public List<string> content_id = [];
    public string event_name = "qvn_song_result";
    public int level;
    public string play_type = "";
    public int playtime;
    public string song_id = "";
    public string song_name = "";
    public string unlock = "";
}

/// <summary>The start of a download.</summary>
public sealed class DataDownloadContentStart : BaseData
{
    public string event_name = "qvn_download_content_start";
    public string file_type = "";
    public string song_id = "";
    public string song_name = "";
    public string download_CDN = "";
}

/// <summary>A finished download, with its time in milliseconds and its size in bytes.</summary>
public sealed class DataDownloadContentSuccess : BaseData
{
    public string event_name = "qvn_download_content_success";
    public string file_type = "";
    public long complete_time;
    public int retry_time;
    public string song_id = "";
    public string song_name = "";
    public string download_CDN = "";
    public long file_size;
    public string download_speed = "";
}

/// <summary>A download whose attempts all failed.</summary>
public sealed class DataDownloadContentFail : BaseData
{
    public string event_name = "qvn_download_content_fail";
    public string file_type = "";
    public string reason = "";
    public string song_id = "";
    public string song_name = "";
    public string download_CDN = "";
}

/// <summary>Where a song's file is taken from.</summary>
public sealed class DataGetContentCondition : BaseData
{
    public string event_name = "qvn_get_content_condition";
    public string file_type = "";
    public string song_id = "";
    public string song_name = "";
    public string download_CDN = "";
    public string download_condition = "";
}

/// <summary>Whether a song's file was delivered.</summary>
public sealed class DataGetContentResult : BaseData
{
    public string event_name = "qvn_get_content_result";
    public string file_type = "";
    public string song_id = "";
    public string song_name = "";
    public string download_CDN = "";
    public string result = "";
}
