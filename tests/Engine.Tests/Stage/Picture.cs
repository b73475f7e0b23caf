using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine.Tests.Stage;

/// <summary>What a player would see, pixel by pixel.</summary>
public sealed class Picture : IDisposable
{
    private readonly SKBitmap _pixels;

    public Picture(int width = 588, int height = 1045)
    {
        _pixels = new SKBitmap(new SKImageInfo(width, height));
        using var canvas = new SKCanvas(_pixels);
        Renderer.Draw(canvas, width, height);
    }

    /// <summary>The colour at a share of the picture's width and height, from the lower left.</summary>
    public SKColor At(float x, float y) => _pixels.GetPixel((int)(x * _pixels.Width), (int)((1 - y) * _pixels.Height));

    /// <summary>The colour where the camera shows a point of the world.</summary>
    public SKColor At(Camera camera, Vector2 world)
    {
        var pixel = new ScreenFit(_pixels.Width, _pixels.Height).ToPixel(camera.WorldToScreen(world));
        return _pixels.GetPixel((int)pixel.X, (int)pixel.Y);
    }

    public void Dispose() => _pixels.Dispose();
}
