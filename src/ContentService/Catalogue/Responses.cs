namespace Music.QVN;

/// <summary>Base of the service's answers. Its properties come from the exchange and are not part of the JSON.</summary>
public abstract class Response : IResponse
{
    public int ResponseCode { get; set; }
    public string ErrorMessage { get; set; } = "";
}

/// <summary>A page of a song search.</summary>
public sealed class SearchSongResponse : Response, ISearchSongResponse
{
    public SongData[] data = [];
    public Paging paging = new();

    /// <summary>The number of matches on all pages.</summary>
    public int total;

    public int Total => total;
    public IPaging Paging => paging;
    public ISongData[] Data => data;
}

/// <summary>A page of an artist search.</summary>
public sealed class ArtistResponse : Response, IArtistResponse
{
    public Artist[] data = [];
    public Paging paging = new();
    public int total;

    public int Total => total;
    public IArtist[] Data => data;
    public IPaging Paging => paging;
}

/// <summary>The answer of the song-rights query: those of the given song ids that the service still offers.</summary>
public sealed class LicenseCheckResponse : Response, ILicenseCheckResponse
{
    public int total;

    /// <summary>Null when the answer has no list, which differs from a list that offers none of the songs.</summary>
    public string[]? data;

    public int Total => total;
    public string[] Data => data ?? [];
}

/// <summary>One song by id. The service spells three keys in camel case here, unlike in <see cref="SongData"/>.</summary>
public sealed class SingleSongResponse : Response, ISingleSongResponse
{
    public Artist[] artists = [];
    public Content[] contents = [];
    public string duration = "";
    public string id = "";
    public string name = "";
    public SongName song_name = new();
    public int bitRates;
    public int speed;
    public string version = "";
    public string length = "";
    public string[] genres = [];
    public string fileType = "";
    public string thumbnailUrl = "";
    public bool disable_offline_cache;
    public SongParam[] song_params = [];

    public string Id => id;
    public string Name => name;
    public string Duration => duration;
    public string Version => version;
    public string Length => length;
    public string FileType => fileType;
    public string ThumbnailUrl => thumbnailUrl;
    public bool DisableOfflineCache => disable_offline_cache;
    public int BitRates => bitRates;
    public int Speed => speed;
    public string[] Genres => genres;
    public ISongName SongName => song_name;
    public IArtist[] Artists => artists;
    public IContent[] Contents => contents;
    public ISongParam[] SongParams => song_params;
}

/// <summary>The tokens of the pages around a page; each is empty when there is no such page.</summary>
public sealed class Paging : IPaging
{
    public Cursor cursors = new();
    public string next = "";
    public string previous = "";

    /// <summary>Send <see cref="after"/> as the page token to get the next page.</summary>
    public sealed class Cursor
    {
        public string after = "";
        public string before = "";
    }
}
