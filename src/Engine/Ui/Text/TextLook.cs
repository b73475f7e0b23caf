using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Outline and glow of a text. The glow is blurred once into a picture and tinted when it is drawn.</summary>
internal sealed class TextLook
{
    private SKImage? _glowPicture;
    private float _glowDensity;

    public float Outline { get; set; }
    public Color OutlineColor { get; set; } = Color.Black;
    public float Glow { get; set; }
    public Color GlowColor { get; set; } = Color.White.WithAlpha(0.5f);
    public Vector2 GlowOffset { get; set; }

    /// <summary>How far the look reaches beyond the letters.</summary>
    public float Reach => Outline + Glow * 2 + Math.Max(Math.Abs(GlowOffset.X), Math.Abs(GlowOffset.Y));

    public void Paint(Painter painter, TextLayout layout, Color color)
    {
        var canvas = painter.Canvas;
        if (Glow > 0) PaintGlow(painter, layout, color.A);
        if (Outline > 0)
        {
            var outline = painter.Fill(OutlineColor.WithAlpha(OutlineColor.A * color.A));
            outline.Style = SKPaintStyle.Stroke;
            outline.StrokeWidth = Outline * 2;
            outline.StrokeJoin = SKStrokeJoin.Round;
            layout.Paint(canvas, outline);
        }

        layout.Paint(canvas, painter.Fill(color));
    }

    public void Forget()
    {
        _glowPicture?.Dispose();
        _glowPicture = null;
    }

    private void PaintGlow(Painter painter, TextLayout layout, float alpha)
    {
        if (_glowPicture == null || _glowDensity != painter.Density) Bake(layout, painter.Density);
        var margin = Glow * 2;
        var area = SKRect.Create(-margin + GlowOffset.X, -margin - GlowOffset.Y, _glowPicture!.Width / _glowDensity * 2, _glowPicture.Height / _glowDensity * 2);
        painter.Canvas.DrawImage(_glowPicture, area, new SKSamplingOptions(SKFilterMode.Linear), painter.Fill(GlowColor.WithAlpha(GlowColor.A * alpha)));
    }

    /// <summary>Half the window's density is enough for something blurred.</summary>
    private void Bake(TextLayout layout, float density)
    {
        Forget();
        _glowDensity = density;
        var margin = Glow * 2;
        var scale = density / 2;
        var width = (int)MathF.Ceiling((layout.Left + layout.Size.X + 2 * margin) * scale);
        var height = (int)MathF.Ceiling((layout.Size.Y + 2 * margin) * scale);
        using var surface = SKSurface.Create(new SKImageInfo(Math.Max(width, 1), Math.Max(height, 1), SKColorType.Alpha8));
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Glow / 2 * scale);
        using var paint = new SKPaint { IsAntialias = true, MaskFilter = blur };
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(margin, margin);
        layout.Paint(surface.Canvas, paint);
        _glowPicture = surface.Snapshot();
    }
}
