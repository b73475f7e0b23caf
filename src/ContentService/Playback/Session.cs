using Starlume.Engine;

namespace Music.QVN.Playback;

/// <summary>The game's low-latency song player, as far as a <see cref="Session"/> watches it. Times are seconds.</summary>
public interface ISuperPowered
{
    float clipLength { get; }
    bool isPlaying { get; }
    float time { get; }
}

/// <summary>One listening of a catalogue song. It follows the furthest position of its player and reports to the SDK's event log.</summary>
public sealed class Session
{
    private float _playbackPosition;

    /// <param name="startTime">Seconds.</param>
    public Session(string qvnId, string contentUrl, string songName, AudioSource audioSource, float startTime)
        : this(qvnId, contentUrl, songName, startTime, audioSource.Clip.IfAlive()?.Length ?? 0) => AudioSource = audioSource;

    /// <param name="startTime">Seconds.</param>
    public Session(string qvnId, string contentUrl, string songName, ISuperPowered nativePlayer, float startTime)
        : this(qvnId, contentUrl, songName, startTime, nativePlayer.clipLength) => SuperPowered = nativePlayer;

    private Session(string qvnId, string contentUrl, string songName, float startTime, float length)
    {
        QvnId = qvnId;
        ContentUrl = contentUrl;
        SongName = songName;
        PlaybackOffset = (int)(startTime * 1000);
        AudioLength = length;
    }

    public string Guid { get; } = System.Guid.NewGuid().ToString();
    public string QvnId { get; }
    public string ContentUrl { get; }
    public string SongName { get; }
    public AudioSource? AudioSource { get; }
    public ISuperPowered? SuperPowered { get; }

    /// <summary>Seconds.</summary>
    public float AudioLength { get; }

    /// <summary>Where the playback started, in milliseconds.</summary>
    public int PlaybackOffset { get; }

    /// <summary>As of the last update, in milliseconds.</summary>
    public int PlaybackPosition => (int)(_playbackPosition * 1000);

    /// <summary>Index of the next listening threshold.</summary>
    public int ThresholdIndex { get; set; }

    public bool IsPlaying => AudioSource.IfAlive()?.IsPlaying ?? SuperPowered?.isPlaying ?? false;

    private static ILogService Log => QVNSDK.Instance.LogService;

    /// <summary>Returns the position in seconds. It never moves back.</summary>
    public float UpdatePlaybackPosition()
    {
        if (IsPlaying) _playbackPosition = Math.Max(_playbackPosition, SuperPowered?.time ?? (float)AudioSource!.Time);
        return _playbackPosition;
    }

    public void StartSession(string startType)
    {
        UpdatePlaybackPosition();
        Log.SendEvent_Session_Start(this, startType);
    }

    public void EndSession(string reason) => Log.SendEvent_Session_End(this, reason);
    public void PauseSession(string reason) => Log.SendEvent_Session_Pause(this, reason);
    public void ResumeSession(string reason) => Log.SendEvent_Session_Resume(this, reason);

    /// <param name="threshold">Milliseconds.</param>
    public void Thredshold_Hit(int threshold) => Log.SendEvent_Session_ThresholdHit(this, threshold);
}
