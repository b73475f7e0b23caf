/*
 * Narrows the canvas's clip so that later drawing shows only the filled share of an area. Straight
 * fills clip to a smaller rectangle; round ones clip to a pie that is kept until the area, kind or
 * amount changes. The clip outlasts the call, so the caller saves the canvas before and restores
 * it after.
 */
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Cuts a picture down to the shown part of a bar or ring.</summary>
internal sealed class FillClip
{
    private SKPath? _pie;
    private (SKRect, FillKind, float) _made;

    public void Apply(SKCanvas canvas, SKRect area, FillKind fill, float amount)
    {
        amount = Math.Clamp(amount, 0, 1);
        if (fill is FillKind.Clockwise or FillKind.CounterClockwise)
        {
            if (_pie == null || _made != (area, fill, amount)) MakePie(area, fill, amount);
            canvas.ClipPath(_pie!, antialias: true);
            return;
        }

        // With an amount of 0.25, FromLeft on an area from 0 to 200 takes off 150 and leaves 0 to
        // 50.
        var rest = 1 - amount;
        switch (fill)
        {
            case FillKind.FromLeft: area.Right -= area.Width * rest; break;
            case FillKind.FromRight: area.Left += area.Width * rest; break;
            case FillKind.FromBottom: area.Top += area.Height * rest; break;
            case FillKind.FromTop: area.Bottom -= area.Height * rest; break;
        }

        canvas.ClipRect(area, antialias: true);
    }

    private void MakePie(SKRect area, FillKind fill, float amount)
    {
        _made = (area, fill, amount);
        _pie?.Dispose();
        // Longer than the half diagonal, so the arc stays outside the area and only the pie's
        // straight edges cut.
        var reach = area.Width + area.Height;
        using var builder = new SKPathBuilder();
        builder.MoveTo(area.MidX, area.MidY);
        builder.ArcTo(new SKRect(area.MidX - reach, area.MidY - reach, area.MidX + reach, area.MidY + reach), -90,
            (fill == FillKind.Clockwise ? 360 : -360) * amount, false);
        builder.Close();
        _pie = builder.Detach();
    }
}
