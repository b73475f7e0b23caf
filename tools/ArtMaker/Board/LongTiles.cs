using SkiaSharp;

namespace Starlume.ArtMaker.Board;

/// <summary>
/// What held tiles are put together from: the light that fills them, the ring to press, the line up to their end; and the band of
/// slides.
/// </summary>
static class LongTiles
{
    public static void Draw()
    {
        Fill("hold-fill", Palette.Cyan, Palette.Blue);
        Fill("hold-fill-second", Palette.Lilac, Palette.Purple);
        Fill("hold-fill-fever", Palette.Gold, Palette.Pink);
        Fill("hold-fill-plain", SKColors.White, SKColors.White);
        Ring();
        Line();
        Tip();
        Slide("slide", Tiles.Cool, dark: true);
        Slide("slide-plain", Tiles.Plain, dark: true);
        Slide("slide-fill", Tiles.Plain, dark: false);
        Arrow();
    }

    // Light rising inside the tile: dense at its upper end, where the finger is, and round there.
    static void Fill(string name, SKColor top, SKColor bottom)
    {
        using var picture = new Picture(Tiles.Lane, Tiles.Height);
        Fill(picture, top, bottom);
        picture.Save(Tiles.Folder + name, Glass.Border, stands: true);
    }

    public static void Fill(Picture picture, SKColor top, SKColor bottom)
    {
        var edge = Glass.Edge(picture);
        using var outline = Glass.Outline(picture);
        using (var body = Brush.Fill(
            Brush.Down(edge, top.Mix(SKColors.White, 0.35f).Alpha(0.95f), top.Alpha(0.75f), bottom.Alpha(0.55f), bottom.Alpha(0.4f))))
            picture.Canvas.DrawPath(outline, body);
        using var line = Glass.Outline(picture, 2);
        using var rim = Brush.Fill(Brush.Down(edge, SKColors.White, top.Alpha(0.9f), bottom.Alpha(0.8f))).Stroke(4);
        picture.Canvas.DrawPath(line, rim);
    }

    static void Ring()
    {
        using var picture = new Picture(140, 140);
        Ring(picture, Palette.Cyan);
        picture.Save(Tiles.Folder + "hold-ring");
    }

    public static void Ring(Picture picture, SKColor colour)
    {
        using var circle = Shapes.Circle(70, 70, 38);
        picture.Canvas.Neon(circle, SKShader.CreateColor(colour), 9, 18);
    }

    static void Line()
    {
        using var picture = new Picture(40, 320);
        Line(picture, Palette.Cyan);
        picture.Save(Tiles.Folder + "hold-line", 12, upright: true, stands: true);
    }

    public static void Line(Picture picture, SKColor colour)
    {
        var area = new SKRect(14, 0, 26, 320);
        using var glow = Brush.Fill(Brush.Down(picture.Area, colour.Alpha(0), colour.Alpha(0.35f), colour.Alpha(0.7f))).Soft(10);
        picture.Canvas.DrawRoundRect(area, 6, 6, glow);
        using var paint = Brush.Fill(Brush.Down(picture.Area, colour.Alpha(0.06f), colour.Alpha(0.55f), colour));
        picture.Canvas.DrawRoundRect(area, 6, 6, paint);
    }

    // Lies over the upper end of the light while it climbs.
    static void Tip()
    {
        using var picture = new Picture(360, 160);
        var canvas = picture.Canvas;
        canvas.Save();
        canvas.Translate(180, 80);
        canvas.Scale(1, 0.4f);
        canvas.Halo(0, 0, 176, SKColors.White.Alpha(0.75f));
        canvas.Restore();
        using var flare = Brush.Fill(Brush.Across(picture.Area, SKColors.White.Alpha(0), SKColors.White, SKColors.White.Alpha(0))).Soft(5)
            .Light();
        canvas.DrawRoundRect(new SKRect(40, 76, 320, 84), 4, 4, flare);
        picture.Save(Tiles.Folder + "hold-tip");
    }

    // The texture of a bent band: its lower third is the start, one row in the middle is repeated, its upper third the end.
    static void Slide(string name, SKColor[] rim, bool dark)
    {
        using var picture = new Picture(Tiles.Lane, Tiles.Lane);
        if (dark) Glass.Dark(picture, rim);
        else
        {
            using var outline = Glass.Outline(picture);
            using var body = Brush.Fill(SKColors.White.Alpha(0.7f));
            picture.Canvas.DrawPath(outline, body);
            using var line = Glass.Outline(picture, 2);
            using var edge = Brush.Fill(SKColors.White).Stroke(4);
            picture.Canvas.DrawPath(line, edge);
        }

        picture.Save(Tiles.Folder + name, Glass.Border);
    }

    static void Arrow()
    {
        using var picture = new Picture(120, 100);
        using var path = Shapes.Line(new(28, 66), new(60, 34), new(92, 66));
        picture.Canvas.Neon(path, SKShader.CreateColor(SKColors.White), 10, 16, 0.5f);
        picture.Save(Tiles.Folder + "slide-arrow");
    }
}
