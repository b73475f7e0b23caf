/*
 * Drains the event queue once for each turn of the window's loop and passes what it finds to the
 * engine. Poll first measures the window and brings text input and cursor up to date, then handles
 * the events, whose places and times are converted with those fresh values. Mouse places come in
 * window units and finger places as shares of the window; both become shares, then pixels, then
 * engine coordinates. Fingers, the missed press and the text state are remembered from one poll to
 * the next.
 */
using System.Numerics;
using SDL;
using Starlume.Engine;
using static SDL.SDL3;

namespace Starlume.Desktop;

/// <summary>Turns the window's events into touches, keys and text in the engine's terms.</summary>
internal sealed unsafe class WindowInput(SDL_Window* window)
{
    /// <summary>
    /// The index plus 1 is the finger's number, and a default id marks a free slot. The list grows
    /// to the most fingers held at once and never shrinks.
    /// </summary>
    private readonly List<SDL_FingerID> _fingers = [];
    /// <summary>
    /// Made on first use and kept. The pointers are stored as nint, since a pointer type can't be a
    /// type argument.
    /// </summary>
    private readonly Dictionary<CursorShape, nint> _cursors = [];
    private ScreenFit _fit;
    /// <summary>
    /// In window units, while the fit is in pixels. On a dense display they differ, say 540 by 960
    /// against 1080 by 1920.
    /// </summary>
    private Vector2 _windowSize;
    /// <summary>
    /// In nanoseconds. An event stamped 4,000,000 after it gets the world's real time plus 0.004 s.
    /// </summary>
    private ulong _lastFrame;
    private ulong _lastPress;

    /// <summary>
    /// The mouse was let go while the window was hidden. The library still takes it for held and tells only the end of the next click.
    /// </summary>
    private bool _missesPress;
    /// <summary>
    /// What TextInput.IsOn was at the last poll; the difference shows when to start or stop.
    /// </summary>
    private bool _takesText;
    private Vector2 _textPlace;
    private CursorShape _cursor;

    /// <summary>
    /// Changes only while Poll handles events, so the window's loop must go on polling to learn
    /// that it is visible again.
    /// </summary>
    public bool IsMinimised { get; private set; }

    /// <param name="lastFrame">The time of the last frame on the clock of the events.</param>
    public void Poll(ulong lastFrame)
    {
        _lastFrame = lastFrame;
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        _fit = new ScreenFit(width, height);
        SDL_GetWindowSize(window, &width, &height);
        _windowSize = new Vector2(width, height);
        // Needs the fit and window size measured just above to place the input area.
        FollowTextField();
        FollowCursor();
        SDL_Event e;
        while (SDL_PollEvent(&e)) Handle(in e);
    }

