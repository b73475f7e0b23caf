/*
 * Draws two pictures of three overlapping covers each. Fan reads the covers from the resources
 * folder, so those images must exist before Draw is called.
 */
using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>The two pictures of the welcome screen: a fan of genre covers.</summary>
static class Welcome
{
    public static void Draw()
    {
        Fan("demographic_intro1", "classical", "dance", "pop");
        Fan("demographic_intro2", "indie", "rock", "hiphop");
    }

    static void Fan(string name, string left, string right, string middle)
    {
        using var picture = new Picture(540, 360);
        var canvas = picture.Canvas;
        // The middle cover comes last to lie over the other two. Side -1 puts a cover at 130,196,
        // turned by -12 degrees.
        foreach (var (genre, side, half) in new[] { (left, -1, 92), (right, 1, 92), (middle, 0, 120) })
        {
            using var cover = SKImage.FromEncodedData(Path.Combine(Program.Resources, "covers", $"genre_{genre}.jpg"));
            var area = new SKRect(-half, -half, half, half);
            using var shape = Shapes.Rounded(area, 28);
            using var shadow = Brush.Fill(Palette.Night.Alpha(0.7f)).Soft(24);
            using var rim = Brush.Fill(SKColors.White.Alpha(0.5f)).Stroke(4);
            canvas.Save();
            canvas.Translate(270 + side * 140, 172 + Math.Abs(side) * 24);
            canvas.RotateDegrees(side * 12);
            // Must come before the clip, which would cut away the part of the shadow that shows.
            canvas.DrawPath(shape, shadow);
            canvas.ClipPath(shape, antialias: true);
            canvas.DrawImage(cover, area, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            // The clip hides the outer half of this stroke.
            canvas.DrawPath(shape, rim);
            canvas.Restore();
        }

        picture.Save(name);
    }
}
