using Starlume.Engine;

namespace Music.QVN;

/// <summary>Read-only view of a delivered file.</summary>
public interface IDownloadInfo
{
    string Url { get; }
    string LocalPath { get; }
    int DownloadedTime { get; }
    bool LoadFromCache { get; }
    IContent? Content { get; }
    byte[] Bytes { get; }
    int Length { get; }
}

/// <summary>A file that the SDK has delivered.</summary>
public sealed class DownloadInfo : IDownloadInfo
{
    /// <summary>Milliseconds without app pauses; 0 for a file that was on the device.</summary>
    public int downloadedTime;

    /// <summary>The URL that delivered the file, "Embed File" or "LocalCache - NA".</summary>
    public string url = "";
    public string localPath = "";
    public bool loadFromCache;

    /// <summary>Only song downloads have one.</summary>
    public Content? content;
    public byte[] bytes = [];

    public string Url => url;
    public string LocalPath => localPath;
    public int DownloadedTime => downloadedTime;
    public bool LoadFromCache => loadFromCache;
    public IContent? Content => content;
    public byte[] Bytes => bytes;
    public int Length => bytes.Length;

    public override string ToString() => JsonMapper.General.Write(this, indented: true);
}
