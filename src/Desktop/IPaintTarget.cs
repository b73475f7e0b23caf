using SkiaSharp;

namespace Starlume.Desktop;

/// <summary>Where the pictures of a window are drawn: on the graphics card, or without one on the processor.</summary>
internal interface IPaintTarget : IDisposable
{
    /// <summary>The surface for the next picture, in pixels.</summary>
    SKSurface Begin(int width, int height);

    void Present();
}
