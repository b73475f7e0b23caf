/*
 * Packs a PBKDF2 hash with its salt and round count, so that a check can repeat the derivation
 * from the stored text alone.
 */
using System.Globalization;
using System.Security.Cryptography;

namespace Starlume.Services;

/// <summary>Salted slow hashes of passphrases, stored as "rounds:salt:hash".</summary>
internal static class Passphrases
{
    public static string Hash(string passphrase, int rounds)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return $"{rounds}:{Convert.ToHexString(salt)}:{Convert.ToHexString(Derive(passphrase, salt, rounds))}";
    }

    /// <summary>
    /// Text without exactly three parts gives false; a malformed number or hex part throws.
    /// </summary>
    public static bool Matches(string passphrase, string stored) => stored.Split(':') is [var rounds, var salt, var hash]
        && CryptographicOperations.FixedTimeEquals(
            Derive(passphrase, Convert.FromHexString(salt), int.Parse(rounds, CultureInfo.InvariantCulture)), Convert.FromHexString(hash));

    /// <summary>
    /// Another length or algorithm here would stop hashes already stored from matching.
    /// </summary>
    private static byte[] Derive(string passphrase, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(passphrase, salt, rounds, HashAlgorithmName.SHA256, 32);
}
