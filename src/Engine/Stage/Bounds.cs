/*
 * An immutable rectangle for culling and hit tests, whose edges count as inside, so touching
 * rectangles overlap.
 */
using System.Numerics;

namespace Starlume.Engine;

/// <summary>An axis-aligned rectangle on the board, in world units.</summary>
public readonly record struct Bounds(Vector2 Min, Vector2 Max)
{
    public Vector2 Center => (Min + Max) / 2;
    public Vector2 Size => Max - Min;

    public static Bounds Around(Vector2 center, Vector2 size) => new(center - size / 2, center + size / 2);

    public bool Contains(Vector2 point) => point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;

    public bool Overlaps(in Bounds other) =>
        Min.X <= other.Max.X && Max.X >= other.Min.X && Min.Y <= other.Max.Y && Max.Y >= other.Min.Y;

    /// <summary>The bounds of this rectangle after a transform.</summary>
    public Bounds Transformed(in Matrix3x2 matrix)
    {
        var center = Vector2.Transform(Center, matrix);
        var half = Size / 2;
        // Absolute values give the furthest extent on each axis whatever the turn or mirroring. A
        // half size of (2, 1) turned by 90 degrees reaches (1, 2); at slanted angles the result is
        // larger than the turned rectangle itself.
        var reach = new Vector2(
            Math.Abs(half.X * matrix.M11) + Math.Abs(half.Y * matrix.M21),
            Math.Abs(half.X * matrix.M12) + Math.Abs(half.Y * matrix.M22));
        return new Bounds(center - reach, center + reach);
    }
}
