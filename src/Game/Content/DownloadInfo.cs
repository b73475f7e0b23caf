namespace Starlume;

/// <summary>A file that the content service has delivered.</summary>
public class DownloadInfo
{
    public string localPath = "";
    public byte[] bytes = [];

    /// <summary>Seconds that the download took; 0 for a file that was on the machine.</summary>
    public float downloadedTime;
}
