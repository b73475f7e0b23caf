/*
 * Renders three sets of signs from one font, a picture for each sign. Draw fixes the look of the
 * sets and Set does the work: it measures the signs first, then centres each in a cell as wide as
 * the widest one. The font is loaded once from the resources, so its file must be there before the
 * class is first used.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Board;

/// <summary>Digits as pictures, all in cells of one width so that a running number doesn't tremble.</summary>
static class Digits
{
    static readonly SKTypeface Font = SKTypeface.FromFile(Path.Combine(Program.Resources, "fonts", "Baloo2-ExtraBold.ttf"));

    public static void Draw()
    {
        Set("score", 130, SKColors.White, SKColor.Parse("#DAD2FF"), SKColors.White, "0123456789x");
        Set("streak", 76, SKColor.Parse("#FFE9A8"), Palette.Gold, Palette.Orange, "0123456789x");
        Set("bonus", 64, SKColors.White, Palette.Cyan, Palette.Cyan, "0123456789+");
    }

    static void Set(string name, float size, SKColor top, SKColor bottom, SKColor glow, string signs)
    {
        using var font = new SKFont(Font, size) { Subpixel = true, Hinting = SKFontHinting.None };
        var margin = size * 0.16f;
        // The margins hold the blurred light, which the picture's edge would otherwise cut: 20.8
        // on either side for size 130.
        var cell = signs.Max(sign => font.MeasureText(sign.ToString())) + 2 * margin;
        var height = size * 0.64f + 2 * margin;
        foreach (var sign in signs)
        {
            using var picture = new Picture(cell, height);
            var text = sign.ToString();
            using var path = font.GetTextPath(text, new SKPoint((cell - font.MeasureText(text)) / 2, height - margin - size * 0.01f));
            using (var light = Brush.Fill(glow.Alpha(0.5f)).Soft(margin * 0.9f))
                picture.Canvas.DrawPath(path, light);
            using var paint = Brush.Fill(Brush.Down(new SKRect(0, margin, 0, height - margin), top, bottom));
            picture.Canvas.DrawPath(path, paint);
            // The plus is spelled out, which keeps the sign itself out of the file name.
            picture.Save($"digits/{name}-{(sign == '+' ? "plus" : text)}");
        }
    }
}
