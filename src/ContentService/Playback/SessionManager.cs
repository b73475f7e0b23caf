using Starlume.Engine;

namespace Music.QVN.Playback;

/// <summary>Watches the current <see cref="Session"/> and reports each listening threshold that it passes, at most one a second.</summary>
public sealed class SessionManager : Component
{
    /// <summary>Seconds from the session's start.</summary>
    public int[] _thresholds = [15, 30, 50];

    private Session? _session;
    private float _startTime;
    private float _lastTime;

    /// <summary>Replaces the current session without ending it.</summary>
    public Session NewSession(string qvnId, string contentUrl, string songName, AudioSource audioSource, float startTime) =>
        Watch(new Session(qvnId, contentUrl, songName, audioSource, startTime), startTime);

    /// <summary>Replaces the current session without ending it.</summary>
    public Session NewSession(string qvnId, string contentUrl, string songName, ISuperPowered nativePlayer, float startTime) =>
        Watch(new Session(qvnId, contentUrl, songName, nativePlayer, startTime), startTime);

    /// <summary>Stops watching the session, whose player may go on to another song.</summary>
    public void Release(Session session)
    {
        if (_session == session) _session = null;
    }

    public override void OnFrame()
    {
        if (_session is not { IsPlaying: true } session) return;
        var position = session.UpdatePlaybackPosition();
        if (position - _lastTime < 1) return;
        _lastTime = position;
        var next = session.ThresholdIndex;
        if (next >= _thresholds.Length || (int)(position - _startTime) < _thresholds[next]) return;
        session.ThresholdIndex++;
        session.Thredshold_Hit(_thresholds[next] * 1000);
    }

    private Session Watch(Session session, float startTime)
    {
        _session = session;
        _startTime = startTime;
        _lastTime = 0;
        return session;
    }
}
