/*
 * Holds the shared base colours and two ways to derive others from them: setting the opacity, and
 * blending two colours. Both take shares from 0 to 1 and round to whole channel values.
 */
using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>The colours of the game's look. Every picture mixes its own from these.</summary>
static class Palette
{
    public static readonly SKColor Night = SKColor.Parse("#0D0B26");
    public static readonly SKColor Dusk = SKColor.Parse("#241458");
    public static readonly SKColor Violet = SKColor.Parse("#5B2A9D");
    public static readonly SKColor Mute = SKColor.Parse("#A79FCF");
    public static readonly SKColor Sheet = SKColor.Parse("#150E38");
    public static readonly SKColor Pink = SKColor.Parse("#FF5C9E");
    public static readonly SKColor Purple = SKColor.Parse("#A43BFF");
    public static readonly SKColor Cyan = SKColor.Parse("#43E0FF");
    public static readonly SKColor Blue = SKColor.Parse("#2F6BFF");
    public static readonly SKColor Gold = SKColor.Parse("#FFC94A");
    public static readonly SKColor Orange = SKColor.Parse("#FF8A3D");
    public static readonly SKColor Lilac = SKColor.Parse("#C08BFF");
    public static readonly SKColor Red = SKColor.Parse("#FF3B58");
    public static readonly SKColor Green = SKColor.Parse("#5CF0A8");

    /// <summary>
    /// Replaces the old alpha rather than scaling it. Adding 0.5 rounds, so 0.5 gives 128, and the
    /// clamp keeps shares outside 0 to 1 within a byte.
    /// </summary>
    public static SKColor Alpha(this SKColor colour, float alpha) => colour.WithAlpha((byte)Math.Clamp(alpha * 255 + 0.5f, 0, 255));

    public static SKColor Mix(this SKColor from, SKColor to, float share) => new(
        Channel(from.Red, to.Red, share), Channel(from.Green, to.Green, share),
        Channel(from.Blue, to.Blue, share), Channel(from.Alpha, to.Alpha, share));

    /// <summary>
    /// Nothing clamps here, so share must stay within 0 to 1. From 200 to 0 at 0.25 gives 150.
    /// </summary>
    static byte Channel(byte from, byte to, float share) => (byte)(from + (to - from) * share + 0.5f);
}
