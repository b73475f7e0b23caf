using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// A layer of the interface. At the top of a tree it is as large as the screen, and its world's units are the screen's.
/// Below another canvas it keeps its rectangle there and only brings a depth of its own.
/// Nodes are drawn in the order of the tree: parents under children, later siblings above earlier ones.
/// </summary>
[WakeOrder(-100)]
public sealed class UiCanvas : View, ITouchSurface
{
    private SKMatrix _screen;

    public override void OnCreate()
    {
        if (Node.Rect != null) return;
        var rect = Node.MakeRect();
        rect.Size = Screen.Size;
        rect.AnchoredPosition = Screen.Size / 2;
    }

    /// <summary>A new root canvas.</summary>
    public static UiCanvas Create(string name, int depth = 0)
    {
        var canvas = new Node(name).Add<UiCanvas>();
        canvas.Depth = depth;
        return canvas;
    }

    public override void Draw(Painter painter)
    {
        _screen = painter.Canvas.TotalMatrix;
        painter.Enter(Matrix3x2.Identity, InheritedAlpha());
        DrawBranch(Node, painter);
        painter.Leave();
    }

    public Node? HitTest(Vector2 screen, out Vector2 world)
    {
        world = screen;
        for (var node = Node.Parent; node != null; node = node.Parent)
            foreach (var component in node.Components)
                if (component is UiBranch { IsWorking: true } branch && !branch.LetsTouchesIn(screen)) return null;
        return HitBranch(Node, screen);
    }

    private float InheritedAlpha()
    {
        var alpha = 1f;
        for (var node = Node.Parent; node != null; node = node.Parent)
            foreach (var component in node.Components)
                if (component is UiBranch { IsWorking: true } branch) alpha *= branch.BranchAlpha;
        return alpha;
    }

    private void DrawBranch(Node node, Painter painter)
    {
        var canvas = painter.Canvas;
        var screen = _screen;
        var alpha = 1f;
        var entered = false;
        var clipped = false;
        foreach (var component in node.Components)
        {
            if (component is not UiBranch { IsWorking: true } branch) continue;
            alpha *= branch.BranchAlpha;
            clipped |= branch.Clips;
            if (branch.BranchScale != 1) _screen = ScaledAbout(node, branch.BranchScale);
        }

        if (alpha <= 0)
        {
            _screen = screen;
            return;
        }

        if (alpha != 1 || clipped || _screen != screen)
        {
            entered = true;
            painter.Enter(Matrix3x2.Identity, alpha);
            canvas.SetMatrix(_screen);
        }

        // A mask cuts what stands below its node; the node's own picture stays whole.
        foreach (var component in node.Components)
        {
            if (component is not Visual { IsWorking: true } visual) continue;
            painter.Enter(node.WorldMatrix);
            visual.Draw(painter);
            painter.Leave();
        }

        if (clipped) Clip(node, canvas);
        foreach (var child in node.Children)
            if (child.Active && !HasOwnCanvas(child)) DrawBranch(child, painter);
        if (entered) painter.Leave();
        _screen = screen;
    }

    private void Clip(Node node, SKCanvas canvas)
    {
        var world = node.WorldMatrix;
        canvas.Concat(new SKMatrix(world.M11, world.M21, world.M31, world.M12, world.M22, world.M32, 0, 0, 1));
        foreach (var component in node.Components)
            if (component is UiBranch { IsWorking: true, Clips: true } branch) branch.Clip(canvas);
        canvas.SetMatrix(_screen);
    }

    private SKMatrix ScaledAbout(Node node, float scale)
    {
        var rect = node.Rect;
        var middle = node.ToWorld(rect == null ? Vector2.Zero : (rect.Min + rect.Max) / 2);
        return _screen.PreConcat(SKMatrix.CreateScale(scale, scale, middle.X, middle.Y));
    }

    private static Node? HitBranch(Node node, Vector2 point)
    {
        foreach (var component in node.Components)
            if (component is UiBranch { IsWorking: true } branch && !branch.LetsTouchesIn(point)) return null;
        for (var i = node.Children.Count - 1; i >= 0; i--)
        {
            var child = node.Children[i];
            if (child.Active && !HasOwnCanvas(child) && HitBranch(child, point) is { } hit) return hit;
        }

        foreach (var component in node.Components)
            if (component is ITouchable { TakesTouches: true } touchable && component.IsWorking && touchable.Contains(point)) return node;
        return null;
    }

    private static bool HasOwnCanvas(Node node)
    {
        foreach (var component in node.Components)
            if (component is UiCanvas { IsWorking: true }) return true;
        return false;
    }
}
