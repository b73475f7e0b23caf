using System.Security.Cryptography;
using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The cipher of saved files: AES-128 in CBC mode, written as Base64. The key's first 16 bytes, filled up with zeros,
/// are both key and initialisation vector; the files of every player depend on that.
/// </summary>
public static class Encryption
{
    private const int KeyBytes = 16;

    public static Aes GetRijndaelManaged(string secretKey)
    {
        var key = new byte[KeyBytes];
        var given = Encoding.UTF8.GetBytes(secretKey);
        Array.Copy(given, key, Math.Min(given.Length, KeyBytes));
        var cipher = Aes.Create();
        cipher.Mode = CipherMode.CBC;
        cipher.Padding = PaddingMode.PKCS7;
        cipher.Key = key;
        cipher.IV = key;
        return cipher;
    }

    public static byte[] Encrypt(byte[] plainBytes, SymmetricAlgorithm cipher)
    {
        using var transform = cipher.CreateEncryptor();
        return transform.TransformFinalBlock(plainBytes, 0, plainBytes.Length);
    }

    public static byte[] Decrypt(byte[] encryptedData, SymmetricAlgorithm cipher)
    {
        using var transform = cipher.CreateDecryptor();
        return transform.TransformFinalBlock(encryptedData, 0, encryptedData.Length);
    }

    public static string Encrypt(string plainText, string key) => Encrypt(Encoding.UTF8.GetBytes(plainText), key);

    public static string Encrypt(byte[] plainBytes, string key)
    {
        using var cipher = GetRijndaelManaged(key);
        return Convert.ToBase64String(Encrypt(plainBytes, cipher));
    }

    /// <summary>The plain text, or the given text as it is when it does not decipher; the callback then receives false.</summary>
    public static string Decrypt(string encryptedText, string key, Action<bool>? result = null)
    {
        try
        {
            var bytes = Convert.FromBase64String(encryptedText);
            result?.Invoke(true);
            using var cipher = GetRijndaelManaged(key);
            return Encoding.UTF8.GetString(Decrypt(bytes, cipher));
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException)
        {
            EngineLog.Warning("Decode Exception: " + exception.Message);
            result?.Invoke(false);
            return encryptedText;
        }
    }
}
