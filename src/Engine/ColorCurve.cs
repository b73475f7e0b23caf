/*
 * Keeps colour points sorted by time and blends linearly between the two around the requested
 * time, holding the end colours outside their range.
 */
using System.Globalization;

namespace Starlume.Engine;

/// <summary>A colour gradient, written "0:#FFF 1:#FFFFFF00" as time:colour.</summary>
public sealed class ColorCurve
{
    private readonly (float Time, Color Color)[] _points;

    public ColorCurve(params (float Time, Color Color)[] points)
    {
        if (points.Length == 0) throw new ArgumentException("A curve needs a point.", nameof(points));
        // At relies on ascending times; the sort is stable, so points with equal times keep their
        // given order.
        _points = [.. points.OrderBy(static point => point.Time)];
    }

    public Color At(float time)
    {
        if (time <= _points[0].Time) return _points[0].Color;
        for (var i = 1; i < _points.Length; i++)
        {
            var (from, to) = (_points[i - 1], _points[i]);
            // Here time is at least from.Time, so two points at the same time never lead to a
            // division by zero. With "0:#FFF 1:#FFFFFF00", 0.25 gives opacity 0.75.
            if (time < to.Time) return Color.Lerp(from.Color, to.Color, (time - from.Time) / (to.Time - from.Time));
        }

        return _points[^1].Color;
    }

    /// <summary>
    /// Text without points reaches the constructor as an empty array and throws ArgumentException;
    /// a malformed point throws FormatException.
    /// </summary>
    public static ColorCurve Parse(string text) => new([.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static point =>
        point.Split(':') is [var time, var color]
            ? (float.Parse(time, CultureInfo.InvariantCulture), Color.Parse(color))
            : throw new FormatException($"'{point}' is not time:colour."))]);
}
