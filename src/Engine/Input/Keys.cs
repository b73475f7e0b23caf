namespace Starlume.Engine;

/// <summary>Keys that change what other keys do. The command key of a Mac counts as <see cref="Control"/>.</summary>
[Flags]
public enum KeyModifiers { None = 0, Shift = 1, Control = 2, Alt = 4 }

/// <summary>
/// Keys by their names ("D", "Escape", "Return"): held now, or gone down in this frame. While a text field has the focus,
/// it takes all of them but the back key.
/// </summary>
public static class Keys
{
    private static readonly HashSet<string> Held = [];
    private static readonly List<string> Down = [];
    private static readonly List<string> DownNow = [];

    /// <summary>The back key of the device.</summary>
    public const string Back = "Escape";

    /// <summary>Real time at which the last key went down, which lies between two frames.</summary>
    public static double PressTime { get; private set; }

    /// <summary>The modifiers that were held when the last key or mouse button went down.</summary>
    public static KeyModifiers Modifiers { get; set; }

    public static event Action<string>? Pressed;
    public static event Action<string>? Released;

    public static bool IsHeld(string key) => Held.Contains(key);
    public static bool WentDown(string key) => DownNow.Contains(key);

    /// <summary>From the window; a key that repeats while held counts once.</summary>
    public static void Press(string key, double? time = null)
    {
        if (TextInput.IsOn && key != Back)
        {
            TextInput.Edit(key);
            return;
        }

        if (!Held.Add(key)) return;
        PressTime = time ?? Clock.RealTime;
        Down.Add(key);
        Pressed?.Invoke(key);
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
        DownNow.Clear();
        DownNow.AddRange(Down);
        Down.Clear();
    }
}
