/*
 * Turns table text into records by reflection, so that a new column of a supported type needs only
 * an attributed field. Read takes lines from TableText, ReadRow splits each into cells, and
 * Convert parses a cell by its field's type. Columns, built once per record type, ties cell index
 * to field. An exception leaves Read before it returns, so the caller gets the complete list or
 * none.
 */
using System.Globalization;
using System.Reflection;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Reads tab-separated rows into records of <typeparamref name="T"/>, one field per <see cref="ColumnAttribute"/>.
/// One wrong cell refuses the whole text, with a message that names the line and the column.
/// </summary>
internal static class RecordReader<T>
    where T : class, new()
{
    /// <summary>
    /// Cells are matched by rank, not by Position itself: positions 0, 5 and 9 take cells 0, 1 and
    /// 2.
    /// </summary>
    [KeptAcrossWorlds]
    private static readonly (FieldInfo Field, ColumnAttribute Column)[] Columns =
    [
        .. typeof(T).GetFields(BindingFlags.Public | BindingFlags.Instance)
            .Select(field => (field, field.GetCustomAttribute<ColumnAttribute>()!))
            .Where(column => column.Item2 is not null)
            .OrderBy(column => column.Item2.Position),
    ];

    public static List<T> Read(string content)
    {
        // Without this check the first row would be refused for having too many values, which
        // blames the text for a mistake in the class.
        if (Columns.Length == 0)
            throw new NotSupportedException($"{typeof(T).Name} declares no columns");
        var records = new List<T>();
        var text = new TableText(content);
        while (text.NextLine())
        {
            // The first line is a heading, whatever it holds.
            if (text.LineNumber > 1 && !text.Line.TrimStart().StartsWith("//"))
                records.Add(ReadRow(text.Line.ToString(), text.LineNumber));
        }
        return records;
    }

    private static T ReadRow(string line, int lineNumber)
    {
        var cells = line.Split('\t');
        // A trailing tab counts: with two columns, "a", tab, "b", tab makes three cells and is
        // refused.
        if (cells.Length > Columns.Length)
            throw new FormatException($"Line {lineNumber}: {cells.Length} values for {Columns.Length} columns");
        if (cells.Length < Columns.Length && !Columns[cells.Length].Column.Optional)
            throw new FormatException(
                $"Line {lineNumber}, column {cells.Length + 1} ({Columns[cells.Length].Field.Name}): the value is missing");

        // Fields beyond the last cell keep the value that a new record starts with.
        var record = new T();
        for (var i = 0; i < cells.Length; i++)
        {
            var (field, column) = Columns[i];
            var value = Convert(cells[i], field.FieldType, column);
            if (value is null)
                throw new FormatException(
                    $"Line {lineNumber}, column {i + 1} ({field.Name}): \"{cells[i]}\" is no {Describe(field.FieldType)}");
            field.SetValue(record, value);
        }
        return record;
    }

    /// <summary>
    /// Returns null for a cell that does not parse, which ReadRow turns into the message. WhenEmpty
    /// is asked first, so an empty number cell is refused only where the column has none.
    /// </summary>
    private static object? Convert(string cell, Type type, ColumnAttribute column)
    {
        if (cell.Length == 0 && column.WhenEmpty is not null)
            return column.WhenEmpty;
        if (type == typeof(string))
            return cell;
        if (type == typeof(int))
            return int.TryParse(cell, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var whole) ? whole : null;
        if (type == typeof(float))
            return float.TryParse(cell, NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture,
                out var number) ? number : null;
        // No sign is allowed here: "-1" is refused, though int and float columns take it.
        if (type == typeof(decimal))
            return decimal.TryParse(cell, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var amount) ? amount : null;
        if (type == typeof(bool))
        {
            return cell.Trim().ToLowerInvariant() switch
            {
                "true" or "1" => true,
                "false" or "0" => false,
                _ => null,
            };
        }
        throw new NotSupportedException($"{typeof(T).Name} has a column of type {type.Name}");
    }

    private static string Describe(Type type) =>
        type == typeof(int) ? "whole number" : type == typeof(bool) ? "yes or no" : "decimal number";
}
