using System.Collections;

namespace Starlume;

/// <summary>Turns a text into a table, or refuses it with a warning that names the table. Only what passes here is cached.</summary>
public static class TableCheck
{
    private const int LongestText = 16 * 1024 * 1024;
    private const int LongestHint = 300;

    public static T? Parse<T>(string name, string? text) where T : class, IConfigDataTable, new()
    {
        if (!IsWhole(name, text)) return null;
        var table = new T();
        var mistake = table.AppendConfigFromDataForCheck(text);
        return Passes(name, mistake.Length > 0 ? mistake.Trim() : table.count == 0 ? "it has no rows" : null) ? table : null;
    }

    /// <summary>The same for a song list, which is read over several frames.</summary>
    public static IEnumerator ParseSongs<T>(string name, string? text, Action<T?> onParsed) where T : ConfigSongData, new()
    {
        var table = new T();
        var isWhole = IsWhole(name, text);
        if (isWhole) yield return table.ManualParseDataSequence(text!, null);
        var hasSongs = table.records.Exists(song => song.id > 0 || song.qvnID.Length > 0);
        onParsed(isWhole && Passes(name, hasSongs ? null : "it has no songs") ? table : null);
    }

    /// <summary>Refuses what is none of our texts: nothing, binary data, or the page of a network's login.</summary>
    public static bool IsText(string name, string? text) => Passes(name,
        string.IsNullOrWhiteSpace(text) ? "it is empty"
        : text.Length > LongestText ? "it is too large"
        : text.AsSpan().ContainsAny('\0', '\uFFFD') ? "it is not text"
        : text.AsSpan().TrimStart()[0] == '<' ? "it is a web page"
        : null);

    /// <summary>Hints are short lines of prose; JSON, a table or a wall of text is some other file.</summary>
    public static bool AreHints(string name, string? text) => IsText(name, text) && Passes(name,
        text!.AsSpan().TrimStart()[0] is '{' or '['
        || TableDownload.ParseHintsData(text!).Any(line => line.Length > LongestHint || line.Any(char.IsControl))
            ? "it is no list of hints" : null);

    public static bool IsWhole(string name, string? text) => IsText(name, text) && Passes(name, ShapeFault(text!));

    /// <summary>Logs the fault, if there is one.</summary>
    public static bool Passes(string name, string? fault)
    {
        if (fault != null) LogV2.LogWarning(LogV2Type.LOG_CONFIG, $"The table '{name}' is refused: {fault}", verbose: true);
        return fault == null;
    }

    /// <summary>Spreadsheets end without a line break, so only a last row that is also short counts as cut off.</summary>
    private static string? ShapeFault(string text)
    {
        var headerEnd = text.AsSpan().IndexOfAny('\r', '\n');
        if (headerEnd < 0) return "it has no rows";
        var columns = text.AsSpan(0, headerEnd).Count('\t');
        var last = text.AsSpan(text.AsSpan().LastIndexOfAny('\r', '\n') + 1);
        return columns == 0 ? "it has no columns" : !last.IsEmpty && last.Count('\t') < columns ? "it is cut off" : null;
    }
}
