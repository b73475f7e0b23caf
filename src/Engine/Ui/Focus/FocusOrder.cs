using System.Numerics;

namespace Starlume.Engine;

/// <summary>Chooses among reachable controls: where the focus starts, and where an arrow or Tab takes it.</summary>
internal static class FocusOrder
{
    /// <summary>
    /// The first main button in view, else the chosen toggle, else the topmost control. Text fields come after
    /// buttons, ways out of the page after both, and shades last.
    /// </summary>
    public static Node? Default(List<Node> controls)
    {
        Node? best = null;
        var bestScore = float.NegativeInfinity;
        foreach (var node in controls)
        {
            var rank = Controls.IsBackdrop(node) ? 0
                : !node.IsInView(0.9f) ? 1
                : IsMain(node) ? 7
                : node.Get<UiToggle>() is { IsOn: true, Group.IsWorking: true } ? 6
                : node.Get<UiButton>() is { IsWayOut: true } ? 2
                : node.Get<UiInput>().Alive() ? 3
                : Controls.ScrollAbove(node).Alive() ? 5 : 4;
            var bounds = node.ScreenBounds();
            var score = rank * 1e5f + bounds.Max.Y - bounds.Min.X / 100;
            if (score <= bestScore) continue;
            best = node;
            bestScore = score;
        }

        return best;
    }

    /// <summary>
    /// What Enter presses while no focus shows: the only main button, a tap-to-continue area that stands alone, or the one button
    /// of a box that a tap beside it closes too.
    /// </summary>
    public static Node? Main(List<Node> controls)
    {
        if (controls is [var area, ..] && Controls.IsBackdrop(area))
        {
            if (controls.Count == 1) return area;
            if (controls is [_, var only] && only.Get<UiButton>().Alive()) return only;
        }

        return controls.FindAll(static node => IsMain(node) && node.IsInView()) is [var main] ? main : null;
    }

    /// <summary>Of the first or last line in a scroll view, the control that is closest to a point.</summary>
    public static Node? Outermost(List<Node> controls, UiScroll within, Vector2 direction, Vector2 point)
    {
        var inside = controls.FindAll(node => node.IsWithin(within.Node) && node.IsInView(0.9f));
        if (inside.Count == 0) return null;
        var axis = direction.X != 0 ? 0 : 1;
        var line = inside.Select(static node => node.ScreenBounds()).MaxBy(
            bounds => direction[axis] > 0 ? bounds.Max[axis] : -bounds.Min[axis]);
        return inside.Where(node => Overlap(node.ScreenBounds(), line, axis) >= 0.5f)
            .MinBy(node => Math.Abs(node.ScreenBounds().Center[1 - axis] - point[1 - axis]));
    }

    /// <summary>
    /// The next control in the order of the tree, wrapping around. A recycling list offers one row only, or Tab would never
    /// get past its thousands of rows; the arrows move inside it.
    /// </summary>
    public static Node Next(List<Node> controls, Node from, int step)
    {
        var stops = controls.FindAll(node => node == from || IsTabStop(node, from));
        return stops[(stops.IndexOf(from) + step + stops.Count) % stops.Count];
    }

    /// <summary>The closest control in a direction, preferring those in line; with a scroll view given, only its own controls.</summary>
    public static Node? Toward(List<Node> controls, Node from, Vector2 direction, UiScroll? within)
    {
        var origin = from.ScreenBounds();
        var ownRow = RowOf(from);
        Node? best = null;
        var bestCost = float.PositiveInfinity;
        foreach (var node in controls)
        {
            if (node == from || Controls.IsBackdrop(node)) continue;
            if (within.Alive() ? !node.IsWithin(within.Node) : !node.IsInView(0.5f)) continue;
            var cost = Cost(origin, node.ScreenBounds(), direction, isNested: node.IsWithin(from) || from.IsWithin(node));
            // What stands higher in the next row is not closer for that: the column decides.
            if (direction.X == 0 && RowOf(node) is { } row && row != ownRow)
                cost -= 0.9f * Lag(node.ScreenBounds(), row.ScreenBounds(), direction);
            if (cost >= bestCost) continue;
            best = node;
            bestCost = cost;
        }

        return best;
    }

    private static bool IsMain(Node node) => node.Get<UiButton>() is { IsMain: true };

    private static bool IsTabStop(Node node, Node from)
    {
        if (node.Parent?.GetInParents<UiList>() is not { } list) return true;
        return list.IndexOf(node) == (from.IsWithin(list.Node) ? list.IndexOf(from) : list.FirstInView());
    }

    private static Node? RowOf(Node node) => node.GetInParents<UiList>() is { } list ? list.RowAt(list.IndexOf(node)) : null;

    /// <summary>How far a control's near edge lies behind that of its row.</summary>
    private static float Lag(Bounds control, Bounds row, Vector2 direction) =>
        Math.Max(0, direction.Y < 0 ? row.Max.Y - control.Max.Y : control.Min.Y - row.Min.Y);

    /// <summary>The share of the smaller of two rectangles that lies beside the other.</summary>
    private static float Overlap(Bounds a, Bounds b, int axis) =>
        (Math.Min(a.Max[axis], b.Max[axis]) - Math.Max(a.Min[axis], b.Min[axis])) / Math.Max(1, Math.Min(a.Size[axis], b.Size[axis]));

    private static float Cost(Bounds from, Bounds to, Vector2 direction, bool isNested)
    {
        var along = direction.X != 0 ? 0 : 1;
        var across = 1 - along;
        var offset = to.Center - from.Center;
        var ahead = offset[along] * direction[along];
        var aside = Math.Abs(offset[across]);
        if (ahead < 1) return float.PositiveInfinity;
        // A card and the buttons on it stand side by side.
        if (isNested) return along == 0 || ahead > aside ? ahead / 100 : float.PositiveInfinity;

        var gap = ahead - (from.Size[along] + to.Size[along]) / 2;
        var gapAside = Math.Max(0, aside - (from.Size[across] + to.Size[across]) / 2);
        if (gap < -Math.Min(from.Size[along], to.Size[along]) / 2) return float.PositiveInfinity;
        // Left and right stay near their row; up and down may cross the screen.
        if (along == 0 && gapAside > 40) return float.PositiveInfinity;
        return Math.Max(0, gap) + gapAside * 0.5f + aside * 0.4f + (along == 0 ? gapAside * 10 : 0);
    }
}
