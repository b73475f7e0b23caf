using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume;

/// <summary>Finds and masks offensive words in what players type, by the lists in "Resources/bad-words.txt".</summary>
public static class BadWordFilterService
{
    public const char censorChar = '*';

    [KeptAcrossWorlds] private static readonly Lazy<Regex> Words = new(Load);

    /// <summary>The bad words as they are written in the text.</summary>
    public static List<string> GetBadWords(string? input) => [.. Words.Value.Matches(input ?? "").Select(match => match.Value).Distinct()];

    public static bool IsContainsBadWords(string? input) => Words.Value.IsMatch(input ?? "");

    public static string CensorBadWords(string input, IEnumerable<string> badWords) => badWords.Where(word => word.Length > 0)
        .Aggregate(input, (text, word) => text.Replace(word, new string(censorChar, word.Length), StringComparison.Ordinal));

    /// <summary>Most entries count only as whole words, since they are part of harmless ones; those marked "*" count anywhere.</summary>
    private static Regex Load()
    {
        var entries = File.ReadLines(BuiltIn.FileOf("bad-words")!).Where(line => line.Length > 0 && line[0] != '#')
            .OrderByDescending(line => line.Length).ToLookup(line => line[0] == '*', line => Regex.Escape(line.TrimStart('*')));
        return new Regex($@"(?<!\p{{L}})(?:{string.Join('|', entries[false])})(?!\p{{L}})|{string.Join('|', entries[true])}",
            RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
    }
}
