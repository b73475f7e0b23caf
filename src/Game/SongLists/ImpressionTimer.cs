using Starlume.Engine;

namespace Starlume;

/// <summary>Measures how long a song's card or tile has been in view, for the "song_impression" event.</summary>
internal sealed class ImpressionTimer
{
    private const float Seconds = 2;

    private float _secondsInView;

    public void Reset() => _secondsInView = 0;

    /// <summary>
    /// Call it every frame. Returns true in the frame in which the song starts to count as seen; it does not count on while a popup
    /// covers it.
    /// </summary>
    public bool Advance(Node node)
    {
        if (Overlays.Top.IfAlive() is { } top && !node.IsWithin(top.Node)) return false;
        var wasSeen = _secondsInView >= Seconds;
        _secondsInView = node.IsInView() ? _secondsInView + Clock.RealDelta : 0;
        return !wasSeen && _secondsInView >= Seconds;
    }
}
