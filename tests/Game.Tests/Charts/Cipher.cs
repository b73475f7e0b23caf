/*
 * Hashes the pass phrase with SHA-256, stretches the hash with PBKDF2 to 48 bytes and encrypts
 * with AES in CBC mode, the first 32 bytes being the key and the last 16 the initialisation
 * vector.
 */
using System.Security.Cryptography;
using System.Text;

namespace Starlume.Game.Tests.Charts;

/// <summary>Enciphers charts as their makers do.</summary>
internal static class Cipher
{
    public static byte[] Encipher(byte[] chart, string passPhrase)
    {
        var password = SHA256.HashData(Encoding.UTF8.GetBytes(passPhrase));
        var keys = Rfc2898DeriveBytes.Pbkdf2(password, CryptoHelper.Salt, 1000, HashAlgorithmName.SHA1, 48);
        using var aes = Aes.Create();
        aes.Key = keys[..32];
        return aes.EncryptCbc(chart, keys[32..]);
    }
}
