using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>
/// The night behind everything. Wide enough for any window; its middle is what a narrow one shows. Stars lie in a
/// picture of their own that repeats sideways, so that the moods of a song change under a still sky.
/// </summary>
static class Backdrops
{
    const float Width = 1600;
    const float Height = 900;

    /// <summary>Pixels to a unit: nothing in the sky is sharp, and a theme holds five skies in memory.</summary>
    const float Density = 0.5f;

    /// <summary>The part of the width that the game's own view covers.</summary>
    const float View = Height * 588 / 1045;

    public static void Draw()
    {
        Sky("backdrop", [Palette.Night, Palette.Dusk, Palette.Violet], Palette.Pink.Alpha(0.32f), Palette.Cyan.Alpha(0.24f));
        Mood("calm", [SKColor.Parse("#0B0A24"), SKColor.Parse("#1E1250"), SKColor.Parse("#47258A")], Palette.Purple.Alpha(0.26f),
            Palette.Cyan.Alpha(0.3f));
        Mood("warm", [SKColor.Parse("#160B24"), SKColor.Parse("#43193F"), SKColor.Parse("#8F4038")], Palette.Gold.Alpha(0.24f),
            Palette.Orange.Alpha(0.3f));
        Mood("cool", [SKColor.Parse("#061025"), SKColor.Parse("#0C2A5C"), SKColor.Parse("#14638F")], Palette.Green.Alpha(0.2f),
            Palette.Cyan.Alpha(0.32f));
        Mood("intense", [SKColor.Parse("#14061F"), SKColor.Parse("#4A0F46"), SKColor.Parse("#A81F55")], Palette.Pink.Alpha(0.42f),
            Palette.Purple.Alpha(0.42f));
        Mood("fever", [SKColor.Parse("#2A0B3A"), SKColor.Parse("#6B1A6A"), SKColor.Parse("#B8433F")], Palette.Gold.Alpha(0.36f),
            Palette.Pink.Alpha(0.3f));
        Stars();
    }

    static void Mood(string name, SKColor[] sky, SKColor right, SKColor left) =>
        Sky(Board.Tiles.Folder + "mood-" + name, sky, right, left, 0.5f);

    static void Sky(string name, SKColor[] sky, SKColor right, SKColor left, float ribbons = 0.3f)
    {
        using var picture = new Picture(Width, Height, Density);
        var canvas = picture.Canvas;
        using (var night = Brush.Fill(Brush.Down(picture.Area, sky)))
            canvas.DrawRect(picture.Area, night);

        var middle = Width / 2;
        canvas.Halo(middle + View * 0.42f, Height * 0.14f, Height * 0.42f, right);
        canvas.Halo(middle - View * 0.48f, Height * 0.86f, Height * 0.5f, left);
        // The same lights go on into the far sides of a wide window.
        canvas.Halo(middle - View * 1.25f, Height * 0.2f, Height * 0.5f, left.Alpha(left.Alpha / 400f));
        canvas.Halo(middle + View * 1.3f, Height * 0.8f, Height * 0.55f, right.Alpha(right.Alpha / 400f));
        Ribbon(canvas, 0.24f, right, ribbons);
        Ribbon(canvas, 0.7f, left, ribbons * 0.8f);
        picture.Save(name);
    }

    // A veil of light across the sky, so faint that it never competes with a tile.
    static void Ribbon(SKCanvas canvas, float height, SKColor colour, float strength)
    {
        var y = Height * height;
        using var path = SKPath.ParseSvgPathData(FormattableString.Invariant(
            $"M-100,{y + 80}C300,{y - 130} 560,{y + 150} 860,{y + 10}S1320,{y - 120} 1700,{y + 60}"));
        using var paint = Brush.Fill(colour.Alpha(strength * 0.34f)).Stroke(90).Soft(110).Light();
        canvas.DrawPath(path, paint);
    }

    static void Stars()
    {
        const float width = 984;
        const float height = 1749;
        var chance = new Random(7);
        using var picture = new Picture(width, height, 1);
        for (var i = 0; i < 170; i++)
        {
            var x = chance.NextSingle() * width;
            var y = chance.NextSingle() * height;
            var size = 0.8f + MathF.Pow(chance.NextSingle(), 5) * 1.8f;
            var light = SKColors.White.Mix(chance.Next(3) == 0 ? Palette.Cyan : Palette.Lilac, 0.3f).Alpha(
                0.2f + chance.NextSingle() * 0.45f);
            // Once more beyond each side, so that the picture repeats without a seam.
            for (var side = -1; side <= 1; side++)
            {
                picture.Canvas.Halo(x + side * width, y, size * 4, light.Alpha(light.Alpha / 255f * 0.35f));
                using var paint = Brush.Fill(light);
                picture.Canvas.DrawCircle(x + side * width, y, size, paint);
            }
        }

        picture.Save("stars");
    }
}
