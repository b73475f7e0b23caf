/*
 * Keeps a state per song key in memory and drives downloads from it. CheckSongState fills the
 * table from the device, by looking either for the file store's names or in the content service's
 * cache. DownloadSong reads the table, announces DOWNLOADING and hands the work to a SongDownload,
 * whose outcome comes back to Finish and is announced as the new state. What gets fetched depends
 * on the table alone, so a song should be checked before its download is requested.
 */
using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>Which of a song's two files are on the device. The two partial states name the file that is there.</summary>
public enum PreDownloadState { EMPTY, DOWNLOADING, DOWNLOADED_SONG, DOWNLOADED_MIDI, DONE }

/// <summary>
/// Fetches a song's audio and chart ahead of play. The start and the end of a download are announced as
/// <see cref="MessageBusType.DonePredownloadSong"/>, with the song's key and its new state.
/// </summary>
public sealed class PreDownloadSongManager : MonoSingleton<PreDownloadSongManager>
{
    private const string LogTag = LogV2Type.LOAD_SONG_DATA;

    private readonly Dictionary<string, PreDownloadState> _status = [];

    /// <summary>Looks at the device the first time that a song is asked about, and remembers the answer.</summary>
    public PreDownloadState CheckSongState(ConfigSongDataItem song)
    {
        var key = song.GetCorrectSongId();
        if (_status.TryGetValue(key, out var state)) return state;
        return _status[key] = IsDirect(song) ? CheckDirectStorage(song) : CheckContentService(song);
    }

    public bool IsDownloading(string songId) => _status.GetValueOrDefault(songId) == PreDownloadState.DOWNLOADING;

    /// <summary>
    /// Overwrites the remembered state without looking at the disk or announcing anything. Code
    /// that fetches or removes a song's files in another way has to call it, since CheckSongState
    /// does not look twice.
    /// </summary>
    public void UpdateSongState(ConfigSongDataItem song, PreDownloadState state) => _status[song.GetCorrectSongId()] = state;

    /// <summary>Fetches what the song's last known state says is missing.</summary>
    public void DownloadSong(ConfigSongDataItem song)
    {
        // A song that was never checked reads as EMPTY, the enum's zero value, and both its files
        // are fetched. The value is kept because the table soon says DOWNLOADING, while
        // SongDownload and Finish still need to know what was there.
        var before = _status.GetValueOrDefault(song.GetCorrectSongId());
        UpdateSongState(song, before);
        if (before is PreDownloadState.DOWNLOADING or PreDownloadState.DONE) return;
        if (!Device.IsOnline)
        {
            SceneManager.Instance.ShowMessage(Localization.Get("140"));
            return;
        }

        // Comes before the start, because Finish ignores a failure of a song that is not marked as
        // DOWNLOADING.
        Announce(song, PreDownloadState.DOWNLOADING);
        new SongDownload(song, before, outcome => Finish(song, before, outcome)).Start(IsDirect(song));
    }

    public bool IsCached(string path) => File.Exists(path);

    public void ShowPopUpOutOfStorage() => SceneManager.Instance.OpenPopup(Scenes.OverloadHardDisk);

    /// <summary>
    /// A nonzero forceLinkS3 sends a song to the file store even if it has a content service id.
    /// </summary>
    private static bool IsDirect(ConfigSongDataItem song) => string.IsNullOrEmpty(song.qvnID) || song.forceLinkS3 != 0;

    private static PreDownloadState StateOf(bool hasAudio, bool hasNotes) => (hasAudio, hasNotes) switch
    {
        (true, true) => PreDownloadState.DONE,
        (true, false) => PreDownloadState.DOWNLOADED_SONG,
        (false, true) => PreDownloadState.DOWNLOADED_MIDI,
        _ => PreDownloadState.EMPTY,
    };

    private static PreDownloadState CheckDirectStorage(ConfigSongDataItem song) => StateOf(
        HasFile(song.GetAudioFileName(), (int)song.versionAudioFile, song.urlAudioFile),
        HasFile(song.GetNoteDataName(), (int)song.versionNoteData, song.ChartUrl));

    /// <summary>
    /// True when the file is in local storage, or else when the game ships a copy under the name
    /// built from URL and version. An empty shipped file counts as missing. Nothing is copied here.
    /// </summary>
    private static bool HasFile(string fileName, int version, string url)
    {
        if (FileUtilities.IsFileExist(fileName))
        {
            LogV2.Log(LogTag, $"Song: {url} - found in cache");
            return true;
        }

        var resource = GlobalService.ShippedName(url.Replace("%", "").Replace("\"", ""), version);
        var isShipped = BuiltIn.FileOf(resource) is { } file && new FileInfo(file).Length > 0;
        LogV2.Log(LogTag, isShipped
            ? $"First time play: {resource} - found in embed --> copy to local success"
            : $"Song is not embed: {resource}\n--> download from: {url}");
        return isShipped;
    }

    private PreDownloadState CheckContentService(ConfigSongDataItem song)
    {
        var service = QVNHelper.Instance;
        var files = service.GetCacheSongData;
        var notes = files.GetLocalFileNameBySongIdAndSlotId(song.qvnID, service.CurrentLevelDataSlotId, service.CurrentLevelDataContentId);
        var audio = files.GetLocalFileNameBySongIdAndSlotId(song.qvnID, service.CurrentBGMSlotId, service.CurrentBGMContentId);
        // Without both names the answer is EMPTY, even if one of the files exists, so both are
        // fetched.
        if (string.IsNullOrEmpty(notes) || string.IsNullOrEmpty(audio)) return PreDownloadState.EMPTY;
        return StateOf(IsCached(Utils.ToSavablePath(audio)), IsCached(Utils.ToSavablePath(notes)));
    }

    private void Finish(ConfigSongDataItem song, PreDownloadState before, SongDownload.Outcome outcome)
    {
        var key = song.GetCorrectSongId();
        // A game has fetched the song itself meanwhile.
        if (outcome != SongDownload.Outcome.Saved && !IsDownloading(key)) return;
        switch (outcome)
        {
            case SongDownload.Outcome.Saved:
                LogV2.Log($"Download success : {song.GetAudioFileName()}, id: {key}");
                AnalyticsHelper.LogNormalAnalytic("downloadsong_success", "song_id", key);
                Announce(song, PreDownloadState.DONE);
                break;
            case SongDownload.Outcome.NoSpace:
                // Goes back to the state from before the attempt: a song that had its audio is
                // DOWNLOADED_SONG again and can be retried.
                Announce(song, before);
                ShowPopUpOutOfStorage();
                break;
            default:
                LogV2.Log("Fail To downloaded from server : " + song.urlNoteData);
                AnalyticsHelper.LogNormalAnalytic("downloadsong_fail", "song_id", key);
                // Unlike a lack of space, a failure drops a partial state, so the next attempt
                // fetches both files.
                Announce(song, PreDownloadState.EMPTY);
                SceneManager.Instance.ShowMessage(Localization.Get("145"));
                break;
        }
    }

    private void Announce(ConfigSongDataItem song, PreDownloadState state)
    {
        // Stored before it is announced, so a listener that asks for the state gets the new one.
        UpdateSongState(song, state);
        MessageBus.Annouce(new Message(MessageBusType.DonePredownloadSong, new object[] { song.GetCorrectSongId(), state }));
    }
}
