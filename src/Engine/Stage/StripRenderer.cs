using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// Draws frames into memory with several processor cores: the frame is recorded once, then threads paint it strip by strip.
/// For windows without a graphics card. The pixels must outlive it.
/// </summary>
public sealed class StripRenderer : IDisposable
{
    /// <summary>Including the caller's. More gain little, since memory is then the limit.</summary>
    private const int MostThreads = 4;

    /// <summary>Several, because some parts of a frame take far longer than others.</summary>
    private const int StripsPerThread = 3;

    private readonly SKSizeI _size;
    private readonly SKPictureRecorder _recorder = new();
    private readonly SKCanvas _recording;
    private readonly SKSurface[] _surfaces;
    private readonly nint[] _strips;
    private readonly Thread[] _helpers;
    private readonly SemaphoreSlim _work = new(0);
    private readonly CountdownEvent _unfinished = new(0);
    private nint _picture;
    private int _taken;
    private volatile bool _isDisposed;

    public StripRenderer(SKPixmap pixels)
    {
        var threads = Math.Min(MostThreads, Environment.ProcessorCount);
        _size = pixels.Size;
        _recording = _recorder.BeginRecording(pixels.Rect);
        _surfaces = new SKSurface[threads == 1 ? 1 : threads * StripsPerThread];
        _strips = new nint[_surfaces.Length];
        for (var i = 0; i < _surfaces.Length; i++)
        {
            _surfaces[i] = SKSurface.Create(pixels);
            var canvas = _surfaces[i].Canvas;
            canvas.ClipRect(new SKRect(0, _size.Height * i / _surfaces.Length, _size.Width, _size.Height * (i + 1) / _surfaces.Length));
            _strips[i] = canvas.Handle;
        }

        _taken = _strips.Length;
        _helpers = [.. Enumerable.Range(1, threads - 1).Select(_ => new Thread(Help) { Name = "Drawing", IsBackground = true })];
        foreach (var helper in _helpers) helper.Start();
    }

    /// <summary>Draws all views, as <see cref="Renderer.Draw"/> does, and returns when the pixels are complete.</summary>
    public void Draw()
    {
        Renderer.Draw(_recording, _size.Width, _size.Height);
        _picture = NativeDrawing.TakeRecording(_recorder, SKRect.Create(_size));
        _unfinished.Reset(_strips.Length);
        Volatile.Write(ref _taken, 0);
        if (_helpers.Length > 0) _work.Release(_helpers.Length);
        PaintStrips();
        _unfinished.Wait();
        NativeDrawing.ReleaseRecording(_picture);
    }

    public void Dispose()
    {
        _isDisposed = true;
        _work.Release(_helpers.Length + 1);
        foreach (var helper in _helpers) helper.Join();
        foreach (var surface in _surfaces) surface.Dispose();
        _recorder.Dispose();
        _work.Dispose();
        _unfinished.Dispose();
    }

    private void Help()
    {
        for (_work.Wait(); !_isDisposed; _work.Wait()) PaintStrips();
    }

    /// <summary>A helper that comes late finds nothing left, so a busy machine is no slower than one thread.</summary>
    private void PaintStrips()
    {
        while (Interlocked.Increment(ref _taken) - 1 is var strip && strip < _strips.Length)
        {
            NativeDrawing.DrawRecording(_strips[strip], _picture);
            _unfinished.Signal();
        }
    }
}
