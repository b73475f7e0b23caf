using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Draws hover and focus on any control, in the shape of the control's own image.</summary>
internal static class Highlight
{
    private const float RingGap = 4;
    private const float RingReach = 10;
    private const float ArriveSeconds = 0.12f;

    /// <summary>Room around a bare icon or text, which has no shape to follow.</summary>
    private const float BareMargin = 5;

    private static readonly Color Ring = new(0.96f, 0.95f, 1);
    private static readonly Color Halo = new(0.25f, 0.88f, 1);

    /// <summary>Lightens a control under the mouse. The painter stands in the world's space.</summary>
    public static void DrawHover(Painter painter, Node node, float amount)
    {
        // A patch would not fit a picture's own outline.
        if (node.Get<UiImage>() is { Sprite.IsDestroyed: false, Radius: 0 }) return;
        var (area, radius) = ShapeOf(node);
        painter.Enter(node.WorldMatrix);
        painter.Canvas.DrawRoundRect(area, radius, radius, painter.Fill(Color.White.WithAlpha(0.1f * amount)));
        painter.Leave();
    }

    /// <summary>A bright ring with a soft halo that closes in on the control. Strokes stand in for a blur, which is expensive.</summary>
    public static void DrawFocus(Painter painter, Node node, float alpha)
    {
        var arrived = Math.Min(1, (float)(Clock.RealTime - UiFocus.Since) / ArriveSeconds);
        if (arrived < 0) return;
        arrived *= 2 - arrived;
        var (area, radius) = ShapeOf(node);
        var gap = RingGap + 5 * (1 - arrived);
        if (Controls.IsBackdrop(node))
        {
            gap = -10;
            radius = 34;
        }

        area.Inflate(gap, gap);
        radius += gap;
        KeepOnScreen(ref area, node);
        painter.Enter(Matrix3x2.Identity, alpha * (0.4f + 0.6f * arrived));
        ClipToMasks(painter.Canvas, node);
        painter.Enter(node.WorldMatrix);
        Stroke(painter, area, radius, 10, Halo.WithAlpha(0.13f));
        Stroke(painter, area, radius, 6, Halo.WithAlpha(0.32f));
        Stroke(painter, area, radius, 2.5f, Ring);
        painter.Leave();
        painter.Leave();
    }

    /// <summary>Moves the sides of a ring that would lie just beyond the screen's edges to their inner side.</summary>
    private static void KeepOnScreen(ref SKRect area, Node node)
    {
        var (min, max) = node.ScreenBounds();
        var size = node.Rect!.Size;
        if (min.X >= max.X || min.Y >= max.Y || size.X <= 0 || size.Y <= 0) return;
        var scale = size / (max - min);
        // Whatever is scrolled out of the screen keeps its ring there.
        var most = new Vector2(RingReach * 2);
        var low = Vector2.Clamp(new Vector2(RingReach) - min, Vector2.Zero, most) * scale;
        var high = Vector2.Clamp(max - Screen.Size + new Vector2(RingReach), Vector2.Zero, most) * scale;
        area = new SKRect(area.Left + low.X, area.Top + low.Y, area.Right - high.X, area.Bottom - high.Y);
    }

    /// <summary>The masks above cut the ring too, but leave it room around a control that stands at their very edge.</summary>
    private static void ClipToMasks(SKCanvas canvas, Node node)
    {
        for (var above = node.Parent; above.Alive() && !UiCanvas.HasOwnCanvas(above); above = above.Parent)
        {
            if (above.Get<UiMask>() is not { IsWorking: true } || above.Rect is not { } rect) continue;
            var (min, max) = new Bounds(rect.Min - new Vector2(RingReach), rect.Max + new Vector2(RingReach)).Transformed(
                above.WorldMatrix);
            canvas.ClipRect(new SKRect(min.X, min.Y, max.X, max.Y));
        }
    }

    private static void Stroke(Painter painter, SKRect area, float radius, float width, Color color)
    {
        var paint = painter.Fill(color);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        painter.Canvas.DrawRoundRect(area, radius, radius, paint);
    }

    private static (SKRect Area, float Radius) ShapeOf(Node node)
    {
        var rect = node.Rect!;
        var area = new SKRect(rect.Min.X, rect.Min.Y, rect.Max.X, rect.Max.Y);
        var radius = RadiusOf(node, rect.Size);
        for (var i = 0; radius == null && i < node.Children.Count; i++) radius = RadiusOf(node.Children[i], rect.Size);
        if (radius == null || Math.Min(area.Width, area.Height) < 20)
        {
            area.Inflate(Math.Max(BareMargin, 16 - area.Width / 2), Math.Max(BareMargin, 16 - area.Height / 2));
            radius = 20;
        }

        return (area, Math.Min(radius.Value, Math.Min(area.Width, area.Height) / 2));
    }

    /// <summary>The corner radius of the node's image, if that is a shape of the given size. A picture has an outline of its own.</summary>
    private static float? RadiusOf(Node node, Vector2 size) =>
        node.Get<UiImage>() is { IsWorking: true, Icon: null or "" } image and not { Sprite: not null, Radius: 0 }
        && Vector2.Distance(image.Rect.Size, size) < 1
            ? image.Radius : null;
}
