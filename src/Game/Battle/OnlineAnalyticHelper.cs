using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Names and sends the events of battles. The static operations serve every battle screen. The one component, which stays beside the
/// ranking's client, reports a lost connection and a server that goes down for maintenance.
/// </summary>
public sealed class OnlineAnalyticHelper : ClientHandler
{
    // The way to a battle
    public const string ONLINEMODE_CLICK = "onlinemode_click";
    public const string PREF_ONLINEMODE_CLICK = "onlinemode_click_counter";
    public const string ONLINEMODE_TYPEMODE_CLICK = "onlinemode_typemode_click";
    public const string ONLINEMODE_QM_SEARCHINGPLAYER = "onlinemode_qm_searchingplayer";
    public const string ONLINEMODE_CM_SEARCHINGPLAYER = "onlinemode_cm_searchingplayer";
    public const string ONLINEMODE_CM_CREATEROOM_CLICK = "onlinemode_cm_createroom_click";
    public const string ONLINEMODE_CM_CREATEROOM = "onlinemode_cm_createroom";
    public const string ONLINEMODE_CM_JOINROOM_CLICK = "onlinemode_cm_joinroom_click";
    public const string ONLINEMODE_CM_JOINROOM = "onlinemode_cm_joinroom";

    // The game
    public const string ONLINEMODE_CHANGE_SCENE = "onlinemode_change_scene";
    public const string ONLINEMODE_QM_LOADINGSONG = "onlinemode_qm_loadingsong";
    public const string ONLINEMODE_CM_LOADINGSONG = "onlinemode_cm_loadingsong";
    public const string ONLINEMODE_WAITING_TIME = "onlinemode_waiting_time";
    public const string ONLINEMODE_SONGSTART = "onlinemode_songstart";
    public const string PREF_ONLINEMODE_SONGSTART_COUNTER = "pref_onlinemode_songstart_counter";
    public const string ONLINEMODE_SONGEND = "onlinemode_songend";
    public const string ONLINEMODE_QM_BUYSONG = "onlinemode_qm_buysong";
    public const string ONLINEMODE_CM_BUYSONG = "onlinemode_cm_buysong";
    public const string ONLINEMODE_REPLAY = "onlinemode_replay";
    public const string ONLINEMODE_EXIT = "onlinemode_exit";

    // What went wrong
    public const string ONLINEMODE_ERROR = "onlinemode_error";
    public const string ONLINEMODE_SERVER_DISCONNECT = "onlinemode_server_disconnect";
    public const string ONLINEMODE_SERVER_KICK = "onlinemode_server_kick";
    public const string ONLINEMODE_UNKNOWN_ERROR = "onlinemode_unknown_error";

    // Seasons
    public const string BATTLERANKING_INFO_CLICK = "battleranking_info_click";
    public const string BATTLERANKING_INFO_CLOSE = "battleranking_info_close";
    public const string BATTLERANKING_SEASON_ENDED_POPUP_SHOW = "battleranking_season_ended_popup_show";
    public const string BATTLERANKING_SEASON_ENDED_REWARD_OPEN = "battleranking_season_ended_reward_open";
    public const string BATTLERANKING_SEASON_ENDED_REWARD_CLAIM = "battleranking_season_ended_reward_claim";
    public const string BATTLERANKING_PROMO_POPUP_SHOW = "battleranking_promo_popup_show";
    public const string BATTLERANKING_PROMO_POPUP_CLICK = "battleranking_promo_popup_click";

    // Keys and values
    public const string TYPEMODE = "typemode";
    public const string QUICKMATCH = "quickmatch";
    public const string CUSTOMMATCH = "custommatch";
    public const string REASON = "reason";
    public const string TIME = "time";

    /// <summary>The battle starts of a device that are also reported with their number.</summary>
    public static readonly IReadOnlyList<int> LOG_ONLINEMODE_SONGSTART_LIST = [7, 9, 10, 14];

    private static double startTime;

    /// <summary>How a step ended. The names are sent.</summary>
    public enum STATE_EVENT { successful, fail, exit }

    /// <summary>Where in the battles the player is. The names are sent.</summary>
    public enum LOCATION
    {
        login_qm, login_cm, in_room_qm, in_room_cm, create_room_cm, join_room_cm, join_room_qm, actionphase, loading_song, room_list,
        result,
    }

    /// <summary>Goes with the events of errors.</summary>
    public static LOCATION location { get; set; }

    public static bool HasInternet => Device.IsOnline;

    public static void SetCurrentLocation(LOCATION place) => location = place;

    public static void LogEventOnlineWithType(string name, bool isCustomMatch) =>
        AnalyticsHelper.LogNormalAnalytic(name, TYPEMODE, isCustomMatch ? CUSTOMMATCH : QUICKMATCH);

    public static void LogEventOnlineWithResult(string name, STATE_EVENT state) =>
        AnalyticsHelper.LogNormalAnalytic(name, "result", state.ToString());

    /// <param name="pairs">Names and values in turn; null for none.</param>
    public static void LogEventOnlineNormal(string name, object?[]? pairs = null)
    {
        if (pairs is { Length: > 0 }) AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, pairs);
        else AnalyticsHelper.LogNormalAnalytic(name);
    }

    public static void LogEventOnlineBuySong(string name, string songId) => AnalyticsHelper.LogNormalAnalytic(name, "songID", songId);

    /// <summary>The player leaves the lobby for the game; the times below count from here.</summary>
    public static void SetTimer() => startTime = Clock.RealTime;

    public static void LogWaitingTime() => LogTime(ONLINEMODE_WAITING_TIME);
    public static void LogServerKick() => LogTime(ONLINEMODE_SERVER_KICK);
    public static void LogChangeScene() => LogTime(ONLINEMODE_CHANGE_SCENE);

    public static void LogUnknownError(string reason) => AnalyticsHelper.LogNormalAnalytic(ONLINEMODE_UNKNOWN_ERROR, REASON, reason);

    /// <param name="errorCode">Takes the place of the response's name; null or empty for none.</param>
    public static void LogEventOnlineError(ResponseType code, RequestType request, string? errorCode, bool hasInternet)
    {
        var isCut = code == ResponseType.ServerMaintain || !string.IsNullOrEmpty(errorCode);
        var error = !hasInternet ? "no_internet" : string.IsNullOrEmpty(errorCode) ? NameOf(code) : errorCode;
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(
            isCut ? ONLINEMODE_SERVER_DISCONNECT : ONLINEMODE_ERROR,
            ["errorcode", error, "typerequest", NameOf(request), "location", location.ToString()]);
    }

    public override void OnDisconnected() => LogLostConnection(ResponseType.Unknow, "socket_error");

    public override void OnServerMaintain() => LogLostConnection(ResponseType.ServerMaintain, null);

    private void LogLostConnection(ResponseType code, string? errorCode) =>
        CheckInternet(hasInternet => LogEventOnlineError(code, currentRequestType, errorCode, hasInternet));

    private static void LogTime(string name) =>
        AnalyticsHelper.LogNormalAnalytic(name, TIME, (Clock.RealTime - startTime).ToString("0.###", CultureInfo.InvariantCulture));

    private static string NameOf<T>(T value) where T : struct, Enum => value.ToString().ToLowerInvariant();
}
