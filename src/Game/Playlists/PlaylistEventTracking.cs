/*
 * Builds the analytics events of the playlists as flat lists in which keys and values alternate.
 * The public methods choose an event name and its pairs, and leave the rest to the two private
 * `Log` overloads. The first passes the pairs on with nothing to follow the count; the second
 * fetches the count for that event name, puts it behind the pairs and hands the list to
 * `AnalyticsHelper`. No state is kept here.
 */
namespace Starlume;

/// <summary>The analytics events of the playlists. Each carries the number of times that it was logged on this device.</summary>
public static class PlaylistEventTracking
{
    /// <summary>
    /// A key that several events share is written once, so changing its text renames the parameter
    /// in all of them.
    /// </summary>
    private const string Where = "location";
    private const string Song = "song_name";
    private const string Name = "playlist_name";
    private const string Songs = "no_songs_playlist";
    private const string OldName = "current_playlist_name";
    private const string NewName = "new_playlist_name";

    /// <summary>
    /// The member names are themselves the reported values, through `ToString` or `nameof`, so
    /// renaming a member changes the data.
    /// </summary>
    public enum Location { song_card, result, playlist_menu, my_playlist, discovery, playlist_category, result_online, discovery_tutorial }

    /// <summary>
    /// Sent by name as the "result" of an event, hence the lower case.
    /// </summary>
    public enum PopupChoice { yes, no }

    public static void LogAddSongPlaylistClick(Location location, string? songName) =>
        Log("add_song_playlist_click", Where, location.ToString(), Song, songName);

    public static void LogAddSongPlaylistChose(Location location, string? songName, string playlistName) =>
        Log("add_song_playlist_chose", Where, location.ToString(), Song, songName, Name, playlistName);

    public static void LogRemoveSongPlaylist(Location location, string? songName, string playlistName) =>
        Log("remove_song_playlist", Where, location, Song, songName, Name, playlistName);

    public static void LogAddSongPlaylistDone() => Log("add_song_playlist_done");
    public static void LogAddSongPlaylistExist(PopupChoice choice) => Log("add_song_playlist_exist", "result", choice.ToString());
    public static void LogAddSongLimitReached() => Log("add_song_limit_reached");
    /// <summary>
    /// Takes text, not the enum, because the same value is also kept as a string in
    /// `GlobalService.createPlaylistLocation` for the success event.
    /// </summary>
    public static void LogCreatePlaylistClick(string location, string? songName) =>
        Log("create_playlist_click", Where, location, Song, songName);

    /// <summary>
    /// The location goes behind the count, so the order is song_name, playlist_name, icon,
    /// accumulated_count, location. Naming `afterCount` selects the overload that takes two lists.
    /// </summary>
    public static void LogCreatePlaylistSuccess(string? songName, string playlistName, int icon, string location) =>
        Log("create_playlist_success", [Song, songName, Name, playlistName, "icon", icon], afterCount: [Where, location]);

    public static void LogCreatePlaylistInvalid(string? songName, string playlistName, int icon) =>
        Log("create_playlist_invalid", Song, songName, Name, playlistName, "icon", icon);

    public static void LogAddPopupShown() => Log("add_popup_shown");
    public static void LogAddPlaylistLimitReached() => Log("add_playlist_limit_reached");
    public static void LogNonstopClick(int songCount, string playlistName) => Log("nonstop_click", Songs, songCount, Name, playlistName);
    public static void LogNonstopCancel() => Log("nonstop_cancel");
    public static void LogRemovePlaylistButtonClick(string playlistName) => Log("remove_playlist_button_click", Name, playlistName);
    public static void LogRenamePlaylistButtonClick(string playlistName) => Log("rename_playlist_button_click", Name, playlistName);
    public static void LogRenamePlaylistSuccess(string oldName, string newName) =>
        Log("rename_playlist_success", OldName, oldName, NewName, newName);
    public static void LogRenamePlaylistInvalid(string oldName, string newName) =>
        Log("rename_playlist_invalid", OldName, oldName, NewName, newName);

    public static void LogDeletePlaylistClick(string playlistName, PopupChoice choice) =>
        Log("delete_playlist_click", Name, playlistName, "result", choice.ToString());

    public static void LogSharePlaylistClick(string playlistName) => Log("share_playlist_click", Name, playlistName);
    public static void LogCopyLinkSuccess(string playlistName) => Log("copy_link_success", Name, playlistName);

    public static void LogSharedPlaylistPopupShown(string playlistName, int songCount) =>
        Log("shared_playlist_popup_shown", Name, playlistName, Songs, songCount);

    public static void LogSharedPlaylistPopupClose() => Log("shared_playlist_popup_close");

    public static void LogSharedPlaylistPopupSaved(string playlistName, int songCount) =>
        Log("shared_playlist_popup_saved", Name, playlistName, Songs, songCount);

    public static void LogOpenSharedPlaylist(string playlistId, string playlistName) =>
        Log("open_shared_playlist", "playlist_id", playlistId, Name, playlistName);

    /// <summary>
    /// `afterCount` must be passed even though it is empty: `Log(name, pairs)` would bind to this
    /// same method again and recurse without end.
    /// </summary>
    private static void Log(string name, params object?[] pairs) => Log(name, pairs, afterCount: []);

    /// <summary>
    /// `pairs` and `afterCount` must each hold an even number of entries, or each later key would
    /// land in the place of a value. With a count of 3, copying the link of "Mix" sends
    /// playlist_name, "Mix", accumulated_count, 3.
    /// </summary>
    private static void Log(string name, object?[] pairs, object?[] afterCount) =>
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name,
            [.. pairs, "accumulated_count", AnalyticsHelper.TakeCount(name), .. afterCount]);
}
