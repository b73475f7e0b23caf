using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using Starlume.Engine;
using static SDL.SDL3;

namespace Starlume.Desktop;

/// <summary>The game's window: it hands events to the world, asks it for frames and shows them.</summary>
internal sealed unsafe class Window : IDisposable
{
    private const string Title = "Starlume";

    /// <summary>How often a minimised game looks for a link to follow.</summary>
    private const int MinimisedMilliseconds = 1000;

    private static Window? _open;

    private readonly SDL_Window* _handle;
    private readonly IPaintTarget _target;
    private readonly Options _options;
    private readonly WindowInput _input;
    private readonly List<PosixSignalRegistration> _endings;
    private ulong _lastFrame = SDL_GetTicksNS();
    private ulong _lastChange;
    private ulong _lastLargeChange;

    private Window(SDL_Window* handle, IPaintTarget target, Options options)
    {
        _handle = handle;
        _target = target;
        _options = options;
        _input = new WindowInput(handle);
        SDL_SetWindowMinimumSize(handle, 240, 426);
        // A window taller than the view would show where tiles and lists end.
        SDL_SetWindowAspectRatio(handle, Screen.Width / Screen.Height, 0);
        SetIcon();
        Clipboard.Reader = static () => SDL_GetClipboardText() ?? "";
        Clipboard.Writer = static text => SDL_SetClipboardText(text);
        Device.ShowWindow = () => SDL_RaiseWindow(_handle);
        _open = this;
        SDL_AddEventWatch(&ShowWhileResizing, 0);
        _endings =
            [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(
                static signal => PosixSignalRegistration.Create(signal, End))];
    }

    /// <summary>Raised once, when the first picture is on the screen.</summary>
    public event Action? FirstFrameShown;

    /// <summary>Null when there is no display.</summary>
    public static Window? TryOpen(Options options, out string reason)
    {
        reason = "";
        SDL_SetAppMetadata(Title, "1.0", "starlume");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // A pen already acts as the mouse; as a finger too, it would press everything twice.
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        // Text fields draw what an input method composes; its list of candidates stays the system's.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // The drawing library reaches the graphics card through X only; Wayland offers X too.
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            reason = SDL_GetError() ?? "";
            return null;
        }

        var (width, height) = options.Size ?? FittingSize();
        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (!options.WithoutGpu && GpuTarget.IsWorthwhile)
        {
            GpuTarget.Prepare();
            var window = SDL_CreateWindow(Title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
            if (window != null && GpuTarget.TryCreate(window) is { } gpu) return new Window(window, gpu, options);
            EngineLog.Warning($"No graphics driver, the processor draws: {SDL_GetError()}");
            if (window != null) SDL_DestroyWindow(window);
        }

        // Otherwise the system may show our pixels by way of the slow drawing that was to be avoided.
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        var plain = SDL_CreateWindow(Title, width, height, flags);
        if (plain != null) return new Window(plain, new CpuTarget(plain), options);
        reason = SDL_GetError() ?? "";
        return null;
    }

    /// <summary>Runs the world until it quits.</summary>
    public void Run()
    {
        var frame = 0;
        DateTime? firstPicture = null;
        while (!World.QuitRequested)
        {
            _input.Poll(_lastFrame);
            // A minimised window would wait for one more event, which never comes.
            if (World.QuitRequested) return;
            if (_input.IsMinimised)
            {
                World.SetPaused(true);
                // A game that nobody sees must not keep the computer awake.
                SDL_EnableScreenSaver();
                if (!SDL_WaitEventTimeout(null, MinimisedMilliseconds) && LinkInbox.HasLink) SDL_RestoreWindow(_handle);
                var now = SDL_GetTicksNS();
                Clock.Skip((now - _lastFrame) / 1e9);
                _lastFrame = now;
                continue;
            }

            SDL_DisableScreenSaver();
            World.SetPaused(false);
            Show(isLast: frame > 0 && frame == _options.Frames);
            firstPicture ??= DateTime.Now;
            Rest();
            if (_options.Frames == null || !GameStart.IsOver) continue;
            if (frame == 0) ReportStart(firstPicture.Value);
            if (frame++ == _options.Frames) World.Quit();
        }
    }

