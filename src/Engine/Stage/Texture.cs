using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A picture in memory. Its loader may destroy it; sprites that still refer to it then draw nothing.</summary>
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

    /// <summary>Turns a file's bytes and the side length needed into an immutable bitmap. Tests put a cache in front of it.</summary>
    public static Func<byte[], int, SKBitmap> Decoder { get; set; } = DecodePixels;

    public string Name { get; set; }
    public int Width => _image.Width;
    public int Height => _image.Height;
    public bool IsDestroyed { get; private set; }

    /// <summary>The picture itself; not to be used once the texture is destroyed.</summary>
    internal SKImage Image => _image;

    /// <summary>Decodes a PNG, JPEG or WebP file; logs and returns null if it is invalid. Thread-safe.</summary>
    /// <param name="enough">The side length needed, in pixels: a larger JPEG is decoded at half size or less, which is quicker. 0 for full
    /// size.</param>
    public static Texture? Decode(byte[] file, string name = "", int enough = 0)
    {
        var texture = new Texture(1, 1, name);
        return texture.Load(file, enough) ? texture : null;
    }

    /// <summary>Takes over a picture that was drawn by the program.</summary>
    public static Texture From(SKImage image, string name = "") => new(image, name);

    /// <summary>Replaces the picture with a file's, of any size; on failure logs, keeps the old one and returns false.</summary>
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

    /// <summary>The mipmap level for a picture that is drawn smaller by this factor.</summary>
    internal static int LevelFor(float timesSmaller) => timesSmaller < 2 ? 0 : Math.Min((int)MathF.Log2(timesSmaller), 12);

    /// <summary>
    /// The mipmap of the given level. A picture drawn much smaller than it is would flicker when it moves;
    /// mipmaps prevent that, and are created on first use.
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

    internal static Texture FromFile(string file) => FromBytes(File.ReadAllBytes(file), Path.GetFileNameWithoutExtension(file));

    /// <summary>Throws <see cref="InvalidDataException"/> if the bytes are not a picture.</summary>
    internal static Texture FromBytes(byte[] file, string name) => new(Read(file), name);

    /// <summary>Decodes at once, so that no frame has to when it first shows the picture.</summary>
    private static SKImage Read(byte[] file, int enough = 0)
    {
        using var bitmap = Decoder(file, enough);
        return SKImage.FromBitmap(bitmap);
    }

    private static SKBitmap DecodePixels(byte[] file, int enough)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException($"{file.Length} bytes that are no picture");
        if (Math.Max(codec.Info.Width, codec.Info.Height) > LargestSide)
            throw new InvalidDataException($"{codec.Info.Width} x {codec.Info.Height} pixels are too many");
        var bitmap = SKBitmap.Decode(codec, Smallest(codec, enough)) ?? throw new InvalidDataException("its pixels are damaged");
        bitmap.SetImmutable();
        return bitmap;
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
