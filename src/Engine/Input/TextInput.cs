using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// Text from the keyboard for the one field that has the focus. The field starts and stops it; the window sends what is
/// typed, with the help of the system's input methods, and what is pasted.
/// </summary>
public static class TextInput
{
    /// <summary>One or more characters were typed or pasted.</summary>
    public static event Action<string>? Typed;

    /// <summary>A key that edits went down or repeats: "Backspace", "Delete", "Left", "Right", "Home", "End", "Return", ...</summary>
    public static event Action<string>? Edited;

    public static bool IsOn { get; private set; }

    /// <summary>The field's middle in screen units, beside which input methods open their window.</summary>
    public static Vector2 Place { get; private set; }

    public static void Start(Vector2 place)
    {
        Keys.ReleaseAll();
        IsOn = true;
        Place = place;
    }

    public static void Stop() => IsOn = false;

    public static void Type(string text)
    {
        if (IsOn && text.Length > 0) Typed?.Invoke(text);
    }

    internal static void Edit(string key) => Edited?.Invoke(key);
}
