/*
 * Sets a single line of text on a canvas, choosing the font character by character. Measure and
 * Draw walk the same sequence from Characters, so the width used for fitting and aligning is that
 * of the glyphs drawn. The walk changes the size of the shared fonts, so calls on one instance
 * must not overlap.
 */
using System.Text;
using SkiaSharp;

namespace Starlume.Services;

/// <summary>Writes single lines in the game's fonts, each character in the first font that has it.</summary>
internal sealed class CardLettering(string folder)
{
    private const int MostCharacters = 60;

    private readonly SKFont[] _fonts =
    [
        .. ((string[])["Baloo2-ExtraBold", "MPlusRounded-Bold", "ChironGoRound-Bold"])
            .Select(name => new SKFont(SKTypeface.FromFile(Path.Combine(folder, name + ".ttf"))) { Subpixel = true, LinearMetrics = true }),
    ];

    public float Measure(string? text, float size) => Characters(text, size).Sum(character => character.Font.MeasureText(character.Text));

    /// <summary>A line that is wider than <paramref name="room"/> shrinks to fit.</summary>
    public void Draw(SKCanvas canvas, string? text, SKPoint baseline, float size, SKColor colour, SKTextAlign align, float room)
    {
        // A text 1800 wide in a room of 900 gets half its size, while a narrower one keeps it. The
        // floor of 1 prevents a division by zero for empty text.
        size *= Math.Min(1, room / Math.Max(1, Measure(text, size)));
        var x = baseline.X - Measure(text, size) * align switch { SKTextAlign.Left => 0, SKTextAlign.Center => 0.5f, _ => 1 };
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        foreach (var (character, font) in Characters(text, size))
        {
            canvas.DrawText(character, x, baseline.Y, SKTextAlign.Left, font, paint);
            x += font.MeasureText(character);
        }
    }

    private IEnumerable<(string Text, SKFont Font)> Characters(string? text, float size)
    {
        // The limit applies before the font lookup, so a character that no font has still uses up
        // a place.
        foreach (var rune in (text ?? "").EnumerateRunes().Where(rune => !Rune.IsControl(rune)).Take(MostCharacters))
        {
            if (Array.Find(_fonts, font => font.ContainsGlyph(rune.Value)) is not { } found) continue;
            found.Size = size;
            yield return (rune.ToString(), found);
        }
    }
}
