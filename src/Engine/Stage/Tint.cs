using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Multiplies a picture by a colour. Opacity is the paint's own.</summary>
internal sealed class Tint
{
    /// <summary>A fade passes through many colours; the cache starts again when it is full.</summary>
    private const int MostFilters = 256;

    /// <summary>Shared, since pooled effects take the same few colours in turn.</summary>
    private static readonly Dictionary<SKColor, SKColorFilter> Filters = [];

    private SKColorFilter? _filter;
    private SKColor _color = SKColors.White;

    public void Apply(SKPaint paint, Color color)
    {
        var opaque = (SKColor)new SKColorF(color.R, color.G, color.B);
        if (opaque != _color)
        {
            _color = opaque;
            _filter = opaque == SKColors.White ? null : FilterFor(opaque);
        }

        paint.ColorFilter = _filter;
    }

    private static SKColorFilter FilterFor(SKColor color)
    {
        // Backdrops are tinted on other threads too.
        lock (Filters)
        {
            if (Filters.TryGetValue(color, out var filter)) return filter;
            // Not disposed of: pictures may still use them.
            if (Filters.Count >= MostFilters) Filters.Clear();
            return Filters[color] = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
        }
    }
}
