namespace Starlume.Engine;

public sealed partial class Node
{
    /// <summary>
    /// Copies the node and its descendants under a parent; the copy's callbacks run before the call returns,
    /// after <paramref name="prepare"/>.
    /// </summary>
    public Node Copy(Node? parent = null, Action<Node>? prepare = null)
    {
        var copy = NodeCopy.Make(this, parent);
        prepare?.Invoke(copy);
        copy.Wake();
        return copy;
    }
}
