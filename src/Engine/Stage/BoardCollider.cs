using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// An area of the board that fingers hit. Where several overlap, a press goes to the one of the highest order, then to the
/// one that comes last in the tree. There is no physics.
/// </summary>
public abstract class BoardCollider : Component
{
    private static readonly List<BoardCollider> Working = [];

    [Authored] public int Order { get; set; }

    public abstract Bounds Bounds { get; }

    public abstract bool Contains(Vector2 world);

    public override void OnEnable() => Working.Add(this);
    public override void OnDisable() => Working.Remove(this);

    /// <summary>The topmost collider at a point of the world, on the layers of the mask.</summary>
    public static BoardCollider? At(Vector2 world, int layerMask = -1)
    {
        BoardCollider? top = null;
        foreach (var collider in Working)
            if (collider.IsOn(layerMask) && (!top.Alive() || collider.IsAbove(top)) && collider.Bounds.Contains(world)
                && collider.Contains(world)) top = collider;
        return top;
    }

    /// <summary>Writes the colliders whose bounds touch an area, in no order, until the buffer is full; returns how many.</summary>
    public static int Overlapping(in Bounds area, int layerMask, Span<BoardCollider> found)
    {
        var count = 0;
        foreach (var collider in Working)
            if (count < found.Length && collider.IsOn(layerMask) && collider.Bounds.Overlaps(area)) found[count++] = collider;
        return count;
    }

    private bool IsOn(int layerMask) => (layerMask >> Node.Layer & 1) != 0;

    private bool IsAbove(BoardCollider other) =>
        Order != other.Order ? Order > other.Order : BoardOrder.PlaceOf(Node) >= BoardOrder.PlaceOf(other.Node);
}

/// <summary>A rectangle that moves, scales and turns with its node.</summary>
public sealed class BoxCollider : BoardCollider
{
    /// <summary>The rectangle's middle in the node's own space.</summary>
    [Authored] public Vector2 Offset { get; set; }

    [Authored] public Vector2 Size { get; set; } = Vector2.One;

    public override Bounds Bounds => Bounds.Around(Offset, Size).Transformed(Node.WorldMatrix);

    public override bool Contains(Vector2 world) => Bounds.Around(Offset, Size).Contains(Node.ToLocal(world));
}

/// <summary>A closed polygon in the node's local space.</summary>
public sealed class PolygonCollider : BoardCollider
{
    private readonly List<Vector2> _points = [];
    private Bounds _own;

    /// <summary>A copy of the points.</summary>
    [Authored]
    public Vector2[] Points
    {
        get => [.. _points];
        set => SetPoints(value);
    }

    public override Bounds Bounds => _own.Transformed(Node.WorldMatrix);

    public void SetPoints(ReadOnlySpan<Vector2> points)
    {
        _points.Clear();
        _points.AddRange(points);
        _own = default;
        for (var i = 0; i < points.Length; i++)
            _own = i == 0 ? new Bounds(points[i], points[i])
                : new Bounds(Vector2.Min(_own.Min, points[i]), Vector2.Max(_own.Max, points[i]));
    }

    public override bool Contains(Vector2 world)
    {
        var point = Node.ToLocal(world);
        var inside = false;
        for (int i = 0, last = _points.Count - 1; i < _points.Count; last = i++)
        {
            Vector2 a = _points[i], b = _points[last];
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X) inside = !inside;
        }

        return inside;
    }
}
