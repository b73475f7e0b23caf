namespace Starlume.Engine;

/// <summary>
/// A widget that takes the keyboard focus and shows hover. Any <see cref="IClickTarget"/> on a canvas does so already; this is
/// for widgets that can be disabled or have keys of their own.
/// </summary>
public interface IControl
{
    /// <summary>False while the widget is disabled.</summary>
    bool IsUsable { get; }

    /// <summary>A key went down while the widget has the focus. Returns true if it used the key.</summary>
    bool OnKey(string key) => false;

    /// <summary>The keyboard focus arrived or left.</summary>
    void OnFocus(bool isFocused) { }
}
