/*
 * Holds a colour as four floats and converts it from hexadecimal text and to a packed 32-bit
 * pixel. The arithmetic leaves channels unclamped, so they may go beyond 0 to 1 until ToPixel
 * limits them.
 */
using System.Globalization;

namespace Starlume.Engine;

/// <summary>Red, green, blue and opacity from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// t is not limited: 0 gives from, 1 gives to, and values beyond them extrapolate.
    /// </summary>
    public static Color Lerp(Color from, Color to, float t) =>
        new(from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t, from.A + (to.A - from.A) * t);

    /// <summary>"#RGB", "#RRGGBB" or "#RRGGBBAA", with or without the sign.</summary>
    public static bool TryParse(string? text, out Color color)
    {
        // A failed parse leaves white in the result, not the transparent default.
        color = White;
        var digits = (text ?? "").Trim().TrimStart('#');
        // Short forms grow to eight digits: "F80" becomes "FF8800", then "FF8800FF", which is
        // opaque.
        if (digits.Length == 3) digits = string.Concat(digits.Select(digit => new string(digit, 2)));
        if (digits.Length == 6) digits += "FF";
        if (digits.Length != 8 || !uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var value)) return false;
        color = new Color((value >> 24) / 255f, ((value >> 16) & 255) / 255f, ((value >> 8) & 255) / 255f, (value & 255) / 255f);
        return true;
    }

    public static Color Parse(string text) => TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is no colour.");

    /// <summary>8 bits each of opacity, red, green and blue.</summary>
    public uint ToPixel() => Byte(A) << 24 | Byte(R) << 16 | Byte(G) << 8 | Byte(B);

    /// <summary>
    /// Clamping keeps a channel from spilling into its neighbours' bits; adding 0.5 rounds, so a
    /// share of 0.5 gives 128.
    /// </summary>
    private static uint Byte(float share) => (uint)(Math.Clamp(share, 0, 1) * 255 + 0.5f);
}
