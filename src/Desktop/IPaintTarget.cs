using SkiaSharp;

namespace Starlume.Desktop;

/// <summary>Where the pictures of a window are drawn: on the graphics card, or without one on the processor.</summary>
internal interface IPaintTarget : IDisposable
{
    /// <summary>Draws the next picture, of a size in pixels, and returns its surface.</summary>
    SKSurface Draw(int width, int height);

    void Present();

    /// <summary>What has changed since the previous call; a target that cannot tell cheaply takes it for more than a line.</summary>
    PictureChange FindChange() => PictureChange.More;
}

/// <summary>How much of a picture differs from the one before: an icon at most, a line such as a scrolling title, or more.</summary>
internal enum PictureChange { Icon, Line, More }
