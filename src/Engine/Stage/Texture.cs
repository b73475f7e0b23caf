using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A picture in memory. Whoever loads one may destroy it; what still refers to it then draws nothing.</summary>
public sealed class Texture : IDestroyable
{
    /// <summary>More than any screen shows; a small file from outside could otherwise fill the memory.</summary>
    private const int LargestSide = 8192;

    private readonly List<SKImage> _shrunk = [];
    private SKImage _image;

    private Texture(SKImage image, string name)
    {
        _image = image;
        Name = name;
    }

    /// <summary>An empty, transparent picture, to be filled by <see cref="Load"/>.</summary>
    public Texture(int width, int height, string name = "")
        : this(SKImage.Create(new SKImageInfo(width, height)), name) { }

    public string Name { get; set; }
    public int Width => _image.Width;
    public int Height => _image.Height;
    public bool IsDestroyed { get; private set; }

    /// <summary>The picture itself; not to be used once the texture is destroyed.</summary>
    internal SKImage Image => _image;

    /// <summary>Reads a PNG, JPEG or WebP file; null when it is none, which the log tells. Safe on any thread.</summary>
    /// <param name="enough">Pixels a side that its place needs: a larger JPEG is read at half its size or less, which is quicker. 0 for all.</param>
    public static Texture? Decode(byte[] file, string name = "", int enough = 0)
    {
        var texture = new Texture(1, 1, name);
        return texture.Load(file, enough) ? texture : null;
    }

    /// <summary>Takes over a picture that was drawn by the program.</summary>
    public static Texture From(SKImage image, string name = "") => new(image, name);

    /// <summary>Puts a file's picture, of any size, in place of this one; false leaves it as it was and tells the log.</summary>
    public bool Load(byte[] file, int enough = 0)
    {
        if (IsDestroyed) return false;
        try
        {
            Replace(Read(file, enough));
            return true;
        }
        catch (InvalidDataException exception)
        {
            EngineLog.Error($"The picture '{Name}' cannot be read: {exception.Message}");
            return false;
        }
    }

    public byte[] EncodePng()
    {
        using var data = _image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        // The size can still be read.
        Replace(SKImage.Create(new SKImageInfo(Width, Height, SKColorType.Alpha8)));
    }

    /// <summary>Which copy suits a picture that is drawn so many times smaller than it is.</summary>
    internal static int LevelFor(float timesSmaller) => timesSmaller < 2 ? 0 : Math.Min((int)MathF.Log2(timesSmaller), 12);

    /// <summary>
    /// The picture, halved so many times. A picture drawn much smaller than it is would flicker when it moves;
    /// it is drawn from a smaller copy instead, made when it is first needed.
    /// </summary>
    internal SKImage Shrunk(int level)
    {
        while (_shrunk.Count < level)
        {
            var last = _shrunk.Count == 0 ? _image : _shrunk[^1];
            if (last.Width < 4 || last.Height < 4) return last;
            _shrunk.Add(Halve(last));
        }

        return level == 0 ? _image : _shrunk[level - 1];
    }

    internal static Texture FromFile(string file) => new(Read(File.ReadAllBytes(file)), Path.GetFileNameWithoutExtension(file));

    /// <summary>Decodes at once, so that no frame has to when it first shows the picture.</summary>
    private static SKImage Read(byte[] file, int enough = 0)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException($"{file.Length} bytes that are no picture");
        if (Math.Max(codec.Info.Width, codec.Info.Height) > LargestSide)
            throw new InvalidDataException($"{codec.Info.Width} x {codec.Info.Height} pixels are too many");
        using var bitmap = SKBitmap.Decode(codec, Smallest(codec, enough)) ?? throw new InvalidDataException("its pixels are damaged");
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>The smallest form that the file can be read in and that has enough pixels.</summary>
    private static SKImageInfo Smallest(SKCodec codec, int enough)
    {
        var size = codec.Info.Size;
        for (var scale = 0.5f; enough > 0 && scale >= 0.125f; scale /= 2)
        {
            var smaller = codec.GetScaledDimensions(scale);
            if (Math.Min(smaller.Width, smaller.Height) >= enough) size = smaller;
        }

        return new SKImageInfo(size.Width, size.Height);
    }

    private static SKImage Halve(SKImage image)
    {
        using var half = new SKBitmap(new SKImageInfo(image.Width / 2, image.Height / 2));
        using var pixels = half.PeekPixels();
        image.ScalePixels(pixels, new SKSamplingOptions(SKFilterMode.Linear));
        half.SetImmutable();
        return SKImage.FromBitmap(half);
    }

    private void Replace(SKImage image)
    {
        foreach (var copy in _shrunk) copy.Dispose();
        _shrunk.Clear();
        var old = _image;
        _image = image;
        old.Dispose();
    }
}
