using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>
/// One picture while it is drawn. Measures are those of the screen and the board (100 a board unit), whatever its density.
/// </summary>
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
    /// Writes "name@2x.png", or a JPEG for what is opaque and full of detail. What is inside the border, the same on
    /// every side or only above and below, may be stretched; a picture that stands on its place has its pivot at the bottom.
    /// </summary>
    public void Save(string name, float border = 0, bool upright = false, bool stands = false, bool photo = false)
    {
        var file = Path.Combine(Program.Resources, name + (_density > 1 ? $"@{_density}x" : "") + (photo ? ".jpg" : ".png"));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var image = _surface.Snapshot();
        using var data = image.Encode(photo ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png, photo ? 92 : 100);
        File.WriteAllBytes(file, data.ToArray());
        if (border > 0 || stands) SpriteNotes.Add(name, border, upright ? 0 : border, stands);
    }

    /// <summary>Writes a lossy WebP, which keeps transparency and is a fraction of a PNG's size. Otherwise as <see cref="Save"/>.</summary>
    public void SaveSmall(string name, float border = 0, bool upright = false, bool stands = false, int quality = 92)
    {
        var file = Path.Combine(Program.Resources, name + (_density > 1 ? $"@{_density}x" : "") + ".webp");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using var image = _surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Webp, quality);
        File.WriteAllBytes(file, data.ToArray());
        if (border > 0 || stands) SpriteNotes.Add(name, border, upright ? 0 : border, stands);
    }

    public SKImage Snapshot() => _surface.Snapshot();

    public void Dispose() => _surface.Dispose();
}
