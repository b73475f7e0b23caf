using System.Globalization;
using System.Text;

namespace Starlume.Engine;

/// <summary>
/// The texts of the game in all its languages: a table with a key and one column for each language. A text that is missing in
/// a language is shown in the first one; a missing key is shown as it is.
/// </summary>
public static class Localization
{
    private const string LanguagePref = "Language";
    private static Dictionary<string, string[]> _texts = [];
    private static string[] _languages = [];
    private static int _column;

    /// <summary>Raised when another language was chosen or another table loaded.</summary>
    public static event Action? Changed;

    /// <summary>Raised when a key without a text is requested.</summary>
    public static event Action<string>? Missing;

    public static IReadOnlyList<string> Languages => _languages;

    /// <summary>
    /// The chosen language, by the name at the head of its column; remembered for the next start. An unknown one chooses the first.
    /// </summary>
    public static string Language
    {
        get => _column < _languages.Length ? _languages[_column] : "";
        set
        {
            _column = Math.Max(0, Array.IndexOf(_languages, value));
            Prefs.SetString(LanguagePref, Language);
            Changed?.Invoke();
        }
    }

    /// <summary>In capitals, by the rules of the language: a Turkish i keeps its dot.</summary>
    public static string Upper(string text) => text.ToUpper(CultureInfo.GetCultureInfo(Language == "Turkish" ? "tr-TR" : "en-US"));

    /// <summary>Replaces all texts with one table of comma-separated values. The language stays if the table has it.</summary>
    public static void Load(string table) => Load([("the table of texts", table)]);

    /// <summary>Replaces all texts with the tables in a folder of the shipped resources.</summary>
    public static void LoadFolder(string folder) => Load(BuiltIn.PathsBelow(folder)
        .Where(path => path.EndsWith(".csv", StringComparison.Ordinal))
        .Select(path => (path, File.ReadAllText(BuiltIn.FileOf(path)!))));

    /// <summary>
    /// Replaces all texts with the rows of several tables. Throws, and keeps the present texts, if a table is empty, the tables'
    /// columns differ or a key occurs twice.
    /// </summary>
    public static void Load(IEnumerable<(string Name, string Csv)> tables)
    {
        string[]? languages = null;
        var texts = new Dictionary<string, string[]>();
        var sources = new Dictionary<string, string>();
        foreach (var (name, csv) in tables)
        {
            var rows = Rows(csv).ToList();
            if (rows.Count == 0) throw new FormatException($"{name} is empty.");
            languages ??= rows[0][1..];
            if (!languages.SequenceEqual(rows[0][1..])) throw new FormatException($"{name} has other columns than the tables before it.");
            foreach (var row in rows.Skip(1))
            {
                if (!sources.TryAdd(row[0], name))
                    throw new FormatException($"The key '{row[0]}' in {name} is already in {sources[row[0]]}.");
                texts[row[0]] = row[1..];
            }
        }

        _languages = languages ?? throw new FormatException("There is no table of texts.");
        _texts = texts;
        Language = Prefs.GetString(LanguagePref);
    }

    /// <summary>True if there is a text for the key, plain or with plural forms.</summary>
    public static bool Has(string key) => _texts.ContainsKey(key) || _texts.ContainsKey(key + Plurals.Other);

    public static string Get(string key) => Pattern(key, null);

    /// <summary>The fallback stands in for a key that has no text.</summary>
    public static string GetOr(string key, string fallback) => Has(key) ? Get(key) : fallback;

    /// <summary>
    /// The text with its placeholders {0}, {1} and so on filled. If the key has plural forms ("key.one", "key.few", "key.other"),
    /// the first whole number among the values chooses one.
    /// </summary>
    public static string Get(string key, params object?[] values) =>
        string.Format(CultureInfo.CurrentCulture, Pattern(key, values), values);

    /// <summary>The text in the plural form that the values ask for, with its placeholders still in it.</summary>
    internal static string Pattern(string key, object?[]? values) => Find(key, _column, values) ?? Find(key, 0, values) ?? Miss(key);

    private static string Miss(string key)
    {
        Missing?.Invoke(key);
        return key;
    }

    private static string? Find(string key, int column, object?[]? values)
    {
        if (_texts.ContainsKey(key) || column >= _languages.Length) return Cell(key, column);
        return Cell(key + Plurals.SuffixFor(_languages[column], values), column) ?? Cell(key + Plurals.Other, column);
    }

    private static string? Cell(string key, int column) =>
        _texts.TryGetValue(key, out var texts) && column < texts.Length && texts[column].Length > 0 ? texts[column] : null;

    private static IEnumerable<string[]> Rows(string table)
    {
        var cells = new List<string>();
        var cell = new StringBuilder();
        var quoted = false;
        for (var i = 0; i < table.Length; i++)
        {
            var sign = table[i];
            if (sign == '"')
            {
                // Two marks inside a quoted cell stand for one.
                if (quoted && i + 1 < table.Length && table[i + 1] == '"') cell.Append(table[++i]);
                else quoted = !quoted;
            }
            else if (quoted || sign is not (',' or '\n' or '\r'))
            {
                cell.Append(sign);
            }
            else if (sign != '\r')
            {
                EndCell();
                if (sign == '\n' && EndRow() is { } row) yield return row;
            }
        }

        EndCell();
        if (EndRow() is { } last) yield return last;

        void EndCell()
        {
            cells.Add(cell.Replace("\\n", "\n").ToString());
            cell.Clear();
        }

        string[]? EndRow()
        {
            var row = cells is [""] ? null : cells.ToArray();
            cells.Clear();
            return row;
        }
    }
}

/// <summary>An argument of a text that is itself a text of the table, so that it follows the language too.</summary>
public readonly record struct TextKey(string Key)
{
    public override string ToString() => Localization.Get(Key);
}
