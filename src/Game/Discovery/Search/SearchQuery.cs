using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Starlume;

/// <summary>Turns what the player typed into the queries of a <see cref="SearchIndex{T}"/>.</summary>
public static partial class SearchQuery
{
    /// <summary>Starts every key, so that a query can ask for the beginning of a word.</summary>
    public const string WordStart = "_";

    /// <summary>Lower case, with blanks for underscores and contractions in one spelling.</summary>
    public static string Normalise(string text) => SuggestByWord(text.ToLowerInvariant().Replace('_', ' '));

    /// <summary>"cant" and "can t" become "can't". The text must be in lower case.</summary>
    public static string SuggestByWord(string text) => Contraction().Replace(text, "${head}'${tail}");

    /// <summary>The first word must begin a word of a name; the others may stand anywhere in one. Empty for a blank text.</summary>
    public static string[] Queries(string text) => Words(Normalise(text)) is [var first, ..] words ? [WordStart + first, .. words] : [];

    internal static string[] Words(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Drops apostrophes and the accents of Latin letters, which many keyboards cannot type.</summary>
    internal static string Fold(string text)
    {
        if (Ascii.IsValid(text)) return text.Replace("'", "");
        var folded = new StringBuilder(text.Length);
        foreach (var letter in text)
        {
            if (letter is '\'' or '’') continue;
            var isLatin = letter is (>= '\u00C0' and <= '\u024F') or (>= '\u1E00' and <= '\u1EFF');
            folded.Append(
                isLatin ? char.ToLower(letter.ToString().Normalize(NormalizationForm.FormD)[0], CultureInfo.InvariantCulture) : letter);
        }

        return folded.ToString();
    }

    [GeneratedRegex(@"\b((?<head>can|couldn|don).?(?<tail>t)|(?<head>you).?(?<tail>re)|(?<head>let|what|that|it).?(?<tail>s)|(?<head>i).?(?<tail>m))\b")]
    private static partial Regex Contraction();
}
