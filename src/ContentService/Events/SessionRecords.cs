/*
 * Takes a snapshot of a playback session for each kind of session event. The base copies the
 * common values and each subclass passes its fixed event name up and adds one field of its own.
 * LogService creates a record and sends it at once.
 */
using Music.QVN.Playback;

namespace Music.QVN;

/// <summary>Base of the events of a listening session. Positions are milliseconds.</summary>
public abstract class Data_SessionBase(string eventName, Session session) : BaseData
{
    /// <summary>
    /// These initializers run once, when the record is created, and the session itself is not kept.
    /// Later changes of its position do not reach the record.
    /// </summary>
    public string playback_session_GUID = session.Guid;
    public string qvn_song_id = session.QvnId;
    public string content_URL = session.ContentUrl;
    public int playback_position = session.PlaybackPosition;
    public int playback_start_offset = session.PlaybackOffset;
    /// <summary>
    /// LogService.Send looks this field up by its name to learn what to call the event, so renaming
    /// it breaks sending.
    /// </summary>
    public string event_name = eventName;
}

public sealed class Data_SessionStart(Session session, string startType) : Data_SessionBase("content_playback_session_start", session)
{
    public string start_type = startType;
}

public sealed class Data_SessionEnd(Session session, string reason) : Data_SessionBase("content_playback_session_end", session)
{
    public string end_reason = reason;
}

public sealed class Data_SessionPause(Session session, string reason) : Data_SessionBase("content_playback_session_pause", session)
{
    public string pause_reason = reason;
}

public sealed class Data_SessionResume(Session session, string reason) : Data_SessionBase("content_playback_session_resume", session)
{
    public string resume_reason = reason;
}

public sealed class Data_SessionThresholdHit(Session session, int threshold)
    : Data_SessionBase("content_playback_session_threshold_hit", session)
{
    public int threshold_level = threshold;
}
