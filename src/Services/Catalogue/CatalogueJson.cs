using System.Globalization;

namespace Starlume.Services;

/// <summary>Songs and artists as the client reads them. Every field and file is always sent, whatever extras the request names.</summary>
internal static class CatalogueJson
{
    public static object Song(Catalogue catalogue, CatalogueSong song) => Describe(catalogue, song, camelCase: false);

    /// <summary>The answer for one song spells three keys differently.</summary>
    public static object SingleSong(Catalogue catalogue, CatalogueSong song) => Describe(catalogue, song, camelCase: true);

    public static object Artist(Catalogue catalogue, CatalogueArtist artist) => new
    {
        id = artist.Id,
        name = artist.Name,
        romanized_name = Names.WithoutAccents(artist.Name),
        spotifyPopularity = artist.Popularity,
        genres = artist.Genres,
        // The cover of the most popular song serves as the artist's picture.
        contents = artist.Songs[0].Files.TryGetValue("cover", out var cover) ? Contents(catalogue, artist.Id, "portrait", cover) : [],
    };

    private static Dictionary<string, object> Describe(Catalogue catalogue, CatalogueSong song, bool camelCase) => new()
    {
        ["id"] = song.Id,
        ["name"] = song.Name,
        ["song_name"] = new { name = song.Name, romanized_name = Names.WithoutAccents(song.Name) },
        ["artists"] = new[] { Artist(catalogue, catalogue.Artists[song.ArtistId]) },
        ["genres"] = song.Genres,
        ["version"] = "Original",
        ["length"] = "Full",
        ["duration"] = song.Seconds.ToString(CultureInfo.InvariantCulture),
        ["speed"] = song.Speed,
        [camelCase ? "bitRates" : "bit_rates"] = song.BitRate,
        [camelCase ? "fileType" : "file_type"] = TypeOf(song.Files.GetValueOrDefault("audio", "")),
        [camelCase ? "thumbnailUrl" : "thumbnail_url"] = song.Files.GetValueOrDefault("cover", ""),
        ["disable_offline_cache"] = false,
        ["contents"] = song.Files.SelectMany(file => Contents(catalogue, $"{song.Id}-{song.Version}", file.Key, file.Value)),
        // The game reads the values in order as a row of its table, so the hints must come last.
        ["song_params"] = song.Columns
            .Append(new("reco_playlist_global_v1", Catalogue.SimilarPlaylist + song.Id))
            .Append(new("reco_song_ids", string.Join(';', catalogue.Similar([song]).Select(other => other.Id))))
            .Select(column => new { key = column.Key, value = column.Value }),
    };

    private static IEnumerable<object> Contents(Catalogue catalogue, string owner, string kind, string path) =>
        catalogue.Settings.Slots[kind].Select((slot, index) => new
        {
            id = $"{owner}-{kind}-{index}",
            name = Path.GetFileName(path),
            content_url = path,
            file_type = TypeOf(path),
            content_type = kind,
            slot_id = slot,
        });

    private static string TypeOf(string path) => Path.GetExtension(path).TrimStart('.');
}
