using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// A layer of the interface. At the top of a tree it is as large as the screen, and its world's units are the screen's.
/// Inside another canvas it keeps its rectangle and only has a depth of its own.
/// With a <see cref="Camera"/> it is drawn on the board instead, in the board's units, at its node's position and scale.
/// Nodes are drawn in the order of the tree: parents under children, later siblings above earlier ones.
/// </summary>
[WakeOrder(-100)]
public sealed class UiCanvas : View, ITouchSurface
{
    private static readonly List<UiGraphic> Backdrops = [];

    private SKMatrix _screen;

    /// <summary>Sees the canvas where it stands on the board.</summary>
    [Authored] public Camera? Camera { get; set; }

    public override void OnCreate()
    {
        if (Node.Rect != null || Camera.Alive()) return;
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

    internal static void SetBackdrop(UiGraphic image, bool isOne)
    {
        Backdrops.Remove(image);
        if (isOne) Backdrops.Add(image);
    }

    /// <summary>The backdrops once more, but only around the screen.</summary>
    public override void DrawWide(Painter painter)
    {
        foreach (var image in Backdrops)
        {
            if (image.Node.GetInParents<UiCanvas>() != this) continue;
            painter.Enter(Matrix3x2.Identity, InheritedAlpha(image.Node));
            painter.Canvas.ClipRect(new SKRect(0, 0, Screen.Width, Screen.Height), SKClipOperation.Difference);
            painter.Draw(image);
            painter.Leave();
        }
    }

    public override void Draw(Painter painter)
    {
        painter.Enter(FromWorld(), InheritedAlpha(Node.Parent));
        _screen = painter.Canvas.TotalMatrix;
        DrawBranch(Node, painter);
        // Last, since the ring lies around its control and over the neighbours.
        if (UiFocus.Current is { } focused && focused.GetInParents<UiCanvas>() == this)
            Highlight.DrawFocus(painter, focused, focused.ActiveInHierarchy ? InheritedAlpha(focused, upTo: Node.Parent) : 0);
        painter.Leave();
    }

    public Vector2 ToWorld(Vector2 screen) => Camera.Alive() ? Camera.ScreenToWorld(screen) : screen;

    public Node? HitTest(Vector2 screen)
    {
        var point = ToWorld(screen);
        for (var node = Node.Parent; node.Alive(); node = node.Parent)
            foreach (var component in node.Components)
                if (component is UiBranch { IsWorking: true } branch && !branch.LetsTouchesIn(point)) return null;
        return HitBranch(Node, point);
    }

    /// <summary>From the units that the canvas stands in to the screen's.</summary>
    internal Matrix3x2 FromWorld()
    {
        if (!Camera.Alive()) return Matrix3x2.Identity;
        var origin = Camera.WorldToScreen(Vector2.Zero);
        var x = Camera.WorldToScreen(Vector2.UnitX) - origin;
        var y = Camera.WorldToScreen(Vector2.UnitY) - origin;
        return new Matrix3x2(x.X, x.Y, y.X, y.Y, origin.X, origin.Y);
    }

    private static float InheritedAlpha(Node? from, Node? upTo = null)
    {
        var alpha = 1f;
        for (var node = from; node.Alive() && node != upTo; node = node.Parent)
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
        var drawsOver = false;
        foreach (var component in node.Components)
        {
            if (component is not UiBranch { IsWorking: true } branch) continue;
            alpha *= branch.BranchAlpha;
            clipped |= branch.Clips;
            drawsOver |= branch.DrawsOver;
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
            if (component is Visual { IsWorking: true } visual) painter.Draw(visual);

        if (clipped) Clip(node, canvas);
        foreach (var child in node.Children)
            if (child.Active && !HasOwnCanvas(child)) DrawBranch(child, painter);
        if (drawsOver) DrawOver(node, painter);
        if (UiHover.AmountOf(node) is var hover and > 0) Highlight.DrawHover(painter, node, hover);
        if (entered) painter.Leave();
        _screen = screen;
    }

    private void DrawOver(Node node, Painter painter)
    {
        foreach (var component in node.Components)
        {
            if (component is not UiBranch { IsWorking: true, DrawsOver: true } branch) continue;
            Concat(node, painter.Canvas);
            branch.DrawOver(painter);
            painter.Canvas.SetMatrix(_screen);
        }
    }

    private static void Concat(Node node, SKCanvas canvas)
    {
        var world = node.WorldMatrix;
        canvas.Concat(new SKMatrix(world.M11, world.M21, world.M31, world.M12, world.M22, world.M32, 0, 0, 1));
    }

    private void Clip(Node node, SKCanvas canvas)
    {
        Concat(node, canvas);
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
        {
            if (component is not UiBranch { IsWorking: true } branch) continue;
            if (!branch.LetsTouchesIn(point)) return null;
            if (branch.KeepsTouch(point)) return node;
        }

        for (var i = node.Children.Count - 1; i >= 0; i--)
        {
            var child = node.Children[i];
            if (child.Active && !HasOwnCanvas(child) && HitBranch(child, point) is { } hit) return hit;
        }

        foreach (var component in node.Components)
            if (component is ITouchable { TakesTouches: true } touchable && component.IsWorking && touchable.Contains(point)) return node;
        return null;
    }

    internal static bool HasOwnCanvas(Node node)
    {
        foreach (var component in node.Components)
            if (component is UiCanvas { IsWorking: true }) return true;
        return false;
    }
}
