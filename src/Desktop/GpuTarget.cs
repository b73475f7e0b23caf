using SDL;
using SkiaSharp;
using Starlume.Engine;
using static SDL.SDL3;

namespace Starlume.Desktop;

/// <summary>Draws through OpenGL straight into the window, in the display's rhythm.</summary>
internal sealed unsafe class GpuTarget : IPaintTarget
{
    private const uint Rgba8 = 0x8058; // GL_RGBA8

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _gl;
    private readonly GRContext _context;
    private GRBackendRenderTarget? _frame;
    private SKSurface? _surface;

    private GpuTarget(SDL_Window* window, SDL_GLContextState* gl, GRContext context)
    {
        _window = window;
        _gl = gl;
        _context = context;
    }

    /// <summary>
    /// False where Linux knows no graphics card: it would imitate one on the processor, which takes 100 MB and several times as long
    /// for a frame as drawing there directly.
    /// </summary>
    public static bool IsWorthwhile =>
        !OperatingSystem.IsLinux() || File.Exists("/dev/nvidiactl") || File.Exists("/dev/dxg")
        || (Directory.Exists("/dev/dri") && Directory.EnumerateFiles("/dev/dri", "renderD*").Any());

    /// <summary>Must come before the window is made.</summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_ALPHA_SIZE, 0);
    }

    public static GpuTarget? TryCreate(SDL_Window* window)
    {
        var gl = SDL_GL_CreateContext(window);
        if (gl == null) return null;
        // The forms of Create that take a delegate crash.
        using var functions = GRGlInterface.Create();
        if (functions != null && GRContext.CreateGl(functions) is { } context)
        {
            SDL_GL_SetSwapInterval(1);
            return new GpuTarget(window, gl, context);
        }

        SDL_GL_DestroyContext(gl);
        return null;
    }

    public SKSurface Draw(int width, int height)
    {
        if (_surface == null || _frame!.Width != width || _frame.Height != height)
        {
            Release();
            _frame = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
            _surface = SKSurface.Create(_context, _frame, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }

        Renderer.Draw(_surface.Canvas, width, height);
        return _surface;
    }

    public void Present()
    {
        _context.Flush();
        SDL_GL_SwapWindow(_window);
    }

    public void Dispose()
    {
        Release();
        _context.Dispose();
        SDL_GL_DestroyContext(_gl);
    }

    private void Release()
    {
        _surface?.Dispose();
        _frame?.Dispose();
    }
}
