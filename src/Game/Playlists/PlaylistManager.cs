using static Starlume.PlaylistManager.PlaylistEventArgs;

namespace Starlume;

/// <summary>
/// Holds all playlists in memory and raises an event for every change; the profile service listens and saves. The limit of songs
/// is left to the screens.
/// </summary>
public sealed partial class PlaylistManager : MonoSingleton<PlaylistManager>
{
    public const string ErrorLimit = "You can't have more than 100 playlists.";
    public const string ErrorEmptyName = "Name must not be empty.";
    public const string ErrorLongName = "Name must not exceed 32 characters long.";
    public const string ErrorUnknown = "Playlist does not exist.";
    private const int LongestName = 32;

    private readonly OrderedDictionary<string, Playlist> dicPlaylists = [];

    public event Action<PlaylistManager, PlaylistEventArgs>? OnLoaded;
    public event Action<PlaylistManager, PlaylistEventArgs>? OnPlaylistChanged;
    public event Action<PlaylistManager, PlaylistEventArgs>? OnFavoritesChanged;

    public int LimitPlaylists { get; set; } = 100;
    public int LimitSongsPerPlaylist { get; set; } = 100;

    /// <summary>The player's playlists as they are shown: the favourites, the gift, then the newest first.</summary>
    public List<Playlist> Playlists =>
    [
        .. dicPlaylists.Values.Where(playlist => !playlist.IsPersistent)
            .OrderByDescending(playlist => playlist.IsFavorite)
            .ThenByDescending(playlist => IsPlaylistGift(playlist.Id))
            .ThenByDescending(playlist => playlist.TimeCreated),
    ];

    public int Count => dicPlaylists.Count - CountOfPersistentPlaylist;

    /// <summary>The editors' playlists.</summary>
    public List<Playlist> PersistentPlaylists => All.FindAll(playlist => playlist.IsPersistent);

    public int CountOfPersistentPlaylist => dicPlaylists.Values.Count(playlist => playlist.IsPersistent);

    private List<Playlist> All => [.. dicPlaylists.Values];

    public Playlist? GetPlaylistById(string? id) => dicPlaylists.GetValueOrDefault(id ?? "");

    /// <summary>The saved copy of a shared playlist, or the shared playlist itself if it is the player's.</summary>
    public Playlist? GetPlaylistByOriginalId(string? originalId) =>
        string.IsNullOrEmpty(originalId) ? null : All.Find(playlist => playlist.OriginalId == originalId || playlist.Id == originalId);

    /// <summary>The newest of the player's playlists; throws if there is none.</summary>
    public Playlist GetMostCreatedPlaylist() =>
        Playlists.Aggregate((newest, playlist) => playlist.TimeCreated >= newest.TimeCreated ? playlist : newest);

    /// <summary>Puts these playlists in place of all others. Of two with the same id the later one stays.</summary>
    public void Load(List<Playlist>? playlists)
    {
        dicPlaylists.Clear();
        foreach (var playlist in playlists?.OfType<Playlist>() ?? []) dicPlaylists[playlist.Id] = playlist;
        CheckIfValidForGift();
        OnLoaded?.Invoke(this, new(Playlists, null, EventType.LOAD));
    }

    /// <summary>An icon index outside the table means its first row.</summary>
    public bool AddPlaylist(
        string? name, List<string>? songIds, int iconIndex, bool isFavorite, string originalId, out string error, out string newId)
    {
        var icon = Icons?.RowAt(iconIndex);
        return Add(new Playlist("", name, icon?.iconUrl, icon?.widecardUrl, songIds, originalId, isFavorite), out error, out newId);
    }

    public bool RemovePlaylist(string id)
    {
        if (!dicPlaylists.Remove(id)) return false;
        Raise(null, EventType.DELETE);
        return true;
    }

    public bool RenamePlaylist(string id, string? name, out string error)
    {
        error = NameError(name);
        if (error.Length > 0) return false;
        if (GetPlaylistById(id) is not { } playlist)
        {
            error = ErrorUnknown;
            return false;
        }

        playlist.Name = name;
        Raise(playlist, EventType.RENAME);
        return true;
    }

    public bool AddSongToPlaylist(string playlistId, string songId)
    {
        if (GetPlaylistById(playlistId) is not { } playlist || !playlist.AddSong(songId)) return false;
        if (playlist.IsFavorite)
        {
            RaiseFavorites(playlist);
            QuestManager.CountQuest(QuestType.Wishlist, 1, true);
        }

        Raise(playlist, EventType.ADD_SONG);
        return true;
    }

    public bool RemoveSongFromPlaylist(string playlistId, string songId)
    {
        if (GetPlaylistById(playlistId) is not { } playlist || !playlist.RemoveSong(songId)) return false;
        if (playlist.IsFavorite) RaiseFavorites(playlist);
        Raise(playlist, EventType.REMOVE_SONG);
        return true;
    }

    private static string NameError(string? name) =>
        string.IsNullOrWhiteSpace(name) ? ErrorEmptyName : name.Length > LongestName ? ErrorLongName : "";

    /// <summary>Gives the playlist its id and enters it.</summary>
    private bool Add(Playlist playlist, out string error, out string newId)
    {
        newId = "";
        error = Count >= LimitPlaylists ? ErrorLimit : NameError(playlist.Name);
        if (error == ErrorLimit) PlaylistEventTracking.LogAddPlaylistLimitReached();
        if (error.Length > 0) return false;
        playlist.Id = playlist.IsFavorite ? FavoriteId() : Guid.NewGuid().ToString();
        newId = playlist.Id;
        // It counts as the newest one also after the clock was set back.
        if (Count > 0 && GetMostCreatedPlaylist().TimeCreated is var last && last > playlist.TimeCreated) playlist.TimeCreated = last;
        if (!dicPlaylists.TryAdd(playlist.Id, playlist)) return false;
        Raise(playlist, EventType.CREATE);
        return true;
    }

    private void Raise(Playlist? playlist, EventType type) => OnPlaylistChanged?.Invoke(this, new(All, playlist, type));

    private void RaiseFavorites(Playlist? playlist) => OnFavoritesChanged?.Invoke(this, new(All, playlist, EventType.FAVORITE_CHANGE));
}
