namespace Starlume;

/// <summary>The genres that the game shows: their order, their pictures, and the songs of the genre list that belong to them.</summary>
public static class GenreController
{
    /// <summary>Shown while the configuration names none.</summary>
    private static readonly string[] UsualGenres = ["blue", "dance", "edm", "hiphop", "jazz", "pop", "rnb", "rock"];

    /// <summary>Entries that stand among the genres but are lists of another kind.</summary>
    private static readonly string[] NoGenres = ["favorite", "battleonline", "history", "get3crown"];

    private static readonly Dictionary<string, List<ConfigSongDataItem>> SongsByGenre = [];
    private static GenreConfig? currentGenreConfig;
    private static List<GenreConfigInfo>? sortedGenre;

    public static GenreConfig? CurrentGenreConfig => currentGenreConfig ??= ConfigManager.Instance.configsFrb.genreConfig;

    /// <summary>The shown genres in order. The pictures of songs without a cover come from here too.</summary>
    public static List<GenreConfigInfo>? SortedGenre
    {
        get
        {
            if (sortedGenre is { Count: > 0 } || CurrentGenreConfig == null) return sortedGenre;
            if (CurrentGenreConfig.genreInfos.Count == 0) return sortedGenre = [];
            var known = GetActiveGenre().Except(NoGenres).OrderBy(GetGenreOrder).Select(GetGenreConfigInfo);
            sortedGenre = [.. known.OfType<GenreConfigInfo>().Distinct()];
            return ConfigSongDataItem.cacheGenre = sortedGenre;
        }
    }

    /// <summary>Reads the configuration anew at the next question.</summary>
    public static void ClearGenreData() => (currentGenreConfig, sortedGenre) = (null, null);

    public static List<string> GetActiveGenre() =>
        CurrentGenreConfig is { genreInfos: { Count: > 0 } infos } ? infos.ConvertAll(info => info.genre) : [.. UsualGenres];

    public static GenreConfigInfo? GetGenreConfigInfo(string genre) => CurrentGenreConfig?.genreInfos.Find(info => info.genre == genre);

    public static int GetGenreOrder(string genre)
    {
        if (GetGenreConfigInfo(genre) is { } info)
            return info.GetOrder(0);
        LogV2.LogError("Could not found this genre name: " + genre);
        return GenreConfigInfo.LastOrder;
    }

    /// <summary>The songs of the genre list that belong to a genre, numbered from 1; nothing while there is no such list.</summary>
    public static List<ConfigSongDataItem>? GetAndCacheSongsByGenre(string genre)
    {
        genre = genre.ToLowerInvariant();
        if (SongsByGenre.TryGetValue(genre, out var known) || ConfigManager.Instance.ConfigGenreSong is not { } table)
            return known;
        var songs = table.GetSongsByGenre(genre);
        for (var i = 0; i < songs.Count; i++)
            songs[i].indexInList = i + 1;
        return SongsByGenre[genre] = songs;
    }
}
