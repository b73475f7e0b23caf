namespace Starlume.Engine;

/// <summary>
/// Estimates which frame is being handed to the device at any moment. The device pulls many frames at once and at
/// uneven times; this follows its rate and filters out the jitter.
/// </summary>
internal sealed class PullClock
{
    private const double Settle = 0.5; // seconds in which a lasting difference is followed
    private const double Lost = 0.15;  // a difference of this many seconds means that the device stood still

    private readonly record struct Line(double Time, double Frame, double Rate);

    private readonly Latest<Line> _latest = new();
    private Line _line;

    /// <summary>The device asks, at this time, for the frames from this one on.</summary>
    public void Pull(double time, long frame)
    {
        var passed = time - _line.Time;
        var expected = _line.Frame + passed * _line.Rate;
        var error = frame - expected;
        if (_line.Rate == 0 || Math.Abs(error) > Lost * Mixer.Frequency)
        {
            _line = new Line(time, frame, Mixer.Frequency);
        }
        else
        {
            // A critically damped second-order filter, so that also a device with a wrong rate is met without a lag.
            var step = Math.Min(passed / Settle, 0.5);
            var rate = _line.Rate + error * step * step / Math.Max(passed, 1e-4);
            _line = new Line(time, expected + error * 2 * step, Math.Clamp(rate, Mixer.Frequency * 0.9, Mixer.Frequency * 1.1));
        }

        _latest.Write(_line);
    }

    public double FrameAt(double time)
    {
        var now = _latest.Read();
        return now.Frame + (time - now.Time) * now.Rate;
    }
}
