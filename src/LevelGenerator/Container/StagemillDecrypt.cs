using System.Security.Cryptography;
using System.Text;

namespace Stagemill;

/// <summary>Opens Fernet tokens: version, timestamp, IV, AES-128-CBC ciphertext and an HMAC-SHA256 tag, as base64url text.</summary>
public static class StagemillDecrypt
{
    public const char padding = '=';

    internal const byte Version = 0x80;
    internal const int IvOffset = 9;
    internal const int BlockLength = 16;
    private const int CipherOffset = IvOffset + BlockLength;
    private const int TagLength = 32;

    /// <summary>Returns the plaintext of the token in a part of a stream. A token of any age opens.</summary>
    /// <exception cref="NoteDecryptionException">Always with the same message, which does not tell which check failed.</exception>
    public static byte[] Decrypt(Stream stream, long startIndex, long length, string keyText)
    {
        try
        {
            var key = DecodeKey(keyText);
            var token = Base64UrlDecode(stream, startIndex, length);
            if (token.Length < CipherOffset + TagLength) throw new CryptographicException("Stagemill: Decrypt: data length is too short!");
            if (token[0] != Version) throw new CryptographicException("Stagemill:Decrypt: wrong encryption standard version!");
            CheckHMAC(key, token);
            return StartDecrypt(key, token);
        }
        catch (Exception)
        {
            throw new NoteDecryptionException("Unable to decrypt file");
        }
    }

    /// <summary>The padding at the end of the text is optional.</summary>
    public static byte[] Base64UrlDecode(string text)
    {
        var chars = CreateCharsWithPadding(text.Length);
        for (var i = 0; i < text.Length; i++) UrlDeSantilize(text[i], chars, i);
        // The framework's decoder would skip blanks.
        if (chars.AsSpan().ContainsAny(" \t\r\n")) throw new FormatException("The text is not base64url.");
        return Convert.FromBase64CharArray(chars, 0, chars.Length);
    }

    public static byte[] Base64UrlDecode(Stream stream, long startIndex, long length)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(length, stream.Length - startIndex);
        var text = new byte[length];
        stream.Position = startIndex;
        stream.ReadExactly(text);
        return Base64UrlDecode(Encoding.ASCII.GetString(text));
    }

    /// <summary>Throws unless the token's tag was made with the first half of the key.</summary>
    public static void CheckHMAC(byte[] key, byte[] token)
    {
        var tag = HMACSHA256.HashData(key.AsSpan(..BlockLength), token.AsSpan(..^TagLength));
        if (!CryptographicOperations.FixedTimeEquals(tag, token.AsSpan(^TagLength..)))
            throw new CryptographicException("Stagemill:Decrypt: Wrong HMAC!");
    }

    /// <summary>Decrypts with the second half of the key.</summary>
    public static byte[] StartDecrypt(byte[] key, byte[] token)
    {
        using var aes = Aes.Create();
        aes.Key = key[BlockLength..];
        return aes.DecryptCbc(token.AsSpan(CipherOffset..^TagLength), token.AsSpan(IvOffset, BlockLength));
    }

    /// <summary>A buffer for so many base64 characters, followed by the padding that they need.</summary>
    public static char[] CreateCharsWithPadding(int length)
    {
        var chars = new char[length + (length % 4) switch { 3 => 1, 2 => 2, _ => 0 }];
        chars.AsSpan(length).Fill(padding);
        return chars;
    }

    /// <summary>Stores a base64url character as the one of standard base64.</summary>
    public static void UrlDeSantilize(char character, char[] buffer, int index) =>
        buffer[index] = character switch { '-' => '+', '_' => '/', _ => character };

    internal static byte[] DecodeKey(string keyText) => Base64UrlDecode(keyText) is { Length: 2 * BlockLength } key
        ? key
        : throw new CryptographicException("Stagemill: Decrypt: wrong key length!");
}
