namespace Music.QVN;

/// <summary>One song of a search page. Here and in the other catalogue records the field names are the JSON keys.</summary>
public sealed class SongData : ISongData
{
    [Obsolete("Use artists.")]
    public Artist[] artist = [];
    public Artist[] artists = [];
    public SongName song_name = new();
    public int bit_rates;
    public int speed;
    public string duration = "";
    public string file_type = "";

    /// <summary>The key of the song in all SDK calls.</summary>
    public string id = "";
    public string name = "";
    public string thumbnail_url = "";

    /// <summary>"Original" for the original recording; any other value is a cover.</summary>
    public string version = "";

    /// <summary>"Full" for the whole song; any other value is a short cut.</summary>
    public string length = "";
    public string[] genres = [];
    public bool disable_offline_cache;

    /// <summary>Named values. The game reads them in order as a row of its song table.</summary>
    public SongParam[] song_params = [];

    /// <summary>The song's files, one for each content slot.</summary>
    public Content[] contents = [];
}

/// <summary>A title with its form in Latin letters.</summary>
public sealed class SongName : ISongName
{
    public string name = "";
    public string romanized_name = "";
}

/// <summary>A named value of a song.</summary>
public sealed class SongParam : ISongParam
{
    public string key = "";
    public string value = "";
}

/// <summary>A file of a song.</summary>
public sealed class Content : IContent
{
    public string id = "";
    public string name = "";

    /// <summary>Relative to the media base URL.</summary>
    public string content_url = "";
    public string file_type = "";
    public string content_type = "";

    /// <summary>The slot that the file fills: audio, preview, chart or an image.</summary>
    public string slot_id = "";
}

/// <summary>An artist of the catalogue.</summary>
public sealed class Artist : IArtist
{
    public string id = "";
    public string name = "";
    public string romanized_name = "";
    public int spotifyPopularity;
    public string[] genres = [];
    public ArtistContent[] contents = [];
}

/// <summary>An image file of an artist.</summary>
public sealed class ArtistContent
{
    public string id = "";
    public string content_url = "";
    public string file_type = "";
    public string content_type = "";
    public string slot_id = "";
}
