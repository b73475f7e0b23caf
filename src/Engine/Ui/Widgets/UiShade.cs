using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Darkens everything but one node, which alone can still be touched: for tutorials.</summary>
public sealed class UiShade : UiGraphic
{
    private readonly SKRoundRect _hole = new();

    public UiShade()
    {
        Color = Color.Black.WithAlpha(0.7f);
        TakesTouches = IsBackdrop = true;
    }

    /// <summary>What stays bright, also on another canvas; none for a plain shade.</summary>
    [Authored] public Node? Target { get; set; }

    /// <summary>Room left around it.</summary>
    [Authored] public float Margin { get; set; } = 8;

    /// <summary>The corner radius of the hole; if negative, that of the target's image.</summary>
    [Authored] public float Radius { get; set; } = -1;

    public override bool Contains(Vector2 world) => base.Contains(world) && !(Target?.Rect is { } target && target.Contains(world));

    protected override void Paint(Painter painter, Vector2 size)
    {
        var canvas = painter.Canvas;
        if (Target.Alive() && Target.Rect is { } target)
        {
            var (a, b) = (Node.ToLocal(Target.ToWorld(target.Min)), Node.ToLocal(Target.ToWorld(target.Max)));
            // The origin is the picture's top left, which lies outside the rectangle where the window is larger.
            var middle = (Rect.Min + Rect.Max) / 2;
            var area = new SKRect(a.X - middle.X, middle.Y - b.Y, b.X - middle.X, middle.Y - a.Y);
            area.Offset(size.X / 2, size.Y / 2);
            area.Inflate(Margin, Margin);
            var radius = Radius >= 0 ? Radius : Math.Min((Target.Get<UiImage>()?.Radius ?? 0) + Margin, Math.Min(area.Width, area.Height) / 2);
            _hole.SetRect(area, radius, radius);
            canvas.ClipRoundRect(_hole, SKClipOperation.Difference, antialias: true);
        }

        canvas.DrawRect(0, 0, size.X, size.Y, painter.Fill(Color));
    }
}
