using System.Numerics;

namespace Starlume.Engine;

/// <summary>What a group does with the width or height of its children.</summary>
public enum ChildSize
{
    /// <summary>The children keep their size.</summary>
    Own,

    /// <summary>The children get their preferred size.</summary>
    Preferred,

    /// <summary>The children fill the available space, shared between them.</summary>
    Fill,
}

/// <summary>Positions the active children of its node. While disabled it leaves them alone, so that they can be animated.</summary>
public abstract class UiLayoutGroup : UiArranger, IMeasured
{
    private readonly List<Node> _placed = [];
    private Padding _padding;
    private Vector2 _align = new(0, 1);

    [Authored] public Padding Padding { get => _padding; set => Set(ref _padding, value); }

    /// <summary>Alignment of the children in the free space: (0, 1) is the top left, (0.5, 0.5) the centre.</summary>
    [Authored] public Vector2 Align { get => _align; set => Set(ref _align, value); }

    Vector2? IMeasured.Measure(float width) => Measure(width);

    /// <summary>The size that all children need together.</summary>
    public abstract Vector2 Measure(float width);

    protected List<Node> Placed()
    {
        _placed.Clear();
        foreach (var child in Node.Children)
            if (child is { Active: true, Rect: not null, DestroyRequested: false }
                && child.Get<UiLayoutItem>() is not { IsIgnored: true, Enabled: true }) _placed.Add(child);
        return _placed;
    }

    /// <summary>Puts a child's rectangle at a place that is measured from the top left of the group's own.</summary>
    protected void Put(Node child, Vector2 topLeft, Vector2 size)
    {
        var rect = child.Rect!;
        rect.Size = size;
        var own = Node.Rect!;
        rect.LocalPosition = new Vector2(own.Min.X + topLeft.X, own.Max.Y - topLeft.Y - size.Y) + size * rect.Pivot;
    }
}
