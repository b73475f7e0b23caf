namespace Starlume;

public enum SearchResultType
{
    Label = 0,
    Song = 1,
    Artist = 2,
    ListArtist = 3,
}

/// <summary>A row of search results: a heading, a song, an artist, or a strip of artists.</summary>
public sealed class SearchResultItem
{
    public SearchResultType myType;
    public ConfigSongDataSimple? dataSong;

    /// <summary>One for <see cref="SearchResultType.Artist"/>, several for <see cref="SearchResultType.ListArtist"/>.</summary>
    public List<ConfigArtistDiscoveryItem>? dataArtists;

    /// <summary>The text key of a heading.</summary>
    public string label = "";

    public static SearchResultItem Of(ConfigSongDataSimple song) => new() { myType = SearchResultType.Song, dataSong = song };
}
