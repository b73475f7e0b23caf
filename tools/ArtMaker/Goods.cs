/*
 * Builds the shop's pictures in two ways. Heaps are composed from an emblem file already on disk,
 * stamped once for each entry of a layout table; the sign for no ads is drawn from shapes alone.
 * Diamonds come in two of the layouts and coins in every one, so a new key in the table adds a
 * coin picture by itself.
 */
using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>What the shop sells: heaps of the emblems, which must be drawn first, and the sign for no ads.</summary>
static class Goods
{
    const float Width = 160;
    const float Height = 128;

    /// <summary>The pieces of a heap from the back to the front: middle, size and degrees.</summary>
    static readonly Dictionary<string, (float X, float Y, float Size, float Turn)[]> Heaps = new()
    {
        ["few"] = [(58, 72, 62, -16), (94, 64, 80, 8)],
        ["some"] = [(44, 78, 58, -20), (116, 78, 58, 20), (80, 62, 88, 0)],
        ["many"] = [(54, 42, 50, -14), (108, 40, 50, 16), (30, 80, 50, -26), (130, 80, 50, 26), (54, 92, 56, -10), (108, 92, 56, 10),
        (80, 66, 88, 0)],
    };

    public static void Draw()
    {
        foreach (var size in new[] { "few", "many" }) Heap("diamond", size);
        foreach (var size in Heaps.Keys) Heap("coin", size);
        NoAds();
    }

    static void Heap(string emblem, string size)
    {
        using var picture = new Picture(Width, Height);
        using var piece = SKImage.FromEncodedData(Path.Combine(Program.Resources, "emblems", emblem + "@2x.png"));
        // Later pieces cover earlier ones, so the order within a layout matters. The first of
        // "few" fills 27 to 89 across and 41 to 103 down, then leans 16 degrees to the left.
        foreach (var (x, y, side, turn) in Heaps[size])
        {
            // Without this pair of Save and Restore the turns would add up from piece to piece.
            picture.Canvas.Save();
            picture.Canvas.RotateDegrees(turn, x, y);
            picture.Canvas.DrawImage(piece, SKRect.Create(x - side / 2, y - side / 2, side, side),
                new SKSamplingOptions(SKCubicResampler.Mitchell));
            picture.Canvas.Restore();
        }

        picture.SaveSmall($"Shop/goods/{emblem}s-{size}");
    }

    static void NoAds()
    {
        using var picture = new Picture(Height, Height);
        var (x, y) = (picture.Middle.X, picture.Middle.Y);
        using var video = Shapes.Icon("video", x, y, 56);
        using var paint = Brush.Fill(Brush.Down(video.Bounds, SKColors.White, Palette.Lilac));
        picture.Canvas.DrawPath(video, paint);
        using var ring = Shapes.Circle(x, y, 42);
        // The ends lie 29 × √2, about 41, from the middle, so the slash just meets the ring of
        // radius 42.
        using var slash = Shapes.Line(new SKPoint(x - 29, y - 29), new SKPoint(x + 29, y + 29));
        using var pink = Brush.Slant(picture.Area, SKColor.Parse("#FF9AC0"), SKColor.Parse("#F0246E"));
        picture.Canvas.Neon(ring, pink, 8, 10);
        picture.Canvas.Neon(slash, pink, 8, 4);
        picture.SaveSmall("Shop/goods/no-ads");
    }
}
