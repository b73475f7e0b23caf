using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>How the screen fits into a picture of a given pixel size: as large as possible, centred.</summary>
public readonly record struct ScreenFit(int Width, int Height)
{
    /// <summary>Pixels to a screen unit.</summary>
    public float Density => Math.Max(Math.Min(Width / Screen.Width, Height / Screen.Height), 0.01f);

    private float Left => (Width - Screen.Width * Density) / 2;
    private float Bottom => (Height + Screen.Height * Density) / 2;

    /// <summary>From screen units, which grow upwards, to pixels, which grow downwards.</summary>
    public SKMatrix Matrix => new(Density, 0, Left, 0, -Density, Bottom, 0, 0, 1);

    /// <summary>The whole picture in screen units.</summary>
    public SKRect Window => new(-Left / Density, -(Height - Bottom) / Density, (Width - Left) / Density, Bottom / Density);

    public Vector2 ToScreen(Vector2 pixel) => new((pixel.X - Left) / Density, (Bottom - pixel.Y) / Density);

    public Vector2 ToPixel(Vector2 screen) => new(Left + screen.X * Density, Bottom - screen.Y * Density);
}
