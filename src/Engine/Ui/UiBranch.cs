using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A component that changes how its node and its descendants are drawn and touched.</summary>
public abstract class UiBranch : Component
{
    internal virtual float BranchAlpha => 1;

    /// <summary>About the middle of the rectangle; it changes the picture, never the layout.</summary>
    internal virtual float BranchScale => 1;

    /// <summary>Whether <see cref="Clip"/> clips the node's descendants.</summary>
    internal virtual bool Clips => false;

    internal virtual void Clip(SKCanvas canvas) { }

    internal virtual bool LetsTouchesIn(Vector2 point) => true;

    /// <summary>True if a touch at the point goes to the node itself, and to nothing below it.</summary>
    internal virtual bool KeepsTouch(Vector2 point) => false;

    /// <summary>Whether <see cref="DrawOver"/> has anything to draw.</summary>
    internal virtual bool DrawsOver => false;

    /// <summary>Draws after the node's children, in the node's space.</summary>
    internal virtual void DrawOver(Painter painter) { }
}
