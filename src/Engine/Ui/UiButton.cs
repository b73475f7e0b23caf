namespace Starlume.Engine;

/// <summary>
/// Makes its node and all below it a button: it shrinks a little under the finger and raises <see cref="Click"/>.
/// What can be seen of it, image, icon and label, is up to the nodes.
/// </summary>
public sealed class UiButton : UiBranch, ITouchable, IPressTarget, IClickTarget
{
    private const float PressSeconds = 0.12f;
    private float _pressed;
    private int _fingers;

    [Authored] public Signal Click { get; } = new();

    /// <summary>Off, the button fades and does not answer, but still keeps touches from what lies behind.</summary>
    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>How far beyond its rectangle small buttons can be hit.</summary>
    [Authored] public float TouchMargin { get; set; }

    /// <summary>The size under the finger.</summary>
    [Authored] public float PressScale { get; set; } = 0.95f;

    [Authored] public float DisabledAlpha { get; set; } = 0.45f;

    public bool TakesTouches => true;
    public bool IsPressed => _fingers > 0;

    internal override float BranchAlpha => Interactable ? 1 - 0.15f * _pressed : DisabledAlpha;
    internal override float BranchScale => 1 + (PressScale - 1) * _pressed;

    public bool Contains(System.Numerics.Vector2 world)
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
        if (CanUse) Click.Raise();
    }

    public override void OnFrame()
    {
        var goal = _fingers > 0 && CanUse ? 1 : 0;
        if (_pressed == goal) return;
        var step = Clock.RealDelta / PressSeconds;
        _pressed = _pressed < goal ? Math.Min(goal, _pressed + step) : Math.Max(goal, _pressed - step);
    }

    public override void OnDisable() => (_pressed, _fingers) = (0, 0);

    private bool CanUse => Interactable && UiGroup.AllowsUse(Node);
}
