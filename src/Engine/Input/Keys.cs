namespace Starlume.Engine;

/// <summary>Keys that change what other keys do. The command key of a Mac counts as <see cref="Control"/>.</summary>
[Flags]
public enum KeyModifiers { None = 0, Shift = 1, Control = 2, Alt = 4 }

/// <summary>A key that went down, or repeats while it is held.</summary>
internal readonly record struct KeyStroke(string Key, KeyModifiers Modifiers, bool IsRepeat);

/// <summary>
/// Keys by their names ("D", "Escape", "Return"): held now, or gone down in this frame. While a text field has the focus,
/// it takes all of them but the back key.
/// </summary>
public static class Keys
{
    /// <summary>The back key of the device.</summary>
    public const string Back = "Escape";

    private static readonly HashSet<string> Held = [];
    private static readonly List<KeyStroke> Pending = [];
    private static readonly List<KeyStroke> Now = [];

    /// <summary>Real time at which the last key went down, which lies between two frames.</summary>
    public static double PressTime { get; private set; }

    /// <summary>The modifiers that were held when the last key or mouse button went down.</summary>
    public static KeyModifiers Modifiers { get; set; }

    public static event Action<string>? Pressed;
    public static event Action<string>? Released;

    /// <summary>The strokes of this frame, in order.</summary>
    internal static ListView<KeyStroke> Strokes => new(Now);

    public static bool IsHeld(string key) => Held.Contains(key);

    /// <summary>True for the keys that press a button.</summary>
    public static bool IsConfirm(string key) => key is "Return" or "Keypad Enter" or "Space";

    public static bool WentDown(string key)
    {
        foreach (var stroke in Now)
            if (stroke.Key == key && !stroke.IsRepeat) return true;
        return false;
    }

    /// <summary>From the window. Pressing a key that is held already counts as a repeat.</summary>
    public static void Press(string key, double? time = null)
    {
        if ((TextInput.IsOn && key != Back) || !Held.Add(key))
        {
            Repeat(key);
            return;
        }

        PressTime = time ?? Clock.RealTime;
        Pending.Add(new KeyStroke(key, Modifiers, IsRepeat: false));
        Pressed?.Invoke(key);
    }

    /// <summary>From the window: a held key repeats. That edits text and moves the focus, but is not a new press.</summary>
    public static void Repeat(string key)
    {
        if (TextInput.IsOn && key != Back) TextInput.Edit(key);
        else Pending.Add(new KeyStroke(key, Modifiers, IsRepeat: true));
    }

    /// <summary>
    /// For a listener of <see cref="Pressed"/> that has used the key: the canvas and <see cref="WentDown"/> will not see it.
    /// </summary>
    public static void Consume(string key)
    {
        if (Pending.Count > 0 && Pending[^1].Key == key) Pending.RemoveAt(Pending.Count - 1);
    }

    public static void Release(string key)
    {
        if (Held.Remove(key)) Released?.Invoke(key);
    }

    public static void ReleaseAll()
    {
        foreach (var key in Held.ToArray()) Release(key);
    }

    internal static void Advance()
    {
        Now.Clear();
        Now.AddRange(Pending);
        Pending.Clear();
    }
}
