using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Shows only what lies inside the node's rectangle, with round corners if wanted; the rest takes no touches either.</summary>
public sealed class UiMask : UiBranch
{
    private SKRoundRect? _shape;

    [Authored] public float Radius { get; set; }

    /// <summary>
    /// A picture, stretched over the rectangle, whose opacity cuts the shape. It costs a layer: prefer a radius where that will do.
    /// </summary>
    [Authored] public Sprite? Sprite { get; set; }

    /// <summary>Shows what lies outside the rectangle instead. A sprite is then ignored.</summary>
    [Authored] public bool IsInverted { get; set; }

    /// <summary>A strip right of the rectangle that shows too, for a scroll view's bar.</summary>
    internal float Beside { get; set; }

    internal override bool Clips => true;
    internal override bool DrawsOver => Sprite.Alive() && !IsInverted && Node.Rect != null;

    internal override void Clip(SKCanvas canvas)
    {
        if (Node.Rect is not { } rect) return;
        var area = new SKRect(rect.Min.X, rect.Min.Y, rect.Max.X + Beside, rect.Max.Y);
        var operation = IsInverted ? SKClipOperation.Difference : SKClipOperation.Intersect;
        if (Radius <= 0)
        {
            // A soft edge would let a rim of the layer through, where the picture covers it only in part.
            canvas.ClipRect(area, operation, antialias: !DrawsOver);
        }
        else
        {
            _shape ??= new SKRoundRect();
            var radius = Math.Min(Radius, Math.Min(area.Width, area.Height) / 2);
            _shape.SetRect(area, radius, radius);
            canvas.ClipRoundRect(_shape, operation, antialias: true);
        }

        if (DrawsOver) canvas.SaveLayer();
    }

    /// <summary>Cuts the layer that <see cref="Clip"/> began, and ends it.</summary>
    internal override void DrawOver(Painter painter)
    {
        var rect = Node.Rect!;
        var paint = painter.Fill(Color.White);
        paint.Color = SKColors.White;
        paint.IsAntialias = false;
        paint.BlendMode = SKBlendMode.DstIn;
        painter.Canvas.Scale(1, -1);
        SpritePaint.Draw(painter.Canvas, Sprite!, new SKRect(rect.Min.X, -rect.Max.Y, rect.Max.X, -rect.Min.Y), ImageKind.Sliced, paint);
        painter.Canvas.Restore();
    }

    internal override bool LetsTouchesIn(Vector2 point) => Node.Rect is not { } rect || rect.Contains(point, Beside) != IsInverted;
}
