using System.Numerics;

namespace Starlume.Engine;

/// <summary>Something that has a preferred size.</summary>
public interface IMeasured
{
    /// <summary>Null when any size will do.</summary>
    /// <param name="width">The width it will get at most, where its height depends on that; infinite when nothing limits it.</param>
    Vector2? Measure(float width);
}

/// <summary>
/// Runs layout groups and size fitters once a frame where something changed, from the outermost one inwards,
/// since children get their space from their parents.
/// </summary>
public static class Layout
{
    /// <summary>Settings that contradict each other would otherwise hold up the frame.</summary>
    private const int MostPasses = 12;

    private static readonly List<Node> Dirty = [];
    private static readonly HashSet<Node> Known = [];
    private static readonly List<Node> Tops = [];

    /// <summary>Runs all pending layout at once, for callers that need the new positions in this frame.</summary>
    public static void Now(Node node)
    {
        Mark(node);
        Run();
    }

    /// <summary>The size that a node's content needs, within a width.</summary>
    public static Vector2 Measure(Node node, float width = float.PositiveInfinity)
    {
        var size = Vector2.Zero;
        var isMeasured = false;
        UiLayoutItem? item = null;
        foreach (var component in node.Components)
        {
            if (component is UiLayoutItem { IsWorking: true } found) item = found;
            if (!component.Enabled || (component as IMeasured)?.Measure(width) is not { } wanted) continue;
            isMeasured = true;
            size = Vector2.Max(size, wanted);
        }

        if (!isMeasured) size = node.Rect?.Size ?? Vector2.Zero;
        if (!item.Alive()) return size;
        if (item.Preferred.X >= 0) size.X = item.Preferred.X;
        if (item.Preferred.Y >= 0) size.Y = item.Preferred.Y;
        return Vector2.Max(size, item.Min);
    }

    /// <summary>Marks the layout dirty after the component's settings or content have changed.</summary>
    internal static void Changed(Component component)
    {
        if (component.IsCreated) Mark(component.Node);
    }

    internal static void Run()
    {
        for (var pass = 0; pass < MostPasses && Dirty.Count > 0; pass++)
        {
            Tops.Clear();
            foreach (var node in Dirty)
                if (node is { IsDestroyed: false, ActiveInHierarchy: true } && TopOf(node) is { } top && !Tops.Contains(top)) Tops.Add(top);
            Forget();
            for (var i = 0; i < Tops.Count; i++) Arrange(Tops[i]);
        }

        Forget();
    }

    private static void Mark(Node node)
    {
        if (Known.Add(node)) Dirty.Add(node);
    }

    private static void Forget()
    {
        Dirty.Clear();
        Known.Clear();
    }

    /// <summary>The outermost node whose layout depends on this one; null if there is none.</summary>
    private static Node? TopOf(Node node)
    {
        var top = IsArranged(node) ? node : null;
        for (var above = node.Parent; above.Alive() && IsArranged(above); above = above.Parent) top = above;
        return top;
    }

    private static void Arrange(Node node)
    {
        // A fitter before the group: the group needs the final size.
        foreach (var component in node.Components)
            if (component is UiFit { IsWorking: true } fit) fit.Arrange();
        foreach (var component in node.Components)
            if (component is UiLayoutGroup { IsWorking: true } group) group.Arrange();
        foreach (var child in node.Children)
            if (child.ActiveInHierarchy && IsArranged(child)) Arrange(child);
    }

    private static bool IsArranged(Node node)
    {
        foreach (var component in node.Components)
            if (component is UiArranger { IsWorking: true }) return true;
        return false;
    }
}
