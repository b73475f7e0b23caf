namespace Starlume;

/// <summary>Tutorial songs in the order in which they were added.</summary>
public sealed class GenreSongList
{
    /// <summary>How many songs the tutorial offers after the survey.</summary>
    public const int Offered = 4;

    public List<ConfigSongDataItem> songs = [];

    public GenreSongList() { }

    /// <summary>Reads what <see cref="SongsIdToString"/> wrote; an empty text gives the table's first songs.</summary>
    public GenreSongList(string? ids)
    {
        var table = FirstRun.TutorialSongs;
        songs = string.IsNullOrEmpty(ids) ? [.. table.Take(Offered)]
            : [.. ids.Split(';').Select(part => int.TryParse(part, out var id) ? table.Find(song => song.id == id) : null)
                .OfType<ConfigSongDataItem>()];
    }

    public string SongsIdToString() => string.Concat(songs.Select(static song => $"{song.id};"));
}

/// <summary>A song and the genres of all its rows, joined by ";".</summary>
public sealed class SongGenres(ConfigSongDataItem song, string genres)
{
    public ConfigSongDataItem song = song;
    public string genres = genres;

    public List<string> GetSplitedGenres() => [.. genres.Split(';', StringSplitOptions.RemoveEmptyEntries)];
}
