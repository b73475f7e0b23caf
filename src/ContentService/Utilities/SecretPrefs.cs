using System.Security.Cryptography;
using System.Text;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// Preferences that are stored enciphered (AES-GCM), with a random key in a file that only the player's account can read.
/// A value that does not decipher reads as empty, so a lost key costs no more than a new sign-in.
/// </summary>
internal static class SecretPrefs
{
    public const string KeyFile = "content_service.key";
    private const int KeySize = 32;
    private const int NonceSize = 12;
    private const int TagSize = 16;
    private const int HeadSize = NonceSize + TagSize;

    private static byte[] Key => field ??= LoadKey();

    public static string Get(string name)
    {
        try
        {
            var stored = Convert.FromBase64String(Prefs.GetString(name)).AsSpan();
            if (stored.Length <= HeadSize) return "";
            var plain = new byte[stored.Length - HeadSize];
            using var cipher = new AesGcm(Key, TagSize);
            cipher.Decrypt(stored[..NonceSize], stored[HeadSize..], stored[NonceSize..HeadSize], plain);
            return Encoding.UTF8.GetString(plain);
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException)
        {
            return "";
        }
    }

    public static void Set(string name, string value)
    {
        var plain = Encoding.UTF8.GetBytes(value);
        var stored = new byte[HeadSize + plain.Length].AsSpan();
        RandomNumberGenerator.Fill(stored[..NonceSize]);
        using var cipher = new AesGcm(Key, TagSize);
        cipher.Encrypt(stored[..NonceSize], plain, stored[HeadSize..], stored[NonceSize..HeadSize]);
        Prefs.SetString(name, Convert.ToBase64String(stored));
    }

    private static byte[] LoadKey()
    {
        var path = Utils.ToSavablePath(KeyFile);
        var key = RandomNumberGenerator.GetBytes(KeySize);
        try
        {
            if (File.Exists(path) && File.ReadAllBytes(path) is { Length: KeySize } stored) return stored;
            Files.Write(path, stream =>
            {
                // On Windows the data folder already belongs to the account.
                if (!OperatingSystem.IsWindows() && stream is FileStream file)
                    File.SetUnixFileMode(file.SafeFileHandle, UnixFileMode.UserRead | UnixFileMode.UserWrite);
                stream.Write(key);
            });
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            QVNDebug.Warning("The tokens will last for this run only: " + exception.Message);
        }

        return key;
    }
}
