namespace Starlume;

/// <summary>
/// The tutorial's songs by genre, and the choice among them. A song with several genres is also listed under their combination.
/// </summary>
public sealed class GenreTutorialList
{
    public OrderedDictionary<string, GenreSongList> genreSongLists { get; } = [];
    public OrderedDictionary<int, SongGenres> songsGenreDict { get; } = [];

    public void AddToDic(ConfigSongDataItem song)
    {
        var entry = new SongGenres(song, song.genre);
        var keys = entry.GetSplitedGenres();
        if (keys.Count > 1) keys.Add(string.Join(';', keys.Order(StringComparer.CurrentCulture)));
        foreach (var key in keys)
        {
            genreSongLists.TryAdd(key, new GenreSongList());
            genreSongLists[key].songs.Add(song);
        }

        if (!songsGenreDict.TryAdd(song.id, entry)) songsGenreDict[song.id].genres += ";" + song.genre;
    }

    public int CountMatchedGenre(List<string> choseGenres) => choseGenres.Count(genreSongLists.ContainsKey);

    /// <summary>The earliest of the songs with the most chosen genres; null if none has any.</summary>
    public ConfigSongDataItem? GetMostGenresMatchedSong(List<string> choseGenres, List<ConfigSongDataItem> excepts) =>
        songsGenreDict.Values.Where(entry => !excepts.Contains(entry.song) && entry.GetSplitedGenres().Exists(choseGenres.Contains))
            .MaxBy(entry => entry.GetSplitedGenres().Count(choseGenres.Contains))?.song;

    /// <summary>Takes a song of each chosen genre in turn, or of every genre when none of the chosen ones has a song.</summary>
    public GenreSongList Choose(List<string> choseGenres)
    {
        var result = new GenreSongList();
        var songs = result.songs;
        var matched = CountMatchedGenre(choseGenres);
        var genres = matched > 0 ? choseGenres : [.. genreSongLists.Keys.Where(static key => !key.Contains(';'))];
        var hasAdded = true;
        for (var pass = 0; hasAdded; pass++)
        {
            hasAdded = false;
            foreach (var genre in genres)
            {
                if (songs.Count == GenreSongList.Offered) return result;
                if (genreSongLists.GetValueOrDefault(genre)?.songs.Find(song => !songs.Contains(song)) is { } next)
                {
                    songs.Add(next);
                    hasAdded = true;
                }

                // Three genres leave one place, which goes to the song that suits them best.
                if (matched == 3 && pass == 0 && songs.Count == 3 && GetMostGenresMatchedSong(choseGenres, songs) is { } best)
                    songs.Add(best);
            }
        }

        return result;
    }
}
