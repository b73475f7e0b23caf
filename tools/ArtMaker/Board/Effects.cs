/*
 * Draws the board's overlays and particles, each into a picture of its own that is saved under
 * Tiles.Folder. Round makes a square canvas and hands it to a drawing method; these methods have
 * their centre written in as a number, so it must equal the radius that Draw passes. The other
 * shapes build their own pictures, and the perfect line and the lane lines lay blurred light first
 * and a sharp core last. Sparkle is shared by the particle of that name and the head of the
 * shooting star.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Board;

/// <summary>Lines, lights and particles of the board. What is white takes the colour that the game gives it.</summary>
static class Effects
{
    const float Board = Tiles.Lane * 4;

    public static void Draw()
    {
        PerfectLine("perfect-line", Palette.Pink);
        PerfectLine("perfect-line-fever", Palette.Gold);
        PerfectArea();
        LaneShade();
        LaneLine("lane-line", 0.22f, 2, 32);
        LaneLine("lane-light", 0.9f, 5, 96);
        Beam();
        Touch();
        Round("glow", 128, canvas => canvas.Halo(128, 128, 128, SKColors.White));
        Round("dot", 32, canvas => canvas.Halo(32, 32, 32, SKColors.White, 0.25f));
        Round("stardust", 24, canvas => canvas.Halo(24, 24, 24, SKColors.White.Alpha(0.9f)));
        Round("sparkle", 64, canvas => Sparkle(canvas, 64, 62));
        Round("snow", 48, Snow);
        Round("bubble", 64, Bubble);
        Round("ring", 128, Ring);
        Round("burst", 256, Burst);
        StarFly();
    }

    /// <summary>
    /// The radius is half the side of the picture. Above 100 the density drops to 1, so glow, ring
    /// and burst get fewer pixels to a unit than the small particles, which get 2.
    /// </summary>
    static void Round(string name, float radius, Action<SKCanvas> draw)
    {
        using var picture = new Picture(radius * 2, radius * 2, radius > 100 ? 1 : 2);
        draw(picture.Canvas);
        picture.Save(Tiles.Folder + name);
    }

    static void PerfectLine(string name, SKColor colour)
    {
        using var picture = new Picture(Board, 80);
        PerfectLine(picture, colour);
        picture.Save(Tiles.Folder + name);
    }

    /// <summary>
    /// Three bands share the middle at y = 40, with heights of 16, 8 and 3.6, each drawn over the
    /// wider one. The numbers are fixed, so a picture passed in must be Board wide and 80 high to
    /// have the line in its middle.
    /// </summary>
    public static void PerfectLine(Picture picture, SKColor colour)
    {
        var canvas = picture.Canvas;
        SKColor[] Faded(SKColor light) => [light.Alpha(0), light, light, light, light.Alpha(0)];
        using (var haze = Brush.Fill(Brush.Across(picture.Area, Faded(colour.Alpha(0.5f)))).Soft(34))
            canvas.DrawRect(new SKRect(0, 32, Board, 48), haze);
        using (var glow = Brush.Fill(Brush.Across(picture.Area, Faded(colour))).Soft(10))
            canvas.DrawRect(new SKRect(0, 36, Board, 44), glow);
        using var core = Brush.Fill(Brush.Across(picture.Area, Faded(colour.Mix(SKColors.White, 0.8f))));
        canvas.DrawRect(new SKRect(0, 38.2f, Board, 41.8f), core);
    }

    // The band in which a tap is perfect, and the thin line inside it; the game dims the band.
    static void PerfectArea()
    {
        using (var picture = new Picture(Board, 200, 1))
        {
            using var band =
                Brush.Fill(Brush.Down(picture.Area, SKColors.White.Alpha(0), SKColors.White, SKColors.White, SKColors.White.Alpha(0)));
            picture.Canvas.DrawRect(picture.Area, band);
            picture.Save(Tiles.Folder + "perfect-area");
        }

        using var line = new Picture(Board, 8, 1);
        using var paint =
            Brush.Fill(Brush.Across(line.Area, SKColors.White.Alpha(0), SKColors.White, SKColors.White, SKColors.White.Alpha(0)));
        line.Canvas.DrawRect(new SKRect(0, 2, Board, 6), paint);
        line.Save(Tiles.Folder + "perfect-area-line");
    }

    // Calms the background behind the lanes; its sides run out beside them, where a wide window shows more than the board.
    static void LaneShade()
    {
        const float side = 90;
        using var picture = new Picture(Board + 2 * side, 8, 1);
        var night = new SKColor(0x07, 0x05, 0x18);
        // The picture is 984 + 2 * 90 = 1164 wide, so the inner stops fall at about 0.077 and
        // 0.923, just where the board begins and ends. The lanes get the full shade and only the
        // sides fade.
        using var shade = Brush.Fill(SKShader.CreateLinearGradient(new SKPoint(0, 0), new SKPoint(picture.Width, 0),
            [night.Alpha(0), night.Alpha(0.28f), night.Alpha(0.28f), night.Alpha(0)],
            [0, side / picture.Width, 1 - side / picture.Width, 1], SKShaderTileMode.Clamp));
        picture.Canvas.DrawRect(picture.Area, shade);
        picture.Save(Tiles.Folder + "lane-shade");
    }

    /// <summary>
    /// The picture is as wide as reach, the core as width. The glow is twice as wide as the core
    /// and blurred by four times width, so a thicker line needs more reach: 5 goes with 96, 2 with
    /// 32.
    /// </summary>
    static void LaneLine(string name, float strength, float width, float reach)
    {
        using var picture = new Picture(reach, 640);
        var middle = reach / 2;
        var white = SKColors.White;
        using (var glow =
            Brush.Fill(Brush.Down(picture.Area, white.Alpha(0), white.Alpha(strength * 0.5f), white.Alpha(strength * 0.5f), white.Alpha(0)))
                .Soft(width * 4))
            picture.Canvas.DrawRect(new SKRect(middle - width, 0, middle + width, 640), glow);
        using var core = Brush.Fill(Brush.Down(picture.Area, white.Alpha(0), white.Alpha(strength), white.Alpha(strength), white.Alpha(0)));
        picture.Canvas.DrawRect(new SKRect(middle - width / 2, 0, middle + width / 2, 640), core);
        picture.Save(Tiles.Folder + name, 200, upright: true);
    }

    // Stands on the perfect line in a tapped lane.
    static void Beam()
    {
        using var picture = new Picture(Tiles.Lane, 900, 1);
        var white = SKColors.White;
        using (var body = Brush.Fill(Brush.Down(picture.Area, white.Alpha(0), white.Alpha(0.08f), white.Alpha(0.28f), white.Alpha(0.7f))))
            picture.Canvas.DrawRect(picture.Area, body);
        using var sides = Brush.Fill(Brush.Across(picture.Area, white.Alpha(0.35f), white, white, white.Alpha(0.35f)));
        // DstIn keeps what is already drawn, multiplied by the alpha of this paint, so the body
        // must come first and the white adds no light. At its foot the beam has 0.7 in the middle
        // and about 0.25 (0.7 * 0.35) at the sides.
        sides.BlendMode = SKBlendMode.DstIn;
        picture.Canvas.DrawRect(picture.Area, sides);
        picture.Save(Tiles.Folder + "beam", stands: true);
    }

    // What a tapped tile leaves for a moment: its shape in light.
    static void Touch()
    {
        // Size, outline and border are those of an ordinary tile, so the flash covers one exactly.
        using var picture = new Picture(Tiles.Lane, Tiles.Height, 1);
        using var outline = Glass.Outline(picture);
        using var body = Brush.Fill(SKColors.White.Alpha(0.35f));
        picture.Canvas.DrawPath(outline, body);
        using var rim = Brush.Fill(SKColors.White.Alpha(0.9f)).Stroke(5).Soft(4);
        picture.Canvas.DrawPath(outline, rim);
        picture.Save(Tiles.Folder + "tile-flash", Glass.Border, stands: true);
    }

    /// <summary>
    /// One number gives both x and y of the centre, so to put the star elsewhere a caller moves the
    /// canvas first, as StarFly does.
    /// </summary>
    public static void Sparkle(SKCanvas canvas, float middle, float radius)
    {
        canvas.Halo(middle, middle, radius * 0.6f, SKColors.White.Alpha(0.55f));
        using var path = Shapes.Star(middle, middle, radius, 4, 0.09f);
        using var soft = Brush.Fill(SKColors.White.Alpha(0.7f)).Soft(5);
        canvas.DrawPath(path, soft);
        using var paint = Brush.Fill(SKColors.White);
        canvas.DrawPath(path, paint);
    }

    static void Snow(SKCanvas canvas)
    {
        canvas.Halo(48, 48, 46, SKColors.White.Alpha(0.35f));
        using var paint = Brush.Fill(SKColors.White).Stroke(3.2f);
        for (var arm = 0; arm < 6; arm++)
        {
            // Each arm is drawn pointing up and turned about the centre. Without Save and Restore
            // the turns would add up to 0, 60, 180, 360, 600 and 900 degrees, and arms would fall
            // on each other.
            canvas.Save();
            canvas.RotateDegrees(arm * 60, 48, 48);
            canvas.DrawLine(48, 48, 48, 16, paint);
            canvas.DrawLine(48, 30, 39, 21, paint);
            canvas.DrawLine(48, 30, 57, 21, paint);
            canvas.Restore();
        }
    }

    static void Bubble(SKCanvas canvas)
    {
        using (var inside = Brush.Fill(SKShader.CreateRadialGradient(new SKPoint(64, 64), 56,
                   [SKColors.White.Alpha(0), SKColors.White.Alpha(0.04f), SKColors.White.Alpha(0.4f)], [0, 0.6f, 1],
                   SKShaderTileMode.Clamp)))
            canvas.DrawCircle(64, 64, 56, inside);
        using (var rim = Brush.Fill(SKColors.White.Alpha(0.85f)).Stroke(2.5f))
            canvas.DrawCircle(64, 64, 55, rim);
        using var light = Brush.Fill(SKColors.White.Alpha(0.9f)).Stroke(7).Soft(3);
        // Angles run clockwise from the right, so the arc from 200 to 248 degrees is a glint at
        // the upper left, 42 from the centre.
        canvas.DrawArc(new SKRect(22, 22, 106, 106), 200, 48, false, light);
    }

    static void Ring(SKCanvas canvas)
    {
        using var circle = Shapes.Circle(128, 128, 100);
        canvas.Neon(circle, SKShader.CreateColor(SKColors.White), 9, 28);
    }

    // Rays of uneven length around a bright heart; behind the judgement.
    static void Burst(SKCanvas canvas)
    {
        canvas.Halo(256, 256, 200, SKColors.White.Alpha(0.5f));
        for (var ray = 0; ray < 24; ray++)
        {
            // The product is taken before the remainder, which runs through 0, 2, 4, 1, 3 and
            // starts again. So the lengths are 250, 206, 162, 228 and 184, uneven yet the same on
            // every run.
            var length = 250 - ray * 37 % 5 * 22f;
            canvas.Save();
            canvas.RotateDegrees(ray * 15, 256, 256);
            // The tip is at 256 - length and the notch at 120, so a length must stay above 136 or
            // the ray turns inside out. The canvas turns the gradient along with the shape.
            using var path = Shapes.Line(new(256, 256 - length), new(260.5f, 170), new(256, 120), new(251.5f, 170), new(256, 256 - length));
            using var paint =
                Brush.Fill(Brush.Down(new SKRect(0, 256 - length, 0, 190), SKColors.White.Alpha(0), SKColors.White.Alpha(0.95f),
                    SKColors.White.Alpha(0.2f))).Soft(2);
            canvas.DrawPath(path, paint);
            canvas.Restore();
        }
    }

    // A shooting star, head to the right.
    static void StarFly()
    {
        using var picture = new Picture(320, 64);
        var canvas = picture.Canvas;
        using var tail = Shapes.Line(new(8, 32), new(282, 26), new(290, 32), new(282, 38), new(8, 32));
        using var paint =
            Brush.Fill(Brush.Across(new SKRect(8, 0, 290, 0), SKColors.White.Alpha(0), SKColors.White.Alpha(0.3f), SKColors.White)).Soft(3);
        canvas.DrawPath(tail, paint);
        // The tail is already drawn, so the shift moves only the star: its centre lands at 288,
        // 32, over the tail's right end.
        canvas.Translate(256, 0);
        Sparkle(canvas, 32, 30);
        picture.Save(Tiles.Folder + "starfly");
    }
}
