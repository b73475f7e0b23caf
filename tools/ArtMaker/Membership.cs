/*
 * Draws two separate pictures: a crown built up in layers, and a wheel of fading rays. The crown
 * depends on its order: shadow, back points, golden body, shading, band, then balls, gems and
 * star, each hiding the joins of what lies below. The rays repeat one wedge while the canvas turns
 * under it.
 */
using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>The pictures of the paywalls: a golden crown and the rays behind it.</summary>
static class Membership
{
    public static void Draw()
    {
        Crown();
        Rays();
    }

    static void Crown()
    {
        using var picture = new Picture(240, 200);
        var canvas = picture.Canvas;
        SKPoint[] tips = [new(30, 72), new(120, 36), new(210, 72)];
        // The first point is repeated at the end so that the strokes also run along the base. The
        // tips are shared with the facets and balls below, so moving one moves all three.
        using var body = Shapes.Line(new(50, 156), tips[0], new(82, 106), tips[1], new(158, 106), tips[2], new(190, 156), new(50, 156));
        using (var shadow = Brush.Fill(Palette.Night.Alpha(0.75f)).Stroke(16).Soft(14))
            canvas.DrawPath(body, shadow);

        // Drawn before the golden body, so these points show only where they rise above its
        // valleys at y = 106.
        SKPoint[] backTips = [new(74, 58), new(166, 58)];
        using (var back = Shapes.Line(new(62, 150), backTips[0], new(120, 112), backTips[1], new(178, 150)))
        using (var dark = Brush.Fill(Brush.Down(back.Bounds, SKColor.Parse("#F0A030"), SKColor.Parse("#A8480F"))))
            canvas.DrawPath(back, dark);
        foreach (var tip in backTips) Ball(canvas, tip, 7, SKColor.Parse("#FFD566"), SKColor.Parse("#D8781E"));

        using var gold = Brush.Down(body.Bounds, SKColor.Parse("#FFF6CF"), Palette.Gold, SKColor.Parse("#F58A26"));
        using (var fill = Brush.Fill(gold)) canvas.DrawPath(body, fill);
        using (var edge = Brush.Fill(gold).Stroke(8)) canvas.DrawPath(body, edge);
        using (var shade = Brush.Fill(SKColor.Parse("#C8581A").Alpha(0.2f)))
        {
            // Each facet runs from a tip to the valley on its right and down to the base between
            // left and right, which darkens one flank. The last valley is itself the base corner
            // (190, 156), so that facet is a triangle.
            foreach (var (tip, valley, left, right) in new[] { (0, new SKPoint(82, 106), 72, 92), (1, new(158, 106), 120, 148),
                (2, new(190, 156), 168, 190) })
            {
                using var facet = Shapes.Line(tips[tip], valley, new(right, 156), new(left, 156));
                canvas.DrawPath(facet, shade);
            }
        }

        using (var band = Shapes.Rounded(new SKRect(42, 150, 198, 174), 12))
        using (var fill = Brush.Fill(Brush.Down(band.Bounds, SKColor.Parse("#FFF0B0"), Palette.Gold, SKColor.Parse("#E2701C"))))
            canvas.DrawPath(band, fill);
        foreach (var tip in tips) Ball(canvas, tip, 12, SKColor.Parse("#FFFBE6"), SKColor.Parse("#FFB238"));
        Ball(canvas, new(72, 130), 8, SKColor.Parse("#C8F6FF"), Palette.Blue);
        Ball(canvas, new(168, 130), 8, SKColor.Parse("#C8F6FF"), Palette.Blue);
        using (var star = Shapes.Icon("star", 120, 116, 52))
        using (var ruby = Brush.Fill(Brush.Down(star.Bounds, Palette.Pink, Palette.Purple)))
        using (var rim = Brush.Fill(SKColors.White.Alpha(0.9f)).Stroke(5))
        {
            // The rim is stroked first and the fill covers its inner half, leaving about 2.5 of
            // the 5 units showing.
            canvas.DrawPath(star, rim);
            canvas.DrawPath(star, ruby);
        }

        picture.SaveSmall("Vip/crown");
    }

    static void Ball(SKCanvas canvas, SKPoint middle, float radius, SKColor top, SKColor bottom)
    {
        using var disc = Shapes.Circle(middle.X, middle.Y, radius);
        using var fill = Brush.Fill(Brush.Down(disc.Bounds, top, bottom));
        canvas.DrawPath(disc, fill);
    }

    /// <summary>White, to be tinted.</summary>
    static void Rays()
    {
        const int count = 14;
        const float radius = 240;
        using var picture = new Picture(2 * radius, 2 * radius, density: 1);
        picture.Canvas.Halo(radius, radius, radius * 0.75f, SKColors.White.Alpha(0.7f));
        // The light reaches zero at the radius, and Clamp keeps it zero beyond, so no ray ends in
        // a hard edge at the picture's border.
        using var fading = SKShader.CreateRadialGradient(picture.Middle, radius, [SKColors.White.Alpha(0.7f), SKColors.White.Alpha(0)],
            SKShaderTileMode.Clamp);
        using var light = Brush.Fill(fading).Soft(3);
        using var ray = Shapes.Line(picture.Middle, new(radius - 22, 0), new(radius + 22, 0));
        for (var i = 0; i < count; i++)
        {
            picture.Canvas.DrawPath(ray, light);
            // The float keeps the fraction: 14 turns of 25.71 degrees close the circle, where
            // whole numbers would give 25 and leave a gap of 10.
            picture.Canvas.RotateDegrees(360f / count, radius, radius);
        }

        picture.SaveSmall("Vip/rays");
    }
}
