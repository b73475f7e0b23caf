using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Finds an installed font for a character that the shipped fonts lack, as in other players' names.</summary>
internal static class SystemFonts
{
    [KeptAcrossWorlds] private static readonly Dictionary<(int, FontWeight), SKTypeface?> Known = [];
    [KeptAcrossWorlds] private static readonly Dictionary<FontWeight, List<SKFont>> Installed = [];

    /// <summary>Returns null if no installed font has the character.</summary>
    public static SKTypeface? For(int character, FontWeight weight)
    {
        // Control and format characters (line breaks, joiners) have no glyph and must not start a search.
        if (character is < 0x20 or (>= 0x200B and <= 0x200F) or (>= 0x2028 and <= 0x202E) or (>= 0xFE00 and <= 0xFE0F)) return null;
        lock (Known)
        {
            if (Known.TryGetValue((character, weight), out var known)) return known;
            using var style = new SKFontStyle((int)weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
            // On Linux, Skia is built without fontconfig: it lists the installed fonts but cannot match a character.
            return Known[(character, weight)] = SKFontManager.Default.MatchCharacter(null, style, null, character)
                ?? AllOf(weight, style).Find(font => font.ContainsGlyph(character))?.Typeface;
        }
    }

    private static List<SKFont> AllOf(FontWeight weight, SKFontStyle style)
    {
        if (Installed.TryGetValue(weight, out var fonts)) return fonts;
        return Installed[weight] =
        [
            .. SKFontManager.Default.FontFamilies
                .OrderBy(Rank).ThenBy(family => family, StringComparer.Ordinal)
                .Select(family => SKFontManager.Default.MatchFamily(family, style))
                .Where(typeface => typeface != null)
                .Select(typeface => new SKFont(typeface)),
        ];
    }

    /// <summary>Coloured emoji first, then the faces that look most like ours.</summary>
    private static int Rank(string family) =>
        family.Contains("Emoji", StringComparison.Ordinal) ? 0 : family.Contains("Sans", StringComparison.Ordinal) ? 1 : 2;
}
