/*
 * Lays out two mock screens, a song list and a result, and writes each as a PNG. Save prepares the
 * shared background, hands its canvas to the method that draws the screen, then encodes what is
 * there. Those methods place fixed rectangles and leave the details to small helpers for cards,
 * buttons, photos and text. Shipped pictures come through Stage, while icons and text are drawn
 * fresh.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Mocks;

/// <summary>A song list and a result from the shipped pictures, icons and fonts, to compare with the look that was agreed.</summary>
static class SongList
{
    const float Width = 588;
    const float Height = 1045;

    public static void Draw(string folder)
    {
        Save(folder, "list", List);
        Save(folder, "result", Result);
    }

    static void Save(string folder, string name, Action<SKCanvas> draw)
    {
        // The default density of 2 applies, so the PNG has 1176 by 2090 pixels although the layout
        // counts 588 by 1045.
        using var picture = new Picture(Width, Height);
        Stage.Put(picture.Canvas, "backdrop", new SKRect(Width / 2 - 929, 0, Width / 2 + 929, Height));
        Stage.Put(picture.Canvas, "stars", new SKRect(0, 0, Width, Height));
        draw(picture.Canvas);
        using var image = picture.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(Path.Combine(folder, name + ".png"), data.ToArray());
    }

    static void List(SKCanvas canvas)
    {
        Stage.Put(canvas, "wordmark", new SKRect(4, 22, 222, 88));
        Count(canvas, "coin", "1,240", 330);
        Count(canvas, "diamond", "85", 460);
        // Take gives fewer songs if the set is smaller, and the loop follows the array's length.
        var songs = Covers.CoverSet.All.Take(7).ToArray();
        for (var row = 0; row < songs.Length; row++)
        {
            // Cards are 102 high in steps of 114, which leaves gaps of 12. The seventh ends at
            // 916, clear of the tab bar at 940.
            var y = 130 + row * 114;
            Card(canvas, new SKRect(20, y, 568, y + 102), 24);
            Photo(canvas, "covers/" + songs[row].Name, new SKRect(32, y + 11, 112, y + 91), 18);
            Write(canvas, songs[row].Name.Replace('_', ' '), "ExtraBold", 28, 128, y + 40, Palette.Ink);
            Write(canvas, "Traditional", "Medium", 20, 128, y + 63, Palette.Mute);
            // The rows cycle through 3, 2, 1 and 0 lit stars. Row 1 lights stars 0 and 1, since 3
            // - 1 is 2; row 3 lights none, and row 4 starts again with three.
            for (var star = 0; star < 3; star++)
                Stage.Put(canvas, star < 3 - row % 4 ? "emblems/star" : "emblems/star-off",
                    new SKRect(122 + star * 24, y + 68, 152 + star * 24, y + 98));
            Button(canvas, new SKRect(444, y + 27, 552, y + 75),
                row == 3 ? [SKColor.Parse("#28B7E8"), Palette.Blue] : [Palette.Pink, Palette.Purple], "Play", 24);
        }

        // The sheet reaches down to 1100, past the screen's end at 1045, so only its upper corners
        // look round.
        using (var sheet = Brush.Fill(Palette.Sheet.Alpha(0.94f)))
            canvas.DrawRoundRect(new SKRect(0, 940, Width, 1100), 30, 30, sheet);
        var tabs = new[] { ("home", "Home"), ("ranks", "Ranks"), ("battle", "Battle"), ("user", "Profile"), ("compass", "Discover") };
        for (var tab = 0; tab < tabs.Length; tab++)
        {
            // Each tab gets an equal share of the width and sits in its middle: 58.8 for the
            // first, then 117.6 further each time.
            var x = Width * (tab + 0.5f) / tabs.Length;
            using var icon = Shapes.Icon(tabs[tab].Item1, x, 978, 34);
            using var paint = Brush.Fill(tab == 0 ? Palette.Pink : Palette.Mute);
            canvas.DrawPath(icon, paint);
            Write(canvas, tabs[tab].Item2, "Bold", 20, x, 1020, tab == 0 ? Palette.Ink : Palette.Mute, SKTextAlign.Center);
        }
    }

    static void Result(SKCanvas canvas)
    {
        Photo(canvas, "covers/fur_elise", new SKRect(154, 90, 434, 370), 40);
        Write(canvas, "Für Elise", "ExtraBold", 42, Width / 2, 424, Palette.Ink, SKTextAlign.Center);
        for (var star = 0; star < 3; star++)
        {
            // The middle star is larger and raised by 14, so its foot at 596 nearly lines up with
            // the others at 595. Both sizes are even, so halving them as whole numbers loses
            // nothing.
            var size = star == 1 ? 140 : 110;
            var x = Width / 2 + (star - 1) * 112;
            Stage.Put(canvas, "emblems/star",
                new SKRect(x - size / 2, 540 - size / 2 - (star == 1 ? 14 : 0), x + size / 2, 540 + size / 2 - (star == 1 ? 14 : 0)));
        }

        Stage.Number(canvas, "score", "2318", Width / 2, 680, 0.62f);
        Button(canvas, new SKRect(60, 800, 528, 874), [Palette.Pink, Palette.Purple], "Next song", 32);
    }

    static void Count(SKCanvas canvas, string emblem, string text, float x)
    {
        Card(canvas, new SKRect(x, 34, x + 112, 78), 22);
        Stage.Put(canvas, "emblems/" + emblem, new SKRect(x + 2, 36, x + 42, 76));
        Write(canvas, text, "Bold", 22, x + 42, 64, Palette.Ink);
    }

    static void Card(SKCanvas canvas, SKRect place, float radius)
    {
        using var paint = Brush.Fill(SKColors.White.Alpha(0.08f));
        canvas.DrawRoundRect(place, radius, radius, paint);
    }

    static void Button(SKCanvas canvas, SKRect place, SKColor[] colours, string text, float size)
    {
        using (var glow = Brush.Fill(Brush.Across(place, colours)).Soft(20))
        {
            // With a shader set, only the alpha of this colour counts: the glow keeps the
            // gradient's colours at 40 percent.
            glow.Color = SKColors.White.Alpha(0.4f);
            canvas.DrawRoundRect(place, place.Height / 2, place.Height / 2, glow);
        }

        using (var paint = Brush.Fill(Brush.Across(place, colours)))
            canvas.DrawRoundRect(place, place.Height / 2, place.Height / 2, paint);
        // Text is placed by its baseline, so it moves down by 0.31 of its size to look centred; at
        // size 24 that is about 7.4.
        Write(canvas, text, "Bold", size, place.MidX, place.MidY + size * 0.31f, Palette.Ink, SKTextAlign.Center);
    }

    static void Photo(SKCanvas canvas, string name, SKRect place, float radius)
    {
        using var shape = Shapes.Rounded(place, radius);
        // The clip must end with this photo, or everything drawn later would be cut to its shape.
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        Stage.Put(canvas, name, place);
        canvas.Restore();
    }

    /// <summary>
    /// Here y is the baseline, and x is the left edge or the middle, depending on align. The weight
    /// is part of the font's file name, so it must match a Baloo2 file in the resources.
    /// </summary>
    static void Write(SKCanvas canvas, string text, string weight, float size, float x, float y, SKColor colour,
        SKTextAlign align = SKTextAlign.Left)
    {
        using var typeface = SKTypeface.FromFile(Path.Combine(Program.Resources, "fonts", $"Baloo2-{weight}.ttf"));
        using var font = new SKFont(typeface, size) { Subpixel = true };
        using var paint = Brush.Fill(colour);
        canvas.DrawText(text, x, y, align, font, paint);
    }
}
