using System.Security.Cryptography;
using System.Text;

namespace Starlume.Services;

internal enum TokenKind { Access, Refresh }

/// <summary>
/// The content service's tokens: an expiry time signed together with the kind and the device, so none has to be stored.
/// The key lives as long as the server; after a restart clients sign in again.
/// </summary>
internal sealed class AccessTokens(TimeProvider time)
{
    private readonly byte[] _key = RandomNumberGenerator.GetBytes(32);

    public string Issue(TokenKind kind, Caller caller)
    {
        var lifetime = kind == TokenKind.Access ? TimeSpan.FromHours(1) : TimeSpan.FromDays(30);
        return Sign(kind, caller, (time.GetUtcNow() + lifetime).ToUnixTimeSeconds());
    }

    public bool IsValid(string? token, TokenKind kind, Caller caller) =>
        token != null && long.TryParse(token.Split('.')[0], out var expiry) && expiry > time.GetUtcNow().ToUnixTimeSeconds()
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(token), Encoding.UTF8.GetBytes(Sign(kind, caller, expiry)));

    private string Sign(TokenKind kind, Caller caller, long expiry) =>
        $"{expiry}.{Convert.ToHexStringLower(HMACSHA256.HashData(_key, Encoding.UTF8.GetBytes($"{kind} {caller.TokenHash} {expiry}")))}";
}
