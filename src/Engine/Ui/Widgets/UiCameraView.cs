using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Shows live what a camera sees, all of its height, in the rectangle. The camera is usually off the screen itself.</summary>
public sealed class UiCameraView : UiGraphic
{
    [Authored] public Camera? Camera { get; set; }

    protected override void Paint(Painter painter, Vector2 size)
    {
        if (!Camera.Alive()) return;
        // The board's y runs upwards.
        painter.Canvas.Translate(0, size.Y);
        painter.Canvas.Scale(1, -1);
        painter.Enter(Matrix3x2.Identity, Color.A);
        Camera.DrawInto(painter, new SKRect(0, 0, size.X, size.Y));
        painter.Leave();
    }
}
