/*
 * Stamps events with a session id, a time in microseconds and a fresh event id, and sends them to
 * the event gateway and Firebase. Events of the moment go through LogNow, while
 * CloseAppForLastSessionEvent gives Log the stored session and time. Both paths end in LogEvent,
 * which callers can also use directly with their own parameters.
 */
using System.Globalization;
using Starlume;
using Starlume.Engine;
using Sdk = Zelltone.ZelSDK.ZelSDK;

namespace Zelltone.ZelPassport;

/// <summary>The identity client's own, shorter form of the events in <see cref="ZelPassportEvents"/>.</summary>
public static class ZelPassportEvent
{
    /// <summary>
    /// Differs from the key in ZelPassport, so the two marks of a first opening are independent.
    /// </summary>
    private const string FirstOpenKey = "FIRST_OPEN_KEY";

    public static string sessionId => ZelPassportEvents.sessionId;

    public static long GetMicrosecond() => ZelPassportEvents.GetMicrosecond();

    public static void OpenAppEvent() => LogNow(ZelPassportEvents.EVENT_APP_OPEN);
    public static void LoginEvent() => LogNow(ZelPassportEvents.EVENT_LOGIN_SOCIAL);
    public static void LogoutEvent() => LogNow(ZelPassportEvents.EVENT_LOGOUT_SOCIAL);
    public static void PauseApp() => ZelPassportEvents.PauseApp();

    public static void FirstOpenEvent()
    {
        if (Prefs.Has(FirstOpenKey)) return;
        LogNow(ZelPassportEvents.EVENT_FIRST_TIME_OPEN);
        Prefs.SetString(FirstOpenKey, "FIRST_OPEN");
    }

    public static void CloseAppForLastSessionEvent()
    {
        var last = Prefs.GetString(ZelPassportEvents.LastSessionKey);
        // The close is dated to the stored pause, not to now. Nothing is sent while the stored
        // session is still the current one, or when no pause time can be read.
        if (last != sessionId && long.TryParse(Prefs.GetString(ZelPassportEvents.PauseKey), CultureInfo.InvariantCulture, out var paused))
            Log(ZelPassportEvents.EVENT_APP_CLOSE, last, paused);
    }

    /// <summary>
    /// Turns "level-up now" into "level_up_now". Other characters and the length are not checked.
    /// </summary>
    public static string ValidateFirebaseName(string name) => name.Replace(' ', '_').Replace('-', '_');

    public static void LogEvent(string name, Dictionary<string, object?>? parameters = null)
    {
        name = ValidateFirebaseName(name);
        // Without parameters the event goes to Firebase only; the gateway is left out.
        if (parameters == null)
        {
            Sdk.GetService<IFirebaseAnalytics>()?.LogEvent(name);
            return;
        }

        Sdk.GetService<IEventGateway>()?.LogEvent(name, parameters);
        Sdk.GetService<IFirebaseAnalytics>()?.LogEvent(name, parameters);
    }

    private static void LogNow(string name) => Log(name, sessionId, GetMicrosecond());

    private static void Log(string name, string session, long time) =>
        LogEvent(name, new() { ["session_id"] = session, ["timestamp_micros"] = time, ["event_id"] = Guid.NewGuid().ToString() });
}
