using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Shows only what lies inside the node's rectangle, with round corners if wanted; the rest takes no touches either.</summary>
public sealed class UiMask : UiBranch
{
    private SKRoundRect? _shape;

    [Authored] public float Radius { get; set; }

    internal override bool Clips => true;

    internal override void Clip(SKCanvas canvas)
    {
        if (Node.Rect is not { } rect) return;
        var area = new SKRect(rect.Min.X, rect.Min.Y, rect.Max.X, rect.Max.Y);
        if (Radius <= 0)
        {
            canvas.ClipRect(area, antialias: true);
            return;
        }

        _shape ??= new SKRoundRect();
        var radius = Math.Min(Radius, Math.Min(area.Width, area.Height) / 2);
        _shape.SetRect(area, radius, radius);
        canvas.ClipRoundRect(_shape, antialias: true);
    }

    internal override bool LetsTouchesIn(Vector2 point) => Node.Rect?.Contains(point) ?? true;
}
