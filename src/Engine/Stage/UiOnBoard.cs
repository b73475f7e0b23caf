using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// Shows a text, number or image of the canvas kit that stands on the same node among the visuals of the board, in their
/// order. A hundred of its units are one of the board's. For a whole panel on the board give a <see cref="UiCanvas"/> a camera.
/// </summary>
public sealed class UiOnBoard : BoardVisual
{
    protected internal override Bounds LocalBounds
    {
        get
        {
            if (Node.Rect is not { } rect) return default;
            return new Bounds(rect.Min / Sprite.PointsPerUnit, rect.Max / Sprite.PointsPerUnit);
        }
    }

    protected override void Draw(Painter painter, SKBlendMode blend)
    {
        painter.Enter(Matrix3x2.CreateScale(1 / Sprite.PointsPerUnit), Color.A);
        foreach (var component in Node.Components)
            if (component is UiGraphic { IsWorking: true } graphic) graphic.Draw(painter);
        painter.Leave();
    }
}
