/*
 * Turns the tables and the player's playlists into DiscoveryEntry tiles, and turns a tile back
 * into its songs. EntriesOf picks the maker for a kind; SongsOf uses the entry's Id to look up an
 * album, a genre or an artist in the tables. Nothing is cached here, so each call reads the
 * current tables, play counts and kid mode. An entry's ContentId is what ContentPages later uses
 * to fetch more songs, which is why albums, genres and artists can be offered without any song in
 * the tables.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Makes the tiles of the discovery page from the tables, and finds their songs on this device. The albums, genres and artists that the
/// player has played most come first.
/// </summary>
public static class DiscoveryCatalogue
{
    // Ids of the playlist tiles that paths can name, and of the tile that creates one.
    public const string Favorite = "FAVORITE";
    /// <summary>
    /// The ContentId of the gift playlist's tile, or the Id of the locked tile shown in its place.
    /// DiscoveryEntry.IsCalled compares both, so one name finds either.
    /// </summary>
    public const string Premium = "PREMIUM";
    public const string Create = "CREATE";

    public static Layout2020Config Layout => Config.configsFrb.DiscoveryLayout;

    private static ConfigManager Config => ConfigManager.Instance;
    /// <summary>
    /// Empty while there is no song table, so the queries below need no null check.
    /// </summary>
    private static List<ConfigSongDataItem> Songs => Config.configSongData?.records ?? [];
    private static PlayerDataService Player => PlayerDataService.Instance;
    private static bool IsInKidMode => ABTestManager.Instance.IsInKidMode;

    /// <summary>Empty when the kind has nothing to show or is switched off.</summary>
    public static List<DiscoveryEntry> EntriesOf(DiscoveryKind kind) => kind switch
    {
        DiscoveryKind.ALBUM => [.. Albums()],
        DiscoveryKind.GENRE => [.. Genres()],
        DiscoveryKind.ARTIST => [.. Artists()],
        DiscoveryKind.PLAYLIST => ABTestManager.Instance.IsPlaylistEnabled ? [.. Playlists()] : [],
        _ => ABTestManager.Instance.ABTestNextEvolution.isUsingSongShard && !IsInKidMode ? [.. ShardSongs()] : [],
    };

    /// <summary>
    /// Gives a new list each time, so a caller may change it without touching the tables. An
    /// unknown album falls through to the default and gives an empty list, as playlists and shard
    /// songs do.
    /// </summary>
    public static List<ConfigSongDataItem> SongsOf(DiscoveryEntry entry)
    {
        switch (entry.Kind)
        {
            case DiscoveryKind.ALBUM when Config.configSongPack?.GetPackById(entry.Id) is { } pack:
                // Must come before ChildSongItems is read, as the next line relies on that list
                // being there.
                pack.RefreshSongDataItems();
                return [.. pack.ChildSongItems!];
            case DiscoveryKind.GENRE:
                var others = IsInKidMode ? null : GenreController.GetAndCacheSongsByGenre(entry.Id);
                // UnionBy keeps the first song of each id, so the table's own song wins over one
                // with the same id from GenreController.
                return [.. (Config.configSongData?.GetSongsByGenre(entry.Id) ?? []).UnionBy(others ?? [], song => song.id)];
            case DiscoveryKind.ARTIST:
                // An artistId can name several artists, split by commas. The substring test
                // cheaply rules out most songs but is not enough: "17,3" contains "7", yet neither
                // of its parts is "7".
                return Songs.FindAll(song => song.artistId.Contains(entry.Id) && song.artistId.Split(',').Contains(entry.Id));
            default:
                return [];
        }
    }

    /// <summary>
    /// A shipped picture wins over the cover address. A blank content id is trimmed to empty, which
    /// means none.
    /// </summary>
    public static DiscoveryEntry EntryOf(ConfigArtistDiscoveryItem artist) =>
        new(DiscoveryKind.ARTIST, artist.id, artist.name,
            Shipped("covers/artist_" + artist.qvnId) ?? PlaylistCover.AddressOf(artist.coverUrl))
        {
            ContentId = artist.qvnId.Trim(),
        };

    /// <summary>The artists with songs here and, outside kid mode, those that the content service knows.</summary>
    public static IEnumerable<ConfigArtistDiscoveryItem> OfferedArtists()
    {
        // Distinct comes before the split, so a text of ids shared by many songs is split once.
        // The set then makes the test for each artist cheap.
        var withSongs = Songs.Select(song => song.artistId).Distinct().SelectMany(ids => ids.Split(',')).ToHashSet();
        var asksService = !IsInKidMode;
        return (Config.configArtistDiscovery?.records ?? [])
            .Where(artist => withSongs.Contains(artist.id) || (asksService && !string.IsNullOrWhiteSpace(artist.qvnId)));
    }

    /// <summary>
    /// The sort is stable, so artists played equally often keep the order of their table.
    /// </summary>
    private static IEnumerable<DiscoveryEntry> Artists() =>
        OfferedArtists().OrderByDescending(artist => Player.NumPlayedByArtist(artist.id)).Select(EntryOf);

    /// <summary>
    /// Counts the ids that are numbers and have a song in the table: of "12", "x" and "999", with
    /// 12 alone in the table, the count is 1. An album with a count of 0 stays if it has a playlist
    /// to fetch from.
    /// </summary>
    private static IEnumerable<DiscoveryEntry> Albums() =>
        from pack in (Config.configSongPack?.GetSortedPack() ?? []).OrderByDescending(pack => Player.NumPlayedByAlbum(pack.id))
        let count = pack.SongIDs.Count(id => int.TryParse(id, CultureInfo.InvariantCulture, out var number)
            && Config.configSongData?.GetSongDataItemById(number) != null)
        let playlist = pack.QvnPlaylistId.Trim()
        where count > 0 || playlist.Length > 0
        let picture = PlaylistCover.AddressOf(pack.coverimage)
        select new DiscoveryEntry(DiscoveryKind.ALBUM, pack.id.ToString(CultureInfo.InvariantCulture), pack.albumName, picture)
        {
            // With a playlist, more songs may be fetched than were counted here, so SongCount is
            // left null and the tile shows none.
            ContentId = playlist,
            Description = pack.description,
            SongCount = playlist.Length > 0 ? null : count,
        };

    private static IEnumerable<DiscoveryEntry> Genres()
    {
        if (GenreController.CurrentGenreConfig is not { genreInfos.Count: > 0 }) return [];
        // Ignores case, so a song marked "pop" counts for a genre "Pop". The set matters in kid
        // mode alone; otherwise genres without songs here are offered too, since ContentPages can
        // search by genre.
        var withSongs = Songs.Select(song => song.genre).ToHashSet(StringComparer.OrdinalIgnoreCase);
        return
            from genre in (GenreController.SortedGenre ?? []).OrderByDescending(genre => Player.NumPlayedByGenre(genre.genre))
            where !IsInKidMode || withSongs.Contains(genre.genre)
            let picture = genre.coverPath.Length > 0 ? PlaylistCover.AddressOf(genre.coverPath)
                : Shipped("covers/style_" + genre.genre) ?? ""
            let key = "discovery.genre." + genre.genre
            select new DiscoveryEntry(DiscoveryKind.GENRE, genre.genre, genre.name.Length > 0 ? genre.name : genre.genre, picture)
            {
                // The key is set just when a text exists for it; otherwise ShownName falls back to
                // the name from the configuration.
                NameKey = Localization.Has(key) ? key : null,
                ContentId = genre.playlistId?.Trim() ?? "",
            };
    }

    /// <summary>
    /// The order of the yields is the order of the tiles: create, favourites, premium, then the
    /// rest.
    /// </summary>
    private static IEnumerable<DiscoveryEntry> Playlists()
    {
        if (PlaylistManager.Instance is not { } store) yield break;
        var isMember = PlayerDataService.Instance.GetVipPass();
        var own = store.Playlists;
        yield return new(DiscoveryKind.PLAYLIST, Create, "create", "") { NameKey = "1391", IsLocked = !isMember };
        // The tile keeps the playlist's own Id, while the fixed ContentId lets a path find it by
        // name.
        if (own.Find(playlist => playlist.IsFavorite) is { } favourites)
            yield return EntryOf(favourites) with { ContentId = Favorite, NameKey = "1418" };
        // A gift that exists is shown unlocked, member or not. Without one, a player who is no
        // member sees a locked tile and a member sees none.
        if (own.Find(playlist => store.IsPlaylistGift(playlist.Id)) is { } gift)
            yield return EntryOf(gift) with { ContentId = Premium };
        else if (!isMember)
            yield return new(DiscoveryKind.PLAYLIST, Premium, "premium", "covers/playlist_premium") { NameKey = "1390", IsLocked = true };
        // Leaves out the favourites and the gift, which have had their tiles above.
        var others = own.Where(playlist => !playlist.IsFavorite && !store.IsPlaylistGift(playlist.Id));
        foreach (var playlist in IsInKidMode ? others : others.Concat(store.PersistentPlaylists)) yield return EntryOf(playlist);
    }

    private static DiscoveryEntry EntryOf(Playlist playlist) =>
        new(DiscoveryKind.PLAYLIST, playlist.Id, playlist.Name, PlaylistCover.AddressOf(playlist)) { SongCount = playlist.Count };

    /// <summary>Those that can be played come first.</summary>
    private static IEnumerable<DiscoveryEntry> ShardSongs() => (Config.ConfigSongShard?.records ?? [])
        .Select(song => new DiscoveryEntry(DiscoveryKind.SHARD, song.IdToString, song.songName, "")
        {
            IsLocked = !SongOffer.Of(song).IsOpen,
        })
        .OrderBy(entry => entry.IsLocked);

    /// <summary>
    /// Null for a missing picture lets the callers go on to their next source with ??.
    /// </summary>
    private static string? Shipped(string path) => BuiltIn.Has(path) ? path : null;
}
