using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;

namespace Starlume.Engine;

/// <summary>The version of a bundle: the first half of the SHA-256 of its content, written as 32 hexadecimal digits.</summary>
public readonly record struct Hash128(UInt128 Value)
{
    public const int Size = 16;

    public static Hash128 Of(ReadOnlySpan<byte> content) => new(BinaryPrimitives.ReadUInt128BigEndian(SHA256.HashData(content)));

    public static bool TryParse(string? text, out Hash128 hash)
    {
        var isHash = UInt128.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value);
        hash = new(value);
        return isHash && text!.Length == 2 * Size;
    }

    public override string ToString() => Value.ToString("x32", CultureInfo.InvariantCulture);
}
