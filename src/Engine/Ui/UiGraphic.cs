using System.Numerics;
using SkiaSharp;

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
    /// <summary>Whether a finger hits it, or what lies behind.</summary>
    [Authored] public virtual bool TakesTouches { get; set; }

    public UiRect Rect => Node.Rect ?? Node.MakeRect();

    public bool Contains(Vector2 world) => Rect.Contains(world);

    public sealed override void Draw(Painter painter)
    {
        var rect = Rect;
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.Translate(rect.Min.X, rect.Max.Y);
        canvas.Scale(1, -1);
        Paint(painter, rect.Size);
        canvas.Restore();
    }

    protected abstract void Paint(Painter painter, Vector2 size);
}

/// <summary>Draws nothing but takes touches: an invisible button, or a shield before what lies behind.</summary>
public sealed class UiTouchArea : UiGraphic
{
    public UiTouchArea() => TakesTouches = true;

    protected override void Paint(Painter painter, Vector2 size) { }
}
