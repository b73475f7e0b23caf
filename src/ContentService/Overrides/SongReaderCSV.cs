using Starlume.Engine;

namespace Music.QVN;

/// <summary>Reads song parameters from comma- or tab-separated text with a header line. Cells are neither unquoted nor trimmed.</summary>
public sealed class SongReaderCSV : SongReader
{
    private SongReaderCSV(string text) : base(text)
    {
    }

    /// <summary>What separates the cells of a line.</summary>
    public enum Delimiter { AutoDetect, Comma, Tab }

    /// <summary>The table is empty when no header cell equals <paramref name="idHeaderName"/>.</summary>
    /// <exception cref="IndexOutOfRangeException">A line ends before the id column.</exception>
    public static SongReaderCSV ReadFromText(string text, Delimiter delimiter, string idHeaderName)
    {
        var reader = new SongReaderCSV(text);
        var lines = text.Split('\n');
        var header = Cells(lines[0], delimiter);
        var idColumn = Array.IndexOf(header, idHeaderName);
        foreach (var line in lines.Skip(1).Where(line => idColumn >= 0 && !string.IsNullOrWhiteSpace(line)))
        {
            var cells = Cells(line, delimiter);
            var id = cells[idColumn];
            if (string.IsNullOrWhiteSpace(id)) continue;
            var pairs = header.Zip(cells, (key, value) => new SongParam { key = key, value = value });
            if (!reader.Add(id, pairs.Where((_, column) => column != idColumn))) EngineLog.Warning("Duplicate qvnId: " + id);
        }

        reader.EndReading();
        QVNDebug.Log($"SongCSVReader, num of songId: {reader.SongCount}, read time: {reader.ReadTime:#0.000s}");
        return reader;
    }

    internal static string[] Cells(string line, Delimiter delimiter) =>
        (line.EndsWith('\r') ? line[..^1] : line).Split(delimiter == Delimiter.Comma ? ',' : '\t');
}
