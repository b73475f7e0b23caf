using SkiaSharp;

namespace Starlume.Desktop;

/// <summary>Where the pictures of a window are drawn: on the graphics card, or without one on the processor.</summary>
internal interface IPaintTarget : IDisposable
{
    /// <summary>Draws the next picture, of a size in pixels, and returns its surface.</summary>
    SKSurface Draw(int width, int height);

    void Present();

    /// <summary>Whether more than an icon has changed since the previous call; true if the target cannot tell cheaply.</summary>
    bool HasChanged() => true;
}
