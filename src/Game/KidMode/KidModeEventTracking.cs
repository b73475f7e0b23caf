/*
 * Turns the steps of kid mode into analytics events: switching the mode, the question for a
 * passcode, the choice of name and picture, and taps on playlists. The public log methods pair a
 * fixed event name with its parameters and hand both to one private method, which adds the running
 * count and sends the event. Playlist ids are turned into readable names on the way. No state is
 * held here; the count comes from AnalyticsHelper.
 */
namespace Starlume;

/// <summary>The analytics events of kid mode. Each ends with its own count on this install.</summary>
public static class KidModeEventTracking
{
    public const string EVENT_KID_MODE_ACTIVATE = "kid_mode_activate";
    public const string EVENT_KID_MODE_DEACTIVATE = "kid_mode_deactivate";
    public const string EVENT_KID_MODE_TUTORIAL_SHOWN = "kid_mode_tutorial_shown";
    public const string EVENT_PASSWORD_PERMISSION_SHOWN = "password_permission_shown";
    public const string EVENT_PASSWORD_PERMISSION_ACCEPT = "password_permission_accept";
    public const string EVENT_PASSWORD_PERMISSION_REJECT = "password_permission_reject";
    public const string EVENT_INTRUCT_PASSWORD_POPUP_SHOWN = "intruct_password_popup_shown";
    public const string EVENT_NO_PASSWORD_POPUP_SHOWN = "no_password_popup_shown";
    public const string EVENT_AVATAR_CHOSEN = "avatar_chosen";
    public const string EVENT_CREATE_NAME_SUCCESS = "create_name_success";
    public const string EVENT_CREATE_NAME_INVALID = "create_name_invalid";
    public const string EVENT_DISCOVER_PLAYLIST_CLICK = "discover_playlist_click";
    public const string PARAM_LOCATION = "location";
    public const string PARAM_STATUS = "status";
    public const string PARAM_ID = "id";
    public const string PARAM_POSITION = "position";
    public const string PARAM_USER_NAME = "user_name";
    public const string PARAM_NAME = "name";

    private const int FirstPlaylistId = 13;

    /// <summary>
    /// The order is the mapping: the place in the list plus FirstPlaylistId is the playlist's id,
    /// so a new entry belongs at the end.
    /// </summary>
    private static readonly string[] Playlists =
    [
        "recently_played", "favorite", "time_to_play!", "nurseryz_rhyme_fun", "let_see_the_world", "intelligence_instrumental",
        "roadtrip_jams", "kids_love_party", "playground_tunes", "pop_for_kids",
    ];

    /// <summary>
    /// The member names are sent as they are spelled, so renaming one changes the value in the
    /// events.
    /// </summary>
    public enum Location { intro, profile }

    public static void LogKidModeActivate() => Log(EVENT_KID_MODE_ACTIVATE);
    public static void LogKidModeDeactivate() => Log(EVENT_KID_MODE_DEACTIVATE);
    public static void LogKidModeTutorialShown() => Log(EVENT_KID_MODE_TUTORIAL_SHOWN);
    public static void LogIntructPasswordPopupShown() => Log(EVENT_INTRUCT_PASSWORD_POPUP_SHOWN);
    public static void LogNoPasswordPopupShown() => Log(EVENT_NO_PASSWORD_POPUP_SHOWN);
    public static void LogPasswordPermissionShown(Location location) =>
        Log(EVENT_PASSWORD_PERMISSION_SHOWN, PARAM_LOCATION, location.ToString());
    public static void LogPasswordPermissionReject(Location location) =>
        Log(EVENT_PASSWORD_PERMISSION_REJECT, PARAM_LOCATION, location.ToString());
    public static void LogAvatarChosen(int id, int position) => Log(EVENT_AVATAR_CHOSEN, PARAM_ID, id, PARAM_POSITION, position);
    public static void LogDiscoverPlaylistClick(int id) => Log(EVENT_DISCOVER_PLAYLIST_CLICK, PARAM_NAME, GetDiscoverPlaylistName(id));

    /// <summary>
    /// The status is free text; KidModeController passes TRUE or FALSE.
    /// </summary>
    public static void LogPasswordPermissionAccept(Location location, string status) =>
        Log(EVENT_PASSWORD_PERMISSION_ACCEPT, PARAM_LOCATION, location.ToString(), PARAM_STATUS, status);

    public static void LogCreateNameSuccess(string name, Location location) =>
        Log(EVENT_CREATE_NAME_SUCCESS, PARAM_USER_NAME, name, PARAM_LOCATION, location.ToString());

    public static void LogCreateNameInvalid(string name, Location location) =>
        Log(EVENT_CREATE_NAME_INVALID, PARAM_USER_NAME, name, PARAM_LOCATION, location.ToString());

    /// <summary>
    /// Id 13 gives index 0, recently_played, and id 22 gives pop_for_kids. Ids outside that range,
    /// such as 12 with index -1, find no element and give an empty string.
    /// </summary>
    public static string GetDiscoverPlaylistName(int id) => Playlists.ElementAtOrDefault(id - FirstPlaylistId) ?? "";

    /// <summary>
    /// The pairs alternate between name and value, so their number must be even. The count is taken
    /// on each call and goes by the event's name, whatever the parameters are.
    /// </summary>
    private static void Log(string name, params object?[] pairs) =>
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, [.. pairs, "accumulated_count", AnalyticsHelper.TakeCount(name)]);
}
