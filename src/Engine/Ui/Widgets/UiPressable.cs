using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// Base of buttons and toggles: the node shrinks a little while pressed, fades when it is not interactable,
/// and responds to a tap. Its image, icon and label are up to the nodes.
/// </summary>
public abstract class UiPressable : UiBranch, ITouchable, IPressTarget, IClickTarget, IControl
{
    private const float PressSeconds = 0.12f;

    /// <summary>Under the mouse it grows by this share of what a press shrinks it.</summary>
    private const float HoverGrowth = 0.4f;

    private float _pressed;
    private int _fingers;

    /// <summary>While false it fades and does not respond, but still blocks touches.</summary>
    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>How far beyond its rectangle it can be hit, for small ones.</summary>
    [Authored] public float TouchMargin { get; set; }

    /// <summary>The scale while pressed.</summary>
    [Authored] public float PressScale { get; set; } = 0.95f;

    [Authored] public float DisabledAlpha { get; set; } = 0.45f;

    public bool TakesTouches => true;

    internal override float BranchAlpha => Interactable ? 1 - 0.15f * _pressed : DisabledAlpha;
    internal override float BranchScale => 1 + (PressScale - 1) * (_pressed - HoverGrowth * UiHover.AmountOf(Node) * (1 - _pressed));

    public bool IsUsable => Interactable && UiGroup.AllowsUse(Node);

    public bool Contains(Vector2 world)
    {
        if (Node.Rect is not { } rect) return false;
        var local = Node.ToLocal(world);
        return local.X >= rect.Min.X - TouchMargin && local.X <= rect.Max.X + TouchMargin
            && local.Y >= rect.Min.Y - TouchMargin && local.Y <= rect.Max.Y + TouchMargin;
    }

    public void OnPress(Press press) => _fingers++;
    public void OnRelease(Press press) => _fingers = Math.Max(0, _fingers - 1);

    public void OnClick(Press press)
    {
        if (IsUsable) Tapped();
    }

    public override void OnFrame()
    {
        var goal = _fingers > 0 && IsUsable ? 1 : 0;
        if (_pressed == goal) return;
        var step = Clock.RealDelta / PressSeconds;
        _pressed = _pressed < goal ? Math.Min(goal, _pressed + step) : Math.Max(goal, _pressed - step);
    }

    public override void OnDisable() => (_pressed, _fingers) = (0, 0);

    /// <summary>A short dip, as the answer to a key.</summary>
    internal void ShowPress() => _pressed = 1;

    protected abstract void Tapped();
}
