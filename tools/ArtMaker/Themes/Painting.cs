using SkiaSharp;
using Starlume.ArtMaker.Covers;

namespace Starlume.ArtMaker.Themes;

/// <summary>The light of one mood: the sky from top to bottom, the light in it, and a second colour for things that shine.</summary>
sealed record Mood(int Index, SKColor High, SKColor Mid, SKColor Low, SKColor Light, SKColor Accent)
{
    public static Mood Parse(string colours, int index)
    {
        var all = colours.Split(' ').Select(SKColor.Parse).ToArray();
        return new Mood(index, all[0], all[1], all[2], all[3], all[4]);
    }
}

/// <summary>
/// A theme's picture while it is drawn, with the covers' brushes. A scene is 1600 x 900 with x = 0 in the middle: the lanes cover
/// x from -253 to 253, the score stands above y = 200 and the perfect line lies at y = 675.
/// </summary>
sealed class Painting(Picture picture, Mood mood) : Cover(picture, mood.Mid, mood.High)
{
    public static readonly SKColor White = SKColors.White;

    /// <summary>The same in every mood, so that the moods of a scene fade into each other without anything moving.</summary>
    readonly Random _chance = new(5);

    public Mood Mood => mood;
    public SKColor Light => mood.Light;
    public SKColor Accent => mood.Accent;

    public static SKColor C(string hex) => SKColor.Parse(hex);

    public float Any(float from, float to) => from + _chance.NextSingle() * (to - from);

    /// <summary>Land from the horizon, 0, to the foreground, 1.</summary>
    public SKColor Land(float near) => mood.Low.Mix(mood.Mid, Math.Min(1, 0.35f + near * 1.3f)).Mix(mood.High, near * 0.8f);

    /// <summary>A thing's own colour in this mood's light.</summary>
    public SKColor Lit(string hex, float shade = 0.25f) => C(hex).Mix(mood.Mid, shade);

    public void Sky(float horizon = 680)
    {
        using var sky = Brush.Fill(Brush.Down(new SKRect(0, 0, 0, horizon), mood.High, mood.Mid, mood.Low));
        Canvas.DrawPaint(sky);
        Canvas.Halo(0, horizon - 160, 560, Light.Alpha(0.16f));
    }

    public void At(float x, float y, float size, Action draw, float turn = 0)
    {
        Canvas.Save();
        Canvas.Translate(x, y);
        Canvas.RotateDegrees(turn);
        Canvas.Scale(size, Math.Abs(size));
        draw();
        Canvas.Restore();
    }

    /// <summary>Draws on both sides of x = 0.</summary>
    public void Both(Action draw)
    {
        draw();
        At(0, 0, -1, draw);
    }

    /// <summary>A cover's motif around a point.</summary>
    public void Motif(float x, float y, float size, Action<Cover> motif, float turn = 0) =>
        At(x, y, size, () => At(-256, -256, 1, () => motif(this)), turn);

    public void Flat(string svg, SKColor colour, float glow = 0) => Shape(svg, colour, colour, glow);

    public void Dot(float x, float y, float radius, SKColor colour, float glow = 0) => Disc(x, y, radius, colour, colour, glow);

    public void Box(float x, float y, float width, float height, SKColor top, SKColor bottom, float radius = 0, float glow = 0)
    {
        using var path = Shapes.Rounded(SKRect.Create(x, y, width, height), radius);
        Shape(path, top, bottom, glow);
    }

    public void Oval(float x, float y, float wide, float high, SKColor top, SKColor bottom, float glow = 0) =>
        Shape($"M{x - wide},{y}a{wide},{high} 0 0 1 {wide * 2},0a{wide},{high} 0 0 1 {-wide * 2},0Z", top, bottom, glow);

    public void Ring(float x, float y, float radius, SKColor colour, float width, float glow = 0) =>
        Stroke($"M{x - radius},{y}a{radius},{radius} 0 0 1 {radius * 2},0a{radius},{radius} 0 0 1 {-radius * 2},0Z", colour, width, glow);

    public void Star(float x, float y, float radius, SKColor top, SKColor bottom, float glow = 0)
    {
        using var path = Shapes.Star(x, y, radius);
        Shape(path, top, bottom, glow);
    }

