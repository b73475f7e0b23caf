using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Draws all views into a picture of any size: the screen is centred in it, and the backdrop extends to its edges.</summary>
public static class Renderer
{
    private static readonly Painter Painter = new();

    /// <summary>What the player sees now, as a PNG file. It is drawn anew on the CPU, which takes some milliseconds.</summary>
    public static byte[] CapturePng(int width = (int)Screen.Width, int height = (int)Screen.Height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        Draw(surface.Canvas, width, height);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public static void Draw(SKCanvas canvas, int width, int height)
    {
        var fit = new ScreenFit(width, height);
        canvas.Clear(SKColors.Black);
        canvas.Save();
        canvas.SetMatrix(fit.Matrix);
        if (Painter.Canvas != canvas) Painter.IsOnCard = canvas.Context != null;
        Painter.Canvas = canvas;
        Painter.Window = fit.Window;
        foreach (var view in View.InOrder)
        {
            view.DrawWide(Painter);
            canvas.Save();
            canvas.ClipRect(new SKRect(0, 0, Screen.Width, Screen.Height));
            view.Draw(Painter);
            canvas.Restore();
        }

        canvas.Restore();
    }
}
