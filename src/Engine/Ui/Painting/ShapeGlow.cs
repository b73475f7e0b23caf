using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// A soft light around a round rectangle or an icon. It is blurred once into a small picture without colour, and tinted
/// when it is drawn; a rectangle's is stretched between its corners, so that it serves any size.
/// </summary>
internal sealed class ShapeGlow
{
    /// <summary>Pixels to a unit: enough for something without edges.</summary>
    private const float Density = 0.5f;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private SKImage? _picture;
    private (SKPath? Icon, float Side, float Radius, float Glow) _made;

    public void Paint(Painter painter, Vector2 size, SKPath? icon, float radius, float glow, Color color, Vector2 offset)
    {
        var margin = glow * 2;
        var paint = painter.Fill(color);
        var area = SKRect.Create(offset.X - margin, -offset.Y - margin, size.X + 2 * margin, size.Y + 2 * margin);
        if (icon != null)
        {
            var side = Math.Min(size.X, size.Y);
            Prepare(icon, side, 0, glow);
            area = SKRect.Create(area.MidX - side / 2 - margin, area.MidY - side / 2 - margin, side + 2 * margin, side + 2 * margin);
            painter.Canvas.DrawImage(_picture!, area, Smooth, paint);
            return;
        }

        // The corner holds the radius and the blur's reach on both sides of the edge.
        var corner = Math.Min(radius + glow * 2 + margin, Math.Min(area.Width, area.Height) / 2);
        Prepare(null, corner * 2 - 2 * margin + 2 / Density, radius, glow);
        DrawStretched(painter.Canvas, area, corner, paint);
    }

    private void DrawStretched(SKCanvas canvas, SKRect area, float corner, SKPaint paint)
    {
        float pixels = corner * Density, end = _picture!.Width;
        Span<float> from = [0, pixels, end - pixels, end];
        Span<float> toX = [area.Left, area.Left + corner, area.Right - corner, area.Right];
        Span<float> toY = [area.Top, area.Top + corner, area.Bottom - corner, area.Bottom];
        for (var y = 0; y < 3; y++)
            for (var x = 0; x < 3; x++)
                if (toX[x + 1] - toX[x] > 0.01f && toY[y + 1] - toY[y] > 0.01f)
                    canvas.DrawImage(_picture, new SKRect(from[x], from[y], from[x + 1], from[y + 1]), new SKRect(toX[x], toY[y], toX[x + 1], toY[y + 1]), Smooth, paint);
    }

    private void Prepare(SKPath? icon, float side, float radius, float glow)
    {
        if (_picture != null && _made == (icon, side, radius, glow)) return;
        _made = (icon, side, radius, glow);
        _picture?.Dispose();
        var pixels = Math.Max(1, (int)MathF.Round((side + 4 * glow) * Density));
        using var surface = SKSurface.Create(new SKImageInfo(pixels, pixels, SKColorType.Alpha8));
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, glow * Density * 0.7f);
        using var paint = new SKPaint { IsAntialias = true, MaskFilter = blur };
        var canvas = surface.Canvas;
        canvas.Scale(Density);
        canvas.Translate(glow * 2, glow * 2);
        if (icon == null)
        {
            canvas.DrawRoundRect(0, 0, side, side, radius, radius, paint);
        }
        else
        {
            // The blur counts in the picture's pixels, so the path itself is brought to size.
            using var path = new SKPath(icon);
            path.Transform(SKMatrix.CreateScale(side / Icons.Box, side / Icons.Box));
            canvas.DrawPath(path, paint);
        }

        _picture = surface.Snapshot();
    }
}
