namespace Starlume;

/// <summary>Walks through the lines of a table's text without copying them. Lines are numbered from 1, as an editor shows them.</summary>
public struct TableText(string text)
{
    private int position;
    private Range line;

    public int LineNumber { get; private set; }

    public readonly ReadOnlySpan<char> Line => text.AsSpan()[line];

    /// <summary>Moves to the next line that holds anything; a lone CR ends a line as LF and CR LF do.</summary>
    public bool NextLine()
    {
        while (position < text.Length)
        {
            var length = text.AsSpan(position).IndexOfAny('\r', '\n');
            var end = length < 0 ? text.Length : position + length;
            line = position..end;
            LineNumber++;
            position = end + 1;
            if (end + 1 < text.Length && text[end] == '\r' && text[end + 1] == '\n')
                position++;
            if (!Line.IsEmpty)
                return true;
        }
        return false;
    }
}
