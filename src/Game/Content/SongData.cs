namespace Starlume;

/// <summary>A song as the content service lists it. The fields' names are the keys of its answers.</summary>
public sealed class SongData
{
    public List<Artist> artists = [];

    public string id = "";
    public string name = "";

    /// <summary>"Original" for the recording of the first performer.</summary>
    public string version = "";

    /// <summary>"Full" for the whole song.</summary>
    public string length = "";
    public List<string> genres = [];

    /// <summary>The song's row of the song table, column by column, and other values with their names.</summary>
    public List<SongParam?> song_params = [];
}

/// <summary>An artist of the content service.</summary>
public sealed class Artist
{
    public string id = "";
    public string name = "";
}

/// <summary>A named value of a song in the content service.</summary>
public sealed class SongParam
{
    public string key = "";
    public string value = "";
}
