/*
 * Mirrors a scroll view both ways: each late frame turns its position and visible share into the
 * handle's anchors, while a press or drag only sets the view's position, which the handle then
 * picks up in the late frame.
 */
using System.Numerics;

namespace Starlume.Engine;

/// <summary>Shows a scroll view's position; its handle can be dragged. It is a sibling of the view, not a child.</summary>
public sealed class UiScrollBar : Component, ITouchable, IPressTarget, IDragTarget
{
    private const float ShortestHandle = 40;

    [Authored] public UiScroll? Scroll { get; set; }
    [Authored] public Node? Handle { get; set; }
    [Authored] public bool IsHorizontal { get; set; }

    public bool TakesTouches => true;

    private int Axis => IsHorizontal ? 0 : 1;

    public bool Contains(Vector2 world) => Node.Rect?.Contains(world) ?? false;
    public void OnPress(Press press) => Follow(press);
    public void OnDrag(Press press) => Follow(press);

    public override void OnStart()
    {
        if (Scroll.Alive()) Scroll.ShowsBar = false;
    }

    public override void OnLateFrame()
    {
        if (!Scroll.Alive() || !Handle.Alive() || Handle.Rect is not { } handle) return;
        var length = Length();
        Handle.Active = length < 1;
        // The start runs from 0 to 1 - length; a view pulled beyond its ends carries the handle
        // past the bar's.
        var start = Scroll.Position[Axis] * (1 - length);
        (handle.AnchorMin, handle.AnchorMax) = (With(handle.AnchorMin, start), With(handle.AnchorMax, start + length));
    }

    private float Length()
    {
        float content = Scroll!.Content.Rect!.Size[Axis], view = Scroll.Node.Rect!.Size[Axis], own = Node.Rect!.Size[Axis];
        // With view 200, content 800 and bar 100, the share 0.25 is raised to 40 / 100 = 0.4. The
        // inner Min keeps the lower bound at 1 on bars under 40, since Clamp throws if it exceeds
        // the upper.
        return content <= view || own <= 0 ? 1 : Math.Clamp(view / content, Math.Min(ShortestHandle / own, 1), 1);
    }

    private void Follow(Press press)
    {
        if (!Scroll.Alive() || Node.Rect is not { } rect) return;
        var length = Length();
        // A full-length handle has no travel, and the division below would be by zero.
        if (length >= 1) return;
        var share = (Node.ToLocal(press.World) - rect.Min)[Axis] / rect.Size[Axis];
        // Centres the handle on the pointer: at length 0.4, share 0.5 gives 0.3 / 0.6 = 0.5.
        Scroll.Position = With(Scroll.Position, Math.Clamp((share - length / 2) / (1 - length), 0, 1));
    }

    private Vector2 With(Vector2 vector, float value)
    {
        vector[Axis] = value;
        return vector;
    }
}
