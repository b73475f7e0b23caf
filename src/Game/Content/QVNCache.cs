namespace Starlume;

/// <summary>The songs of a playlist or an artist that the content service has sent so far.</summary>
public sealed class QVNCache : List<ConfigSongDataItem>
{
    /// <summary>Every song has come.</summary>
    public bool isCompleted;

    /// <summary>Songs that came but could not be read.</summary>
    public int failedParseItemCount;

    public int Total => Count + failedParseItemCount;
}
