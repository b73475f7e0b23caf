using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// Caches the picture of something that is expensive to draw, such as a gradient or a glow, in the window's pixels, so that
/// showing it again is a plain copy. While it changes it is drawn directly; once it is stable it is baked again.
/// </summary>
/// <typeparam name="TLook">All that the picture depends on beside its size.</typeparam>
/// <param name="isSoft">It is a small blur, which looks the same when stretched: one picture serves a wide range of scales.</param>
internal sealed class BakedPicture<TLook>(bool isSoft = false) where TLook : struct, IEquatable<TLook>
{
    private const int FramesOfRest = 8;
    private const int MostPixels = 8_000_000;

    /// <summary>How much larger a baked picture may be shown before it is seen to be blurred.</summary>
    private const float MostStretch = 1.2f;
    private const float MostSoftStretch = 2;

    /// <summary>Turning a picture changes its computed scale in the last digits.</summary>
    private const float ScaleNoise = 1.0001f;

    private SKImage? _image;
    private (TLook Look, Vector2 Size, float Scale) _baked;
    private (TLook Look, Vector2 Size, float Scale) _wanted;
    private int _restingSince;
    private SKPoint _corner;

    /// <param name="reach">How far the picture goes beyond the size, on every side.</param>
    /// <param name="draw">Draws the picture with the origin at the top left of the size.</param>
    public void Paint<TOwner>(Painter painter, TLook look, Vector2 size, float reach, float alpha, TOwner owner,
        Action<TOwner, Painter, Vector2> draw)
    {
        if (alpha <= 0) return;
        painter.Enter(Matrix3x2.Identity, alpha);
        Paint(painter, look, size, reach, owner, draw);
        painter.Leave();
    }

    /// <summary>Bakes the picture ahead of its first use, for the scale that the painter has now.</summary>
    public void Prepare<TOwner>(Painter painter, TLook look, Vector2 size, float reach, TOwner owner, Action<TOwner, Painter, Vector2> draw)
    {
        if (_image == null && ScaleOf(painter.Canvas.TotalMatrix) is > 0 and var scale)
            Bake(painter, (look, size, scale), reach, owner, draw);
    }

    public void Forget()
    {
        _image?.Dispose();
        _image = null;
    }

    private static float ScaleOf(in SKMatrix matrix) => MathF.Sqrt(Math.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));

    private void Paint<TOwner>(Painter painter, TLook look, Vector2 size, float reach, TOwner owner, Action<TOwner, Painter, Vector2> draw)
    {
        var canvas = painter.Canvas;
        var matrix = canvas.TotalMatrix;
        var scale = ScaleOf(matrix);
        if (scale <= 0) return;
        var slack = isSoft ? MostSoftStretch : ScaleNoise;
        var isNear = scale <= _baked.Scale * slack && scale >= _baked.Scale / slack;
        var wanted = (look, size, isNear ? _baked.Scale : scale);
        if (!_wanted.Equals(wanted))
        {
            _wanted = wanted;
            _restingSince = Clock.Frame;
        }

        if (_image == null || (!_baked.Equals(wanted) && Clock.Frame - _restingSince >= FramesOfRest))
            Bake(painter, wanted, reach, owner, draw);
        // Another scale alone, as in a press or an opening popup, only stretches it.
        var isTooSmall = !isNear && scale > _baked.Scale * MostStretch;
        if (_image == null || !_baked.Look.Equals(look) || _baked.Size != size || isTooSmall) draw(owner, painter, size);
        else Show(canvas, matrix, reach, scale, painter.Fill(Color.White));
    }

    private void Show(SKCanvas canvas, SKMatrix matrix, float reach, float scale, SKPaint paint)
    {
        var corner = matrix.MapPoint(-reach, -reach);
        var movement = corner - _corner;
        _corner = corner;
        // Slow movement between pixels would be seen to jerk.
        var creeps = movement.Length is > 0 and < 1;
        if (creeps || _baked.Scale != scale || matrix is not { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 })
        {
            canvas.DrawImage(_image, SKRect.Create(-reach, -reach, _image!.Width / _baked.Scale, _image.Height / _baked.Scale),
                new SKSamplingOptions(SKFilterMode.Linear), paint);
            return;
        }

        // On whole pixels it is a plain copy, by far the fastest way without a graphics card.
        canvas.Save();
        canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(corner.X), MathF.Round(corner.Y)));
        canvas.DrawImage(_image, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), paint);
        canvas.Restore();
    }

    private void Bake<TOwner>(Painter painter, (TLook Look, Vector2 Size, float Scale) wanted, float reach, TOwner owner,
        Action<TOwner, Painter, Vector2> draw)
    {
        Forget();
        var pixels = Vector2.Max(Vector2.One, (wanted.Size + new Vector2(2 * reach)) * wanted.Scale);
        if (pixels.X * pixels.Y > MostPixels) return;
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(pixels.X), (int)MathF.Ceiling(pixels.Y)));
        if (surface == null) return;
        surface.Canvas.Scale(wanted.Scale);
        surface.Canvas.Translate(reach, reach);
        draw(owner, new Painter { Canvas = surface.Canvas, Window = painter.Window }, wanted.Size);
        _image = surface.Snapshot();
        _baked = wanted;
    }
}
