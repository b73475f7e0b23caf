namespace Starlume;

/// <summary>Marks a public field as a column of a table's text. Fields without it are not read.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ColumnAttribute(int position) : Attribute
{
    /// <summary>Place in the row, from 0, without gaps.</summary>
    public int Position { get; } = position;

    /// <summary>Rows may end before this column; only trailing columns can be optional.</summary>
    public bool Optional { get; init; }

    /// <summary>Value of an empty cell. Without one, an empty number fails the text.</summary>
    public object? WhenEmpty { get; init; }
}
