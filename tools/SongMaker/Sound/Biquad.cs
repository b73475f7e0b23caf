/*
 * Filters sound one sample at a time: a factory works out the shape, Make normalises it, and Next
 * applies it using the two samples before. As this is a struct, a copy carries its own history, so
 * a filter kept for several calls must stay in one variable.
 */
namespace Starlume.SongMaker.Sound;

/// <summary>A second-order filter; the shapes are those of the Audio EQ Cookbook.</summary>
public struct Biquad
{
    /// <summary>
    /// The b and a values are the shape, x the last two inputs and y the last two outputs, newest
    /// first.
    /// </summary>
    private double _b0, _b1, _b2, _a1, _a2, _x1, _x2, _y1, _y2;

    public static Biquad HighPass(double hertz, double q = 0.707)
    {
        var (cos, alpha) = Angle(hertz, q);
        return Make((1 + cos) / 2, -(1 + cos), (1 + cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    public static Biquad LowPass(double hertz, double q = 0.707)
    {
        var (cos, alpha) = Angle(hertz, q);
        return Make((1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    /// <summary>
    /// The gain at the centre is 1 whatever the q, which only sets the width.
    /// </summary>
    public static Biquad BandPass(double hertz, double q)
    {
        var (cos, alpha) = Angle(hertz, q);
        return Make(alpha, 0, -alpha, 1 + alpha, -2 * cos, 1 - alpha);
    }

    public static Biquad HighShelf(double hertz, double decibels, double q = 0.707)
    {
        var (cos, alpha) = Angle(hertz, q);
        // The square root of the shelf's gain: 6 dB gives about 1.41 here and doubles the treble,
        // while 0 dB gives 1 and changes nothing.
        var a = Math.Pow(10, decibels / 40);
        var root = 2 * Math.Sqrt(a) * alpha;
        return Make(
            a * (a + 1 + (a - 1) * cos + root), -2 * a * (a - 1 + (a + 1) * cos), a * (a + 1 + (a - 1) * cos - root),
            a + 1 - (a - 1) * cos + root, 2 * (a - 1 - (a + 1) * cos), a + 1 - (a - 1) * cos - root);
    }

    public double Next(double x)
    {
        var y = _b0 * x + _b1 * _x1 + _b2 * _x2 - _a1 * _y1 - _a2 * _y2;
        (_x2, _x1, _y2, _y1) = (_x1, x, _y1, y);
        return y;
    }

    /// <summary>Takes over another filter's shape and keeps what it has heard, so that a sweep does not click.</summary>
    public void Move(Biquad shape) => (_b0, _b1, _b2, _a1, _a2) = (shape._b0, shape._b1, shape._b2, shape._a1, shape._a2);

    public static void Run(Biquad filter, float[] samples)
    {
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (float)filter.Next(samples[i]);
    }

    /// <summary>
    /// Each call gets its own copy, so the left side's history does not leak into the right.
    /// </summary>
    public static void Run(Biquad filter, Stereo sound)
    {
        Run(filter, sound.Left);
        Run(filter, sound.Right);
    }

    private static (double Cos, double Alpha) Angle(double hertz, double q)
    {
        // Radians per sample; the frequency must lie between 0 and half the sample rate.
        var w = 2 * Math.PI * hertz / Stereo.Rate;
        return (Math.Cos(w), Math.Sin(w) / (2 * q));
    }

    private static Biquad Make(double b0, double b1, double b2, double a0, double a1, double a2) =>
        new() { _b0 = b0 / a0, _b1 = b1 / a0, _b2 = b2 / a0, _a1 = a1 / a0, _a2 = a2 / a0 };
}
