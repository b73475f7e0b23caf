namespace Starlume;

/// <summary>Chooses the songs that the result screen suggests.</summary>
public static class SongSuggestions
{
    private const int DefaultCount = 4;

    /// <summary>
    /// The services' recommendations, filled up with the catalogue's songs of the same genre and then any others. Songs that can be
    /// played come first; those that wait for a level are left out, and so are those with all stars while there are enough others.
    /// </summary>
    /// <param name="next">Has a button of its own.</param>
    public static List<ConfigSongDataItem> After(ConfigSongDataItem played, ConfigSongDataItem next)
    {
        var config = ConfigManager.Instance;
        var catalogue = config.configSongData?.records ?? [];
        var count = config.SongSuggestionOption is { isInAbtest: true, numberSongSuggest: > 0 } test
            ? test.numberSongSuggest : DefaultCount;
        // The catalogue's own row has the song's price and its shipped files.
        var recommended = Recommended(played).Select(song => catalogue.Find(own => own.qvnID == song.qvnID) ?? song);
        return
        [
            .. recommended.Concat(catalogue.Where(CanHave).OrderBy(song => !IsOfGenre(song, played.genre)).ThenBy(IsPlayed))
                .ExceptBy([played.GetCorrectSongId(), next.GetCorrectSongId()], song => song.GetCorrectSongId())
                .Where(song => SongOffer.Of(song).Access != SongAccess.Level)
                .OrderBy(HasAllStars)
                .Take(count)
                .OrderBy(song => !SongOffer.Of(song).IsOpen),
        ];
    }

    // A genre's page in Discover gives its songs the genre's key, which is in lower case.
    private static bool IsOfGenre(ConfigSongDataItem song, string genre) => song.genre.Equals(genre, StringComparison.OrdinalIgnoreCase);

    /// <summary>Not a song that the player would have to save for.</summary>
    private static bool CanHave(ConfigSongDataItem song) =>
        SongOffer.Of(song) is var offer && (offer.Access is not (SongAccess.Coins or SongAccess.Diamonds) || SongPurchase.CanPay(offer));

    private static bool IsPlayed(ConfigSongDataItem song) => PlayerDataService.Instance.GetSongData(song) is { score: > 0 };

    private static bool HasAllStars(ConfigSongDataItem song) => PlayerDataService.Instance.GetSongData(song) is { star: >= 3 };

    /// <summary>The services know nothing of kid mode.</summary>
    private static List<ConfigSongDataItem> Recommended(ConfigSongDataItem played) => ABTestManager.Instance.IsInKidMode
        ? []
        : [.. GlobalService.Instance.arbeloRecommends ?? [],
        .. QVNHelper.Instance.CachePlaylists.GetValueOrDefault(played.reco_playlist_global_v1 ?? "") ?? []];
}
