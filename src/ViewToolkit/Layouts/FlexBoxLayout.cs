using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>
/// Lines up the children, each with a fixed length, the aspect of its sprite or a share of what is left, and stretches them across.
/// The container grows when they do not fit.
/// </summary>
public abstract class FlexBoxLayout : Component
{
    public Padding m_Padding;
    public int m_Spacing;

    /// <summary>One entry for each child. A template lists only those that are not fixed.</summary>
    public List<Flex> childFlexs = [];

    private bool _isApplying;
    private bool _hasNewChildren;

    public enum FlexMode { Flex = 1, Ratio = 2, Fixed = 3 }

    public abstract void ApplyLayout();

    /// <summary>Brings the entries into the order of the children; new children get default entries.</summary>
    public void ReGenerateFlex() =>
        childFlexs = [.. Node.Children.Select(child => childFlexs.Find(flex => flex.child == child) ?? new Flex { child = child })];

    public void CalculateRatios()
    {
        foreach (var flex in childFlexs)
            if (flex.child?.Get<UiImage>()?.Sprite.IfAlive() is { } sprite) flex.widthHeightratio = sprite.Size.X / sprite.Size.Y;
    }

    public override void OnEnable()
    {
        ReGenerateFlex();
        CalculateRatios();
        ApplyLayout();
    }

    public override void OnRectChange()
    {
        if (IsWorking) ApplyLayout();
    }

    public override void OnChildrenChange()
    {
        if (!IsWorking) return;
        ReGenerateFlex();
        ApplyLayout();
        // A node that is created under this one gets its own size only after this call.
        _hasNewChildren = true;
    }

    public override void OnLateFrame()
    {
        if (!_hasNewChildren) return;
        _hasNewChildren = false;
        ApplyLayout();
    }

    /// <summary>Stacks the entries from the low end of an axis: 0 from the left, 1 from the bottom.</summary>
    private protected void Arrange(int axis, IEnumerable<Flex> entries)
    {
        // Growing the container reports a change of size.
        if (_isApplying) return;
        _isApplying = true;
        try
        {
            Place(axis, entries);
        }
        finally
        {
            _isApplying = false;
        }
    }

    private void Place(int axis, IEnumerable<Flex> entries)
    {
        var placed = entries.Where(static flex => flex.apply && flex.child.Alive()).ToArray();
        var own = Node.MakeRect();
        var low = new Vector2(m_Padding.Left, m_Padding.Bottom);
        var across = 1 - axis;
        var margins = m_Padding.Sum[across];
        var used = m_Padding.Sum[axis] + m_Spacing * Math.Max(0, Node.Children.Count - 1);
        var totalWeight = 0;
        foreach (var flex in placed)
        {
            var rect = flex.child!.MakeRect();
            rect.AnchorMin = Vector2.Zero;
            rect.AnchorMax = Vector(0, 1);
            if (flex.flexMode == FlexMode.Flex)
            {
                totalWeight += flex.weight;
                continue;
            }

            var ratio = axis == 0 ? flex.widthHeightratio : 1 / flex.widthHeightratio;
            rect.SizeDelta = Vector(flex.flexMode == FlexMode.Ratio ? ratio * (own.Size[across] - margins) : rect.Size[axis], -margins);
            used += rect.Size[axis];
        }

        if (used > own.Size[axis]) own.Size = Vector(used, own.Size[across]);
        var share = totalWeight > 0 ? (own.Size[axis] - used) / totalWeight : 0;
        var position = low[axis];
        foreach (var flex in placed)
        {
            var rect = flex.child!.MakeRect();
            if (flex.flexMode == FlexMode.Flex) rect.SizeDelta = Vector(Math.Max(0, share * flex.weight), -margins);
            rect.AnchoredPosition = Vector(position + rect.Size[axis] * rect.Pivot[axis], low[across] - rect.Pivot[across] * margins);
            position += rect.Size[axis] + m_Spacing;
        }

        Vector2 Vector(float along, float other) => axis == 0 ? new(along, other) : new(other, along);
    }

    /// <summary>How one child gets its length.</summary>
    [AuthoredRecord]
    public sealed class Flex
    {
        /// <summary>False leaves the child where it is; it still counts for the spacing.</summary>
        public bool apply = true;

        public int weight = 1;

        /// <summary>Left unset, it acts as <see cref="FlexMode.Fixed"/>.</summary>
        public FlexMode flexMode;

        public float widthHeightratio = 1;
        public Node? child;
    }
}

/// <summary>A row; space that is left stays at its right end.</summary>
public sealed class HorizontalFlexBoxLayout : FlexBoxLayout
{
    public override void ApplyLayout() => Arrange(0, childFlexs);
}

/// <summary>A column that reads from top to bottom; space that is left stays above the first child.</summary>
public sealed class VerticalFlexBoxLayout : FlexBoxLayout
{
    public override void ApplyLayout() => Arrange(1, Enumerable.Reverse(childFlexs));
}
