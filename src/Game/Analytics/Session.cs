namespace Starlume;

/// <summary>One hearing of a song: what the analytics learn about how much of it was played, and why it stopped.</summary>
/// <param name="offset">Where the song begins, in seconds of its sound.</param>
/// <param name="position">Tells how far it is.</param>
public sealed class Session(string contentUrl, string songName, float offset, Func<double> position)
{
    private readonly string id = Guid.NewGuid().ToString();

    /// <summary>How many of the lengths that count were heard.</summary>
    public int ThresholdIndex { get; set; }

    public void Pause(string reason) => Log("content_playback_session_pause", "pause_reason", reason);
    public void Resume(string reason) => Log("content_playback_session_resume", "resume_reason", reason);

    internal void Log(string name, string detail, object value) => AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, new Dictionary<string, object>
    {
        ["playback_session_GUID"] = id,
        ["content_URL"] = contentUrl,
        ["playback_position"] = (int)(position() * 1000),
        ["playback_start_offset"] = (int)(offset * 1000),
        ["song_name"] = songName,
        [detail] = value,
    });
}

/// <summary>The other events of a <see cref="Session"/>.</summary>
public static class AnalyticsTrackingPlayback
{
    public static void Log_Session_Start(Session session, string startType) => session.Log("content_playback_session_start", "start_type", startType);
    public static void Log_Session_End(Session session, string reason) => session.Log("content_playback_session_end", "end_reason", reason);
    public static void Log_ThresholdHit(Session session, int milliseconds) => session.Log("content_playback_session_threshold_hit", "threshold", milliseconds);
}
