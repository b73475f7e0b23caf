using System.Globalization;
using static Starlume.PlaylistManager;

namespace Starlume;

/// <summary>Keeps the profile in step with the playlists and with the word hunt, which hold their state in memory only.</summary>
public partial class PlayerDataService
{
    private void ListenToOthers()
    {
        var playlists = PlaylistManager.Instance;
        playlists.OnLoaded += PlaylistManager_OnLoaded;
        playlists.OnPlaylistChanged += PlaylistManager_OnPlaylistChanged;
        playlists.OnFavoritesChanged += PlaylistManager_OnFavoritesChanged;
        WordHuntManager.Instance.OnWordGenerated += WordHuntManager_OnWordGenerated;
    }

    private void PlaylistManager_OnPlaylistChanged(PlaylistManager sender, PlaylistEventArgs e)
    {
        if (e.lastUpdatedPlaylist is { IsFavorite: true } or { IsPersistent: true })
            return;
        GetPlayerData().playlists = e.playlists.FindAll(playlist => playlist is { IsFavorite: false, IsPersistent: false });
        ForceSave(true);
    }

    private void PlaylistManager_OnLoaded(PlaylistManager sender, PlaylistEventArgs e) => RebuildFavorites();

    /// <summary>The favourites are not a playlist of the file: they are made from the player's favourite songs.</summary>
    internal void RebuildFavorites()
    {
        var songs = new List<string>();
        foreach (var key in GetPlayerData().GetListIdSongFavourite())
        {
            if (!int.TryParse(key, CultureInfo.InvariantCulture, out var id))
                songs.Add(key);
            else if (ConfigManager.Instance.configSongData?.GetSongDataItemById(id) is { } song)
                songs.Add(song.qvnID.Length > 0 ? song.qvnID : key);
        }
        PlaylistManager.Instance.SetFavorites([.. songs.Distinct()], setNoNotify: true);
    }

    private void PlaylistManager_OnFavoritesChanged(PlaylistManager sender, PlaylistEventArgs e)
    {
        if (e.lastUpdatedPlaylist is not { } playlist)
            return;
        var table = ConfigManager.Instance.configSongData;
        var favourites = GetPlayerData().GetListIdSongFavourite();
        // The playlist lacks songs that this table does not have, such as those of a newer server. Their hearts stay.
        favourites.RemoveAll(key => !int.TryParse(key, CultureInfo.InvariantCulture, out var id) || table?.GetSongDataItemById(id) != null);
        favourites.AddRange(playlist.SongIds.Select(id => table?.GetSongDataItemById(0, id)?.GetCorrectSongId() ?? id));
        ForceSave(true);
        Announce(MessageBusType.FavoriteChanged);
    }

    private void WordHuntManager_OnWordGenerated(string word, List<string> letters)
    {
        var profile = GetPlayerData();
        (profile.huntingWord, profile.huntedLetters) = (word, letters);
        profile.WordHuntLastCycleTime = TimeManager.Instance.GameTime.Date;
    }
}
