using System.IO.Compression;
using System.Text;
using Google.FlatBuffers;
using StagemillSchema;

namespace Stagemill;

// The layers of a file, from the outside in: header line and footer, Fernet token, gzip, FlatBuffers.
public sealed partial class StagemillGenerator
{
    public const int META_PAYLOAD_LENGTH_N_BYTES = 8;
    public const int META_SHA_LENGTH_N_BYTES = 64;
    public const int META_FOOTER_LENGTH = META_PAYLOAD_LENGTH_N_BYTES + META_SHA_LENGTH_N_BYTES + 11;
    public const char META_VALID_FIRST_CHAR = '%';
    public const char META_VALID_END_CHAR = '\n';

    /// <summary>A song's analysis takes less than a megabyte; a small hostile file could unpack to gigabytes.</summary>
    private const int MaxDecompressedBytes = 16 << 20;

    public static Encoding META_STR_ENCODE => Encoding.UTF8;

    /// <summary>The Fernet key, 44 base64url characters. The program sets it from its configuration before it opens a file.</summary>
    public static string TOKEN { get; set; } = "";

    public static bool IsEncrypt => true;

    /// <summary>The file's first line without its markers; empty for a bare token.</summary>
    public string ClearHeader { get; private set; } = "";

    public static byte[] Decompress(Stream stream)
    {
        using var gzip = new GZipStream(stream, CompressionMode.Decompress, leaveOpen: true);
        var data = new MemoryStream();
        var block = new byte[16 * 1024];
        while (gzip.Read(block) is var count and > 0)
        {
            if (data.Length + count > MaxDecompressedBytes) throw new InvalidDataException("The analysis is too large.");
            data.Write(block, 0, count);
        }
        return data.ToArray();
    }

    /// <summary>Returns where the token lies in the file.</summary>
    private (int Start, int Length) ExtractMetaHeaderIfHas(byte[] file, bool isMetaContainer)
    {
        if (!isMetaContainer) return (0, file.Length);
        if (file.Length == 0) throw new EndOfStreamException();
        if (file[0] != META_VALID_FIRST_CHAR) throw new MetaFormatException("Stagemill:Metadata: Wrong clear header Format!");
        var start = Array.IndexOf(file, (byte)META_VALID_END_CHAR) + 1;
        if (start == 0) throw new EndOfStreamException();
        ClearHeader = META_STR_ENCODE.GetString(file, 1, start - 2);
        if (string.IsNullOrWhiteSpace(ClearHeader)) throw new MetaFormatException("Stagemill:Metadata: Empty clear header!");
        if (file.Length == start) throw new MetaFormatException("Stagemill:Metadata: wrong clear header first and end char?");
        var length = file.Length - start - META_FOOTER_LENGTH;
        return length >= 1 ? (start, length) : throw new MetaFormatException("Stagemill:Metadata: content is too small?");
    }

    private static General LoadRawData(byte[] file, int start, int length)
    {
        var plaintext = StagemillDecrypt.Decrypt(new MemoryStream(file), start, length, TOKEN);
        try
        {
            var root = General.GetRootAsGeneral(new ByteBuffer(Decompress(new MemoryStream(plaintext))));
            // Tables are read lazily; reading one field finds a root that lies outside the buffer.
            _ = root.Bpm;
            return root;
        }
        catch (Exception exception)
        {
            throw new NoteGeneratorException(exception.Message);
        }
    }
}
