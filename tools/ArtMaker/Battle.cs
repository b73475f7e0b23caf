using SkiaSharp;
using Starlume.ArtMaker.Covers;

namespace Starlume.ArtMaker;

/// <summary>What stands on the cards of a battle's players: the picture of one who has none, frames, and the marks of the places.</summary>
static class Battle
{
    /// <summary>A frame is so much wider than the picture that it surrounds; the rest is for ornaments.</summary>
    public const float FrameShare = 1.3f;

    const float Side = 104;
    const float Radius = Side / FrameShare / 2;

    public static void Draw()
    {
        Face("me", "#FF7AB8", "#8A2BD8");
        Face("other", "#6E8BE8", "#2A2474");
        Frame("frame", SKColors.White, 5);
        Frame("frame-running", Palette.Mute, 4);
        Frame("frame-watched", Palette.Gold, 7, glow: 8);
        Frame("frame-out", Palette.Mute.Mix(Palette.Night, 0.55f), 4);
        Place(1, "#FFE58A", "#F0952A");
        Place(2, "#F2F6FF", "#9AA6D0");
        Place(3, "#FFC79A", "#C0663A");
        Place(4, "#8F80C8", "#54458F");
    }

    static void Face(string name, string top, string bottom)
    {
        using var cover = new Cover(SKColor.Parse(top), SKColor.Parse(bottom), SKColor.Parse(top).Mix(SKColors.White, 0.5f), density: 0.5f);
        Faces.Nobody(cover);
        // On the board it fills a small card, three pixels to a point.
        cover.SaveAs($"Battle/{name}@3x");
    }

    static void Frame(string name, SKColor colour, float width, float glow = 0)
    {
        using var picture = new Picture(Side, Side);
        using var ring = Shapes.Circle(Side / 2, Side / 2, Radius + width / 2 - 1);
        if (glow > 0)
        {
            using var light = Brush.Fill(colour.Alpha(0.8f)).Stroke(width * 1.6f).Soft(glow);
            picture.Canvas.DrawPath(ring, light);
        }

        using var line = Brush.Fill(colour).Stroke(width);
        picture.Canvas.DrawPath(ring, line);
        picture.Save("Battle/" + name);
    }

    static void Place(int place, string top, string bottom)
    {
        const float side = 32;
        using var picture = new Picture(side, side);
        using var disc = Shapes.Circle(side / 2, side / 2, side / 2 - 2.5f);
        using (var body = Brush.Fill(Brush.Down(disc.Bounds, SKColor.Parse(top), SKColor.Parse(bottom))))
            picture.Canvas.DrawPath(disc, body);
        using (var rim = Brush.Fill(Palette.Sheet).Stroke(3))
            picture.Canvas.DrawPath(disc, rim);
        picture.Save($"Battle/place-{place}");
    }
}
