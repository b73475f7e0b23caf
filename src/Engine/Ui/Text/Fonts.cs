using SkiaSharp;
using Topten.RichTextKit;

namespace Starlume.Engine;

public enum FontWeight { Medium = 500, Bold = 700, ExtraBold = 800 }

/// <summary>
/// The shipped fonts. Each weight has a main font, and others are asked for the characters that it lacks; which first
/// depends on the language, since Chinese and Japanese draw the same character differently. The system's fonts are the last resort.
/// </summary>
internal static class Fonts
{
    [KeptAcrossWorlds] private static readonly Dictionary<string, SKFont?> Loaded = [];
    [KeptAcrossWorlds] private static readonly FontMapper Mapper = new ShippedFonts();

    private static string LanguageFamily => Localization.Language == "Japanese" ? "MPlusRounded" : "ChironGoRound";

    public static SKTypeface Main(FontWeight weight) => Load("Baloo2-" + weight)?.Typeface ?? SKTypeface.Default;

    /// <summary>The font that draws a character in a weight, the main one when none can.</summary>
    public static SKTypeface For(int character, FontWeight weight)
    {
        if (Load("Baloo2-" + weight) is { } main && main.ContainsGlyph(character)) return main.Typeface;
        return Substitute(weight == FontWeight.Medium ? "Medium" : "Bold") ?? Substitute("Bold")
            ?? SystemFonts.For(character, weight) ?? Main(weight);

        SKTypeface? Substitute(string cut)
        {
            string[] families = [LanguageFamily, "ChironGoRound", "MPlusRounded", "Baloo2"];
            foreach (var family in families)
                if (Load($"{family}-{cut}") is { } font && font.ContainsGlyph(character)) return font.Typeface;
            return null;
        }
    }

    /// <summary>A shipped font draws the character, so it looks the same on every machine.</summary>
    public static bool IsShipped(int character, FontWeight weight)
    {
        var typeface = For(character, weight);
        lock (Loaded) return Loaded.Values.Any(font => font != null && font.Typeface == typeface && font.ContainsGlyph(character));
    }

    public static TextBlock NewBlock()
    {
        FontFallback.CharacterMatcher = (ICharacterMatcher)Mapper;
        return new TextBlock { FontMapper = Mapper };
    }

    private static SKFont? Load(string name)
    {
        lock (Loaded)
        {
            if (Loaded.TryGetValue(name, out var font)) return font;
            if (BuiltIn.FileOf("fonts/" + name + ".ttf") is { } file) font = new SKFont(SKTypeface.FromFile(file));
            else EngineLog.Error($"The font '{name}' is missing.");
            return Loaded[name] = font;
        }
    }

    /// <summary>A style that may bring a font of its own.</summary>
    internal sealed class FontStyle : Style
    {
        public Font? Font { get; init; }
    }

    private sealed class ShippedFonts : FontMapper, ICharacterMatcher
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
            (style as FontStyle)?.Font?.Typeface ?? Main((FontWeight)style.FontWeight);

        public SKTypeface MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character) =>
            For(character, weight >= 800 ? FontWeight.ExtraBold : weight >= 700 ? FontWeight.Bold : FontWeight.Medium);
    }
}
