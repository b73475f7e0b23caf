namespace Starlume.Engine;

/// <summary>Keys by their names ("D", "Escape", "Return"): held now, or gone down in this frame.</summary>
public static class Keys
{
    private static readonly HashSet<string> Held = [];
    private static readonly List<string> Down = [];
    private static readonly List<string> DownNow = [];

    public static event Action<string>? Pressed;
    public static event Action<string>? Released;

    public static bool IsHeld(string key) => Held.Contains(key);
    public static bool WentDown(string key) => DownNow.Contains(key);

    /// <summary>From the window; a key that repeats while held counts once.</summary>
    public static void Press(string key)
    {
        if (!Held.Add(key)) return;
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
