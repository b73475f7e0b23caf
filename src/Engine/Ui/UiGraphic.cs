using System.Numerics;

namespace Starlume.Engine;

/// <summary>Something on a canvas that a finger can hit.</summary>
public interface ITouchable
{
    bool TakesTouches { get; }
    bool Contains(Vector2 world);
}

/// <summary>
/// A picture that fills its node's rectangle. Subclasses paint with the origin at the rectangle's top left, y downwards.
/// </summary>
public abstract class UiGraphic : Visual, ITouchable
{
    private bool _isBackdrop;

    /// <summary>Whether a finger hits it, or what lies behind.</summary>
    [Authored] public virtual bool TakesTouches { get; set; }

    /// <summary>Extends to the window's edges if it fills the screen: backdrops, shades behind popups.</summary>
    [Authored]
    public bool IsBackdrop
    {
        get => _isBackdrop;
        set
        {
            _isBackdrop = value;
            if (IsWorking) UiCanvas.SetBackdrop(this, value);
        }
    }

    /// <summary>
    /// Optional blend mode and shader. It costs a layer, and cuts off what is drawn beyond the rectangle, such as a glow.
    /// </summary>
    [Authored] public Material? Material { get; set; }

    public UiRect Rect => Node.Rect ?? Node.MakeRect();

    public virtual bool Contains(Vector2 world) => Rect.Contains(world);

    public override void OnEnable()
    {
        if (_isBackdrop) UiCanvas.SetBackdrop(this, true);
    }

    public override void OnDisable()
    {
        if (_isBackdrop) UiCanvas.SetBackdrop(this, false);
    }

    public sealed override void Draw(Painter painter)
    {
        var rect = Rect;
        var window = painter.Window;
        var bleed = _isBackdrop ? new Padding(-window.Left, -window.Top, window.Right - Screen.Width, window.Bottom - Screen.Height)
            : default;
        var canvas = painter.Canvas;
        var area = new Bounds(rect.Min - new Vector2(bleed.Left, bleed.Bottom), rect.Max + new Vector2(bleed.Right, bleed.Top));
        Material?.BeginLayer(canvas, area);
        canvas.Save();
        canvas.Translate(rect.Min.X - bleed.Left, rect.Max.Y + bleed.Top);
        canvas.Scale(1, -1);
        Paint(painter, rect.Size + bleed.Sum);
        canvas.Restore();
        Material?.EndLayer(canvas, area);
    }

    protected abstract void Paint(Painter painter, Vector2 size);
}

/// <summary>Draws nothing but takes touches: an invisible button, or a blocker.</summary>
public class UiTouchArea : UiGraphic
{
    public UiTouchArea() => TakesTouches = true;

    protected override void Paint(Painter painter, Vector2 size) { }
}
