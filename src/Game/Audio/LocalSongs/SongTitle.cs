using System.Buffers.Binary;
using System.Text;

namespace Starlume;

/// <summary>Reads the title from the tag at the start of an mp3 file (ID3v2).</summary>
internal static class SongTitle
{
    private const int MostBytes = 400;

    /// <summary>Null when the file has no title that can be read.</summary>
    public static string? Read(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            return Find(file) is { } frame && Decode(frame).Trim() is { Length: > 0 } title ? title : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            return null;
        }
    }

    private static byte[]? Find(FileStream file)
    {
        Span<byte> head = stackalloc byte[10];
        file.ReadExactly(head);
        if (!head.StartsWith("ID3"u8)) return null;
        var (version, end) = (head[3], 10 + SevenBits(head[6..]));
        if ((head[5] & 0x40) != 0)
        {
            // An extended header counts its own length in version 4 only.
            file.ReadExactly(head[..4]);
            file.Position += version > 3 ? SevenBits(head) - 4 : BinaryPrimitives.ReadInt32BigEndian(head);
        }

        // Version 2 has short frame heads.
        head = version == 2 ? head[..6] : head;
        while (file.Position + head.Length < end)
        {
            file.ReadExactly(head);
            var size = version switch
            {
                2 => head[3] << 16 | head[4] << 8 | head[5],
                3 => BinaryPrimitives.ReadInt32BigEndian(head[4..]),
                _ => SevenBits(head[4..]),
            };
            if (head[0] == 0 || size <= 0 || size > end - file.Position) return null;
            if (!head.StartsWith("TIT2"u8) && !head.StartsWith("TT2"u8))
            {
                file.Position += size;
                continue;
            }
            var frame = new byte[Math.Min(size, MostBytes)];
            file.ReadExactly(frame);
            return frame;
        }
        return null;
    }

    private static string Decode(byte[] frame)
    {
        var (encoding, start) = frame switch
        {
            [1, 0xFE, 0xFF, ..] => (Encoding.BigEndianUnicode, 3),
            [1, 0xFF, 0xFE, ..] => (Encoding.Unicode, 3),
            [2, ..] => (Encoding.BigEndianUnicode, 1),
            [3, ..] => (Encoding.UTF8, 1),
            // Its byte order mark is missing, or broken by the extra zeros of some tag writers: not legible.
            [1, ..] => (Encoding.Unicode, frame.Length),
            _ => (Encoding.Latin1, 1),
        };
        var text = encoding.GetString(frame, start, frame.Length - start);
        text = string.Concat(text.TakeWhile(letter => letter != 0).Where(letter => !char.IsControl(letter)));
        // Some programs write other alphabets as if they were Latin.
        return frame[0] == 0 && text.Count(letter => letter > 127) > text.Length / 2 ? "" : text;
    }

    private static int SevenBits(ReadOnlySpan<byte> bytes) => bytes[0] << 21 | bytes[1] << 14 | bytes[2] << 7 | bytes[3];
}
