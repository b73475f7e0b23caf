using Starlume.Engine;

namespace Starlume;

/// <summary>The look of a tab's button in the shop popup.</summary>
public sealed class ButtonTabShop : Component
{
    public UiText text = null!;
    public UiImage imgIcon = null!;
    public Color ColorNormal;
    public Color ColorPressed;

    /// <summary>Lies behind the pressed button.</summary>
    public Node mark = null!;

    public void setPressed(bool isPressed)
    {
        text.Color = isPressed ? ColorPressed : ColorNormal;
        imgIcon.Color = text.Color;
        mark.Active = isPressed;
    }
}
