namespace Starlume;

/// <summary>The songs of a playlist or an artist that the content service has sent so far.</summary>
public sealed class QVNCache : List<ConfigSongDataItem>
{
    /// <summary>When a playlist became complete, in seconds from 1970 on the local clock; 0 before.</summary>
    public long lastCacheTime;

    /// <summary>Every song has come.</summary>
    public bool isCompleted;

    /// <summary>Songs that came but could not be read.</summary>
    public int failedParseItemCount;

    public string nextPageToken = "";

    public int Total => Count + failedParseItemCount;

    public new void Clear()
    {
        base.Clear();
        lastCacheTime = 0;
        isCompleted = false;
        failedParseItemCount = 0;
        nextPageToken = "";
    }
}
