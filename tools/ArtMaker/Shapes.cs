/*
 * Builds vector paths that the drawers fill or stroke. Icon reads its outline from a table loaded
 * out of icons.txt, and the other methods compute theirs with a path builder. Each call returns a
 * new path, which the caller must dispose of.
 */
using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>Outlines that several pictures use, and the game's icons.</summary>
static class Shapes
{
    /// <summary>
    /// A line holds a name, a tab and SVG path data. A line without a tab or a repeated name makes
    /// the loading fail.
    /// </summary>
    static readonly Dictionary<string, string> Icons = File.ReadLines(Path.Combine(Program.Resources, "icons.txt"))
        .Select(line => line.Split('\t')).ToDictionary(cells => cells[0], cells => cells[1]);

    /// <summary>An icon of the game, as wide as asked, around a middle.</summary>
    public static SKPath Icon(string name, float x, float y, float size)
    {
        // Outlines are drawn in a box of 256 around (128, 128). They are moved to the origin
        // before scaling, so with size 152 and x = 174 the box spans 98 to 250. An unknown name
        // throws.
        var path = SKPath.ParseSvgPathData(Icons[name]);
        path.Transform(SKMatrix.CreateTranslation(-128, -128).PostConcat(SKMatrix.CreateScale(size / 256, size / 256))
            .PostConcat(SKMatrix.CreateTranslation(x, y)));
        return path;
    }

    public static SKPath Rounded(SKRect area, float radius)
    {
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(new SKRoundRect(area, radius));
        return builder.Detach();
    }

    /// <summary>A star with soft corners; <paramref name="depth"/> is the inner radius as a share of the outer.</summary>
    public static SKPath Star(float x, float y, float radius, int points = 5, float depth = 0.52f, float turn = 0)
    {
        using var builder = new SKPathBuilder();
        for (var i = 0; i < points * 2; i++)
        {
            // Corners alternate between the outer and inner radius, from the top, with turn in
            // radians. Five points give ten corners, 36 degrees apart.
            var angle = turn - MathF.PI / 2 + i * MathF.PI / points;
            var length = i % 2 == 0 ? radius : radius * depth;
            var point = new SKPoint(x + MathF.Cos(angle) * length, y + MathF.Sin(angle) * length);
            if (i == 0) builder.MoveTo(point);
            else builder.LineTo(point);
        }

        builder.Close();
        return builder.Detach();
    }

    public static SKPath Line(params SKPoint[] points)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(points, false);
        return builder.Detach();
    }

    public static SKPath Circle(float x, float y, float radius)
    {
        using var builder = new SKPathBuilder();
        builder.AddCircle(x, y, radius);
        return builder.Detach();
    }
}
