/*
 * Paints one scene at two sizes, from back to front: a night sky, three curtains of light made of
 * thin rays, then dark hills. Places and sizes are shares of the width or height, so one method
 * serves both the banner and the card. The result is written only once the last layer is down.
 */
using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>The pictures of the shipped live event: northern lights over hills.</summary>
static class Events
{
    public static void Draw()
    {
        Aurora("events/aurora", 1600, 900, 0.6f, strength: 0.1f);
        Aurora("events/aurora-card", 548, 156, 2, strength: 0.075f);
    }

    static void Aurora(string name, float width, float height, float density, float strength)
    {
        using var picture = new Picture(width, height, density);
        var canvas = picture.Canvas;
        using (var night =
            Brush.Fill(Brush.Down(picture.Area, SKColor.Parse("#050D24"), SKColor.Parse("#0A2647"), SKColor.Parse("#12405C"))))
            canvas.DrawRect(picture.Area, night);

        (float Foot, float Phase, SKColor Colour)[] curtains = [(0.3f, 0, Palette.Green), (0.52f, 2.2f, Palette.Cyan),
            (0.74f, 4.1f, Palette.Purple)];
        var step = height / 150;
        foreach (var (foot, phase, colour) in curtains)
        {
            // A ray is three steps wide, so neighbours overlap and a change of strength counts
            // about three times over. At height 900 the step is 6 and a ray is 18 wide.
            for (var x = 0f; x < width; x += step)
            {
                // Dividing by the height ties the waves to it, so t grows by 8.9 across the banner
                // but by 17.6 across the flatter card.
                var t = x / height * 5 + phase;
                var bottom = height * (foot + 0.07f * MathF.Sin(t) + 0.025f * MathF.Sin(t * 2.7f));
                var ray = new SKRect(x, bottom - height * (0.26f + 0.05f * MathF.Sin(t * 5.3f)), x + step * 3, bottom);
                var light = colour.Alpha(strength * (1 + 0.3f * MathF.Sin(t * 11) + 0.3f * MathF.Sin(t * 1.7f)));
                using var paint = Brush.Fill(Brush.Down(ray, colour.Alpha(0), light)).Soft(step * 4).Light();
                canvas.DrawRect(ray, paint);
            }
        }

        // 161 points make 160 gaps, so the ridge touches both x = 0 and x = width, and the two
        // added corners carry the fill down to the lower edge.
        var ridge = Enumerable.Range(0, 161).Select(i => width * i / 160)
            .Select(x => new SKPoint(x, height * (0.88f + 0.03f * MathF.Sin(x / height * 9) + 0.012f * MathF.Sin(x / height * 23))));
        using var hills = Shapes.Line([new(0, height), .. ridge, new(width, height)]);
        using var ground = Brush.Fill(SKColor.Parse("#061428"));
        canvas.DrawPath(hills, ground);
        picture.SaveSmall(name);
    }
}
