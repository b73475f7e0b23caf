using System.Buffers.Text;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using StagemillSchema;

namespace Stagemill;

/// <summary>Writes the files that <see cref="StagemillGenerator"/> reads. The game does not need it; tools and tests do.</summary>
public static class StagemillWriter
{
    private const string Header = "%Stagemill song analysis 4\n";
    private const string Trailer = "\n%Stagemill";

    public static byte[] Write(GeneralT analysis, string key) => Wrap(Encrypt(Compress(analysis.SerializeToBinary()), key));

    public static byte[] Compress(byte[] data)
    {
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal)) gzip.Write(data);
        return packed.ToArray();
    }

    /// <summary>
    /// Makes a Fernet token. It has no timestamp and its IV is a keyed hash, so unchanged content gives an unchanged file.
    /// </summary>
    public static string Encrypt(byte[] plaintext, string keyText)
    {
        const int half = StagemillDecrypt.BlockLength;
        var key = StagemillDecrypt.DecodeKey(keyText);
        var iv = HMACSHA256.HashData(key, plaintext)[..half];
        using var aes = Aes.Create();
        aes.Key = key[half..];
        byte[] signed = [StagemillDecrypt.Version, .. new byte[StagemillDecrypt.IvOffset - 1], .. iv, .. aes.EncryptCbc(plaintext, iv)];
        var text = Base64Url.EncodeToString([.. signed, .. HMACSHA256.HashData(key[..half], signed)]);
        return text.PadRight((text.Length + 3) / 4 * 4, StagemillDecrypt.padding);
    }

    /// <summary>Adds the header line and the footer: the token's length and SHA-256 in hexadecimal, and a closing mark.</summary>
    public static byte[] Wrap(string token)
    {
        var digest = Convert.ToHexStringLower(SHA256.HashData(Encoding.ASCII.GetBytes(token)));
        return Encoding.ASCII.GetBytes($"{Header}{token}{token.Length:x8}{digest}{Trailer}");
    }
}
