namespace Starlume;

/// <summary>The songs of the day that a live event brings, each for some seconds in turn.</summary>
public sealed class SOTDFeature
{
    /// <summary>That of the running event, if it has one.</summary>
    public static SOTDFeature? Current { get; set; }

    public List<ConfigSongDataItem> songs = [];

    /// <summary>When the first song began.</summary>
    public DateTime start;

    /// <summary>Seconds for each song.</summary>
    public int countdown;

    /// <summary>Place in the home's list.</summary>
    public int position;

    /// <summary>Null when the catalogue has none of the songs.</summary>
    public static SOTDFeature? Of(SongRotation rotation, DateTime start)
    {
        var songs =
            rotation.songIds.Select(id => ConfigManager.Instance.configSongData?.GetSongDataItemById(id)).OfType<ConfigSongDataItem>()
                .ToList();
        return songs.Count == 0
            ? null : new() { songs = songs, start = start, countdown = rotation.countdown, position = rotation.position };
    }
}
