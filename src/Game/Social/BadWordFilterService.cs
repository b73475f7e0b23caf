using System.Text.RegularExpressions;

namespace Starlume;

/// <summary>Finds offensive words in names. The short ones count only as whole words, since they are part of harmless names.</summary>
public static partial class BadWordFilterService
{
    public static bool IsContainsBadWords(string? text) => text != null && BadWords().IsMatch(text);

    [GeneratedRegex(@"fuck|bitch|whore|asshole|porn|(?<!\p{L})(shit|ass|cunt|dick|cock|slut|sex|nazi|idiot)(?!\p{L})", RegexOptions.IgnoreCase)]
    private static partial Regex BadWords();
}
