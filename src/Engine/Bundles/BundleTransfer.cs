using System.Buffers.Binary;
using System.Text;
using SharpCompress.Compressors.LZMA;

namespace Starlume.Engine;

/// <summary>What is done to a bundle for its journey: it is scrambled with its name, then packed as a standard ".lzma" stream.</summary>
public static class BundleTransfer
{
    private const int MaxScrambled = 1024;
    private const int PropertiesSize = 5;
    private const int HeaderSize = PropertiesSize + sizeof(long);

    // A few bytes from outside could otherwise claim all of the memory.
    private const int MaxUnpacked = 256 * 1024 * 1024;
    private const uint MaxDictionary = 64 * 1024 * 1024;

    /// <summary>
    /// XORs the first bytes with the key, in place; doing it twice restores them. It hides nothing from a determined reader.
    /// </summary>
    public static void Scramble(byte[] bytes, string? key)
    {
        var keyBytes = Encoding.UTF8.GetBytes((key ?? "").Replace('\\', '-').Replace('/', '-'));
        var count = Math.Min(Math.Min(bytes.Length, keyBytes.Length), MaxScrambled);
        for (var i = 0; i < count; i++) bytes[i] ^= keyBytes[i];
    }

    public static byte[] Compress(byte[] plain)
    {
        using var output = new MemoryStream();
        output.Write(new byte[HeaderSize]);
        byte[] properties;
        using (var encoder = LzmaStream.Create(new LzmaEncoderProperties(false), false, output))
        {
            properties = encoder.Properties;
            encoder.Write(plain, 0, plain.Length);
        }

        var packed = output.ToArray();
        properties.CopyTo(packed, 0);
        BinaryPrimitives.WriteInt64LittleEndian(packed.AsSpan(PropertiesSize), plain.Length);
        return packed;
    }

    /// <summary>Throws <see cref="InvalidDataException"/> for a stream that is damaged or unreasonably large.</summary>
    public static byte[] Decompress(byte[] packed)
    {
        if (packed.Length <= HeaderSize) throw new InvalidDataException("The stream is cut off.");
        // -1 stands for a stream that ends with a marker.
        var length = BinaryPrimitives.ReadInt64LittleEndian(packed.AsSpan(PropertiesSize));
        if (length is < -1 or > MaxUnpacked || BinaryPrimitives.ReadUInt32LittleEndian(packed.AsSpan(1)) > MaxDictionary)
            throw new InvalidDataException("It is no LZMA stream, or too large.");
        try
        {
            using var input = new MemoryStream(packed, HeaderSize, packed.Length - HeaderSize);
            using var decoder = LzmaStream.Create(packed[..PropertiesSize], input, input.Length, length);
            var plain = decoder.ReadAtMost(MaxUnpacked);
            return length < 0 || plain.Length == length ? plain : throw new InvalidDataException("The stream is cut off.");
        }
        catch (Exception exception) when (exception is not InvalidDataException)
        {
            throw new InvalidDataException("The stream is damaged.", exception);
        }
    }

    /// <summary>Reads to the end; throws <see cref="InvalidDataException"/> once there is more than the limit.</summary>
    public static byte[] ReadAtMost(this Stream stream, long limit)
    {
        using var content = new MemoryStream();
        var buffer = new byte[4096];
        for (int read; (read = stream.Read(buffer, 0, buffer.Length)) > 0;)
        {
            if (content.Length + read > limit) throw new InvalidDataException("It is too large when unpacked.");
            content.Write(buffer, 0, read);
        }

        return content.ToArray();
    }
}
