/*
 * Sorts the points once and gives each a slope, from which At blends a cubic between the two
 * points around a time. Parse only turns text into points for the constructor. Nothing changes
 * after construction, so lookups may come in any order.
 */
using System.Globalization;

namespace Starlume.Engine;

/// <summary>
/// A smooth line through points, written "0:0 0.3:1.2 1:1" as time:value. It never leaves the range of two neighbouring
/// points, and is level before the first and after the last.
/// </summary>
public sealed class Curve
{
    private readonly (float Time, float Value)[] _points;
    private readonly float[] _slopes;

    public Curve(params (float Time, float Value)[] points)
    {
        if (points.Length == 0) throw new ArgumentException("A curve needs a point.", nameof(points));
        _points = [.. points.OrderBy(static point => point.Time)];
        _slopes = new float[points.Length];
        for (var i = 1; i < points.Length - 1; i++)
        {
            float before = Steepness(i - 1), after = Steepness(i);
            // The harmonic mean leans to the flatter side, which keeps the cubic from
            // overshooting: steepness 1 and 3 give 1.5. Where the line turns or runs flat, the
            // slope is 0.
            _slopes[i] = before * after <= 0 ? 0 : 2 * before * after / (before + after);
        }

        // A single point has no neighbour to measure against, so its slope stays 0.
        if (points.Length < 2) return;
        _slopes[0] = Steepness(0);
        _slopes[^1] = Steepness(points.Length - 2);
    }

    public float At(float time)
    {
        if (time <= _points[0].Time) return _points[0].Value;
        for (var i = 1; i < _points.Length; i++)
        {
            // Of points sharing a time, the first counts at that time and the last just after it,
            // which makes a jump.
            if (time > _points[i].Time) continue;
            var (from, to) = (_points[i - 1], _points[i]);
            var width = to.Time - from.Time;
            if (width <= 0) return to.Value;
            var t = (time - from.Time) / width;
            var rest = 1 - t;
            return from.Value * (1 + 2 * t) * rest * rest + _slopes[i - 1] * width * t * rest * rest
                + to.Value * (3 - 2 * t) * t * t - _slopes[i] * width * t * t * rest;
        }

        return _points[^1].Value;
    }

    public static Curve Parse(string text) => new([.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static point =>
        point.Split(':') is [var time, var value]
            ? (float.Parse(time, CultureInfo.InvariantCulture), float.Parse(value, CultureInfo.InvariantCulture))
            : throw new FormatException($"'{point}' is not time:value."))]);

    private float Steepness(int i)
    {
        var width = _points[i + 1].Time - _points[i].Time;
        return width <= 0 ? 0 : (_points[i + 1].Value - _points[i].Value) / width;
    }
}
