namespace Starlume;

/// <summary>The songs of the day that a live event brings, each for some seconds in turn. No event runs yet.</summary>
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
}
