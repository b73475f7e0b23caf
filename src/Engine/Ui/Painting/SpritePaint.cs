/*
 * Draws the sprite's part of its texture in one of three ways, chosen by the image kind. Sliced
 * drawing maps a grid of nine cells from texture to area, and tiled drawing repeats the sprite at
 * its own size under a clip.
 */
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Draws a sprite into an area whose y runs downwards, in one piece, with its borders kept, or repeated.</summary>
internal static class SpritePaint
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public static void Draw(SKCanvas canvas, Sprite sprite, SKRect area, ImageKind kind, SKPaint paint)
    {
        var image = sprite.Texture.Image;
        // A sliced sprite without borders has nothing to keep, so it is stretched whole like the
        // remaining kinds.
        if (kind == ImageKind.Sliced && !sprite.Border.IsEmpty) DrawSliced(canvas, sprite, area, paint);
        else if (kind == ImageKind.Tiled) DrawTiled(canvas, sprite, area, paint);
        else canvas.DrawImage(image, sprite.Rect, area, Smooth, paint);
    }

    private static void DrawSliced(SKCanvas canvas, Sprite sprite, SKRect area, SKPaint paint)
    {
        var border = sprite.Border;
        // Borders that leave no room for each other shrink together.
        var shrink = Math.Min(1, Math.Min(area.Width / Math.Max(border.Left + border.Right, 1), area.Height / Math.Max(border.Top + border.Bottom, 1)));
        // Density turns border units into texture pixels: a border of 10 at density 2 covers 20
        // pixels. The source cuts ignore the shrinking, so a corner is scaled down, not cropped.
        Span<float> fromX = [sprite.Rect.Left, sprite.Rect.Left + border.Left * sprite.Density, sprite.Rect.Right - border.Right * sprite.Density, sprite.Rect.Right];
        Span<float> fromY = [sprite.Rect.Top, sprite.Rect.Top + border.Top * sprite.Density, sprite.Rect.Bottom - border.Bottom * sprite.Density, sprite.Rect.Bottom];
        // Borders of 20 and 20 in a width of 30 shrink by 0.75 to 15 each, which leaves the middle
        // column empty. One factor serves both axes, so corners keep their proportions.
        Span<float> toX = [area.Left, area.Left + border.Left * shrink, area.Right - border.Right * shrink, area.Right];
        Span<float> toY = [area.Top, area.Top + border.Top * shrink, area.Bottom - border.Bottom * shrink, area.Bottom];
        for (var y = 0; y < 3; y++)
        {
            for (var x = 0; x < 3; x++)
            {
                var from = new SKRect(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]);
                var to = new SKRect(toX[x], toY[y], toX[x + 1], toY[y + 1]);
                // A missing border or a squeezed-out middle gives cells without extent, which are
                // skipped.
                if (from.Width > 0 && from.Height > 0 && to.Width > 0 && to.Height > 0)
                    canvas.DrawImage(sprite.Texture.Image, from, to, new SKSamplingOptions(SKFilterMode.Linear), paint);
            }
        }
    }

    private static void DrawTiled(SKCanvas canvas, Sprite sprite, SKRect area, SKPaint paint)
    {
        var size = sprite.Size;
        // The loops below step by this size and would never end with zero.
        if (size.X <= 0 || size.Y <= 0) return;
        canvas.Save();
        // Cuts the tiles that overrun the top and right edges. In a height of 100, tiles of 40 end
        // at 100, 60 and 20, and the last loses its upper half.
        canvas.ClipRect(area);
        // Whole tiles grow from the lower left, as the board's sprites do.
        for (var bottom = area.Bottom; bottom > area.Top; bottom -= size.Y)
            for (var left = area.Left; left < area.Right; left += size.X)
                canvas.DrawImage(sprite.Texture.Image, sprite.Rect, new SKRect(left, bottom - size.Y, left + size.X, bottom), Smooth, paint);
        canvas.Restore();
    }
}
