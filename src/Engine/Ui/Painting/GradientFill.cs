/*
 * Gives a paint a gradient shader that is kept between calls. Setters only drop the shader; the
 * next Apply makes it again, as it also does when the size differs from the last one.
 */
using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A linear or four-corner gradient over a rectangle; its shader is made when something changes.</summary>
internal sealed class GradientFill
{
    private SKShader? _shader;
    private Vector2 _size;
    private Color[]? _colors;
    private float _angle;
    private bool _isAtCorners;

    public Color[]? Colors
    {
        get => _colors;
        set
        {
            // The array is kept, not copied, so changing a colour inside it shows only after the
            // property is set again or the shader is remade for another reason.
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

    public bool IsAtCorners
    {
        get => _isAtCorners;
        set
        {
            _isAtCorners = value;
            Forget();
        }
    }

    public void Apply(SKPaint paint, Vector2 size)
    {
        // Without colours the paint keeps whatever shader it had.
        if (_colors is not { Length: > 0 }) return;
        if (_shader == null || _size != size) Make(size);
        paint.Shader = _shader;
    }

    private void Make(Vector2 size)
    {
        Forget();
        _size = size;
        // Any other number of colours falls through to the linear gradient, even with IsAtCorners
        // set.
        if (_isAtCorners && _colors!.Length == 4)
        {
            _shader = BetweenCorners(_colors, size);
            return;
        }

        var (sin, cos) = MathF.SinCos(_angle * MathF.PI / 180);
        // The canvas's y runs downwards, so sin is negated: 0 degrees points right and 90 points
        // up.
        var direction = new Vector2(cos, -sin);
        // Half the rectangle's extent along the direction, so the end colours just reach its
        // outermost corners. For 100 by 50, an angle of 0 runs from (0, 25) to (100, 25), and 90
        // from (50, 50) to (50, 0).
        var half = direction * (Math.Abs(size.X * cos) + Math.Abs(size.Y * sin)) / 2;
        Vector2 from = size / 2 - half, to = size / 2 + half;
        _shader = SKShader.CreateLinearGradient(
            new SKPoint(from.X, from.Y),
            new SKPoint(to.X, to.Y),
            Array.ConvertAll(_colors!, static color => (SKColor)new SKColorF(color.R, color.G, color.B, color.A)),
            SKShaderTileMode.Clamp);
    }

    /// <summary>Four pixels, stretched so that their centres lie on the corners.</summary>
    private static SKShader BetweenCorners(Color[] colors, Vector2 size)
    {
        using var bitmap = new SKBitmap(2, 2);
        // Pixels go row by row while the colours go clockwise from the top left, hence 3 before 2.
        bitmap.Pixels = [colors[0].ToPixel(), colors[1].ToPixel(), colors[3].ToPixel(), colors[2].ToPixel()];
        using var image = SKImage.FromBitmap(bitmap);
        // For a width of 100, the pixel centres 0.5 and 1.5 land on 50 - 50 = 0 and 150 - 50 =
        // 100.
        var stretch = SKMatrix.CreateScaleTranslation(size.X, size.Y, -size.X / 2, -size.Y / 2);
        return image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear), stretch);
    }

    private void Forget()
    {
        _shader?.Dispose();
        _shader = null;
    }
}
