using System.Numerics;

namespace Starlume.Engine;

/// <summary>Mouse and keyboard as the window delivers them. Positions are in screen units; every call steps at least one frame.</summary>
public sealed partial class Headless
{
    /// <summary>Presses and releases a key by its name: "Return", "Space", "Tab", "Down", "PageDown", "Escape", "A".</summary>
    public void PressKey(string key, KeyModifiers modifiers = KeyModifiers.None)
    {
        Keys.Modifiers = modifiers;
        Keys.Press(key);
        Step();
        Keys.Release(key);
        Keys.Modifiers = KeyModifiers.None;
        Step();
    }

    public void PressKeys(params string[] keys)
    {
        foreach (var key in keys) PressKey(key);
    }

    /// <summary>Types into the text field that has the focus; throws if none has.</summary>
    public void Type(string text)
    {
        if (!TextInput.IsOn) throw new InvalidOperationException($"No text field has the focus for \"{text}\".");
        TextInput.Type(text);
        Step();
    }

    /// <summary>Moves the mouse without pressing its button.</summary>
    public void Hover(Vector2 at)
    {
        Touches.Hover = at;
        Step();
    }

    /// <summary>Turns the wheel; negative notches scroll down. Scroll views keep moving for a moment afterwards.</summary>
    public void Wheel(Vector2 at, float notches)
    {
        Touches.Hover = at;
        Pointer.Wheel(at, new Vector2(0, notches));
        Step();
    }

    /// <summary>
    /// Presses, moves in a straight line and releases. Unless it is a fling, the pointer comes to rest before the release.
    /// </summary>
    public void Drag(Vector2 from, Vector2 to, double seconds = 0.25, bool fling = false, int id = Touch.MouseId)
    {
        Touches.Begin(id, from);
        Step();
        var frames = Math.Max(1, (int)Math.Round(seconds / FrameSeconds));
        for (var i = 1; i <= frames; i++)
        {
            Touches.Move(id, Vector2.Lerp(from, to, (float)i / frames));
            Step();
        }

        if (!fling) Run(0.5);
        Touches.End(id, to);
        Step();
    }
}
