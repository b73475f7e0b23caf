/*
 * Paints one tab in its selected or normal colours and tells its owner when it is pressed.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A single tab button; its owner unselects the others. For a whole row of them use <see cref="TabBar"/>.</summary>
public sealed class Tab : Component
{
    public UiImage imgBackground = null!;
    public Color normalColor;
    public Color selectedColor;
    public UiText txtName = null!;
    public Color normalTextColor;
    public Color selectedTextColor;
    public bool isSelected;

    private Action? _selectAction;

    public string tabContext { get; private set; } = "";

    /// <summary>
    /// Applies the value set on the component beforehand, so the colours match isSelected from the
    /// start.
    /// </summary>
    public override void OnCreate() => SetSelected(isSelected);

    public void SetUp(string context, Action selectAction)
    {
        tabContext = context;
        _selectAction = selectAction;
    }

    [Bindable]
    public void PressButton()
    {
        // Comes before the callback, so the owner finds this tab selected when it unselects the
        // others. A repeated press calls the owner again.
        SetSelected(true);
        _selectAction?.Invoke();
    }

    public void SetSelected(bool selected)
    {
        isSelected = selected;
        imgBackground.Color = selected ? selectedColor : normalColor;
        txtName.Color = selected ? selectedTextColor : normalTextColor;
    }
}
