using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// Finds the controls that the keyboard may reach: those that a tap could reach, if need be after scrolling. A popup's shade
/// therefore keeps the focus inside the popup without knowing about it.
/// </summary>
internal static class Controls
{
    /// <summary>A control that covers more of the screen than this is a tap-to-continue area or a shade.</summary>
    private const float BackdropShare = 0.6f;

    /// <summary>The points of a rectangle that are hit-tested, as fractions of its size.</summary>
    private static readonly Vector2[] Probes = [new(0.5f), new(0.1f, 0.1f), new(0.9f, 0.1f), new(0.1f, 0.9f), new(0.9f, 0.9f)];

    public static bool IsUsable(Node node)
    {
        if (!node.ActiveInHierarchy || node.Rect == null) return false;
        var isClickable = false;
        foreach (var component in node.Components)
        {
            if (!component.IsWorking) continue;
            if (component is IControl control) return control.IsUsable;
            isClickable |= component is IClickTarget;
        }

        return isClickable && UiGroup.AllowsUse(node);
    }

    /// <summary>The control that a hit on the node belongs to, usable or not.</summary>
    public static Node? Owner(Node? node)
    {
        for (; node.Alive(); node = node.Parent)
            foreach (var component in node.Components)
                if (component.IsWorking && component is IClickTarget or IControl { IsUsable: true }) return node;
        return null;
    }

    public static bool IsBackdrop(Node node) => UiVisibility.Area(node.ScreenBounds()) > BackdropShare * Screen.Width * Screen.Height;

    public static bool IsReachable(Node node) => node.Alive() && IsUsable(node) && IsUncovered(node);

    /// <summary>True if a tap reaches some of the node, or most of a scroll view that holds it.</summary>
    public static bool IsUncovered(Node node)
    {
        if (UiFocus.Scope is { } scope && !node.IsWithin(scope)) return false;
        for (var above = node; above.Alive(); above = above.Parent)
            if (above.Get<UiGroup>() is { IsWorking: true } group && !group.LetsTouchesIn(default)) return false;
        if (Hits(node, needed: 1)) return true;
        for (var scroll = ScrollAbove(node); scroll.Alive(); scroll = ScrollAbove(scroll.Node))
            if (Hits(scroll.Node, needed: 3)) return true;
        return false;
    }

    public static UiScroll? ScrollAbove(Node node)
    {
        for (var above = node.Parent; above.Alive(); above = above.Parent)
            if (above.Get<UiScroll>() is { IsWorking: true } scroll) return scroll;
        return null;
    }

    /// <summary>Fills the list with the reachable controls: canvases from the bottom up, each in the order of its tree.</summary>
    public static void Collect(List<Node> found)
    {
        found.Clear();
        foreach (var view in View.InOrder)
            if (view is UiCanvas) Collect(view.Node, found);
        // Hit tests sort the views anew, so they cannot run inside the loop above.
        found.RemoveAll(static node => !IsUncovered(node));
    }

    /// <summary>
    /// The uncovered scroll view that paging keys move when the focus is in none: the largest that has something to scroll.
    /// </summary>
    public static UiScroll? MainScroll()
    {
        return SceneTree.FindAll<UiScroll>()
            .Where(static scroll => scroll.IsWorking && scroll.Overflows && IsUncovered(scroll.Node))
            .MaxBy(static scroll => UiVisibility.Area(scroll.Node.ScreenBounds()));
    }

    private static void Collect(Node node, List<Node> found)
    {
        if (IsUsable(node)) found.Add(node);
        foreach (var child in node.Children)
            if (child.Active && !UiCanvas.HasOwnCanvas(child)) Collect(child, found);
    }

    private static bool Hits(Node node, int needed)
    {
        var bounds = node.ScreenBounds();
        var screen = new Bounds(Vector2.Zero, Screen.Size);
        foreach (var probe in Probes)
        {
            var point = bounds.Min + bounds.Size * probe;
            if (screen.Contains(point) && Pointer.HitTest(point) is { } hit && hit.IsWithin(node) && --needed == 0) return true;
        }

        return false;
    }
}
