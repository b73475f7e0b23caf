using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Dims a page but for one control, which can still be pressed, and explains that control. A click beside it ends the hint and does
/// what it aims at.
/// </summary>
public sealed class PlaylistHint : Component, IClickTarget
{
    private const float Gap = 20;

    public UiShade shade = null!;
    public Node tooltip = null!;

    /// <summary>The tooltip stands above the control instead of below it.</summary>
    public bool isAbove;

    [Authored] public Signal Closed { get; } = new();

    public bool IsShown => Node.Active;

    /// <summary>Marks a hint as shown on this device; returns false if it was so already.</summary>
    public static bool TakeFirstTime(string pref)
    {
        if (Prefs.Has(pref)) return false;
        Prefs.SetInt(pref, 1);
        Prefs.Save();
        return true;
    }

    /// <summary>Puts a tooltip above or below a control, inside the page that holds the tooltip.</summary>
    public static void Place(Node tooltip, Node target, bool isAbove)
    {
        var control = target.ScreenBounds();
        var page = tooltip.Parent!.ScreenBounds();
        var half = tooltip.Rect!.Size / 2;
        var rise = (control.Size.Y / 2 + Gap + half.Y) * (isAbove ? 1 : -1);
        var margin = half + new Vector2(Gap);
        tooltip.WorldPosition = Vector2.Clamp(control.Center + new Vector2(0, rise), page.Min + margin, page.Max - margin);
    }

    public void Show(Node target)
    {
        shade.Target = target;
        Node.Active = true;
        tooltip.PopIn();
    }

    public void Hide() => Node.Active = false;

    /// <summary>Not a button on the shade, which would also take the clicks in its hole.</summary>
    public void OnClick(Press press)
    {
        // A click on the text, or a key, only ends the hint.
        var isBeside = press.Id != Press.NoTouch && !tooltip.ScreenBounds().Contains(press.Position);
        End();
        // The next hint may have followed at once.
        if (isBeside && Pointer.HitTest(press.Position) is { } target && !target.GetInParents<PlaylistHint>().Alive())
            Pointer.Click(target);
    }

    public void End()
    {
        Hide();
        Closed.Raise();
    }

    public override void OnLateFrame()
    {
        if (shade.Target.IfAlive() is { ActiveInHierarchy: true } target) Place(tooltip, target, isAbove);
        else Hide();
    }
}
