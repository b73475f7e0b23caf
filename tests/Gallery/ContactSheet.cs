/*
 * Draws every combination of sample and language into a cell of a PNG sheet and starts a new file
 * when a page is full. Write lays out the cells, TryDraw opens a sample and renders it, and Label
 * puts its name above. A failure is reported on the error stream and turns the result to false,
 * but never stops the remaining cells.
 */
using SkiaSharp;
using Starlume.Engine;
using Starlume.Game.Tests;

namespace Starlume.Gallery;

/// <summary>Samples side by side with their names, on pages small enough to be read at once.</summary>
internal static class ContactSheet
{
    private const int Columns = 6;
    private const int Rows = 3;
    private const int Width = 324;
    private const int Height = 576;
    private const int Gap = 8;
    private const int Caption = 26;

    /// <summary>Returns false if a sample failed; its place on the sheet is marked and the others are still drawn.</summary>
    public static bool Write(string path, List<Sample> samples, string[] languages)
    {
        var isSound = true;
        var cells = samples.SelectMany(sample => languages.Select(language => (Sample: sample, Language: language)));
        // The languages of a sample stand side by side.
        var most = Math.Max(Columns - Columns % languages.Length, languages.Length);
        // A row holds a multiple of the number of languages, so no sample is torn apart: 4
        // languages give 4 columns, 7 give 7. The languages must not be empty, as their number is
        // a divisor.
        foreach (var (number, page) in cells.Chunk(most * Rows).Index())
        {
            var columns = Math.Min(most, page.Length);
            // Rounds up: 14 cells in 6 columns need (14 + 5) / 6 = 3 rows.
            var rows = (page.Length + columns - 1) / columns;
            using var sheet = SKSurface.Create(new SKImageInfo(columns * (Width + Gap) + Gap, rows * (Height + Caption) + Gap));
            sheet.Canvas.Clear(new SKColor(0x30, 0x30, 0x30));
            foreach (var (index, (sample, language)) in page.Index())
            {
                // The corner is that of the picture, with its caption above: in 6 columns, cell 7
                // starts at x 8 + 332 = 340 and y 26 + 602 = 628.
                var corner = new SKPoint(Gap + index % columns * (Width + Gap), Caption + index / columns * (Height + Caption));
                var isDrawn = TryDraw(sheet.Canvas, corner, sample, language);
                Label(sheet.Canvas, corner, languages.Length > 1 ? $"{sample.Name} ({language})" : sample.Name, isDrawn);
                isSound &= isDrawn;
            }

            // The first page keeps the given name; the second page of sheet.png is sheet-2.png.
            var file = number == 0 ? path : $"{Path.ChangeExtension(path, null)}-{number + 1}.png";
            using var image = sheet.Snapshot();
            using var data = image.Encode(SKEncodedImageFormat.Png, 100);
            Files.Write(file, data.ToArray());
            Console.WriteLine(file);
        }

        return isSound;
    }

    private static bool TryDraw(SKCanvas sheet, SKPoint corner, Sample sample, string language)
    {
        try
        {
            using var game = sample.Open(language);
            game.WaitForPictures();
            // The sample is drawn on a surface of its own, so one that fails halfway leaves no
            // trace on the sheet.
            using var picture = SKSurface.Create(new SKImageInfo(Width, Height));
            Renderer.Draw(picture.Canvas, Width, Height);
            sheet.DrawSurface(picture, corner);
            // The game is disposed before the try block is left, so an exception while closing
            // also marks the sample as failed.
            return true;
        }
        catch (Exception exception)
        {
            Console.Error.WriteLine($"{sample.Name} ({language}): {exception.Message}");
            return false;
        }
    }

    private static void Label(SKCanvas sheet, SKPoint corner, string text, bool isSound)
    {
        using var typeface = SKTypeface.FromFile(BuiltIn.FileOf("fonts/Baloo2-Medium.ttf"));
        using var font = new SKFont(typeface, 17);
        using var paint = new SKPaint { Color = isSound ? SKColors.White : SKColors.OrangeRed, IsAntialias = true };
        sheet.DrawText(isSound ? text : text + " FAILED", corner.X, corner.Y - 6, SKTextAlign.Left, font, paint);
    }
}
