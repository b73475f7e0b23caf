using System.Security.Cryptography;
using System.Text;

namespace Starlume;

/// <summary>
/// Deciphers charts. The makers' tools encipher them with the same pass phrase, salt and rounds before they are published.
/// </summary>
public static class CryptoHelper
{
    private const int Rounds = 1000;
    private const int KeySize = 32;
    private const int BlockSize = 16;

    /// <summary>The same for every chart.</summary>
    public static ReadOnlySpan<byte> Salt => [0x53, 0x74, 0x61, 0x72, 0x6C, 0x75, 0x6D, 0x65];

    /// <exception cref="CryptographicException">The bytes were not enciphered with the game's pass phrase, or are damaged.</exception>
    public static byte[] DeCryptMidiFile(byte[] bytesToBeDecrypted) =>
        AES_Decrypt(bytesToBeDecrypted, SHA256.HashData(Encoding.UTF8.GetBytes(GlobalKey.Instance.GetMidiKey())));

    public static byte[] AES_Decrypt(byte[] bytesToBeDecrypted, byte[] passwordBytes)
    {
        // The initialisation vector continues the stream that the key was taken from.
        var keys = Rfc2898DeriveBytes.Pbkdf2(passwordBytes, Salt, Rounds, HashAlgorithmName.SHA1, KeySize + BlockSize);
        using var aes = Aes.Create();
        aes.Key = keys[..KeySize];
        return aes.DecryptCbc(bytesToBeDecrypted, keys.AsSpan(KeySize));
    }
}
