using SkiaSharp;
using Starlume.ArtMaker.Covers;

namespace Starlume.ArtMaker;

/// <summary>What stands on the cards of a battle's players: the picture of one who has none, frames, places and emotions.</summary>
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
        Emotion("cry", "M136,256C166,220 200,220 226,248M286,248C312,220 346,220 376,256", "M190,384C222,344 290,344 322,384", "M152,290C184,334 180,382 148,382S112,334 152,290Z", Palette.Cyan);
        Emotion("smile", "M140,240C160,196 206,196 226,240M286,240C306,196 352,196 372,240", "M150,300C162,410 350,410 362,300Z", null, SKColors.White);
        Emotion("comon", "M150,214H226M286,206C306,180 346,180 366,206", "M180,344C230,380 300,364 344,312", null, SKColors.White);
        Emotion("angry", "M130,196L228,242M382,196L284,242", "M184,380C214,336 298,336 328,380", null, SKColors.White, "#FF9A6B", "#E02A4E");
    }

    static void Face(string name, string top, string bottom)
    {
        using var cover = new Cover(SKColor.Parse(top), SKColor.Parse(bottom), SKColor.Parse(top).Mix(SKColors.White, 0.5f), density: 0.5f);
        Faces.Nobody(cover);
        cover.SaveAs("Battle/" + name);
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

    /// <summary>A round face: strokes for its eyes and its mouth, and one coloured thing beside them.</summary>
    static void Emotion(string name, string eyes, string mouth, string? extra, SKColor colour, string top = "#FFE98A", string bottom = "#FF9E2E")
    {
        var dark = SKColor.Parse("#4A1C10");
        using var picture = new Picture(512, 512, 0.25f);
        using var disc = Shapes.Circle(256, 256, 214);
        using (var light = Brush.Fill(SKColor.Parse(top).Alpha(0.8f)).Soft(40))
            picture.Canvas.DrawPath(disc, light);
        using (var face = Brush.Fill(Brush.Down(disc.Bounds, SKColor.Parse(top), SKColor.Parse(bottom))))
            picture.Canvas.DrawPath(disc, face);
        using (var rim = Brush.Fill(SKColors.White.Alpha(0.45f)).Stroke(12))
            picture.Canvas.DrawCircle(256, 256, 205, rim);
        using (var line = Brush.Fill(dark).Stroke(28))
        {
            using var look = SKPath.ParseSvgPathData(eyes);
            picture.Canvas.DrawPath(look, line);
            using var lips = SKPath.ParseSvgPathData(mouth);
            picture.Canvas.DrawPath(lips, line);
            if (mouth.EndsWith('Z'))
            {
                using var teeth = Brush.Fill(SKColors.White);
                picture.Canvas.DrawPath(lips, teeth);
            }
        }

        if (extra != null)
        {
            using var thing = SKPath.ParseSvgPathData(extra);
            using var paint = Brush.Fill(colour);
            picture.Canvas.DrawPath(thing, paint);
        }

        picture.Save("Battle/emotion-" + name);
    }
}
