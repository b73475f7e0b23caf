/*
 * Fills the profile, its playlists and the push token at start-up, through the PlayerDataService
 * singleton. LoadProfile loads the profile first, since the playlists and the account check read
 * it, and gets the editorial playlists from a local file that CopyPersistentPlaylists refreshes
 * when needed. StorePushToken can run on its own, because GetPlayerData loads the profile on
 * demand.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>The start-up steps that load the player's data.</summary>
public static class PlayerStart
{
    internal const string PlaylistVersionKey = "PREF_PERSISTENT_PLAYLIST_VERSION";
    private const string PlaylistAddress = Deployment.ContentHost + "ConfigGenenal/Playlist_songdata.txt";
    private const int NoVersion = -100;

    public static void LoadProfile()
    {
        var player = PlayerDataService.Instance;
        player.Init();
        if (player.IsInForceTutorial()) player.SetTutorialState(false);
        var profile = player.GetPlayerData();
        // A profile without playlists gets an empty list, stored in the profile itself and handed
        // to the manager.
        PlaylistManager.Instance.Load(profile.playlists ??= []);
        PlaylistStart.LoadEditorial(CopyPersistentPlaylists());
        // Reading the list builds it.
        _ = GenreController.SortedGenre;
        // Without an account it is this device's own. The server would refuse one that came with an account.
        if (profile.facebook_id.Length == 0 || string.IsNullOrEmpty(profile.appsflyer_id)) profile.appsflyer_id = AttributionSdk.Id;
    }

    public static void LoadOwnSongs()
    {
        if (LocalSong.IsActiveLocalSong) LocalSong.Init();
    }

    public static void StorePushToken()
    {
        const string copiedKey = "Push_id";
        var profile = PlayerDataService.Instance.GetPlayerData();
        // The token is fetched again if either the profile or the preferences lack it.
        if (!string.IsNullOrEmpty(profile.push_id) && Prefs.GetString(copiedKey).Length == 0) return;
        profile.Push_id = FirebaseMessageService.GetToken();
        Prefs.SetString(copiedKey, profile.Push_id);
    }

    /// <summary>Returns the name of the local copy.</summary>
    private static string CopyPersistentPlaylists()
    {
        // The versions must be loaded before this step; a null versionsData throws here.
        var current = ConfigManager.Instance.versionsData!.ConfigPersistentPlaylist_Version;
        var shipped = GameSettingInitial.Instance.VersionFromResource.ConfigPersistentPlaylist_Version;
        var file = Helpers.GetFileNameInUrl(PlaylistAddress, current.ToString(CultureInfo.InvariantCulture));
        // With 3 stored and 4 shipped, the file is copied again even if it exists.
        if (Prefs.GetInt(PlaylistVersionKey, NoVersion) >= shipped && FileUtilities.IsFileExist(file)) return file;
        FileUtilities.SaveFileFromResources(file);
        // Recorded only after the copy, so one that throws is tried again.
        Prefs.SetInt(PlaylistVersionKey, shipped);
        return file;
    }
}
