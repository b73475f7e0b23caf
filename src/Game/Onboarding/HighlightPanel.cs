using System.Numerics;
using Starlume.Engine;
using static Starlume.OnboardingManager;

namespace Starlume;

/// <summary>One control to point at, and what to say about it.</summary>
internal sealed record Highlight(
    Node Target, Node TooltipTarget, string Text, TOOLTIPPOS Sides, int FontSize, bool LocksBackground, bool DontNotify, float Scale,
    bool HasExit, Title Title, Action? OnShow, Action? OnClick, bool IsVip = false, Action? OnExit = null)
{
    public bool IsOnScreen => Target.Alive() && Target.ActiveInHierarchy && TooltipTarget.Alive();
}

/// <summary>The view of <see cref="OnboardingManager"/>: the dimmed screen, its hole and the tooltip, which follow their target.</summary>
public sealed class HighlightPanel : Component
{
    /// <summary>Between the tooltip and the screen's edge, as in every menu.</summary>
    private const float Margin = 20;

    public UiImage unmask = null!;

    /// <summary>While it takes no touches, a click on the hole reaches the control below; the dimmed rest stays closed.</summary>
    public UiGroup unmaskGroup = null!;
    public Node exitBtn = null!;
    public Node tooltip = null!;
    public UiText tooltipText = null!;
    public UiStates tooltipVS = null!;

    /// <summary>The gap between the tooltip and its target.</summary>
    public float tooltipOffset;

    private Highlight? _highlight;

    [Bindable]
    public void OnHole() => OnboardingManager.Instance.Highlight_OnClick();

    /// <summary>A click beside the hint also does what it aims at, unless the hint must be answered.</summary>
    [Bindable]
    public void OnShade()
    {
        OnboardingManager.Instance.Panel_OnClick();
        if (Node.Active) return;
        foreach (var touch in Touches.All)
            if (touch.IsOver && !tooltip.ScreenBounds().Contains(touch.Position) && Pointer.HitTest(touch.Position) is { } target)
                Pointer.Click(target);
    }

    [Bindable]
    public void OnExit() => OnboardingManager.Instance.ButtonExit_OnClick();

    [Bindable]
    public void OnBack()
    {
        if (exitBtn.Active) OnExit();
        else OnboardingManager.Instance.Panel_OnClick();
    }

    public override void OnLateFrame()
    {
        // Without its target a locked highlight could never be ended.
        if (_highlight is { IsOnScreen: true }) Place(_highlight);
        else Node.Active = false;
    }

    internal static Vector2 PivotOf(Node node)
    {
        var bounds = node.ScreenBounds();
        return bounds.Min + bounds.Size * (node.Rect?.Pivot ?? Vector2.Zero);
    }

    internal void Show(Highlight highlight)
    {
        const float roundCorner = 16;
        _highlight = highlight;
        Node.Active = true;
        exitBtn.Active = highlight.HasExit;
        var shape = highlight.Target.GetInChildren<UiImage>();
        unmask.Radius = Math.Max(roundCorner, shape?.Radius ?? 0);
        unmask.Sprite = shape?.Sprite;
        unmask.Kind = shape?.Kind ?? ImageKind.Simple;
        unmask.Fit = shape?.Fit ?? ImageFit.Stretch;
        tooltipText.Text = highlight.Text;
        tooltipText.Size = highlight.FontSize;
        Layout.Now(tooltip);
        Place(highlight);
        tooltip.PopIn();
    }

    private void Place(Highlight highlight)
    {
        var hole = highlight.Target.ScreenBounds();
        var angle = highlight.Target.WorldAngle;
        // The bounds of a turned target are larger than the target.
        var size = angle != 0 && highlight.Target.Rect is { } rect ? rect.Size * Vector2.Abs(highlight.Target.WorldScale) : hole.Size;
        unmask.Rect.Size = size * highlight.Scale;
        unmask.Node.Angle = angle;
        unmask.Node.WorldPosition = hole.Center;

        var target = highlight.TooltipTarget.ScreenBounds();
        var pivot = highlight.TooltipTarget.Rect?.Pivot.Y ?? 0.5f;
        var rise = highlight.IsVip ? 0.5f - pivot * highlight.Scale : (0.5f - pivot) * highlight.Scale;
        var place = new Vector2(target.Center.X, PivotOf(highlight.TooltipTarget).Y + rise * target.Size.Y);
        var half = tooltip.Rect!.Size / 2;
        var side = new Vector2(Has(TOOLTIPPOS.RIGHT) - Has(TOOLTIPPOS.LEFT), Has(TOOLTIPPOS.TOP) - Has(TOOLTIPPOS.BOTTOM));
        var away = side * (new Vector2(tooltipOffset) + half + target.Size / 2);
        var nearest = half + new Vector2(Margin);
        var farthest = Screen.Size - nearest;
        // At the edge of the screen it would be pushed back over its target.
        if (place.Y + away.Y < nearest.Y - tooltipOffset || place.Y + away.Y > farthest.Y + tooltipOffset) away.Y = -away.Y;
        tooltip.WorldPosition = Vector2.Clamp(place + away, nearest, farthest);

        int Has(TOOLTIPPOS flag) => (highlight.Sides & flag) != 0 ? 1 : 0;
    }
}
