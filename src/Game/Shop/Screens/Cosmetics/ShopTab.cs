using Starlume.Engine;

namespace Starlume;

/// <summary>The names of the two tabs' nodes.</summary>
public enum ShopTabName { TilesTab, BackgroundTab }

/// <summary>One of the two toggles of <see cref="UGUI_Shop"/>, with its list.</summary>
public sealed class ShopTab : Component
{
    public Node scrollView = null!;
    public Node iconSelected = null!;
    public Node iconUnselected = null!;
    public UiText label = null!;
    public Color colorSelected = Color.White;
    public Color colorUnselected = new(159 / 255f, 77 / 255f, 245 / 255f, 1);
    public float sizeSelected = 27;
    public float sizeUnselected = 23;

    /// <summary>With the name of the tab that was turned on.</summary>
    public static event Action<string>? onShopTabToggled;

    public override void OnCreate() => Listen<bool>(Node.Need<UiToggle>().Changed, OnTabToggled, Until.Destroyed);
    public override void OnEnable() => SetTabUI(Node.Need<UiToggle>().IsOn);

    public void OnTabToggled(bool isOn)
    {
        SetTabUI(isOn);
        if (isOn) onShopTabToggled?.Invoke(Name);
    }

    public void SetTabUI(bool isSelected)
    {
        scrollView.Active = isSelected;
        iconSelected.Active = isSelected;
        iconUnselected.Active = !isSelected;
        label.Color = isSelected ? colorSelected : colorUnselected;
        label.Size = isSelected ? sizeSelected : sizeUnselected;
    }
}
