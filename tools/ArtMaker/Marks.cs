/*
 * Draws the window icon and the word mark as stacks of layers, each glow before the solid shape
 * that covers its inner part. Both end in Picture.Save and so become PNG files. The word mark
 * needs its font file among the resources and takes its width from the measured text, while the
 * icon is laid out on a fixed square of 512 units.
 */
using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>The game's own signs: the icon of its window and the word mark.</summary>
static class Marks
{
    public static void Draw()
    {
        AppIcon(512, "app-icon");
        Word();
    }

    // A tile on its way down with a star on it.
    static void AppIcon(float size, string name)
    {
        // The layout stays in 512 units and only the density follows the size: 512 gives density
        // 1, and so a file name without a density ending.
        using var picture = new Picture(512, 512, size / 512);
        var canvas = picture.Canvas;
        using var shape = Shapes.Rounded(new SKRect(16, 16, 496, 496), 112);
        // The clip holds the sky, halo and beam inside the rounded shape; the Restore below lifts
        // it before the tile is drawn.
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        using (var sky = Brush.Fill(Brush.Slant(picture.Area, Palette.Pink, Palette.Purple, SKColor.Parse("#2B1FA8"))))
            canvas.DrawRect(picture.Area, sky);
        canvas.Halo(256, 230, 300, SKColor.Parse("#FFC4F0").Alpha(0.6f));
        // The beam has the same left and right edges as the tile, whose opaque glass later hides
        // it from y = 84 down.
        using (var beam = Brush.Fill(Brush.Down(new SKRect(0, 0, 0, 300), SKColors.White.Alpha(0), SKColors.White.Alpha(0.5f))).Soft(30))
            canvas.DrawRect(new SKRect(136, 0, 376, 250), beam);
        canvas.Restore();

        using var tile = Shapes.Rounded(new SKRect(136, 84, 376, 428), 46);
        using var light = Brush.Down(tile.Bounds, SKColor.Parse("#8FF2FF"), SKColor.Parse("#4F8DFF"), SKColor.Parse("#C08BFF"));
        using (var glow = Brush.Fill(light).Stroke(22).Soft(36))
            canvas.DrawPath(tile, glow);
        using (var glass = Brush.Fill(Brush.Down(tile.Bounds, SKColor.Parse("#241A58"), SKColor.Parse("#080518"))))
            canvas.DrawPath(tile, glass);
        using (var rim = Brush.Fill(light).Stroke(13))
            canvas.DrawPath(tile, rim);
        using var star = Shapes.Icon("star", 256, 254, 190);
        using (var glow = Brush.Fill(Palette.Gold.Alpha(0.9f)).Soft(46))
            canvas.DrawPath(star, glow);
        using (var gold = Brush.Fill(Brush.Down(star.Bounds, SKColor.Parse("#FFF0A8"), SKColor.Parse("#FFAE2E"))))
            canvas.DrawPath(star, gold);
        picture.Save(name);
    }

    static void Word()
    {
        using var typeface = SKTypeface.FromFile(Path.Combine(Program.Resources, "fonts", "Baloo2-ExtraBold.ttf"));
        using var font = new SKFont(typeface, 118) { Subpixel = true, Hinting = SKFontHinting.None };
        const string name = "Starlume";
        // The text starts at x = 48, so the extra 120 leaves 72 on the right for the glow and the
        // sparkle.
        var width = font.MeasureText(name) + 120;
        using var picture = new Picture(width, 170);
        using var path = font.GetTextPath(name, new SKPoint(48, 122));
        using (var far = Brush.Fill(Palette.Purple.Alpha(0.75f)).Soft(44))
            picture.Canvas.DrawPath(path, far);
        using (var near = Brush.Fill(Palette.Pink.Alpha(0.8f)).Soft(14))
            picture.Canvas.DrawPath(path, near);
        using (var body = Brush.Fill(Brush.Down(path.Bounds, SKColors.White, SKColor.Parse("#FFE9FA"), SKColor.Parse("#D9B8FF"))))
            picture.Canvas.DrawPath(path, body);
        picture.Canvas.Translate(width - 92, 4);
        // The filter works on the whole layer when Restore merges it, multiplying whatever colours
        // the sparkle was drawn in by the gold. The sparkle must therefore stay between SaveLayer
        // and Restore.
        using (var tint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(SKColor.Parse("#FFE08A"), SKBlendMode.Modulate) })
            picture.Canvas.SaveLayer(tint);
        Board.Effects.Sparkle(picture.Canvas, 40, 38);
        picture.Canvas.Restore();
        picture.Save("wordmark");
    }
}
