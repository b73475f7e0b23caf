/*
 * Paints a laid-out text's glow, outline and letters. The glow goes through a baked picture whose
 * key is the glow's strength and colour, not the letters, which is why a changed text needs
 * Forget. PrepareGlow and PaintGlow pass the same key, size and reach, and both leave the drawing
 * to DrawBlurred.
 */
using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Outline and glow of a text.</summary>
/// <param name="isSingleLetter">Its glow is small enough to be stretched in every frame instead of baked again.</param>
internal sealed class TextLook(bool isSingleLetter = false)
{
    private readonly BakedPicture<(float, Color)> _glow = new(isSoft: isSingleLetter);
    /// <summary>
    /// The filter is kept with the Glow it was made for and replaced when that differs.
    /// </summary>
    private (float Width, SKMaskFilter? Filter) _blur;

    public GradientFill Gradient { get; } = new() { Angle = -90 };
    public float Outline { get; set; }
    public Color OutlineColor { get; set; } = Color.Black;
    public float Glow { get; set; }
    public Color GlowColor { get; set; } = Color.White.WithAlpha(0.5f);

    /// <summary>How far the look reaches beyond the letters.</summary>
    public float Reach => Outline + Glow * 2;

    public void PaintGlow(Painter painter, TextLayout layout, float alpha)
    {
        if (Glow <= 0) return;
        _glow.Paint(painter, (Glow, GlowColor), SizeOf(layout), Reach, alpha, (this, layout), DrawGlow);
    }

    public void PrepareGlow(Painter painter, TextLayout layout) =>
        _glow.Prepare(painter, (Glow, GlowColor), SizeOf(layout), Reach, (this, layout), DrawGlow);

    public void PaintLetters(Painter painter, TextLayout layout, Color color)
    {
        if (Outline > 0)
        {
            // Takes on the text's alpha, so that outline and letters fade together.
            var outline = painter.Fill(OutlineColor.WithAlpha(OutlineColor.A * color.A));
            outline.Style = SKPaintStyle.Stroke;
            // A stroke is centred on the letter's edge and its inner half lies under the fill:
            // Outline 2 strokes 4 wide and shows 2 outside.
            outline.StrokeWidth = Outline * 2;
            outline.StrokeJoin = SKStrokeJoin.Round;
            layout.Paint(painter.Canvas, outline);
        }

        var paint = painter.Fill(color);
        Gradient.Apply(paint, layout.Size);
        layout.Paint(painter.Canvas, paint);
    }

    /// <summary>Invalidates the baked glow after the text has changed.</summary>
    public void Forget() => _glow.Forget();

    /// <summary>
    /// Counts from the layout's origin, as aligned letters begin at Left: 30 plus a width of 100
    /// gives 130.
    /// </summary>
    private static Vector2 SizeOf(TextLayout layout) => new(layout.Left + layout.Size.X, layout.Size.Y);

    private static void DrawGlow((TextLook Look, TextLayout Layout) text, Painter painter, Vector2 _) =>
        text.Look.DrawBlurred(painter, text.Layout);

    private void DrawBlurred(Painter painter, TextLayout layout)
    {
        if (_blur.Width != Glow)
        {
            _blur.Filter?.Dispose();
            // Sigma is half of Glow, so Reach leaves four sigmas: Glow 6 gives 3 and 12.
            _blur = (Glow, SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Glow / 2));
        }

        var paint = painter.Fill(GlowColor);
        paint.MaskFilter = _blur.Filter;
        layout.Paint(painter.Canvas, paint);
    }
}
