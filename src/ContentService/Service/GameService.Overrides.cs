namespace Music.QVN;

/// <summary>Stub: the table that overrides song parameters. None can be set yet.</summary>
public sealed partial class GameService
{
    private bool HasOverrides => false;

    public void SetOverrideData(string content, SongReaderCSV.Delimiter delimiter) => QVNDebug.Log("CSV delimiter: " + delimiter);

    public SearchSongResponse OverrideSongParam(SearchSongResponse page, Activity span) => page;

    public SingleSongResponse OverrideSongParam(SingleSongResponse song, Activity span) => song;
}
