using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A later layer is drawn over all of an earlier one.</summary>
public enum SortingLayer { Default, TopLayer }

/// <summary>
/// Something that cameras see on the board. Visuals are drawn by sorting layer, then by order, then in tree order.
/// </summary>
public abstract class BoardVisual : Visual
{
    private SortingLayer _sortingLayer;
    private int _sortingOrder;

    [Authored]
    public SortingLayer SortingLayer
    {
        get => _sortingLayer;
        set
        {
            if (_sortingLayer == value) return;
            _sortingLayer = value;
            BoardOrder.Changed();
        }
    }

    [Authored]
    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            if (_sortingOrder == value) return;
            _sortingOrder = value;
            BoardOrder.Changed();
        }
    }

    /// <summary>Belongs to the backdrop: it lies under everything else that its camera sees and reaches to the window's edges.</summary>
    [Authored] public bool IsBackdrop { get; set; }

    /// <summary>How it blends with what is below; null for normal alpha blending.</summary>
    [Authored] public Material? Material { get; set; }

    /// <summary>Its bounds in the world.</summary>
    public virtual Bounds Bounds => LocalBounds.Transformed(Node.WorldMatrix);

    /// <summary>Its bounds in its node's local space.</summary>
    protected internal abstract Bounds LocalBounds { get; }

    /// <summary>Inside a canvas it is the canvas that draws it, in the canvas's units.</summary>
    public override void OnEnable()
    {
        if (!Node.GetInParents<UiCanvas>().Alive()) BoardOrder.Add(this);
    }

    public override void OnDisable() => BoardOrder.Remove(this);

    public sealed override void Draw(Painter painter)
    {
        if (Material == null)
        {
            Draw(painter, SKBlendMode.SrcOver);
            return;
        }

        var bounds = LocalBounds;
        Material.Begin(painter.Canvas, bounds);
        Draw(painter, Material.InnerBlend);
        Material.End(painter.Canvas, bounds);
    }

    /// <summary>Draws in the node's local space, y upwards, with the given blend mode.</summary>
    protected abstract void Draw(Painter painter, SKBlendMode blend);
}
