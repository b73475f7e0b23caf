using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Multiplies a picture by a colour; the filter for it is made when the colour changes. Opacity is the paint's own.</summary>
internal sealed class Tint
{
    private SKColorFilter? _filter;
    private SKColor _color = SKColors.White;

    public void Apply(SKPaint paint, Color color)
    {
        var opaque = (SKColor)new SKColorF(color.R, color.G, color.B);
        if (opaque != _color)
        {
            _color = opaque;
            _filter?.Dispose();
            _filter = opaque == SKColors.White ? null : SKColorFilter.CreateBlendMode(opaque, SKBlendMode.Modulate);
        }

        paint.ColorFilter = _filter;
    }
}
