namespace Zelltone.Tindra;

/// <summary>A tab-separated table whose lines are indexed once and parsed on demand. See <see cref="TSVParser"/> for the format.</summary>
public sealed class TSVLazyParser<T> where T : class, new()
{
    public readonly string text;
    public readonly string[] headers;
    public readonly (int start, int end)[] lineInfos;

    internal TSVLazyParser(string text)
    {
        this.text = text;
        lineInfos = [.. text.iSplitIndex("\n")];
        headers = Line(0).Split('\t');
    }

    /// <summary>Parses a line, anew at every call. Line 0 is the header row.</summary>
    public T getAt(int index) => TSVParser.ParseOne<T>(Line(index), headers);

    private string Line(int index) => text[lineInfos[index].start..lineInfos[index].end];
}
