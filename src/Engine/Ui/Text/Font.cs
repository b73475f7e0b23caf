using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// A font file, shipped or from a bundle, that a label uses in place of the main font. What it lacks comes from the shipped fonts.
/// </summary>
public sealed class Font
{
    private Font(SKTypeface typeface, string name)
    {
        Typeface = typeface;
        Name = name;
    }

    public string Name { get; }

    internal SKTypeface Typeface { get; }

    /// <summary>A shipped font by its path: "fonts/Baloo2-Bold".</summary>
    public static Font Parse(string path) => BuiltIn.Need<Font>(path);

    /// <summary>Throws if the file is not a font. Thread-safe.</summary>
    public static Font Decode(byte[] file, string name)
    {
        using var data = SKData.CreateCopy(file);
        return new Font(SKTypeface.FromData(data) ?? throw new InvalidDataException($"'{name}' is no font."), name);
    }
}
