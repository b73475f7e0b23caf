using Starlume.Engine;

namespace Starlume;

/// <summary>One playback of a song, from the set-up of its game to the end: how much of it was heard, and why it stopped.</summary>
/// <param name="source">Plays the song; null when the song player does.</param>
/// <param name="startTime">Where the playback begins, in seconds of the sound.</param>
/// <param name="length">In seconds.</param>
public sealed class Session(string qvnId, string contentUrl, string songName, AudioSource? source, float startTime, float length)
{
    private readonly bool _hasSource = source.Alive();
    private float _position = startTime;

    /// <summary>Song and ad events carry it as the song session id.</summary>
    public string GUID { get; } = Guid.NewGuid().ToString();

    public string QvnId => qvnId;
    public string ContentUrl => contentUrl;
    public string SongName => songName;
    public float Length => length;

    /// <summary>In milliseconds.</summary>
    public int PlaybackOffset { get; } = (int)(startTime * 1000);

    /// <summary>As of the last <see cref="Refresh"/>, in milliseconds.</summary>
    public int PlaybackPosition => (int)(_position * 1000);

    /// <summary>Index of the next listening threshold.</summary>
    public int ThresholdIndex { get; set; }

    public void Start() => AnalyticsTrackingPlayback.Log_Session_Start(this, AnalyticsTrackingPlayback.VALUE_SONG_START_FIRST);
    public void Stop(string reason) => AnalyticsTrackingPlayback.Log_Session_End(this, reason);
    public void Pause(string reason) => AnalyticsTrackingPlayback.Log_SessionPause(this, reason);
    public void Resume(string reason) => AnalyticsTrackingPlayback.Log_SessionResume(this, reason);

    /// <summary>Reads the position from whatever plays the song; it stays when nothing does.</summary>
    public void Refresh()
    {
        if (source.Alive() && source.IsPlaying) _position = (float)source.Time;
        else if (!_hasSource && AnalyticsContext.HasBoard && SP.isPlaying) _position = SP.playingPosition;
    }
}
