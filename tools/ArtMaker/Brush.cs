/*
 * Builds SkiaSharp paints by chaining: Fill makes a new SKPaint, and Stroke, Soft and Light change
 * that same paint and hand it back, so one using around the whole chain releases it. The shader
 * methods supply gradients for Fill, and the two canvas methods combine these parts, draw, and
 * dispose of their own paints.
 */
using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>Paints and strokes that all pictures share: gradients, soft light and lit rims.</summary>
static class Brush
{
    public static SKPaint Fill(SKColor colour) => new() { Color = colour, IsAntialias = true, IsDither = true };

    public static SKPaint Fill(SKShader shader) => new() { Shader = shader, IsAntialias = true, IsDither = true };

    public static SKPaint Stroke(this SKPaint paint, float width)
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        return paint;
    }

    /// <summary>Softens the edge; the radius is in the picture's measures.</summary>
    public static SKPaint Soft(this SKPaint paint, float radius)
    {
        // CreateBlur takes a sigma, here half the radius: 14 gives 7. The last argument makes the
        // blur follow the canvas matrix, so it scales with the shape.
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, radius / 2, true);
        return paint;
    }

    /// <summary>Adds its light to what is below.</summary>
    public static SKPaint Light(this SKPaint paint)
    {
        paint.BlendMode = SKBlendMode.Plus;
        return paint;
    }

    /// <summary>
    /// The null positions spread the colours evenly: three of them stand at the top, the middle and
    /// the bottom.
    /// </summary>
    public static SKShader Down(SKRect area, params SKColor[] colours) =>
        SKShader.CreateLinearGradient(new SKPoint(0, area.Top), new SKPoint(0, area.Bottom), colours, null, SKShaderTileMode.Clamp);

    public static SKShader Across(SKRect area, params SKColor[] colours) =>
        SKShader.CreateLinearGradient(new SKPoint(area.Left, 0), new SKPoint(area.Right, 0), colours, null, SKShaderTileMode.Clamp);

    public static SKShader Slant(SKRect area, params SKColor[] colours) =>
        SKShader.CreateLinearGradient(new SKPoint(area.Left, area.Top), new SKPoint(area.Right, area.Bottom), colours, null,
            SKShaderTileMode.Clamp);

    /// <summary>Light that falls off smoothly from the middle to nothing at the radius.</summary>
    public static SKShader Halo(SKPoint middle, float radius, SKColor colour, float hold = 0)
    {
        const int steps = 12;
        var colours = new SKColor[steps + 1];
        var places = new float[steps + 1];
        for (var i = 0; i <= steps; i++)
        {
            var t = i / (float)steps;
            // Falls from 1 to 0 with a flat slope at both ends, so no edge shows at the middle or
            // the rim; t = 0.5 gives 0.25 * 2 = 0.5.
            var falling = (1 - t) * (1 - t) * (1 + 2 * t);
            colours[i] = colour.Alpha(colour.Alpha / 255f * falling);
            // Inside hold the first colour stays at full strength through Clamp: hold 0.4 puts the
            // first stop at 0.4 and t = 0.5 at 0.7.
            places[i] = hold + (1 - hold) * t;
        }

        return SKShader.CreateRadialGradient(middle, radius, colours, places, SKShaderTileMode.Clamp);
    }

    public static void Halo(this SKCanvas canvas, float x, float y, float radius, SKColor colour, float hold = 0)
    {
        using var paint = Fill(Halo(new SKPoint(x, y), radius, colour, hold)).Light();
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>A shape's outline as a neon tube: wide glow, colour, white core.</summary>
    public static void Neon(this SKCanvas canvas, SKPath path, SKShader shader, float width, float glow, float strength = 0.8f)
    {
        using var halo = Fill(shader).Stroke(width * 2.2f).Soft(glow);
        // With a shader set, only the alpha of this colour counts: it scales the gradient to the
        // strength.
        halo.Color = SKColors.White.Alpha(strength);
        canvas.DrawPath(path, halo);
        using var tube = Fill(shader).Stroke(width);
        canvas.DrawPath(path, tube);
        using var core = Fill(SKColors.White.Alpha(0.55f)).Stroke(width * 0.32f);
        canvas.DrawPath(path, core);
    }
}
