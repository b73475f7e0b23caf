using System.Globalization;
using System.Text;

namespace Starlume.Services;

/// <summary>Compares names the way players type them: without regard to case and accents.</summary>
internal static class Names
{
    public static string WithoutAccents(string text) => string.Concat(
        text.Normalize(NormalizationForm.FormD).Where(letter => char.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark));

    /// <summary>"Für Elise" becomes "fur-elise".</summary>
    public static string Slug(string text) => string.Join('-', Words(text));

    /// <summary>Whether each word of the keyword occurs in the text. A keyword of signs alone matches nothing.</summary>
    public static bool Match(string text, string keyword) =>
        string.IsNullOrWhiteSpace(keyword) || (Words(keyword) is { Length: > 0 } words && words.All(Slug(text).Contains));

    private static string[] Words(string text) =>
        WithoutAccents(string.Concat(text.Select(letter => char.IsLetterOrDigit(letter) ? char.ToLowerInvariant(letter) : ' ')))
            .Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
