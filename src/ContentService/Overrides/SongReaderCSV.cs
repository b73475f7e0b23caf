namespace Music.QVN;

/// <summary>Stub: the reader of comma- or tab-separated tables of song parameters.</summary>
public sealed class SongReaderCSV
{
    /// <summary>What separates the cells of a line.</summary>
    public enum Delimiter { AutoDetect, Comma, Tab }
}
