using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http.Features;

namespace Starlume.Services;

/// <summary>The device behind a request. It is known by the hash of its random token; the token itself is never kept.</summary>
public sealed record Caller(string TokenHash)
{
    public const string TokenHeader = "X-Device-Token";
    private const int TokenLength = 64;

    public static Caller Of(HttpContext context) => context.Features.GetRequiredFeature<Caller>();

    /// <summary>Null unless the token is 32 bytes in hexadecimal.</summary>
    public static Caller? FromToken(string token) => token.Length == TokenLength && token.All(char.IsAsciiHexDigit)
        ? new(Convert.ToHexStringLower(SHA256.HashData(Encoding.ASCII.GetBytes(token))))
        : null;
}