    /// <summary>Logs a message and, unless the run is unattended, shows it until the player has read it. Needs no open window.</summary>
    public static void Warn(string message, Options options)
    {
        EngineLog.Warning(message);
        if (options.Frames != null) return;
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_WARNING, Title, message, _open == null ? null : _open._handle);
    }

    public void Dispose()
    {
        _endings.ForEach(static ending => ending.Dispose());
        SDL_RemoveEventWatch(&ShowWhileResizing, 0);
        _open = null;
        _target.Dispose();
        SDL_DestroyWindow(_handle);
        SDL_Quit();
    }

    /// <summary>Logging out, a closed terminal and Ctrl+C end the game like a closed window, so that all is saved.</summary>
    private static void End(PosixSignalContext signal)
    {
        var quit = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        // This runs on a thread of its own.
        signal.Cancel = SDL_PushEvent(&quit);
    }

    private void Show(bool isLast)
    {
        const double longestHitch = 60;
        var now = SDL_GetTicksNS();
        var seconds = (now - _lastFrame) / 1e9;
        // On some systems the time in which the computer slept counts. Nobody has played meanwhile.
        if (seconds > longestHitch)
        {
            Clock.Skip(seconds);
            seconds = 0;
        }

        World.Frame(seconds);
        _lastFrame = now;

        int width, height;
        SDL_GetWindowSizeInPixels(_handle, &width, &height);
        Screen.Pixels = new(width, height);
        var surface = _target.Draw(width, height);
        if (isLast && _options.Screenshot != null) Save(surface, _options.Screenshot);
        _target.Present();
        Clock.PictureShown((SDL_GetTicksNS() - now) / 1e9);
        FirstFrameShown?.Invoke();
        FirstFrameShown = null;
        NoteChange(now);
        WaitForNext();
    }

    /// <summary>Some systems hold the program up while the player moves or resizes the window; the game goes on from here then.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool ShowWhileResizing(nint state, SDL_Event* e)
    {
        const int heldUp = 1;
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == heldUp) _open?.Show(isLast: false);
        return true;
    }

    private static void ReportStart(DateTime logo)
    {
        using var self = Process.GetCurrentProcess();
        Console.WriteLine($"First screen after {(DateTime.Now - self.StartTime).TotalSeconds:0.00} s, {self.WorkingSet64 / 1e6:0} MB; "
            + $"logo after {(logo - self.StartTime).TotalSeconds:0.00} s");
    }

    /// <summary>
    /// The display's own rhythm sets the pace. Where it does not, as for covered windows and some drivers, this keeps the
    /// program from drawing more pictures than can be seen. It also holds the game's own limit.
    /// </summary>
    private void WaitForNext()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_handle));
        Screen.RefreshRate = mode != null && mode->refresh_rate > 1 ? mode->refresh_rate : 60;
        var shortest = (ulong)(Screen.ShortestFrameSeconds * 1e9);
        var passed = SDL_GetTicksNS() - _lastFrame;
        if (passed < shortest) SDL_DelayPrecise(shortest - passed);
    }

    /// <summary>A scrolling title counts as a change only while the player is there: most input changes more than a line.</summary>
    private void NoteChange(ulong now)
    {
        const ulong presentNanoseconds = 10_000_000_000;
        var change = Screen.MayRest ? _target.FindChange() : PictureChange.More;
        if (change == PictureChange.More) _lastLargeChange = now;
        if (change == PictureChange.More || (change == PictureChange.Line && now - _lastLargeChange < presentNanoseconds))
            _lastChange = now;
    }

    /// <summary>A picture in which next to nothing moves needs few frames. Any input ends the rest at once.</summary>
    private void Rest()
    {
        const ulong stillNanoseconds = 500_000_000;
        const int restMilliseconds = 90;
        if (_lastFrame - _lastChange < stillNanoseconds || _options.Frames != null) return;
        if (SDL_WaitEventTimeout(null, restMilliseconds)) _lastChange = _lastLargeChange = _lastFrame;
    }

    /// <summary>Portrait, a phone's size on a common display and never larger than the display.</summary>
    private static (int Width, int Height) FittingSize()
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect usable;
        var room = SDL_GetDisplayUsableBounds(display, &usable) ? usable.h * 0.9f : Screen.Height;
        var height = Math.Min(room, Screen.Height * Math.Max(1, SDL_GetDisplayContentScale(display)));
        return ((int)(height * Screen.Width / Screen.Height), (int)height);
    }

    private static void Save(SKSurface surface, string file)
    {
        using var image = surface.Snapshot();
        using var pixels = image.ToRasterImage();
        using var data = pixels.Encode(SKEncodedImageFormat.Png, 100);
        Files.Write(file, data.ToArray());
    }

    private void SetIcon()
    {
        if (BuiltIn.FileOf("app-icon") is not { } file) return;
        using var picture = SKBitmap.Decode(file);
        using var icon = new SKBitmap(new SKImageInfo(128, 128, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if (picture == null || !picture.ScalePixels(icon, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear))) return;
        var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, icon.GetPixels(),
            icon.RowBytes);
        SDL_SetWindowIcon(_handle, surface);
        SDL_DestroySurface(surface);
    }
}
