using System.Text.Json;

namespace Starlume.Services;

/// <summary>"content/Server/catalogue.json": what the service needs beside the song table.</summary>
internal sealed record CatalogueSettings(
    string SongTable, string[] AccessKeys, Dictionary<string, string[]> Slots, Dictionary<string, int[]> Playlists);

/// <summary>An artist with their songs, most popular first.</summary>
/// <param name="Popularity">1 to 100.</param>
internal sealed record CatalogueArtist(string Id, string Name, int Popularity, CatalogueSong[] Songs)
{
    public IEnumerable<string> Genres => Songs.SelectMany(song => song.Genres).Distinct();
}

/// <summary>
/// The songs, artists and playlists on offer, read once from the content folder. A new row of the song table is a new song.
/// </summary>
internal sealed class Catalogue
{
    /// <summary>Followed by a song id: the playlist of the songs that go with that song.</summary>
    public const string SimilarPlaylist = "similar-";

    private const string GenrePlaylist = "genre-";
    private const int MostRecommended = 20;

    private readonly Dictionary<string, CatalogueSong> _songsById;

    public Catalogue(string contentFolder)
    {
        var options = new JsonSerializerOptions { ReadCommentHandling = JsonCommentHandling.Skip };
        var json = File.ReadAllText(Path.Combine(contentFolder, "Server", "catalogue.json"));
        Settings = JsonSerializer.Deserialize<CatalogueSettings>(json, options)!;
        var files = new FileMap(contentFolder);
        var rows = File.ReadLines(Path.Combine(contentFolder, Settings.SongTable)).Where(line => line.Length > 0)
            .Select(line => line.Split('\t')).ToList();
        Songs = [.. rows.Skip(1).Select(row => new CatalogueSong(rows[0], row, files)).OrderBy(song => song.Rank)];
        _songsById = Songs.ToDictionary(song => song.Id);
        var artists = Songs.GroupBy(song => song.ArtistId).ToList();
        Artists = artists
            .Select(
                (songs, place) => new CatalogueArtist(songs.Key, songs.First().ArtistName, 100 - 99 * place / artists.Count, [.. songs]))
            .ToDictionary(artist => artist.Id);
    }

    public CatalogueSettings Settings { get; }

    /// <summary>Most popular first.</summary>
    public CatalogueSong[] Songs { get; }
    public Dictionary<string, CatalogueArtist> Artists { get; }

    public CatalogueSong? Find(string? id) => _songsById.GetValueOrDefault(id ?? "");

    /// <summary>An editorial playlist, "genre-NAME" or "similar-SONG"; null when there is none.</summary>
    public List<CatalogueSong>? Playlist(string id)
    {
        if (Settings.Playlists.TryGetValue(id, out var numbers))
            return [.. numbers.SelectMany(number => Songs.Where(song => song.Number == number))];
        if (id.StartsWith(SimilarPlaylist, StringComparison.Ordinal) && Find(id[SimilarPlaylist.Length..]) is { } seed)
            return Similar([seed]);
        var ofGenre = Songs.Where(song => song.Genres.Any(genre => GenrePlaylist + Names.Slug(genre) == id)).ToList();
        return ofGenre.Count > 0 ? ofGenre : null;
    }

    /// <summary>Other songs, those that have most in common with the given ones first, then by popularity.</summary>
    public List<CatalogueSong> Similar(List<CatalogueSong> played) =>
        [.. Songs.Except(played).OrderByDescending(song => played.Sum(other => Likeness(song, other))).Take(MostRecommended)];

    private static int Likeness(CatalogueSong a, CatalogueSong b)
    {
        return 4 * Same("genre") + 3 * Same("singerName") + 2 * Same("categoryFilter") + Same("difficulty");

        int Same(string column) => a[column].Length > 0 && a[column] == b[column] ? 1 : 0;
    }
}
