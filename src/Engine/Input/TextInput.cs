using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// Text from the keyboard for the one field that has the focus. The field starts and stops it; the window sends what is
/// typed, with the help of the system's input methods.
/// </summary>
public static class TextInput
{
    /// <summary>One or more characters were typed.</summary>
    public static event Action<string>? Typed;

    /// <summary>A key that edits went down or repeats: "Backspace", "Delete", "Left", "Right", "Home", "End", "Return", ...</summary>
    public static event Action<string>? Edited;

    /// <summary>The input method's unfinished text and its caret changed; empty when it is committed or cancelled.</summary>
    public static event Action<string, int>? Composed;

    public static bool IsOn { get; private set; }

    /// <summary>The caret's place in screen units, beside which input methods open their window.</summary>
    public static Vector2 Place { get; internal set; }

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

    /// <param name="caret">In code points from the start of the text.</param>
    public static void Compose(string text, int caret)
    {
        if (IsOn) Composed?.Invoke(text, caret);
    }

    internal static void Edit(string key) => Edited?.Invoke(key);
}
