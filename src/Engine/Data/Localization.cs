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
    private static readonly Dictionary<string, string[]> Texts = [];
    private static string[] _languages = [];
    private static int _column;

    /// <summary>Other texts hold now: another language was chosen or another table loaded.</summary>
    public static event Action? Changed;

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

    /// <summary>Takes a table of comma-separated values in place of the present one; the language stays, where the table has it.</summary>
    public static void Load(string table)
    {
        var rows = Rows(table).ToList();
        if (rows.Count == 0) throw new FormatException("The table of texts is empty.");
        Texts.Clear();
        _languages = rows[0][1..];
        foreach (var row in rows.Skip(1)) Texts[row[0]] = row[1..];
        Language = Prefs.GetString(LanguagePref);
    }

    public static bool Has(string key) => Texts.ContainsKey(key);

    public static string Get(string key)
    {
        if (!Texts.TryGetValue(key, out var texts)) return key;
        var text = _column < texts.Length && texts[_column].Length > 0 ? texts[_column] : texts.FirstOrDefault("");
        return text.Length > 0 ? text : key;
    }

    /// <summary>The text with its places {0}, {1} and so on filled.</summary>
    public static string Get(string key, params object[] values) => string.Format(CultureInfo.CurrentCulture, Get(key), values);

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
