using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>One booster on the panel: its toggle, how many the player has, and its tooltip.</summary>
public sealed class BoosterToggle : Component
{
    private const string INF = "∞";

    private static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    public UiToggle toggle = null!;
    public UiImage image = null!;
    public UiText amount = null!;
    public Node checkmark = null!;
    public Node toolTip = null!;

    /// <summary>Covers the booster for members, who need none.</summary>
    public Node cover = null!;

    private int _count;

    public bool IsSelected { get; private set; }

    /// <param name="unlimited">Seconds for which the booster works without being chosen.</param>
    /// <param name="hasUse">It would do something in this game.</param>
    public void Show(int count, float unlimited, bool hasUse = true)
    {
        _count = count;
        toggle.Interactable = count >= 1 && unlimited <= 0;
        image.Color = toggle.Interactable && hasUse ? Color.White : Grey;
        cover.Active = toggle.Interactable && PlayerDataService.Instance.GetVipPass();
        Select(false);
        if (unlimited > 0) amount.Text = INF;
        amount.Color = count > 0 || unlimited > 0 ? Color.White : Grey;
    }

    public void Select(bool isOn)
    {
        IsSelected = isOn;
        toggle.SetWithoutNotify(isOn);
        checkmark.Active = isOn;
        amount.Text = (isOn ? _count - 1 : _count).ToString(CultureInfo.CurrentCulture);
    }
}
