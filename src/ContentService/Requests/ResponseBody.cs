using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace Music.QVN;

/// <summary>Turns the body of an answer into text. The SDK decompresses by itself because spans record the size on the wire.</summary>
internal static class ResponseBody
{
    private const int ShortestGzip = 18;

    /// <exception cref="InvalidDataException">The compressed body is corrupt or cut off.</exception>
    public static async Task<string> Read(HttpContent content, CancellationToken cancel)
    {
        var body = await content.ReadAsByteArrayAsync(cancel);
        var codings = string.Join(", ", content.Headers.ContentEncoding).ToLowerInvariant();
        var decoded = codings.Contains("gzip") ? Gunzip(body)
            : codings.Contains("deflate") ? ReadAll(new DeflateStream(new MemoryStream(body), CompressionMode.Decompress))
            : [];
        if (decoded.Length == 0) return await content.ReadAsStringAsync(cancel);
        using var reader = new StreamReader(new MemoryStream(decoded), Encoding.UTF8, detectEncodingFromByteOrderMarks: true);
        return reader.ReadToEnd();
    }

    private static byte[] Gunzip(byte[] body)
    {
        if (body.Length == 0) return [];
        var decoded = ReadAll(new GZipStream(new MemoryStream(body), CompressionMode.Decompress));
        // GZipStream returns the start of a truncated stream without complaint. A whole one ends with its decoded length.
        if (body.Length < ShortestGzip || BinaryPrimitives.ReadUInt32LittleEndian(body.AsSpan(^4)) != decoded.Length)
            throw new InvalidDataException("The compressed answer was cut off");
        return decoded;
    }

    private static byte[] ReadAll(Stream stream)
    {
        using var copy = new MemoryStream();
        using (stream) stream.CopyTo(copy);
        return copy.ToArray();
    }
}
