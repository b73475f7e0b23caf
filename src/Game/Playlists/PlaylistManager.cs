using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Holds all playlists in memory and tells of their changes. The profile keeps the player's own and the favourites, which
/// are a playlist too. Making and changing playlists is still to come.
/// </summary>
public sealed class PlaylistManager : MonoSingleton<PlaylistManager>
{
    private const string FavoriteIdKey = "playlistFavoriteId";

    private readonly OrderedDictionary<string, Playlist> dicPlaylists = [];
    private bool isPlayingPlaylistMode;

    public event Action<PlaylistManager, PlaylistEventArgs>? OnLoaded;
    public event Action<PlaylistManager, PlaylistEventArgs>? OnPlaylistChanged;
    public event Action<PlaylistManager, PlaylistEventArgs>? OnFavoritesChanged;

    /// <summary>A playlist is played song after song.</summary>
    public static bool IsPlayingPlaylistMode => Instance is { isPlayingPlaylistMode: true } manager && !string.IsNullOrWhiteSpace(manager.AutoplayPlaylistID);

    /// <summary>The playlist that is played; empty for none.</summary>
    public string AutoplayPlaylistID { get; private set; } = "";

    public List<Playlist> Playlists => All;

    private List<Playlist> All => [.. dicPlaylists.Values];

    public Playlist? GetPlaylistById(string id) => dicPlaylists.GetValueOrDefault(id);

    public void SetIsPlayingPlaylistMode(bool isPlaying, string playlistId) => (isPlayingPlaylistMode, AutoplayPlaylistID) = (isPlaying, playlistId);

    /// <summary>Puts these playlists in place of all others.</summary>
    public void Load(List<Playlist>? playlists)
    {
        dicPlaylists.Clear();
        foreach (var playlist in playlists ?? [])
            dicPlaylists[playlist.Id] = playlist;
        OnLoaded?.Invoke(this, new(All, null, PlaylistEventArgs.EventType.LOAD));
    }

    /// <summary>Puts these songs into the favourites, which are made when there are none.</summary>
    public void SetFavorites(List<string> songIds, bool setNoNotify)
    {
        var favourites = All.Find(playlist => playlist.IsFavorite) ?? MakeFavourites();
        favourites.SongIds = [.. songIds];
        if (!setNoNotify)
            OnFavoritesChanged?.Invoke(this, new(All, favourites, PlaylistEventArgs.EventType.FAVORITE_CHANGE));
        OnPlaylistChanged?.Invoke(this, new(All, favourites, PlaylistEventArgs.EventType.FAVORITE_CHANGE));
    }

    private Playlist MakeFavourites()
    {
        var id = Prefs.GetString(FavoriteIdKey);
        if (id.Length == 0)
            Prefs.SetString(FavoriteIdKey, id = Guid.NewGuid().ToString());
        return dicPlaylists[id] = new() { Id = id, Name = Localization.Get("1418"), IsFavorite = true };
    }
}
