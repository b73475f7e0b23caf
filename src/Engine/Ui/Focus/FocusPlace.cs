using System.Numerics;

namespace Starlume.Engine;

/// <summary>Where the focus is or was, with what it takes to find the place again after a list was scrolled or filled anew.</summary>
internal readonly record struct FocusPlace(Node Control, UiCanvas? Canvas, UiList? List, int Row, UiScroll? Scroll, Vector2 Point)
{
    /// <summary>Distance that a control of another kind has to be closer by.</summary>
    private const float OtherKind = 60;

    public static FocusPlace Of(Node control)
    {
        var list = control.GetInParents<UiList>();
        return new FocusPlace(control, control.GetInParents<UiCanvas>(), list, list?.IndexOf(control) ?? -1, Controls.ScrollAbove(control),
            control.ScreenBounds().Center);
    }

    /// <summary>False once the row around the control shows something else.</summary>
    public bool IsSameRow => !List.Alive() || List.IndexOf(Control) == Row;

    /// <summary>
    /// The control itself, or its like in the same row of a list that was filled anew. The only one of its kind may be in any row.
    /// </summary>
    public Node? Find(List<Node> controls)
    {
        Node? only = null;
        var count = 0;
        foreach (var node in controls)
        {
            if (node == Control && IsSameRow) return Shown(node);
            if (Row < 0 || node.Name != Control.Name || !List.Alive() || !node.IsWithin(List.Node)) continue;
            if (List.IndexOf(node) == Row) return Shown(node);
            only = node;
            count++;
        }

        return count == 1 ? Shown(only) : null;
    }

    /// <summary>The closest control in a scroll view, one of the same kind if possible.</summary>
    public Node? FindNear(List<Node> controls, UiScroll? within)
    {
        if (within is not { IsWorking: true }) return null;
        Node? best = null;
        var bestDistance = float.PositiveInfinity;
        foreach (var node in controls)
        {
            if (!node.IsWithin(within.Node) || !node.IsInView(0.9f)) continue;
            var distance = Vector2.Distance(node.ScreenBounds().Center, Point) + (node.Name == Control.Name ? 0 : OtherKind);
            if (distance >= bestDistance) continue;
            best = node;
            bestDistance = distance;
        }

        return best;
    }

    /// <summary>True if the place was on a popup that has closed over the page which has the focus now.</summary>
    public bool IsClosedAbove(Node current) =>
        !Control.Alive()
        || (!Control.ActiveInHierarchy && Canvas.Alive() && current.GetInParents<UiCanvas>() is { } canvas && Canvas.Depth > canvas.Depth);

    /// <summary>
    /// True if nobody wishes to return to it: it was disabled, such as the tab of the last page, or the focus could go there at any
    /// time.
    /// </summary>
    public bool IsObsolete => !Control.Alive() || Control.Get<UiPressable>() is { Interactable: false } || Controls.IsReachable(Control);

    private static Node? Shown(Node? node) => node?.IsInView(0.5f) == true ? node : null;
}
