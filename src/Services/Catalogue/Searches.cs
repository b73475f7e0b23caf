/*
 * Runs the song and artist searches. Each Run narrows the catalogue's items by the conditions that
 * were sent, orders them and hands them to PagedQuery.Page, which counts them and cuts out the
 * page. The Fields tables translate field names from the request into an item's values for
 * filters, orders and typed keywords. A name they answer with null is refused with a 400 once an
 * item is tested for it.
 */
namespace Starlume.Services;

/// <summary>Answers "/search". Without an order, a playlist comes in its own order and anything else by popularity.</summary>
internal static class SongSearch
{
    private const string ParamPrefix = "song_params.";

    /// <summary>
    /// A field may have several values, and "=" holds if one of them matches. An empty list
    /// therefore never meets "=" and always meets "!=". The rank is negated so that more popular is
    /// greater: rank 1 gives -1 and rank 5 gives -5, so "song_popularity:DESC" starts with rank 1.
    /// With the prefix, the rest of the name is a column of the song table.
    /// </summary>
    private static readonly Expressions<CatalogueSong> Fields = new((song, name) => name switch
    {
        "name" => [song.Name],
        "artist" => [song.ArtistName],
        "artist_id" => [song.ArtistId],
        "music_genres" => song.Genres,
        "tag" => [.. song.Genres, song["typeSong"], song["categoryFilter"]],
        "song_popularity" => [-song.Rank],
        "duration" => [song.Seconds],
        "speed" => [song.Speed],
        "bit_rates" => [song.BitRate],
        "song_params" => [song.Number],
        // The song table says nothing about these.
        "mood" or "instrument" => [],
        _ => name.StartsWith(ParamPrefix, StringComparison.Ordinal) ? [song[name[ParamPrefix.Length..]]] : null,
    });

    public static object Run(Catalogue catalogue, PagedQuery query)
    {
        IEnumerable<CatalogueSong> songs = catalogue.Songs;
        if (query["playlist"].Length > 0)
        {
            var playlist = catalogue.Playlist(query["playlist"]) ?? throw CatalogueException.NotFound("playlist");
            // Union puts the playlist first in its own order, then the remaining songs, without
            // repeating any.
            songs = query["only_playlist"] == "true" ? playlist : playlist.Union(songs);
        }

        // Keeps the order reached so far, not the order of the ids in the request.
        if (query["id_list"].Length > 0) songs = songs.IntersectBy(query["id_list"].Split(','), song => song.Id);
        // A column that the table lacks reads as empty text, and so does a value that was not
        // sent, so these two count as equal.
        if (query["song_params_key"].Length > 0) songs = songs.Where(song => song[query["song_params_key"]] == query["song_params_value"]);
        if (query["keyword"].Length > 0) songs = songs.Where(song => Matches(song, query["type"], query["keyword"]));
        songs = Fields.OrderBy(Fields.Where(songs, query["where"]), query["order_by"]);
        // Sorting is stable, so this later sort takes precedence and order_by only settles its
        // ties. Without sort_type the term is, for example, "speed:", which sorts upwards.
        if (query["sort_by"].Length > 0) songs = Fields.OrderBy(songs, $"{query["sort_by"]}:{query["sort_type"]}");
        return query.Page(songs, song => CatalogueJson.Song(catalogue, song));
    }

    /// <summary>
    /// Names match by words that may occur anywhere, and without a type the words may be spread
    /// over title and artist. Other types compare a field's whole value, so "tag" with "pop" finds
    /// the genre "Pop" but not "K-Pop".
    /// </summary>
    private static bool Matches(CatalogueSong song, string type, string keyword) => type switch
    {
        "" => Names.Match($"{song.Name} {song.ArtistName}", keyword),
        "name" => Names.Match(song.Name, keyword),
        "artist" => Names.Match(song.ArtistName, keyword),
        _ => Fields.Holds(song, type, "=", keyword),
    };
}

/// <summary>Answers "/artists": by name, by genre or by a range of popularity.</summary>
internal static class ArtistSearch
{
    private static readonly Expressions<CatalogueArtist> Fields = new((artist, name) => name switch
    {
        "name" => [artist.Name],
        "genres" => artist.Genres,
        "popularity" => [artist.Popularity],
        _ => null,
    });

    public static object Run(Catalogue catalogue, PagedQuery query)
    {
        // Sorted first, so that artists whom a later order does not tell apart stay by popularity.
        // An empty keyword lets all artists through.
        var artists = catalogue.Artists.Values.OrderByDescending(artist => artist.Popularity)
            .Where(artist => Names.Match(artist.Name, query["keyword"]));
        if (query["type"].Length > 0) artists = artists.Where(artist => Fields.Holds(artist, query["type"], "=", query["keyvalue"]));
        // The "popularity" parameter holds conditions, not a number:
        // "popularity>=50,popularity<=80" keeps that range.
        artists = Fields.OrderBy(Fields.Where(artists, query["popularity"]), query["order_by"]);
        return query.Page(artists, artist => CatalogueJson.Artist(catalogue, artist));
    }
}
