using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The button on a song's card that fetches the song ahead of play, for members. It shows only while its files are missing.
/// </summary>
public sealed class SongDownloadMark : Component
{
    public Node button = null!;
    public Node busy = null!;

    private ConfigSongDataItem? _song;

    public static bool IsOfferedFor(ConfigSongDataItem song) =>
        HasAddress(song)
        && PreDownloadSongManager.Instance.CheckSongState(song) is not (PreDownloadState.DOWNLOADING or PreDownloadState.DONE);

    /// <param name="song">Null for a song that the player cannot play yet.</param>
    public void Fill(ConfigSongDataItem? song)
    {
        _song = song != null && HasAddress(song) ? song : null;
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
        if (_song is not { } song) return;
        if (PlayerDataService.Instance.GetVipPass()) Download();
        else VipSubcriptionCtrl.OpenVipSubPopup("song_download", "menu", "download_offline", Download);

        // Where no membership is sold, everybody may.
        void Download()
        {
            if (PlayerDataService.Instance.GetVipPass() || !GlobalService.ENABLE_SUBSCRIPTION)
                PreDownloadSongManager.Instance.DownloadSong(song);
        }
    }

    /// <summary>The player's own songs have no address to fetch from.</summary>
    private static bool HasAddress(ConfigSongDataItem song) =>
        song.qvnID.Length > 0 || song.urlAudioFile.StartsWith("http", StringComparison.Ordinal);

    private void Refresh()
    {
        busy.Active = _song != null && PreDownloadSongManager.Instance.CheckSongState(_song) == PreDownloadState.DOWNLOADING;
        button.Active = _song != null && IsOfferedFor(_song);
    }
}
