using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Draws all views into a picture of any size: the screen stands in its middle, the backdrop reaches its edges.</summary>
public static class Renderer
{
    private static readonly Painter Painter = new();
    private static readonly List<View> Order = [];

    public static void Draw(SKCanvas canvas, int width, int height)
    {
        var density = Math.Min(width / Screen.Width, height / Screen.Height);
        var left = (width - Screen.Width * density) / 2;
        var bottom = (height + Screen.Height * density) / 2;
        canvas.Clear(SKColors.Black);
        canvas.Save();
        // Screen units grow upwards, pixels downwards.
        canvas.SetMatrix(new SKMatrix(density, 0, left, 0, -density, bottom, 0, 0, 1));
        Painter.Canvas = canvas;
        Painter.Density = density;
        Painter.Window = new SKRect(-left / density, -(height - bottom) / density, (width - left) / density, bottom / density);
        Order.Clear();
        foreach (var view in View.All) Order.Add(view);
        Order.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        foreach (var view in Order) view.Draw(Painter);
        canvas.Restore();
    }
}
