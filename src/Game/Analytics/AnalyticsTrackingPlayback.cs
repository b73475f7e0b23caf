/*
 * Describes a playback session to analytics as flat events. The public methods each add one field
 * of their own, and the private Log joins it to the fields they share and hands the list to
 * AnalyticsHelper. Session values are read during the call and nothing is kept here, so a caller
 * has to log while the session still holds the position it wants reported.
 */
namespace Starlume;

/// <summary>The events of a playback <see cref="Session"/>.</summary>
public static class AnalyticsTrackingPlayback
{
    public const string EVENT_SESSION_START = "content_playback_session_start";
    public const string EVENT_SESSION_END = "content_playback_session_end";
    public const string EVENT_SESSION_PAUSE = "content_playback_session_pause";
    public const string EVENT_SESSION_RESUME = "content_playback_session_resume";
    public const string EVENT_SESSION_THRESHOLD_HIT = "content_playback_session_threshold_hit";
    public const string VALUE_SONG_START_FIRST = "song_start_first";
    public const string VALUE_SONG_START_ENDLESS_LOOP = "song_start_endless_loop";

    public static void Log_Session_Start(Session session, string startType) => Log(EVENT_SESSION_START, session, "start_type", startType);
    public static void Log_Session_End(Session session, string reason) => Log(EVENT_SESSION_END, session, "end_reason", reason);
    public static void Log_SessionPause(Session session, string reason) => Log(EVENT_SESSION_PAUSE, session, "pause_reason", reason);
    public static void Log_SessionResume(Session session, string reason) => Log(EVENT_SESSION_RESUME, session, "resume_reason", reason);

    public static void Log_ThresholdHit(Session session, int milliseconds) =>
        Log(EVENT_SESSION_THRESHOLD_HIT, session, "threshold_level", milliseconds);

    /// <summary>
    /// Compares exactly, so only the lower-case code "jp" counts.
    /// </summary>
    public static bool isJapan => GeoLocationManager.Instance.GetCountryCode() == "jp";

    private static void Log(string name, Session session, string key, object value)
    {
        // Keys and values alternate in one flat list, so additions must come in pairs. A position
        // of 1500 goes out as text in the start event and as the number 1500 in a pause; the extra
        // value, such as the threshold, bypasses Time and keeps its type.
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name,
        [
            "playback_session_GUID", session.GUID,
            "content_URL", session.ContentUrl ?? "",
            "playback_position", Time(session.PlaybackPosition),
            "playback_start_offset", Time(session.PlaybackOffset),
            "song_name", session.SongName ?? "",
            key, value,
        ]);

        // The start event carries its times as texts, the others as numbers.
        object Time(int milliseconds) => name == EVENT_SESSION_START ? EventText.Of(milliseconds) : milliseconds;
    }
}
