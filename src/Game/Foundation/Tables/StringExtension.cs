namespace Zelltone.Tindra;

/// <summary>Splits a text lazily. There is always at least one piece, and a separator at the end is followed by an empty one.</summary>
public static class StringExtension
{
    /// <summary>The positions of the pieces; `end` is exclusive. An <paramref name="endIndex"/> of -1 is the end of the text.</summary>
    public static IEnumerable<(int start, int end)> iSplitIndex(this string text, string separator, int startIndex = 0, int endIndex = -1)
    {
        ArgumentException.ThrowIfNullOrEmpty(separator);
        if (endIndex == -1) endIndex = text.Length;
        while (text.IndexOf(separator, startIndex, StringComparison.Ordinal) is >= 0 and var found && found < endIndex)
        {
            yield return (startIndex, found);
            startIndex = Math.Min(found + separator.Length, endIndex);
        }

        yield return (startIndex, endIndex);
    }

    public static IEnumerable<string> iSplit(this string text, string separator, int startIndex = 0, int endIndex = -1) =>
        text.iSplitIndex(separator, startIndex, endIndex).Select(piece => text[piece.start..piece.end]);
}
