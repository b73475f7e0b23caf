namespace Starlume.Engine;

/// <summary>A named set of root nodes that is loaded and unloaded together.</summary>
public sealed class Scene(string name)
{
    internal List<Node> RootList { get; } = [];

    public string Name => name;
    public ListView<Node> Roots => new(RootList);
    public bool IsLoaded { get; internal set; }

    internal void Adopt(Node node)
    {
        node.Scene = this;
        RootList.Add(node);
        World.OrderChanged();
    }

    internal void Release(Node node)
    {
        RootList.Remove(node);
        World.OrderChanged();
    }
}
