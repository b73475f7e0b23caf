namespace Music.QVN;

/// <summary>The table that overrides song parameters. Every successful answer is patched before it is stored or delivered.</summary>
public sealed partial class GameService
{
    private const string InvalidTable = "Invalid CSV format or invalid qvnId header";

    private readonly List<string> _songIdOfOverridedParams = [];
    private ISongReader? _songReader;

    private bool HasOverrides => _songReader != null;

    /// <summary>Replaces the table with one read from CSV text. A text that cannot be read is logged and changes nothing.</summary>
    public void SetOverrideData(string? content, SongReaderCSV.Delimiter delimiter)
    {
        var span = StartRootSpan(HoneycombEvents.SET_OVERRIDE_DATA, _initSampling);
        if (string.IsNullOrWhiteSpace(content))
        {
            span.FinishSpan("Data is empty");
            return;
        }

        try
        {
            var lines = content.Split('\n');
            span.SetOverrideData_Hash(Utils.GetHashSHA(content)).SetOverrideData_Size(content.Length).SetOverrideData_Header(lines[0]);
            if (delimiter == SongReaderCSV.Delimiter.AutoDetect) delimiter = Utils.GetDelimiter(lines);
            QVNDebug.Log("CSV delimiter: " + delimiter);
            var header = SongReaderCSV.Cells(lines[0], delimiter);
            var idName = Utils.FindQvnIdHeader(header);
            if (idName.Length == 0)
            {
                span.FinishSpan(InvalidTable);
                QVNDebug.Error(InvalidTable);
                return;
            }

            QVNDebug.Log($"CSV format with delimiter: {delimiter}, qvnId header: {idName}");
            // The reader needs the cell as it is written, or a blank beside the name would yield an empty table.
            var reader = SongReaderCSV.ReadFromText(content, delimiter, header.First(cell => cell.Trim() == idName));
            SetSongParams(reader);
            span.SetOverrideData_SongCount(reader.SongCount).FinishSpan();
        }
        catch (Exception exception)
        {
            span.FinishSpan("Exception: " + exception.Message);
            QVNDebug.Error(exception.ToString());
        }
    }

    /// <summary>Sets the table; null removes it.</summary>
    public void SetSongParams(ISongReader? reader)
    {
        _songReader = reader;
        if (reader != null) QVNDebug.Log("Set override song params, song count: " + reader.SongCount);
    }

    /// <summary>The songs that, when last searched, already had one of the keys that the table sets for them.</summary>
    public List<string> GetSongIdOfOverridedParams() => _songIdOfOverridedParams;

    public SearchSongResponse OverrideSongParam(SearchSongResponse page, Activity span)
    {
        var count = 0;
        foreach (var song in page.data)
        {
            if (_songReader?.GetSongParams(song.id) is not { } overrides) continue;
            if (!ReplaceSongParam(overrides, song))
            {
                _songIdOfOverridedParams.Remove(song.id);
                continue;
            }

            if (!_songIdOfOverridedParams.Contains(song.id)) _songIdOfOverridedParams.Add(song.id);
            count++;
        }

        QVNDebug.Log("Override song count: " + count);
        DescribeTable(span.SetSearchResultOverideCount(count));
        return page;
    }

    public SingleSongResponse OverrideSongParam(SingleSongResponse song, Activity span)
    {
        ReplaceSongParam(_songReader?.GetSongParams(song.id), song);
        DescribeTable(span);
        return song;
    }

    /// <summary>Merges the pairs into the song's. Returns whether it already had one of their keys.</summary>
    public static bool ReplaceSongParam(SongParam[]? overrides, SongData song) => Merge(overrides, ref song.song_params);

    /// <inheritdoc cref="ReplaceSongParam(SongParam[], SongData)"/>
    public static bool ReplaceSongParam(SongParam[]? overrides, SingleSongResponse song) => Merge(overrides, ref song.song_params);

    // New keys go to the end, since the game reads the values by position.
    private static bool Merge(SongParam[]? overrides, ref SongParam[] target)
    {
        if (overrides is not { Length: > 0 }) return false;
        var merged = target.ToList();
        var matched = false;
        foreach (var pair in overrides)
        {
            var copy = new SongParam { key = pair.key, value = pair.value };
            var index = merged.FindIndex(own => own.key == pair.key);
            matched |= index >= 0;
            if (index >= 0) merged[index] = copy;
            else merged.Add(copy);
        }

        target = [.. merged];
        return matched;
    }

    private void DescribeTable(Activity span)
    {
        if (_songReader != null) span.SetOverrideData_Size(_songReader.ContentSize).SetOverrideData_Hash(_songReader.ContentHash);
    }
}
