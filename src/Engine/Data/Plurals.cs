namespace Starlume.Engine;

/// <summary>Which plural form a language uses for a whole number, as the suffix of a text's key. Follows the Unicode CLDR rules.</summary>
public static class Plurals
{
    public const string One = ".one";
    public const string Few = ".few";

    /// <summary>The form that every language has. Russian keeps its "many" form here (5 песен).</summary>
    public const string Other = ".other";

    public static string SuffixFor(string language, long count) => language switch
    {
        "Japanese" or "Korean" or "Chinese (Simplified)" or "Chinese (Traditional)" or "Indonesian" or "Vietnamese" => Other,
        "French" or "Portuguese" => count is >= -1 and <= 1 ? One : Other,
        "Russian" => (Math.Abs(count % 10), Math.Abs(count % 100)) switch
        {
            (_, >= 11 and <= 14) => Other,
            (1, _) => One,
            (2 or 3 or 4, _) => Few,
            _ => Other,
        },
        _ => count is 1 or -1 ? One : Other,
    };

    /// <summary>The form for the first whole number among the values.</summary>
    internal static string SuffixFor(string language, object?[]? values) => values?.FirstOrDefault(value => value is int or long) switch
    {
        int count => SuffixFor(language, count),
        long count => SuffixFor(language, count),
        _ => Other,
    };
}
