using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// The scroll view's own bar, at its right edge, or at the bottom of a sideways view. Where the screen has a margin beside the view, the
/// bar stands there and covers no row. The thumb can be dragged, and a press beside it jumps there.
/// </summary>
public sealed partial class UiScroll
{
    /// <summary>The width of the strip that takes presses; a sideways view is often low and has less to spare.</summary>
    private float Gutter => Vertical ? 16 : 8;

    private const float BarInset = 8;
    private const float ShortestThumb = 44;

    /// <summary>Where the thumb is held, measured from its start; null while it is not held.</summary>
    private float? _thumbGrip;

    private float _barHover;
    private float _barAlpha;

    /// <summary>Off for pagers and for views that have a <see cref="UiScrollBar"/> of their own.</summary>
    [Authored] public bool ShowsBar { get; set; } = true;

    /// <summary>The content is longer than the view.</summary>
    public bool Overflows => Range > 1;

    internal override bool DrawsOver => HasBar && _barAlpha > 0;

    private bool HasBar => ShowsBar && Overflows && Track > ShortestThumb;
    private int Axis => Vertical ? 1 : 0;
    private float Track => Node.Rect!.Size[Axis] - 2 * BarInset;
    private float ThumbLength => Math.Max(ShortestThumb, Track * Node.Rect!.Size[Axis] / (Node.Rect.Size[Axis] + Range));
    private float ThumbStart => Node.Rect!.Min[Axis] + BarInset + Math.Clamp(Position[Axis], 0, 1) * (Track - ThumbLength);

    /// <summary>The width of the strip right of the view in which the bar stands.</summary>
    private float Beside =>
        Vertical && HasBar && Node.GetInParents<UiCanvas>()?.Node.Rect is { } screen && screen.Width - Node.Rect!.Width >= 2 * Gutter
            ? Gutter : 0;

    private float Range
    {
        get
        {
            Hidden(out var range);
            return range[Axis];
        }
    }

    internal override void DrawOver(Painter painter)
    {
        var rect = Node.Rect!;
        var width = Vertical ? 5 + 4 * _barHover : 3 + 2 * _barHover;
        var middle = Vertical ? rect.Max.X + Beside - Gutter / 2 : rect.Min.Y + 2.5f;
        Draw(rect.Min[Axis] + BarInset, Track, 0.08f * _barHover);
        Draw(ThumbStart, ThumbLength, (0.28f + 0.32f * _barHover) * _barAlpha);

        void Draw(float start, float length, float alpha)
        {
            var area = Vertical ? SKRect.Create(middle - width / 2, start, width, length)
                : SKRect.Create(start, middle - width / 2, length, width);
            if (alpha > 0) painter.Canvas.DrawRoundRect(area, width / 2, width / 2, painter.Fill(Color.White.WithAlpha(alpha)));
        }
    }

    private bool IsOnBar(Vector2 world)
    {
        if (!HasBar) return false;
        var local = Node.ToLocal(world);
        if (!Vertical) return Contains(world) && local.Y <= Node.Rect!.Min.Y + Gutter;
        var inwards = Node.Rect!.Max.X + Beside - local.X;
        return inwards >= 0 && inwards <= Gutter && local.Y >= Node.Rect.Min.Y && local.Y <= Node.Rect.Max.Y;
    }

    /// <summary>Only the mouse takes the thumb: a finger at the edge means to drag the content.</summary>
    private void GrabThumb(Press press)
    {
        if (press.Id != Touch.MouseId || !IsOnBar(press.World)) return;
        var grip = Node.ToLocal(press.World)[Axis] - ThumbStart;
        _thumbGrip = grip >= 0 && grip <= ThumbLength ? grip : ThumbLength / 2;
        MoveThumb(press);
    }

    private void MoveThumb(Press press)
    {
        if (_thumbGrip is not { } grip || !HasBar) return;
        var start = Node.ToLocal(press.World)[Axis] - grip - Node.Rect!.Min[Axis] - BarInset;
        var position = Position;
        position[Axis] = Math.Clamp(start / (Track - ThumbLength), 0, 1);
        Position = position;
    }

    /// <summary>An upright bar always shows; a sideways one only under the mouse.</summary>
    private void FadeBar(float seconds)
    {
        var isHeld = _thumbGrip != null;
        var isUnderMouse = UiHover.Hit?.IsWithin(Node) == true;
        var step = seconds / KeySeconds;
        _barHover = Math.Clamp(_barHover + (isHeld || (isUnderMouse && IsOnBar(Touches.Hover)) ? step : -step), 0, 1);
        _barAlpha = Vertical ? 1 : Math.Clamp(_barAlpha + (isHeld || isUnderMouse ? step : -step), 0, 1);
    }
}
