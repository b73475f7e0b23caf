namespace Music.QVN;

/// <summary>An answer together with the outcome of its exchange.</summary>
public interface IResponse
{
    int ResponseCode { get; set; }
    string ErrorMessage { get; set; }
}

/// <summary>Read-only view of a page of songs.</summary>
public interface ISearchSongResponse
{
    int Total { get; }
    IPaging Paging { get; }
    ISongData[] Data { get; }
}

/// <summary>Read-only view of a page of artists.</summary>
public interface IArtistResponse
{
    int Total { get; }
    IArtist[] Data { get; }
    IPaging Paging { get; }
}

/// <summary>Read-only view of the answer of the song-rights query.</summary>
public interface ILicenseCheckResponse
{
    int Total { get; }
    string[] Data { get; }
}

/// <summary>Read-only view of one song.</summary>
public interface ISingleSongResponse
{
    string Id { get; }
    string Name { get; }
    string Duration { get; }
    string Version { get; }
    string Length { get; }
    string FileType { get; }
    string ThumbnailUrl { get; }
    bool DisableOfflineCache { get; }
    int BitRates { get; }
    int Speed { get; }
    string[] Genres { get; }
    ISongName SongName { get; }
    IArtist[] Artists { get; }
    IContent[] Contents { get; }
    ISongParam[] SongParams { get; }
}

// Markers of the records that the views above and the facade hand around.
public interface ISongData;
public interface IArtist;
public interface ISongName;
public interface IContent;
public interface ISongParam;
public interface IPaging;
public interface ISearchSongRequest;
