using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Cuts a picture down to the shown part of a bar or ring.</summary>
internal static class FillClip
{
    private static readonly SKPath Pie = new();

    public static void Apply(SKCanvas canvas, SKRect area, FillKind fill, float amount)
    {
        amount = Math.Clamp(amount, 0, 1);
        var rest = 1 - amount;
        switch (fill)
        {
            case FillKind.FromLeft: area.Right -= area.Width * rest; break;
            case FillKind.FromRight: area.Left += area.Width * rest; break;
            case FillKind.FromBottom: area.Top += area.Height * rest; break;
            case FillKind.FromTop: area.Bottom -= area.Height * rest; break;
            default:
                var reach = area.Width + area.Height;
                Pie.Reset();
                Pie.MoveTo(area.MidX, area.MidY);
                Pie.ArcTo(
                    new SKRect(area.MidX - reach, area.MidY - reach, area.MidX + reach, area.MidY + reach),
                    -90,
                    (fill == FillKind.Clockwise ? 360 : -360) * amount,
                    forceMoveTo: false);
                Pie.Close();
                canvas.ClipPath(Pie, antialias: true);
                return;
        }

        canvas.ClipRect(area, antialias: true);
    }
}
