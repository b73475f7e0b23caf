namespace Music.QVN;

/// <summary>The body of the song-rights query.</summary>
public sealed class LicenseCheckRequest
{
    public List<string> song_ids = [];
}

/// <summary>The conditions of a song search. Those that are set become query parameters.</summary>
public sealed class SearchSongRequest : ISearchSongRequest
{
    public string? keyword;
    public string? type;
    public string? songParamKey;
    public string? songParamValue;
    public List<string>? songIds;
    public string? playlistId;
    public bool isOnlyPlaylist;
    public string? where;
    public List<string>? contentIds;
    public string? extraFields;
    public string? sortBy;
    public Sort_Type sortType;
    public string? orderBy;
}

/// <summary>The direction of sorting.</summary>
public enum Sort_Type { None, ASC, DESC }

/// <summary>What songs can be sorted by.</summary>
public enum SortBy { Name, Duration, Speed, BitRates, SongParams }

/// <summary>What artists can be searched by.</summary>
public enum SearchArtistType { Name, Genre, Popularity }

/// <summary>The service's names for what a keyword is compared with.</summary>
public sealed class QVNSearchType
{
    public readonly string NAME = "name";
    public readonly string ARTIST_NAME = "artist";
    public readonly string GENRE = "music_genres";
    public readonly string TAG = "tag";
    public readonly string MOOD = "mood";
    public readonly string INSTRUMENT = "instrument";
    public readonly string ARTIST_ID = "artist_id";
}

/// <summary>The service's names for the members of <see cref="SortBy"/>.</summary>
public sealed class QVNSortBy
{
    public readonly string NAME = "name";
    public readonly string DURATION = "duration";
    public readonly string SPEED = "speed";
    public readonly string BIT_RATES = "bit_rates";
    public readonly string SONG_PARAMS = "song_params";
}
