/*
 * Keeps the enabled visuals that register through Add in a shared list, sorted lazily. Changes
 * only mark the list stale; reading All renumbers the tree if World.OrderVersion moved, then sorts
 * if needed. PlaceOf gives colliders the same numbering without sorting.
 */
namespace Starlume.Engine;

/// <summary>All enabled visuals of the board in drawing order; sorted again only when the order may have changed.</summary>
internal static class BoardOrder
{
    private static readonly List<BoardVisual> Sorted = [];
    private static int _treeVersion = -1;
    private static int _treeOrder;
    private static bool _isStale;

    public static ListView<BoardVisual> All
    {
        get
        {
            // Must come before the sort, because Compare reads the TreeOrder values that this
            // writes.
            if (_treeVersion != World.OrderVersion) CountTree();
            if (_isStale) Sorted.Sort(static (a, b) => Compare(a, b));
            _isStale = false;
            return new ListView<BoardVisual>(Sorted);
        }
    }

    /// <summary>A node's index in the traversal of all scenes' trees.</summary>
    public static int PlaceOf(Node node)
    {
        if (_treeVersion != World.OrderVersion) CountTree();
        return node.TreeOrder;
    }

    public static void Changed() => _isStale = true;

    public static void Add(BoardVisual visual)
    {
        Sorted.Add(visual);
        _isStale = true;
    }

    /// <summary>
    /// Removal leaves the rest in order, so nothing turns stale; a visual that was not added is
    /// ignored.
    /// </summary>
    public static void Remove(BoardVisual visual) => Sorted.Remove(visual);

    private static int Compare(BoardVisual a, BoardVisual b)
    {
        if (a.SortingLayer != b.SortingLayer) return a.SortingLayer.CompareTo(b.SortingLayer);
        return a.SortingOrder != b.SortingOrder ? a.SortingOrder.CompareTo(b.SortingOrder) : a.Node.TreeOrder.CompareTo(b.Node.TreeOrder);
    }

    private static void CountTree()
    {
        _treeVersion = World.OrderVersion;
        _isStale = true;
        _treeOrder = 0;
        foreach (var scene in SceneTree.Loaded) Count(scene.Roots);
        Count(SceneTree.Kept.Roots);
    }

    private static void Count(ListView<Node> nodes)
    {
        foreach (var node in nodes)
        {
            // Numbers a parent before its children: root A with children B and C, then root D, get
            // 0, 1, 2, 3.
            node.TreeOrder = _treeOrder++;
            Count(node.Children);
        }
    }
}
