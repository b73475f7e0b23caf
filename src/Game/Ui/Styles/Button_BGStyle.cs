/*
 * ApplyStyle clears a button's previous look, then searches the corner styles and after them the
 * plain ones. An id present in both lists therefore gets its corner style. An empty or unknown id
 * logs a warning and leaves a white image without sprite or gradient.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The named button styles that <see cref="BtnStyleLoader"/> applies.</summary>
public sealed class Button_BGStyle : StyleAsset<Button_BGStyle>
{
    public List<ConnerStyle> listConnerStyle = [];
    public List<ColorStyle> listColorStyle = [];

    public void ApplyStyle(BtnReference? reference, string? id)
    {
        if (reference == null)
        {
            LogV2.LogWarning("reference should not be null");
            return;
        }

        ResetStyle(reference);
        if (string.IsNullOrEmpty(id))
        {
            LogV2.LogWarning("style id should not be null");
        }
        else if (listConnerStyle.Find(style => style.id == id) is { } corners)
        {
            // The colours go in before enabling, because CornerGradient applies its stored colours
            // in OnEnable.
            reference.uIGradient.Colors = corners.connerColor;
            reference.uIGradient.Enabled = true;
            reference.txt?.Color = corners.textColor;
        }
        else if (listColorStyle.Find(style => style.id == id) is { } plain)
        {
            reference.img.Color = plain.onlycolor;
            reference.img.Material = plain.material;
            reference.img.Sprite = plain.sprite;
            reference.txt?.Color = plain.textColor;
        }
        else
        {
            LogV2.LogWarning("id not found " + id);
        }
    }

    /// <summary>
    /// The label's colour is not reset, so it stays as it was when no style is found.
    /// </summary>
    public void ResetStyle(BtnReference reference)
    {
        reference.uIGradient.Enabled = false;
        // Disabling the component clears only the image on its own node, and only if it was
        // enabled, so img is cleared here as well.
        reference.img.Gradient = null;
        reference.img.Sprite = null;
        reference.img.Material = null;
        reference.img.Color = Color.White;
    }
}

/// <summary>A button style with a colour at each corner.</summary>
[AuthoredRecord]
public sealed class ConnerStyle
{
    public string id = "";
    /// <summary>
    /// Ordered as in CornerGradient.Colors: upper left, upper right, lower right, lower left.
    /// </summary>
    public Color[] connerColor = [];
    public Color textColor = Color.White;
}

/// <summary>A button style of one colour, which tints its sprite if it has one.</summary>
[AuthoredRecord]
public sealed class ColorStyle
{
    public string id = "";
    public Color onlycolor = Color.White;
    public Material? material;
    public Sprite? sprite;
    public Color textColor = Color.White;
}

/// <summary>The parts of a button that a style changes.</summary>
[AuthoredRecord]
public sealed class BtnReference
{
    public UiImage img = null!;
    /// <summary>
    /// May be null, in which case the style's text colour is skipped.
    /// </summary>
    public UiText? txt;
    public CornerGradient uIGradient = null!;
}
