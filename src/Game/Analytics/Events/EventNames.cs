/*
 * Gathers the texts that are reported as event names, parameter keys and parameter values, so that
 * callers use one spelling. The constants are sent as they stand and the enumerations through
 * their member names, so changing either changes the reported data. Several of the texts are also
 * written as literals in SongParameters and EventCatalogue, which do not follow a change made
 * here.
 */
namespace Starlume;

/// <summary>Names and keys that callers of the general entry points share.</summary>
public sealed partial class AnalyticsHelper
{
    /// <summary>
    /// SongParameters compares against the literal "song_start" to choose optional parameters such
    /// as the session id and the booster. A new value here would no longer match those lists.
    /// </summary>
    public const string EVENT_SONG_START = "song_start";
    public const string SONG_ID = "song_id";
    public const string PLACEMENT = "placement";
    /// <summary>
    /// EventCatalogue takes its count key from this constant and uses it in a constant pattern, so
    /// it has to stay const. SongParameters writes the same key as a literal.
    /// </summary>
    public const string ACCUMULATED_COUNT = "accumulated_count";

    /// <summary>Placement of the VIP offer that the song search opens.</summary>
    public const string VIPSUB_POPUP_SONG_SEARCH = "songvipsearch";
}

/// <summary>Placements and event names of the VIP offer.</summary>
public static class EventVipPopup
{
    public const string PACK = "pack";
    public const string WEEK = "1week";
    public const string MONTH = "1month";
    public const string YEAR = "1year";
    public const string VIP_SONG = "VIPsong";
    public const string ALBUM = "album";
    public const string FROM = "from";
    public const string INTRO = "intro";
    public const string SONG = "song";
    /// <summary>
    /// The reported text is "revive", not the member's name, so look for that value in reports.
    /// </summary>
    public const string CONTINUE = "revive";
    public const string CONTINUE_SAGA = "continue_saga";
    public const string IAP_PROMOTE = "IAPpromote";
    public const string MAIN_MENU = "menu";
    public const string BUY_SONG = "buysong";
    public const string CHECK_POINT = "skip_to_checkpoint";
    public const string OTHER = "other";
    public const string SHOP = "shop";
    public const string DIAMOND = "diamond";
    public const string RESULT = "result";
    public const string IS_PROMOTE_01 = "is_promote01";
    public const string RW_PROMOTE_01 = "rw_promote01";
    public const string THEME = "theme";
    public const string SELECTION_THEME_V2 = "selection_theme_v2";
    public const string SEE_ALL_PLANS = "see_all_plans";
    /// <summary>
    /// From here to the user subscription the constants are whole event names rather than
    /// placements. EventCatalogue has no entry for them, so Build would throw for these names.
    /// </summary>
    public const string EVENT_VIP_POPUP_DAILYMIX_SHOULDSHOW = "vipsubpopup_shouldshow_dailymix";
    public const string EVENT_VIP_POPUP_DAILYMIX_SHOW = "vipsubpopup_show_dailymix";
    public const string EVENT_VIP_POPUP_DAILYMIX_CLICK = "vipsubpopup_click_dailymix";
    public const string EVENT_VIP_POPUP_DAILYMIX_PURCHASED = "vipsubpopup_purchased_dailymix";
    public const string EVENT_VIP_POPUP_DAILYMIX_USER_SUBSCRIPTION = "user_subscription_dailymix";
    public const string PLACEMENT_RESULT_INTRO = "song_result_intro";
    public const string PLACEMENT_RESULT_AHA = "song_result_aha";
    public const string PLACEMENT_RESULT_HABIT = "song_result_habit";
    /// <summary>
    /// The member and its value are spelled differently; the value is what counts in reports.
    /// </summary>
    public const string COMERCIAL_BREAK = "commercial_break";
}

/// <summary>Locations of sign-in and leaderboard events.</summary>
public static class ZURO_EVENT_LOCATION
{
    /// <summary>
    /// Catalogue events such as "ldb_click" and "fb_login_click" require a location and are dropped
    /// when it is empty, so a caller has to pass one.
    /// </summary>
    public const string PROFILE = "profile";
    public const string SETTING = "setting";
    public const string RESULT = "result";
    public const string BATTLE = "battle";
    public const string HOME = "home";
    public const string BATTLE_RESULT = "battle_result";
    public const string LDB = "ldb";
    public const string MESSAGE_POPUP = "message_popup";
    public const string SONG_CARD = "song_card";
    public const string RCMD_RESULT = "rcmd_result";
}

/// <summary>Events of importing the player's own audio.</summary>
public static class UploadLocalContent
{
    /// <summary>
    /// These names have no entry in EventCatalogue, so Build cannot supply their parameters.
    /// </summary>
    public const string UPLOAD_CLICK = "UploadLocalContent_upload_click";
    public const string PERMISSION_CONFIRM = "UploadLocalContent_permission_confirm";
    public const string PERMISSION_CLOSE = "UploadLocalContent_permission_close";
    public const string POPUPIMPORT_SHOW = "UploadLocalContent_popupimport_show";
    public const string POPUPIMPORT_YES = "UploadLocalContent_popupimport_yes";
    public const string POPUPIMPORT_NO = "UploadLocalContent_popupimport_no";
    public const string IMPORT_SUCCESS = "UploadLocalContent_import_success";
    public const string IMPORT_FAIL = "UploadLocalContent_import_fail";
    public const string SONGSTART = "UploadLocalContent_songstart";
    public const string SONGEND = "UploadLocalContent_songend";
    public const string FN_UPLOAD_CLICK = "FN_UploadLocalContent_upload_click";
    public const string FN_POPUPIMPORT_SHOW = "FN_UploadLocalContent_popupimport_show";
    /// <summary>
    /// This name and FN_IMPORT cannot be formed by putting "FN_" before a plain name above. "FN_" +
    /// IMPORT_SUCCESS, for instance, gives a text that ends in "_import_success", while FN_IMPORT
    /// ends in "_import". Use the constants instead of building the text.
    /// </summary>
    public const string FN_POPUPIMPORT = "FN_UploadLocalContent_popupimport";
    public const string FN_IMPORT = "FN_UploadLocalContent_import";
    public const string FN_SONGSTART = "FN_UploadLocalContent_songstart";
    public const string FN_SONGEND = "FN_UploadLocalContent_songend";
}

// The member names of these enumerations are sent as parameter values.

/// <summary>The VIP benefit that the player wants to try.</summary>
public enum BenefitScreen { playlist, battle_mode, download, check_point }

/// <summary>The feature that a tutorial explains.</summary>
public enum FeatureScreen
{
    /// <summary>
    /// Renaming a member changes the reported value, so the lower-case style has to stay.
    /// </summary>
    discover_tab, create_playlist, name_playlist, add_song_playlist, nonstop, battle_tab, custom_match, create_room, password_room,
    download, play, checkpoint, quick_match, mission_tab, home, crown, favorite, preview, see_all, search, fav_playlist,
}

/// <summary>How a search ended.</summary>
public enum SearchFinishAction { close_search_bar_or_navigate_away, clear_search_bar, interact_with_search_result }

/// <summary>What the player waited for.</summary>
public enum LoadingType
{
    /// <summary>
    /// LogLoadingResult sends the member's name as loading_type and adds the database size for
    /// initial_loading only.
    /// </summary>
    first_install_loading, initial_loading, song_select_loading, result_songlist_loading, result_retry_loading, result_nextsong_loading,
    result_unidentify,
}
