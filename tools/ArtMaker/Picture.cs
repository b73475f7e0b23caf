using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>One picture while it is drawn. Measures are those of the screen and the board (100 a board unit), whatever its density.</summary>
sealed class Picture : IDisposable
{
    readonly SKSurface _surface;
    readonly float _density;

    public Picture(float width, float height, float density = 2)
    {
        Width = width;
        Height = height;
        _density = density;
        _surface = SKSurface.Create(new SKImageInfo((int)MathF.Round(width * density), (int)MathF.Round(height * density),
            SKColorType.Rgba8888, SKAlphaType.Premul));
        Canvas.Scale(density);
    }

    public float Width { get; }
    public float Height { get; }
    public SKCanvas Canvas => _surface.Canvas;
    public SKRect Area => new(0, 0, Width, Height);
    public SKPoint Middle => new(Width / 2, Height / 2);

    /// <summary>
    /// Writes "name@2x.png", or a JPEG for what is opaque and full of detail. A picture that may be stretched tells the
    /// border that keeps its shape: left, top, right, bottom.
    /// </summary>
    public void Save(string name, (int Left, int Top, int Right, int Bottom)? border = null, bool photo = false)
    {
        var file = Path.Combine(Program.Resources, name + (_density == 1 ? "" : $"@{_density}x") + (photo ? ".jpg" : ".png"));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var image = _surface.Snapshot();
        using var data = image.Encode(photo ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png, photo ? 92 : 100);
        File.WriteAllBytes(file, data.ToArray());
        if (border is { } b) Borders[name] = $"{b.Left}\t{b.Top}\t{b.Right}\t{b.Bottom}";
    }

    /// <summary>The borders of all pictures saved so far.</summary>
    public static SortedDictionary<string, string> Borders { get; } = new(StringComparer.Ordinal);

    public SKImage Snapshot() => _surface.Snapshot();

    public void Dispose() => _surface.Dispose();
}