    public void Inside(string svg, Action draw)
    {
        using var path = SKPath.ParseSvgPathData(svg);
        Canvas.Save();
        Canvas.ClipPath(path, antialias: true);
        draw();
        Canvas.Restore();
    }

    public void Night(int count = 150, float bottom = 520)
    {
        for (var i = 0; i < count; i++)
            Dot(Any(-800, 800), Any(0, bottom), 0.7f + Any(0, 1) * Any(0, 1.6f), White.Alpha(Any(0.25f, 0.8f)), 3);
    }

    public void Sun(float x, float y, float radius) =>
        Disc(x, y, radius, Light.Mix(White, 0.55f), Light.Mix(mood.Low, 0.35f), radius * 0.6f);

    /// <summary>Hills or, when sharp, peaks across the whole scene.</summary>
    public void Ridge(float y, float height, float step, SKColor top, SKColor bottom, bool sharp = false)
    {
        var x = -800 - Any(0, step);
        var last = y;
        var path = $"M{x},900V{y}";
        for (var i = 0; x < 800; i++)
        {
            var width = step * Any(0.7f, 1.3f);
            var next = y - (i % 2 == 0 ? Any(0.55f, 1) : Any(0, 0.25f)) * height;
            path += sharp ? $"L{x + width},{next}" : $"C{x + width / 2},{last} {x + width / 2},{next} {x + width},{next}";
            x += width;
            last = next;
        }

        Shape(path + "V900Z", top, bottom);
    }

    /// <summary>A cone of light that points down when it is not turned.</summary>
    public void Beam(float x, float y, float turn, float length, float width, SKColor colour) =>
        At(x, y, 1, () => Shape($"M-7,0H7L{width},{length}H{-width}Z", colour, colour.Alpha(0)), turn);

    public void Rays(float x, float y, int count, float length, SKColor colour) =>
        Around(x, y, count, () => Beam(x, y, 0, length, length * 1.5f / count, colour));

    public void Cloud(float x, float y, float size, SKColor top, SKColor bottom) => At(x, y, size, () =>
        Shape("M-84,26A26,26 0 0 1 -72,-24A36,36 0 0 1 -14,-44A42,42 0 0 1 58,-20A25,25 0 1 1 78,26Z", top, bottom, 6));

    /// <summary>Water down to the lower edge, with glints below a light.</summary>
    public void Water(float y, float lightX, SKColor? colour = null)
    {
        Box(-800, y, 1600, 900 - y, colour ?? mood.Low.Mix(mood.Mid, 0.5f), mood.Mid.Mix(mood.High, 0.5f));
        for (var i = 0; i < 10; i++)
        {
            var half = Any(25, 75) + i * 3;
            Stroke($"M{lightX - half + Any(-16, 16)},{y + 10 + i * 15}h{half * 2}", Light.Alpha(0.5f - i * 0.04f), 4);
        }

        for (var i = 0; i < 46; i++) Stroke($"M{Any(-800, 760)},{Any(y + 8, 900)}h{Any(20, 70)}", Light.Alpha(0.13f), 3);
    }

    /// <summary>A string of lamps that sags between two points.</summary>
    public void Garland(SKPoint from, SKPoint to, float sag, int lamps, params SKColor[] colours)
    {
        var middle = new SKPoint((from.X + to.X) / 2, (from.Y + to.Y) / 2 + sag * 2);
        Stroke($"M{from.X},{from.Y}Q{middle.X},{middle.Y} {to.X},{to.Y}", White.Alpha(0.3f), 1.5f);
        for (var i = 0; i < lamps; i++)
        {
            var t = (i + 0.5f) / lamps;
            var colour = colours[i % colours.Length];
            var y = float.Lerp(from.Y, to.Y, t) + 4 * sag * t * (1 - t) + 4;
            Disc(float.Lerp(from.X, to.X, t), y, 5, colour.Mix(White, 0.4f), colour, 12);
        }
    }

    /// <summary>Lines that meet at the horizon, and lines across them.</summary>
    public void Floor(float horizon, SKColor colour, float glow = 0)
    {
        for (var i = -20; i <= 20; i++) Stroke($"M{i * 40},{horizon}L{i * 170},900", colour, 2, glow);
        for (var i = 0; i < 9; i++) Stroke($"M-800,{horizon + (900 - horizon) * i * i / 70f}H800", colour, 2, glow);
    }
}
