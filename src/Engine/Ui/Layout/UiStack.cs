/*
 * Lines up children along one axis, which UiRow and UiColumn choose through Along: 0 for X, 1 for
 * Y. Measure sums the sizes on that axis and takes the largest on the other. Arrange first
 * collects sizes from SizeOf, then shares the room left over or missing by Weight and puts each
 * child at a running offset from the top left. Between those two steps _sizes matches the children
 * index for index.
 */
using System.Numerics;

namespace Starlume.Engine;

/// <summary>Children side by side, from left to right.</summary>
public sealed class UiRow : UiStack
{
    private protected override int Along => 0;
}

/// <summary>Children below each other, from the top.</summary>
public sealed class UiColumn : UiStack
{
    private protected override int Along => 1;
}

/// <summary>What rows and columns share.</summary>
public abstract class UiStack : UiLayoutGroup
{
    private readonly List<Vector2> _sizes = [];
    private float _spacing;
    private ChildSize _childWidth;
    private ChildSize _childHeight;

    [Authored] public float Spacing { get => _spacing; set => Set(ref _spacing, value); }
    [Authored] public ChildSize ChildWidth { get => _childWidth; set => Set(ref _childWidth, value); }
    [Authored] public ChildSize ChildHeight { get => _childHeight; set => Set(ref _childHeight, value); }

    private protected abstract int Along { get; }

    public override Vector2 Measure(float width)
    {
        int along = Along, across = 1 - along;
        var sum = Vector2.Zero;
        var children = Placed();
        foreach (var child in children)
        {
            // Each child is measured against the full inner width, as if it were alone, even in a
            // row.
            var size = SizeOf(child, width - Padding.Sum.X);
            sum[along] += size[along];
            sum[across] = Math.Max(sum[across], size[across]);
        }

        sum[along] += Spacing * Math.Max(0, children.Count - 1);
        return sum + Padding.Sum;
    }

    internal override void Arrange()
    {
        int along = Along, across = 1 - along;
        var room = Node.MakeRect().Size - Padding.Sum;
        var children = Placed();
        _sizes.Clear();
        float used = Spacing * Math.Max(0, children.Count - 1), weights = 0;
        foreach (var child in children)
        {
            var size = SizeOf(child, room.X);
            // Starting from zero leaves the whole length, less spacing, to be shared out by weight
            // below.
            if (Kind(along) == ChildSize.Fill) size[along] = 0;
            if (Kind(across) == ChildSize.Fill) size[across] = room[across];
            _sizes.Add(size);
            used += size[along];
        }

        // Negative when the children need more than there is.
        var free = room[along] - used;
        foreach (var child in children) weights += Weight(child, free);
        var place = new Vector2(Padding.Left, Padding.Top);
        // Alignment matters only if no child takes up the free room. Places count from the top but
        // Align.Y from the bottom, hence the 1 - Align.Y.
        if (weights == 0) place[along] += free * (along == 0 ? Align.X : 1 - Align.Y);
        for (var i = 0; i < children.Count; i++)
        {
            var size = _sizes[i];
            // With 100 free, two children of 100 weighted 1 and 3 become 125 and 175. Missing room
            // is taken away by the same shares, but no size drops below zero.
            if (weights > 0) size[along] = Math.Max(0, size[along] + free * Weight(children[i], free) / weights);
            // A text that got less width than it wanted has more lines now.
            if (along == 0 && _childHeight == ChildSize.Preferred && size.X < _sizes[i].X)
                size.Y = SizeOf(children[i], size.X).Y;
            var corner = place;
            corner[across] += (room[across] - size[across]) * (across == 0 ? Align.X : 1 - Align.Y);
            Put(children[i], corner, size);
            place[along] += size[along] + Spacing;
        }
    }

    private ChildSize Kind(int axis) => axis == 0 ? _childWidth : _childHeight;

    private float Weight(Node child, float free)
    {
        // Shrinks counts as a weight of at least 1, but only while room is missing.
        var flexible = child.Get<UiLayoutItem>() is { Enabled: true } item ? Math.Max(item.Flexible, item.Shrinks && free < 0 ? 1 : 0) : 0;
        // Under Fill, a child without a weight of its own gets 1, so one with Flexible 2 receives
        // twice its share.
        return flexible == 0 && Kind(Along) == ChildSize.Fill ? 1 : flexible;
    }

    private Vector2 SizeOf(Node child, float width)
    {
        var own = child.Rect!.Size;
        if (_childWidth == ChildSize.Own && _childHeight == ChildSize.Own) return own;
        // A wrapped text's height follows from the width that it will really have.
        var wanted = Layout.Measure(child, _childWidth == ChildSize.Own ? own.X : width);
        return new Vector2(_childWidth == ChildSize.Own ? own.X : wanted.X, _childHeight == ChildSize.Own ? own.Y : wanted.Y);
    }
}
