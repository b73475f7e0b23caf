using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// What visuals draw with: the canvas, transformed to the drawing visual's space, and the inherited opacity.
/// </summary>
public sealed class Painter
{
    private readonly Stack<float> _alphas = new();
    private readonly SKPaint _paint = new() { IsAntialias = true };

    public SKCanvas Canvas { get; internal set; } = null!;

    /// <summary>The opacity inherited from groups; <see cref="Fill"/> applies it.</summary>
    public float Alpha { get; private set; } = 1;

    /// <summary>True when drawing on the GPU, where gradients and shapes are cheap.</summary>
    public bool IsOnCard { get; internal set; }

    /// <summary>The whole window in screen units: what fills the backdrop reaches beyond the screen's own area.</summary>
    public SKRect Window { get; internal set; }

    /// <summary>A paint of one colour, reused by the next call: do not keep it.</summary>
    public SKPaint Fill(Color color)
    {
        _paint.Reset();
        _paint.IsAntialias = true;
        _paint.ColorF = new SKColorF(color.R, color.G, color.B, color.A * Alpha);
        return _paint;
    }

    /// <summary>
    /// Draws a visual at its node's transform. One that throws is logged and disabled, so that the rest of the
    /// picture stays.
    /// </summary>
    public void Draw(Visual visual)
    {
        var saves = Canvas.Save();
        var alpha = Alpha;
        var depth = _alphas.Count;
        try
        {
            Enter(visual.Node.WorldMatrix);
            visual.Draw(this);
            Leave();
        }
        catch (Exception exception)
        {
            GiveUp(visual, exception);
            while (_alphas.Count > depth) _alphas.Pop();
            Alpha = alpha;
        }

        Canvas.RestoreToCount(saves);
    }

    private static void GiveUp(Visual visual, Exception exception)
    {
        EngineLog.Exception(exception, visual);
        // Later, since whoever draws is walking through the visuals.
        MainQueue.Post(() => visual.Enabled = false);
    }

    /// <summary>Applies a node's transform; <see cref="Leave"/> restores the previous one.</summary>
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
