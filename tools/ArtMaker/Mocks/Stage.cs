/*
 * Finds pictures by name, keeps them in memory and draws them in screen units, whatever their
 * density. Put is the way in for a single picture, and Number calls it once for each character.
 * Both rely on Load, which reads the density from the ending of the file it finds.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Mocks;

/// <summary>Puts shipped pictures on a mock screen the way the game does: stretched inside their borders, tinted.</summary>
static class Stage
{
    /// <summary>
    /// The images stay here and are shared by later calls, so callers must not dispose them. A file
    /// rewritten after its first load is not read again.
    /// </summary>
    static readonly Dictionary<string, (SKImage Image, float Density)> Loaded = [];

    public static void Put(SKCanvas canvas, string name, SKRect place, SKColor? tint = null)
    {
        var (image, density) = Load(name);
        using var paint = new SKPaint { IsAntialias = true };
        if (tint is { } colour) paint.ColorFilter = SKColorFilter.CreateBlendMode(colour, SKBlendMode.Modulate);
        if (SpriteNotes.BorderOf(name) is { Height: > 0 } border)
        {
            var (height, width) = ((int)(border.Height * density), (int)(border.Width * density));
            canvas.Save();
            canvas.Translate(place.Left, place.Top);
            // The canvas now counts image pixels, so borders keep their true size. At density 2 a
            // border of 20 is 40 pixels, shown as 20 units.
            canvas.Scale(1 / density);
            canvas.DrawImageNinePatch(image, new SKRectI(width, height, image.Width - width, image.Height - height),
                new SKRect(0, 0, place.Width * density, place.Height * density), SKFilterMode.Linear, paint);
            canvas.Restore();
        }
        else canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
    }

    /// <summary>A number of digit pictures around a middle.</summary>
    public static void Number(SKCanvas canvas, string set, string text, float x, float y, float spacing)
    {
        var (first, density) = Load($"digits/{set}-0");
        var width = first.Width / density;
        var height = first.Height / density;
        // Every character gets the width of the zero. With four characters, width 100 and spacing
        // 0.62, left is x - 93 - 50 and the last one ends at x + 143.
        var left = x - (text.Length - 1) * width * spacing / 2 - width / 2;
        for (var i = 0; i < text.Length; i++, left += width * spacing)
            Put(canvas, $"digits/{set}-{text[i]}", new SKRect(left, y - height / 2, left + width, y + height / 2));
    }

    static (SKImage Image, float Density) Load(string name)
    {
        if (Loaded.TryGetValue(name, out var known)) return known;
        var file = Path.Combine(Program.Resources, name);
        // The first match wins, so a double-density PNG comes before the others.
        foreach (var (ending, density) in new[] { ("@2x.png", 2f), (".png", 1f), (".jpg", 1f), ("@2x.jpg", 2f) })
            if (File.Exists(file + ending)) return Loaded[name] = (SKImage.FromEncodedData(file + ending), density);
        throw new FileNotFoundException(name);
    }
}
