using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// What visuals draw with: the canvas, standing in the space of whoever draws, and the opacity that lies over everything.
/// </summary>
public sealed class Painter
{
    private readonly Stack<float> _alphas = new();
    private readonly SKPaint _paint = new() { IsAntialias = true };

    public SKCanvas Canvas { get; internal set; } = null!;

    /// <summary>The opacity inherited from groups; <see cref="Fill"/> applies it.</summary>
    public float Alpha { get; private set; } = 1;

    /// <summary>The whole window in screen units: what fills the backdrop reaches beyond the screen's own area.</summary>
    public SKRect Window { get; internal set; }

    /// <summary>Pixels of the window for one screen unit.</summary>
    public float Density { get; internal set; } = 1;

    /// <summary>A paint of one colour, used again for the next call: do not keep it.</summary>
    public SKPaint Fill(Color color)
    {
        _paint.Reset();
        _paint.IsAntialias = true;
        _paint.ColorF = new SKColorF(color.R, color.G, color.B, color.A * Alpha);
        return _paint;
    }

    /// <summary>Steps into a node's space; <see cref="Leave"/> steps back.</summary>
    public void Enter(in Matrix3x2 space, float alpha = 1)
    {
        Canvas.Save();
        Canvas.Concat(new SKMatrix(space.M11, space.M21, space.M31, space.M12, space.M22, space.M32, 0, 0, 1));
        _alphas.Push(Alpha);
        Alpha *= alpha;
    }

    public void Leave()
    {
        Canvas.Restore();
        Alpha = _alphas.Pop();
    }
}
