namespace Starlume;

/// <summary>Stub of the song search: none is ever open.</summary>
public static class SearchLayout
{
    public static void LogSongSearch(SearchFinishAction action) { }
}
