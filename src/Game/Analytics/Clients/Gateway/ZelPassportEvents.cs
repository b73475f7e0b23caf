/*
 * Builds analytics events for opening, closing and signing in, adds the device and install ids,
 * and hands them to EventGateway.Dispatch. Events of the moment go through LogNow, which stamps
 * the session id and the time before LogEvent adds the rest. Closing is reported a run late:
 * PauseApp stores the time and session id in Prefs, and LogAppClose reads them in a later run.
 * LogAppClose therefore has to come before the first PauseApp of a run, which overwrites both.
 */
using System.Globalization;
using Starlume.Engine;
using Zelltone.ZelPassport;
using Zelltone.ZelSDK;
using Field = (string Key, object? Value);

namespace Starlume;

/// <summary>The gateway's records about runs of the game and sign-ins. They carry the ids of the identity service.</summary>
public static class ZelPassportEvents
{
    public const string EVENT_FIRST_TIME_OPEN = "first_time_open";
    public const string EVENT_APP_OPEN = "app_open";
    public const string EVENT_APP_CLOSE = "app_close";
    public const string EVENT_LOGIN_SOCIAL = "login_social";
    public const string EVENT_LOGOUT_SOCIAL = "logout_social";
    public const string PARAM_SESSION_ID = "ep_session_id";
    public const string PARAM_TIMESTAMP = "ep_timestamp_micros";

    internal const string PauseKey = "zel_pause_ms";
    internal const string LastSessionKey = "zel_last_session_id";

    /// <summary>The seconds since 1970 at its first use.</summary>
    public static string sessionId => field ??= (GetMicrosecond() / 1_000_000).ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// A tick is 100 ns, so ten make a microsecond; 25 ticks give 2, since the integer division
    /// drops the rest.
    /// </summary>
    public static long GetMicrosecond() => (Clock.UtcNow - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMicrosecond;

    public static void LogAppFirstOpen(params Field[] custom) => LogNow(EVENT_FIRST_TIME_OPEN, custom);
    public static void LogAppOpen(params Field[] custom) => LogNow(EVENT_APP_OPEN, custom);
    public static void LogUserLogin(params Field[] custom) => LogNow(EVENT_LOGIN_SOCIAL, custom);
    public static void LogUserLogout(params Field[] custom) => LogNow(EVENT_LOGOUT_SOCIAL, custom);

    /// <summary>Reports the last pause of an earlier run.</summary>
    public static void LogAppClose(params Field[] custom)
    {
        // An id equal to the current one means the pause belongs to this run, which has not ended.
        // Without a stored pause the text does not parse as a number, and nothing is sent.
        var last = Prefs.GetString(LastSessionKey);
        if (last != sessionId && long.TryParse(Prefs.GetString(PauseKey), out var paused))
            LogEvent(EVENT_APP_CLOSE, [(PARAM_SESSION_ID, last), (PARAM_TIMESTAMP, paused)], custom);
    }

    public static void PauseApp()
    {
        Prefs.SetString(PauseKey, EventGateway.GetMicrosecond());
        // Kept with the time, because the later report has to name the paused session and not the
        // one then running.
        Prefs.SetString(LastSessionKey, sessionId);
    }

    public static void LogEvent(string name, Field[] parameters, params Field[] custom)
    {
        // Without the service the ids taken from it are null, and the event is still dispatched.
        var passport = ZelSDK.GetService<IZelPassport>();
        EventGateway.Dispatch(name,
        [
            .. parameters, .. EventGateway.CommonFields(name, Guid.NewGuid().ToString()),
            ("ep_idfv", passport?.IDFV), ("ep_idfa", passport?.IDFA), ("ep_android_id", passport?.ANDROID_ID), ("ep_gaid", passport?.GAID),
            ("ep_appsflyer_id", AnalyticsHelper.userAppsFlyer ? AttributionSdk.Id : null),
            ("ep_firebase_instance_id", EventGateway.FirebaseAppInstanceId), ("ep_firebase_app_id", null),
            ("ep_ip_address", passport?.IPADDRESS), ("ep_country", passport?.COUNTRY), ("ep_lat", passport?.LOCATION?.lat),
            ("ep_lon", passport?.LOCATION?.lon), .. custom,
        ]);
    }

    private static void LogNow(string name, Field[] custom) =>
        LogEvent(name, [(PARAM_SESSION_ID, sessionId), (PARAM_TIMESTAMP, GetMicrosecond())], custom);
}
