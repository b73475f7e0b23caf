namespace Starlume;

/// <summary>Chooses the songs that the result screen suggests.</summary>
public static class SongSuggestions
{
    private const int DefaultCount = 4;

    /// <summary>
    /// The services' recommendations, filled up with the catalogue's songs of the same genre and then any others. Songs that can be
    /// played come first; those that wait for a level or must be saved for are left out, and so are those with all stars while there
    /// are enough others.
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
            .. recommended.Concat(catalogue.OrderBy(song => !IsOfGenre(song, played.genre)).ThenBy(IsPlayed))
                .ExceptBy([played.GetCorrectSongId(), next.GetCorrectSongId()], song => song.GetCorrectSongId())
                .Where(CanHave)
                .OrderBy(HasAllStars)
                .Take(count)
                .OrderBy(song => !SongOffer.Of(song).IsOpen),
        ];
    }

    // A genre's page in Discover gives its songs the genre's key, which is in lower case.
    private static bool IsOfGenre(ConfigSongDataItem song, string genre) => song.genre.Equals(genre, StringComparison.OrdinalIgnoreCase);

    private static bool CanHave(ConfigSongDataItem song)
    {
        var offer = SongOffer.Of(song);
        return offer.Access != SongAccess.Level
            && (offer.Access is not (SongAccess.Coins or SongAccess.Diamonds) || SongPurchase.CanPay(offer));
    }

    private static bool IsPlayed(ConfigSongDataItem song) => PlayerDataService.Instance.GetSongData(song) is { score: > 0 };

    private static bool HasAllStars(ConfigSongDataItem song) => PlayerDataService.Instance.GetSongData(song) is { star: >= 3 };

    /// <summary>The services know nothing of kid mode.</summary>
    private static List<ConfigSongDataItem> Recommended(ConfigSongDataItem played) => ABTestManager.Instance.IsInKidMode
        ? []
        : [.. GlobalService.Instance.arbeloRecommends ?? [],
        .. QVNHelper.Instance.CachePlaylists.GetValueOrDefault(played.reco_playlist_global_v1 ?? "") ?? []];
}
