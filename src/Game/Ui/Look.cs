/*
 * Gives code named access to the style sheet's colours: a property hands its own name to
 * StyleSheet.ParseColor on each read, and no colour is stored here.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The colours of "Ui/Look.xml", for code.</summary>
public static class Look
{
    /// <summary>
    /// The property's name is the key: nameof(Ink) yields "Ink", so renaming the property also
    /// changes the colour that is asked for. Keep the names here and in the style sheet in step.
    /// </summary>
    public static Color Ink => StyleSheet.ParseColor(nameof(Ink));
    public static Color Soft => StyleSheet.ParseColor(nameof(Soft));
    public static Color Mute => StyleSheet.ParseColor(nameof(Mute));
    public static Color Umber => StyleSheet.ParseColor(nameof(Umber));
    public static Color Line => StyleSheet.ParseColor(nameof(Line));
    public static Color Sheet => StyleSheet.ParseColor(nameof(Sheet));
    public static Color Shade => StyleSheet.ParseColor(nameof(Shade));
    public static Color Pink => StyleSheet.ParseColor(nameof(Pink));
    public static Color Violet => StyleSheet.ParseColor(nameof(Violet));
    public static Color Cyan => StyleSheet.ParseColor(nameof(Cyan));
    public static Color Aqua => StyleSheet.ParseColor(nameof(Aqua));
    public static Color Gold => StyleSheet.ParseColor(nameof(Gold));
    public static Color Orange => StyleSheet.ParseColor(nameof(Orange));
    public static Color Lilac => StyleSheet.ParseColor(nameof(Lilac));
    public static Color Green => StyleSheet.ParseColor(nameof(Green));
    public static Color Red => StyleSheet.ParseColor(nameof(Red));
}
