namespace Starlume.Engine;

/// <summary>
/// Smooths frame times into even steps with the same sum; while a song plays, the sum follows the song's clock.
/// Motion thus stays in sync with the sound, however fast the device's clock runs.
/// </summary>
public sealed class FrameSmoother
{
    private const double Settle = 0.5; // seconds in which a difference to the song is made good
    private const double Hitch = 0.1;  // this many seconds apart, picture or sound stood still: that is made good at once
    private const double Share = 0.2;  // of a frame's surprise that it takes itself; the next ones take the rest

    private double _average, _owed, _apart, _played;
    private Voice? _song;

    public double Next(double seconds, Voice? song)
    {
        Follow(seconds, song);
        var lean = Math.Abs(_apart) > Hitch ? _apart : _apart * Math.Min(1, seconds / Settle);
        _apart -= lean;
        _owed += seconds + lean;
        _average = _average == 0 ? seconds : _average + (seconds - _average) * Share;
        var step = Math.Max(0, _average + (_owed - _average) * Share);
        _owed -= step;
        return step;
    }

    private void Follow(double seconds, Voice? song)
    {
        var played = song?.PlayedSeconds ?? 0;
        if (song is { IsPlaying: true } && song == _song) _apart += played - _played - seconds;
        else _apart = 0;
        (_song, _played) = (song, played);
    }
}
