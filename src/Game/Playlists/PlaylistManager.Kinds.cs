using System.Collections;
using Starlume.Engine;

namespace Starlume;

// The playlists that the game makes itself: the favourites, the members' gift and those of the editors.
public sealed partial class PlaylistManager
{
    public const string GiftIdKey = "playlistGiftId";
    private const string FavoriteIdKey = "playlistFavoriteId";
    private const string FavoritesName = "1418";

    public ConfigPersistentPlaylist? ConfigPersistentPlaylists { get; set; }

    /// <summary>The icon of each row of the icon table; asking starts to load those that are still null.</summary>
    public List<Sprite?> IconsCollection => Pictures(row => row.sprite);

    public List<Sprite?> WildcardsCollection => Pictures(row => row.widecardSprite);

    private static ConfigPlaylistIcon? Icons => ConfigManager.Instance.configPlaylistIcons;

    public Playlist? GetFavorites() => All.Find(playlist => playlist is { IsFavorite: true, IsPersistent: false });

    public bool IsPlaylistGift(string id) => id == Prefs.GetString(GiftIdKey);

    /// <summary>Puts these songs into the favourites. If there are none yet, they are made as soon as the icon table is loaded.</summary>
    public void SetFavorites(List<string> songIds, bool setNoNotify) => StartRoutine(FillFavorites([.. songIds], setNoNotify));

    /// <summary>Adds a playlist for each row of the editors' table; their ids are new each time.</summary>
    public void InitPersistentPlaylists(ConfigPersistentPlaylist? table = null)
    {
        ConfigPersistentPlaylists = table ?? ConfigPersistentPlaylists;
        foreach (var row in ConfigPersistentPlaylists?.GetSortedPlaylists() ?? [])
            Add(new Playlist("", row.name, row.avatarUrl, row.widecardUrl, row.songIds, "", false) { IsPersistent = true }, out _, out _);
    }

    public void OnProductPurchased(Message message) => CheckIfValidForGift();

    /// <summary>Gives a member the gift playlist, once for each install.</summary>
    public void CheckIfValidForGift()
    {
        if (Prefs.Has(GiftIdKey) || !PlayerDataService.Instance.GetVipPass()) return;
        // The last place belongs to the favourites, which are added after it.
        if (GetFavorites() == null && Count + 1 >= LimitPlaylists) return;
        if (ABTestManager.Instance.ABTestPlaylist.giftedSongIds is not { Count: > 0 } songs) return;
        var name = Localization.GetOr("1390", "Premium Playlist");
        if (!AddPlaylist(name, songs, IconOf(row => row.IsPremium), false, "", out _, out var id)) return;
        Prefs.SetString(GiftIdKey, id);
        Prefs.Save();
    }

    /// <summary>The favourites cannot be renamed, so their name follows the language.</summary>
    public void TranslateFavorites() => GetFavorites()?.Name = Localization.Get(FavoritesName);

    private static List<Sprite?> Pictures(Converter<ConfigPlaylistIconItem, Sprite?> pictureOf)
    {
        Icons?.InitSprite();
        return Icons?.records.ConvertAll(pictureOf) ?? [];
    }

    private static int IconOf(Predicate<ConfigPlaylistIconItem> isMarked) => Icons?.records.FindIndex(isMarked) ?? 0;

    private static string FavoriteId()
    {
        if (!Prefs.Has(FavoriteIdKey))
        {
            Prefs.SetString(FavoriteIdKey, Guid.NewGuid().ToString());
            Prefs.Save();
        }

        return Prefs.GetString(FavoriteIdKey);
    }

    private IEnumerator FillFavorites(List<string> songIds, bool setNoNotify)
    {
        while (GetFavorites() == null && Icons == null) yield return null;
        if (GetFavorites() is { } existing) existing.SongIds = songIds;
        else AddPlaylist(Localization.GetOr(FavoritesName, "My Favorites"), songIds, IconOf(row => row.IsFavorite), true, "", out _, out _);
        var favourites = GetFavorites();
        if (!setNoNotify) RaiseFavorites(favourites);
        Raise(favourites, PlaylistEventArgs.EventType.FAVORITE_CHANGE);
    }
}
