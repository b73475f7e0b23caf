using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A picture in memory. Whoever loads one may destroy it; what still refers to it then draws nothing.</summary>
public sealed class Texture : IMortal
{
    /// <summary>More than any screen shows; a small file from outside could otherwise fill the memory.</summary>
    private const int LargestSide = 8192;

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

    /// <summary>What is drawn; not to be used once the texture is destroyed.</summary>
    internal SKImage Image => _image;

    /// <summary>Reads a PNG, JPEG or WebP file; null when it is none, which the log tells. Safe on any thread.</summary>
    public static Texture? Decode(byte[] file, string name = "")
    {
        var texture = new Texture(1, 1, name);
        return texture.Load(file) ? texture : null;
    }

    /// <summary>Takes over a picture that was drawn by the program.</summary>
    public static Texture From(SKImage image, string name = "") => new(image, name);

    /// <summary>Puts a file's picture, of any size, in place of this one; false leaves it as it was and tells the log.</summary>
    public bool Load(byte[] file)
    {
        if (IsDestroyed) return false;
        try
        {
            Replace(Read(file));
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

    internal static Texture FromFile(string file) => new(Read(File.ReadAllBytes(file)), Path.GetFileNameWithoutExtension(file));

    /// <summary>Decodes at once, so that no frame has to when it first shows the picture.</summary>
    private static SKImage Read(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException($"{file.Length} bytes that are no picture");
        if (Math.Max(codec.Info.Width, codec.Info.Height) > LargestSide)
            throw new InvalidDataException($"{codec.Info.Width} x {codec.Info.Height} pixels are too many");
        using var bitmap = SKBitmap.Decode(codec) ?? throw new InvalidDataException("its pixels are damaged");
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    private void Replace(SKImage image)
    {
        var old = _image;
        _image = image;
        old.Dispose();
    }
}