    private void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                World.Quit();
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED:
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED:
                SoundDevice.Handle(in e.adevice);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                IsMinimised = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                IsMinimised = false;
                // The window's own state says held but the system's says free: the release was
                // missed.
                _missesPress = IsHeld(SDL_GetMouseState(null, null)) && !IsHeld(SDL_GetGlobalMouseState(null, null));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                World.SetFocused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                // Let go here because a key's release may reach another window, and the key would
                // stay held.
                Keys.ReleaseAll();
                World.SetFocused(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                Touches.Hover = new Vector2(-1);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Touches.Hover = AtPoint(e.motion.x, e.motion.y);
                Touches.Move(Touch.MouseId, Touches.Hover);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                // A press did arrive, so the next release needs no invented one.
                _missesPress = false;
                if (IsEcho(in e.button)) break;
                // Mouse events carry no modifiers, unlike key events, so they are asked for.
                Keys.Modifiers = ModifiersOf(SDL_GetModState());
                Touches.Begin(Touch.MouseId, AtPoint(e.button.x, e.button.y), TimeOf(e.button.timestamp));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                // Invents the press at the place and time of the release, so that the End below
                // has a touch to end.
                if (_missesPress) Touches.Begin(Touch.MouseId, AtPoint(e.button.x, e.button.y), TimeOf(e.button.timestamp));
                _missesPress = false;
                Touches.End(Touch.MouseId, AtPoint(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Pointer.Wheel(AtPoint(e.wheel.mouse_x, e.wheel.mouse_y), new Vector2(e.wheel.x, e.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Touches.Begin(NumberOf(e.tfinger.fingerID), AtShare(e.tfinger), TimeOf(e.tfinger.timestamp));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                Touches.Move(NumberOf(e.tfinger.fingerID), AtShare(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                Touches.End(NumberOf(e.tfinger.fingerID), AtShare(e.tfinger));
                // Only after the number was used: once forgotten, the same id would be given a
                // number anew.
                Forget(e.tfinger.fingerID);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                Touches.Cancel(NumberOf(e.tfinger.fingerID), AtShare(e.tfinger));
                Forget(e.tfinger.fingerID);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                Keys.Modifiers = ModifiersOf(e.key.mod);
                if (e.key.repeat) Keys.Repeat(NameOf(e.key.key));
                else Keys.Press(NameOf(e.key.key), TimeOf(e.key.timestamp));
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Keys.Release(NameOf(e.key.key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                TextInput.Compose(e.edit.GetText() ?? "", e.edit.start);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                TextInput.Type(e.text.GetText() ?? "");
                break;
        }
    }

    private static bool IsHeld(SDL_MouseButtonFlags buttons) => (buttons & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;

    /// <summary>Under some X window managers a very short click, such as a touchpad's tap, is reported twice.</summary>
    private bool IsEcho(in SDL_MouseButtonEvent press)
    {
        const ulong fastestRepeatNanoseconds = 30_000_000;
        // Measured from the last press that counted, as an echo does not move the time. A second
        // click after 12 ms is dropped, one after 80 ms counts.
        if (press.clicks > 1 && press.timestamp - _lastPress < fastestRepeatNanoseconds) return true;
        _lastPress = press.timestamp;
        return false;
    }

    /// <summary>Event times count on the window's clock, the world's real time stands still between frames.</summary>
    private double TimeOf(ulong timestamp) => Clock.RealTime + ((double)timestamp - _lastFrame) / 1e9;

    /// <summary>
    /// In a window of 540 by 960, the point (270, 480) becomes the share (0.5, 0.5).
    /// </summary>
    private Vector2 AtPoint(float x, float y) => AtShare(x / _windowSize.X, y / _windowSize.Y);
    private Vector2 AtShare(in SDL_TouchFingerEvent finger) => AtShare(finger.x, finger.y);
    private Vector2 AtShare(float x, float y) => _fit.ToScreen(new Vector2(x * _fit.Width, y * _fit.Height));

    /// <summary>Fingers count from 1, the lowest free number first; the mouse is 0.</summary>
    private int NumberOf(SDL_FingerID id)
    {
        // A finger keeps its number while it is down. With A as 1 and B as 2, lifting A frees 1; C
        // then becomes 1 and B stays 2.
        var index = _fingers.IndexOf(id);
        if (index >= 0) return index + 1;
        index = _fingers.IndexOf(default);
        if (index < 0)
        {
            index = _fingers.Count;
            _fingers.Add(default);
        }

        _fingers[index] = id;
        return index + 1;
    }

    private void Forget(SDL_FingerID id)
    {
        var index = _fingers.IndexOf(id);
        // Emptied, not removed: removal would shift the later fingers to other numbers in the
        // middle of a touch.
        if (index >= 0) _fingers[index] = default;
    }

    private static string NameOf(SDL_Keycode key) => SDL_GetKeyName(key) ?? "";

    /// <summary>
    /// Control also stands for the GUI key. Control with Shift gives both, but Control with Alt
    /// gives Alt alone.
    /// </summary>
    private static KeyModifiers ModifiersOf(SDL_Keymod held)
    {
        var shift = (held & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : 0;
        var alt = (held & SDL_Keymod.SDL_KMOD_ALT) != 0 ? KeyModifiers.Alt : 0;
        // Some layouts report the key that types "@" or "ą" as Control with Alt.
        var control = (held & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0 && alt == 0 ? KeyModifiers.Control : 0;
        return shift | alt | control;
    }

    private void FollowCursor()
    {
        // The system is called only when the shape changes. At the start the field holds the
        // enum's default, so the first call waits for another shape.
        if (_cursor == UiHover.Cursor) return;
        _cursor = UiHover.Cursor;
        if (!_cursors.TryGetValue(_cursor, out var cursor))
        {
            _cursors[_cursor] = cursor = (nint)SDL_CreateSystemCursor(_cursor switch
            {
                CursorShape.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
                CursorShape.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
                _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
            });
        }

        SDL_SetCursor((SDL_Cursor*)cursor);
    }

    private void FollowTextField()
    {
        // Worked out before the field below is overwritten, or a start could not be told from a
        // field already in use.
        var starts = TextInput.IsOn && !_takesText;
        if (_takesText && !TextInput.IsOn) SDL_StopTextInput(window);
        _takesText = TextInput.IsOn;
        // While text input stays on, only a moved field needs more work; a start goes on even at
        // the old place.
        if (!_takesText || (!starts && _textPlace == TextInput.Place)) return;

        _textPlace = TextInput.Place;
        // Back from pixels to the window units that SDL expects: pixel 600 of 1080 is 300 in a
        // window 540 wide.
        var place = _fit.ToPixel(TextInput.Place) * _windowSize / new Vector2(_fit.Width, _fit.Height);
        var area = new SDL_Rect { x = (int)place.X, y = (int)place.Y, w = 1, h = 24 };
        SDL_SetTextInputArea(window, &area, 0);
        // Started after the area is set, so that the input method knows the place from the
        // beginning.
        if (starts) SDL_StartTextInput(window);
    }
}
