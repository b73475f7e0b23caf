using System.Globalization;
using System.Text.RegularExpressions;

namespace Starlume;

public static partial class UriExtensions
{
    /// <summary>The query's names and values as they are written. A name that occurs twice is an error.</summary>
    public static Dictionary<string, string> ParseQueryString(this Uri uri) =>
        QueryPart().Matches(uri.PathAndQuery).ToDictionary(match => match.Groups[1].Value, match => match.Groups[2].Value);

    [GeneratedRegex(@"[?&](\w[\w.]*)=([^?&]+)")]
    private static partial Regex QueryPart();
}

public static class StringUtility
{
    public static int ToInt(this string? text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;
}

public static class StringSplit
{
    /// <summary>The pieces between separators, one at a time; after a trailing separator comes none.</summary>
    public static IEnumerable<string> SplitSingleChar(this string text, char separator, bool showEmpty)
    {
        var start = 0;
        for (int end; (end = text.IndexOf(separator, start)) >= 0; start = end + 1)
            if (end > start || showEmpty) yield return text[start..end];
        if (start < text.Length || start == 0) yield return text[start..];
    }
}

public static class StringExtensionMethods
{
    public static string[] GetLines(this string text, bool removeEmptyLines = false) =>
        text.Split(["\r\n", "\r", "\n"], removeEmptyLines ? StringSplitOptions.RemoveEmptyEntries : StringSplitOptions.None);
}

public static class StringExtensions
{
    private static readonly (string Letters, char Base)[] Groups =
    [
        ("áàạảãâấầậẩẫăắằặẳẵ", 'a'), ("éèẹẻẽêếềệểễ", 'e'), ("óòọỏõôốồộổỗơớờợởỡ", 'o'), ("úùụủũưứừựửữ", 'u'),
        ("íìịỉĩ", 'i'), ("đ", 'd'), ("ýỳỵỷỹ", 'y'),
    ];

    /// <summary>Vietnamese letters without their marks, in their case.</summary>
    public static string Sanitize(this string text) => string.Concat(text.Select(Plain));

    /// <summary>At most so many characters of the text's beginning. No letter or emoji of two characters is split.</summary>
    public static string Start(this string text, int length)
    {
        if (text.Length <= length) return text;
        return text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];
    }

    private static char Plain(char letter)
    {
        if (letter < 0x80) return letter;
        var lower = char.ToLowerInvariant(letter);
        foreach (var (letters, plain) in Groups)
            if (letters.Contains(lower)) return lower == letter ? plain : char.ToUpperInvariant(plain);
        return letter;
    }
}

public static class GameUtils
{
    /// <summary>An identifier with its beginning hidden, for the log.</summary>
    public static string ToStringHide(string? text)
    {
        if (text is not { Length: >= 3 }) return "***";
        var hidden = Math.Max(3, (int)(text.Length * 0.3));
        return text.Length > hidden ? new string('*', hidden) + text[hidden..] : "***";
    }

    /// <summary>The time of a count of milliseconds since 1970, in whole seconds.</summary>
    public static DateTime UnixTimeToDateTime(long milliseconds) => new DateTime(1970, 1, 1).AddSeconds(milliseconds / 1000);
}
