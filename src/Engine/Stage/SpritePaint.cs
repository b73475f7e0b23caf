/*
 * Picks the mipmap that suits the size on screen, then draws the sprite either as one stretched
 * image or as a nine-patch. The nine-patch works in pixels of the chosen mipmap, so Draw scales
 * the canvas to them and Inside converts the borders from points with the same factor.
 */
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// Draws a sprite into an area whose y runs downwards and whose units are points: in one piece, or with its borders kept.
/// </summary>
internal static class SpritePaint
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    public static void Draw(SKCanvas canvas, Sprite sprite, SKRect area, ImageKind kind, SKPaint paint)
    {
        if (area.Width <= 0 || area.Height <= 0 || sprite.Rect.IsEmpty) return;
        var matrix = canvas.TotalMatrix;
        var pixelsPerPoint = MathF.Sqrt(Math.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));
        if (pixelsPerPoint == 0) return;
        if (kind == ImageKind.Simple || sprite.Border.IsEmpty)
        {
            // Picture pixels per screen pixel, from the axis that shrinks less so that it stays
            // sharp: 400 pixels across 100 points at 2 pixels a point give 2.
            var shrunk = Math.Min(sprite.Rect.Width / area.Width, sprite.Rect.Height / area.Height) / pixelsPerPoint;
            canvas.DrawImage(sprite.Image(Texture.LevelFor(shrunk)), area, Smooth, paint);
            return;
        }

        var image = sprite.Image(Texture.LevelFor(sprite.Density / pixelsPerPoint));
        // A smaller mipmap has more points to a pixel, so borders keep their size at any level.
        var pointsPerPixel = sprite.Size.X / image.Width;
        canvas.Save();
        canvas.Translate(area.Left, area.Bottom);
        canvas.Scale(pointsPerPixel);
        var inPixels = new SKRect(0, -area.Height / pointsPerPixel, area.Width / pointsPerPixel, 0);
        canvas.DrawImageNinePatch(image, Inside(image, sprite.Border, pointsPerPixel), inPixels, SKFilterMode.Linear, paint);
        canvas.Restore();
    }

    /// <summary>The part that stretches, at least one pixel wide and high.</summary>
    private static SKRectI Inside(SKImage image, Border border, float pointsPerPixel)
    {
        // With borders of 8 and 8 on 10 pixels, left is 8 and right is raised from 2 to 9, leaving
        // one pixel to stretch.
        var left = Math.Clamp((int)MathF.Round(border.Left / pointsPerPixel), 0, image.Width - 1);
        var top = Math.Clamp((int)MathF.Round(border.Top / pointsPerPixel), 0, image.Height - 1);
        return new SKRectI(
            left,
            top,
            Math.Clamp(image.Width - (int)MathF.Round(border.Right / pointsPerPixel), left + 1, image.Width),
            Math.Clamp(image.Height - (int)MathF.Round(border.Bottom / pointsPerPixel), top + 1, image.Height));
    }
}
