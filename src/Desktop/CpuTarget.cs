/*
 * Keeps one pixel buffer that SDL owns and Skia draws into, so that a picture reaches the window
 * by a plain copy. Draw must come first: it makes the buffer, and remakes it when the size
 * changes, while Present and FindChange read what it left there.
 */
using SDL;
using SkiaSharp;
using Starlume.Engine;
using static SDL.SDL3;

namespace Starlume.Desktop;

/// <summary>Draws in memory and hands the pixels to the window.</summary>
internal sealed unsafe class CpuTarget(SDL_Window* window) : IPaintTarget
{
    /// <summary>The largest side of an icon, as a share of the width.</summary>
    private const float IconShare = 0.1f;

    private SDL_Surface* _pixels;
    private SKSurface? _surface;
    private StripRenderer? _renderer;
    private byte[] _previous = [];

    public SKSurface Draw(int width, int height)
    {
        if (_surface == null || _pixels->w != width || _pixels->h != height)
        {
            Dispose();
            _pixels = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
            // XRGB as a number is BGRX in memory.
            using var pixels = new SKPixmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque), _pixels->pixels,
                _pixels->pitch);
            _surface = SKSurface.Create(pixels);
            _renderer = new StripRenderer(pixels);
        }

        _renderer!.Draw();
        return _surface;
    }

    public void Present()
    {
        // Asked for at each call, because resizing the window invalidates the surface that SDL
        // returned before.
        var shown = SDL_GetWindowSurface(window);
        if (shown == null) return;
        SDL_BlitSurface(_pixels, null, shown, null);
        SDL_UpdateWindowSurface(window);
    }

    public PictureChange FindChange()
    {
        var pixels = new ReadOnlySpan<byte>((void*)_pixels->pixels, _pixels->pitch * _pixels->h);
        if (_previous.Length != pixels.Length) _previous = new byte[pixels.Length];
        var pitch = _pixels->pitch;
        var changedRows = 0;
        var isWide = false;
        for (var start = 0; start < pixels.Length; start += pitch)
        {
            var row = pixels.Slice(start, pitch);
            var old = _previous.AsSpan(start, pitch);
            var same = row.CommonPrefixLength(old);
            if (same == pitch) continue;
            // Counts from the row's first differing byte: with 720 pixels and a pitch of 2880, a
            // difference 288 bytes (72 pixels) or more further on makes the change wide.
            var beyond = Math.Min(pitch, same + (int)(pitch * IconShare));
            isWide = isWide || !row[beyond..].SequenceEqual(old[beyond..]);
            changedRows++;
            row.CopyTo(old);
        }

        // At a width of 720, 73 changed rows already mean More, however narrow the change is.
        return changedRows > _pixels->w * IconShare ? PictureChange.More : isWide ? PictureChange.Line : PictureChange.Icon;
    }

    public void Dispose()
    {
        // The surface goes before the memory it draws into. Draw also comes here before any buffer
        // exists, which works because SDL accepts null.
        _renderer?.Dispose();
        _renderer = null;
        _surface?.Dispose();
        _surface = null;
        SDL_DestroySurface(_pixels);
        _pixels = null;
    }
}
