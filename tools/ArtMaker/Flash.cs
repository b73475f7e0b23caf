using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>The frames of a flashing button: "f0" is the pill at rest, and over "f1" to "f4" a light crosses it.</summary>
static class Flash
{
    public static void Draw()
    {
        for (var frame = 0; frame < 5; frame++)
        {
            using var picture = new Picture(140, 52);
            using var pill = Shapes.Rounded(picture.Area, 26);
            using (var body = Brush.Fill(Brush.Across(picture.Area, Palette.Pink, Palette.Purple)))
                picture.Canvas.DrawPath(pill, body);
            picture.Canvas.ClipPath(pill, antialias: true);
            if (frame > 0) picture.Canvas.Halo(picture.Width * (frame - 0.5f) / 4, picture.Height / 2, 56, SKColors.White.Alpha(0.8f));
            picture.SaveSmall($"Sprites/flash/f{frame}");
        }
    }
}
