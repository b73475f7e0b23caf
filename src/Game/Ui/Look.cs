using Starlume.Engine;

namespace Starlume;

/// <summary>The colours and gradients of "Ui/Look.xml", for code.</summary>
public static class Look
{
    public static Color Ink => StyleSheet.ParseColor(nameof(Ink));
    public static Color Soft => StyleSheet.ParseColor(nameof(Soft));
    public static Color Mute => StyleSheet.ParseColor(nameof(Mute));
    public static Color Umber => StyleSheet.ParseColor(nameof(Umber));
    public static Color Card => StyleSheet.ParseColor(nameof(Card));
    public static Color Line => StyleSheet.ParseColor(nameof(Line));
    public static Color Sheet => StyleSheet.ParseColor(nameof(Sheet));
    public static Color Shade => StyleSheet.ParseColor(nameof(Shade));
    public static Color Pink => StyleSheet.ParseColor(nameof(Pink));
    public static Color Violet => StyleSheet.ParseColor(nameof(Violet));
    public static Color Cyan => StyleSheet.ParseColor(nameof(Cyan));
    public static Color Blue => StyleSheet.ParseColor(nameof(Blue));
    public static Color Aqua => StyleSheet.ParseColor(nameof(Aqua));
    public static Color Gold => StyleSheet.ParseColor(nameof(Gold));
    public static Color Orange => StyleSheet.ParseColor(nameof(Orange));
    public static Color Lilac => StyleSheet.ParseColor(nameof(Lilac));
    public static Color Green => StyleSheet.ParseColor(nameof(Green));
    public static Color Red => StyleSheet.ParseColor(nameof(Red));

    /// <summary>The backdrop of every menu, from top to bottom.</summary>
    public static Color[] Night => StyleSheet.ParseGradient(nameof(Night));

    /// <summary>The one main action of a screen.</summary>
    public static Color[] Main => StyleSheet.ParseGradient(nameof(Main));

    /// <summary>The second kind of action, and diamonds.</summary>
    public static Color[] Second => StyleSheet.ParseGradient(nameof(Second));

    public static Color[] Reward => StyleSheet.ParseGradient(nameof(Reward));
}
