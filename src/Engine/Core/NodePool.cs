namespace Starlume.Engine;

/// <summary>
/// Copies of a node that are used again instead of being destroyed. Taking and returning allocate nothing once enough copies
/// exist. The copies live and die with their parent.
/// </summary>
/// <param name="deactivates">False leaves returned nodes active, for owners that move them out of sight, which is cheaper.</param>
public sealed class NodePool(Node template, Node parent, bool deactivates = true)
{
    private readonly List<Node> _free = new(32);

    /// <summary>The nodes that wait to be taken.</summary>
    public ListView<Node> Free => new(_free);

    /// <summary>An active node: the one returned last, or a new copy. It still shows what its last user put there.</summary>
    public Node Take()
    {
        while (_free.Count > 0)
        {
            var node = _free[^1];
            _free.RemoveAt(_free.Count - 1);
            if (!node.Alive()) continue;
            node.Active = true;
            return node;
        }

        return template.Copy(parent, static copy => copy.Active = true);
    }

    /// <summary>Takes a node back; returning it twice does no harm.</summary>
    public void Return(Node node)
    {
        if (!node.Alive() || _free.Contains(node)) return;
        node.SetParent(parent);
        if (deactivates) node.Active = false;
        _free.Add(node);
    }

    /// <summary>Destroys the free nodes.</summary>
    public void Clear()
    {
        foreach (var node in _free) node.Destroy();
        _free.Clear();
    }
}
