/*
 * Owns the picture on which a motif is painted and offers the drawing steps that the motifs share.
 * The public constructor lays down the sky and its light, the motif then paints over them, and
 * Save or SaveAs writes the result before Dispose releases the picture. Disc and the string form
 * of Shape both end in the path form of Shape, so a change there alters them too.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Covers;

/// <summary>A song's cover while it is drawn: 512 square, one sky and one light for all of them, and a motif of the song's own.</summary>
class Cover : IDisposable
{
    /// <summary>
    /// Dispose releases this picture even when it came in through the protected constructor, so
    /// whoever passes one in hands it over.
    /// </summary>
    readonly Picture _picture;

    public Cover(SKColor top, SKColor bottom, SKColor light, float density = 1)
    {
        _picture = new Picture(512, 512, density);
        Top = top;
        Bottom = bottom;
        using (var sky = Brush.Fill(Brush.Slant(_picture.Area, top, top.Mix(bottom, 0.55f), bottom)))
            Canvas.DrawRect(_picture.Area, sky);
        Canvas.Halo(256, 220, 330, light.Alpha(0.55f));
    }

    /// <summary>The same brushes on another picture, without a sky.</summary>
    protected Cover(Picture picture, SKColor top, SKColor bottom)
    {
        _picture = picture;
        Top = top;
        Bottom = bottom;
    }

    public SKCanvas Canvas => _picture.Canvas;
    public SKColor Top { get; }
    public SKColor Bottom { get; }

    /// <summary>A lit shape: soft shadow of light, a gradient from top to bottom.</summary>
    public void Shape(SKPath path, SKColor top, SKColor bottom, float glow = 0)
    {
        // The light goes below the shape and keeps its transparency: a top colour of alpha 0.4
        // gives a glow of 0.3. With a glow of zero the step is left out.
        if (glow > 0)
        {
            using var light = Brush.Fill(top.Alpha(top.Alpha / 255f * 0.75f)).Soft(glow);
            Canvas.DrawPath(path, light);
        }

        // The gradient spans the path's own bounds before any canvas transform, so it turns and
        // mirrors with the shape.
        using var paint = Brush.Fill(Brush.Down(path.Bounds, top, bottom));
        Canvas.DrawPath(path, paint);
    }

    public void Shape(string svg, SKColor top, SKColor bottom, float glow = 0)
    {
        using var path = SKPath.ParseSvgPathData(svg);
        Shape(path, top, bottom, glow);
    }

    public void Stroke(string svg, SKColor colour, float width, float glow = 0)
    {
        using var path = SKPath.ParseSvgPathData(svg);
        if (glow > 0)
        {
            using var light = Brush.Fill(colour.Alpha(0.8f)).Stroke(width * 1.6f).Soft(glow);
            Canvas.DrawPath(path, light);
        }

        using var paint = Brush.Fill(colour).Stroke(width);
        Canvas.DrawPath(path, paint);
    }

    public void Disc(float x, float y, float radius, SKColor top, SKColor bottom, float glow = 0)
    {
        using var path = Shapes.Circle(x, y, radius);
        Shape(path, top, bottom, glow);
    }

    /// <summary>Draws the same thing several times around a point.</summary>
    public void Around(float x, float y, int times, Action draw, float first = 0)
    {
        for (var i = 0; i < times; i++)
        {
            Canvas.Save();
            // Steps are measured from first: 18 times gives 20 degrees each. The Restore below
            // returns to the unturned canvas, so the angles do not add up.
            Canvas.RotateDegrees(first + i * 360f / times, x, y);
            draw();
            Canvas.Restore();
        }
    }

    /// <summary>
    /// Runs draw twice, the second time with x turned into 512 - x, so x = 112 lands on 400.
    /// Anything else that draw does also happens twice.
    /// </summary>
    public void Mirrored(Action draw)
    {
        draw();
        Canvas.Save();
        Canvas.Translate(512, 0);
        Canvas.Scale(-1, 1);
        draw();
        Canvas.Restore();
    }

    public void Stars(int seed, int count, float bottom = 300)
    {
        // The fixed seed repeats the same sky on each run. Another NextSingle in the loop would
        // shift the stars that follow.
        var chance = new Random(seed);
        for (var i = 0; i < count; i++)
        {
            // Multiplying two random numbers favours small stars; sizes run from 1.2 to just under
            // 4.2.
            var size = 1.2f + chance.NextSingle() * chance.NextSingle() * 3;
            var x = chance.NextSingle() * 512;
            var y = chance.NextSingle() * bottom;
            Canvas.Halo(x, y, size * 4, SKColors.White.Alpha(0.3f));
            using var paint = Brush.Fill(SKColors.White.Alpha(0.5f + chance.NextSingle() * 0.5f));
            Canvas.DrawCircle(x, y, size, paint);
        }
    }

    public void Sparkle(float x, float y, float radius)
    {
        Canvas.Save();
        // Moves the origin so that a local (radius, radius) falls on (x, y).
        Canvas.Translate(x - radius, y - radius);
        Board.Effects.Sparkle(Canvas, radius, radius);
        Canvas.Restore();
    }

    /// <summary>
    /// Call this once, after the motif: the shade is painted into the picture itself, so a second
    /// call would darken it again. SaveAs writes without the shade.
    /// </summary>
    public void Save(string name)
    {
        // A little darker below: white names and buttons beside it keep the eye.
        using (var shade =
            Brush.Fill(Brush.Down(new SKRect(0, 300, 512, 512), SKColors.Black.Alpha(0), Bottom.Mix(SKColors.Black, 0.6f).Alpha(0.45f))))
            Canvas.DrawRect(0, 300, 512, 212, shade);
        SaveAs("covers/" + name);
    }

    public void SaveAs(string name) => _picture.Save(name, photo: true);

    public void Dispose() => _picture.Dispose();
}
