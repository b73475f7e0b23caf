using System.Security.Cryptography;
using System.Text;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>Text routines: log tags, hashes, masking, and the shape of delimited song lists.</summary>
public static partial class Utils
{
    private const string Mask = "****";
    private static readonly string[] IdHeaders = ["qvn_id_v3", "qvn_v3_id", "qvn_id"];

    /// <summary>Pairs of letters and pairs of digits in turn ("AB12CD"); a single pair is a letter and a digit.</summary>
    public static string RandomCode(int numOfPair)
    {
        if (numOfPair == 1) return $"{Letter()}{Digit()}";
        var code = new StringBuilder();
        for (var i = 0; i < 2 * numOfPair; i++) code.Append(i / 2 % 2 == 0 ? Letter() : Digit());
        return code.ToString();

        static char Letter() => (char)('A' + Rand.Range(0, 26));
        static char Digit() => (char)('0' + Rand.Range(0, 10));
    }

    /// <summary>SHA-256 in upper-case hex; empty for an empty text.</summary>
    public static string GetHashSHA(string? text) =>
        string.IsNullOrEmpty(text) ? "" : Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>The name under which a header row lists content ids, or an empty string.</summary>
    public static string FindQvnIdHeader(string[]? headers) => Array.Find(IdHeaders, key => HasQvnIdHeader(headers, key).Length > 0) ?? "";

    /// <summary>Comma when the first three lines have commas, and about equally many; otherwise tab.</summary>
    public static SongReaderCSV.Delimiter GetDelimiter(string[]? lines)
    {
        if (lines is not { Length: > 0 }) return SongReaderCSV.Delimiter.Comma;
        var commas = lines.Take(3).Where(line => !string.IsNullOrWhiteSpace(line)).Select(line => line.AsSpan().Count(',')).ToList();
        return commas.Count > 0 && commas.TrueForAll(count => count > 0 && Math.Abs(count - commas[0]) <= 1)
            ? SongReaderCSV.Delimiter.Comma
            : SongReaderCSV.Delimiter.Tab;
    }

    /// <summary>Hides the middle of a text. One too short for the given counts shows at most its first four characters.</summary>
    public static string MaskingString(string text, int firstShowedCount, int lastShowedCount)
    {
        var first = Math.Max(firstShowedCount, 0);
        var last = Math.Max(lastShowedCount, 0);
        if (first + last > 0 && first + last + Mask.Length < text.Length) return text[..first] + Mask + text[^last..];
        var shown = text[..(text.Length > 4 ? 4 : Math.Min(text.Length, 1))];
        return shown.Length > 0 && text.Length <= 10 ? shown.PadRight(text.Length, '*') : shown + Mask;
    }

    /// <summary>The text after the last dot; empty when there is none or the name only starts with one.</summary>
    public static string GetFileExtension(string path) => path.LastIndexOf('.') is > 0 and var dot ? path[(dot + 1)..] : "";

    public static string ArrayToString<T>(IEnumerable<T>? list, char separator, bool hasBracketChar)
    {
        var joined = string.Join(separator, list ?? []);
        return hasBracketChar ? $"[{joined}]" : joined;
    }

    internal static string HasQvnIdHeader(string[]? headers, string key) => headers?.Any(cell => cell?.Trim() == key) == true ? key : "";
}
