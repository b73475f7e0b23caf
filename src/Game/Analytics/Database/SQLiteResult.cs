/*
 * Copies the rows of a data reader into memory as text, so that they can be used after the
 * connection is closed. ConvertFrom appends the rows through Cell, and the getters parse the text
 * again on request, without throwing for a missing or unreadable cell.
 */
using System.Data;
using System.Globalization;

namespace Starlume;

/// <summary>The rows of a query, every cell as text. The number getters return the type's minimum for a cell that does not exist.</summary>
public sealed class SQLiteResult
{
    public readonly List<Dictionary<int, string>> rows = [];

    public void ConvertFrom(IDataReader? reader)
    {
        while (reader?.Read() == true) rows.Add(Enumerable.Range(0, reader.FieldCount).ToDictionary(i => i, i => Cell(reader, i)));
    }

    /// <summary>
    /// Outside the range this is a new empty row, which lets the getters treat a missing row like a
    /// missing column.
    /// </summary>
    public Dictionary<int, string> GetRow(int row) => row >= 0 && row < rows.Count ? rows[row] : [];

    public string GetValueInRow(int row, int column) => GetRow(row).GetValueOrDefault(column, "");

    /// <summary>
    /// "42" gives 42, while text that is no int, such as "" from a NULL or "3000000000", gives 0.
    /// </summary>
    public int GetIntValueInRow(int row, int column) =>
        !GetRow(row).TryGetValue(column, out var text) ? int.MinValue : int.TryParse(text, out var value) ? value : 0;

    public long GetLongValueInRow(int row, int column) =>
        !GetRow(row).TryGetValue(column, out var text) ? long.MinValue : long.TryParse(text, out var value) ? value : 0;

    /// <summary>
    /// Cell writes a BOOLEAN column as "True" or "False", which parses here; a 1 from a column of
    /// another type stays "1" and reads as false.
    /// </summary>
    public bool GetBoolValueInRow(int row, int column) => bool.TryParse(GetValueInRow(row, column), out var value) && value;

    public string ToStringFull() => string.Concat(rows.Select(row => string.Join('\t', row.Values) + "\n\n"));

    /// <summary>
    /// SQLite has no boolean storage type and delivers such values as integers, so the declared
    /// column type decides. Other values use the invariant culture, which keeps 1.5 from becoming
    /// "1,5".
    /// </summary>
    private static string Cell(IDataReader reader, int column) => reader.GetValue(column) switch
    {
        long number when reader.GetDataTypeName(column).Equals("BOOLEAN", StringComparison.OrdinalIgnoreCase) => (number != 0).ToString(),
        var value => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };
}
