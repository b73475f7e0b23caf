using Starlume.Engine;

namespace Starlume;

/// <summary>The button on a song's card that fetches the song ahead of play. It shows only while the song's files are missing.</summary>
public sealed class SongDownloadMark : Component
{
    public Node button = null!;
    public Node busy = null!;

    private ConfigSongDataItem? _song;

    /// <param name="song">Null for a song that the player cannot play yet.</param>
    public void Fill(ConfigSongDataItem? song)
    {
        // The player's own songs have no address to fetch from.
        _song = song != null && (song.qvnID.Length > 0 || song.urlAudioFile.StartsWith("http", StringComparison.Ordinal)) ? song : null;
        Refresh();
    }

    public override void OnEnable()
    {
        this.Listen(MessageBusType.DonePredownloadSong, Refresh);
        Refresh();
    }

    [Bindable]
    public void OnDownload()
    {
        if (_song != null) PreDownloadSongManager.Instance.DownloadSong(_song);
    }

    private void Refresh()
    {
        var state = _song == null ? PreDownloadState.DONE : PreDownloadSongManager.Instance.CheckSongState(_song);
        busy.Active = state == PreDownloadState.DOWNLOADING;
        button.Active = state is not (PreDownloadState.DOWNLOADING or PreDownloadState.DONE);
    }
}
