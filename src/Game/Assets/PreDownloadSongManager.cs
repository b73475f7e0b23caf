namespace Starlume;

/// <summary>Fetches songs before they are chosen. No song is fetched ahead yet.</summary>
public sealed class PreDownloadSongManager : Singleton<PreDownloadSongManager>
{
    public bool IsDownloading(string songId) => false;

    public void UpdateSongState(string songId, bool isDone) { }
}
