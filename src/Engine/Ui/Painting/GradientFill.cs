using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A linear gradient over a rectangle; its shader is made when something changes.</summary>
internal sealed class GradientFill
{
    private SKShader? _shader;
    private Vector2 _size;
    private Color[]? _colors;
    private float _angle;

    public Color[]? Colors
    {
        get => _colors;
        set
        {
            _colors = value;
            Forget();
        }
    }

    public float Angle
    {
        get => _angle;
        set
        {
            if (_angle == value) return;
            _angle = value;
            Forget();
        }
    }

    public void Apply(SKPaint paint, Vector2 size)
    {
        if (_colors is not { Length: > 0 }) return;
        if (_shader == null || _size != size) Make(size);
        paint.Shader = _shader;
    }

    private void Make(Vector2 size)
    {
        Forget();
        _size = size;
        var (sin, cos) = MathF.SinCos(_angle * MathF.PI / 180);
        var direction = new Vector2(cos, -sin);
        var half = direction * (Math.Abs(size.X * cos) + Math.Abs(size.Y * sin)) / 2;
        Vector2 from = size / 2 - half, to = size / 2 + half;
        _shader = SKShader.CreateLinearGradient(
            new SKPoint(from.X, from.Y),
            new SKPoint(to.X, to.Y),
            Array.ConvertAll(_colors!, static color => (SKColor)new SKColorF(color.R, color.G, color.B, color.A)),
            SKShaderTileMode.Clamp);
    }

    private void Forget()
    {
        _shader?.Dispose();
        _shader = null;
    }
}
