/*
 * Gets a song's missing files from the content service, notes first and then audio, or from the
 * file store, where both are requested without waiting for each other. An error from the service
 * moves the attempt to the file store. There _pending counts the open transfers and _worst gathers
 * their results, and the last transfer to end reports. An instance serves one attempt, since
 * _worst is not reset.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>One attempt to fetch the missing files of a song. It reports exactly once, however many of its files fail.</summary>
internal sealed class SongDownload(ConfigSongDataItem song, PreDownloadState present, Action<SongDownload.Outcome> report)
{
    private const float StallSeconds = 5;
    private const int Retries = 2;
    private const int Mebibyte = 1024 * 1024;

    private readonly bool _needsNotes = present != PreDownloadState.DOWNLOADED_MIDI;
    private readonly bool _needsAudio = present != PreDownloadState.DOWNLOADED_SONG;
    private int _pending;
    private Outcome _worst = Outcome.Saved;

    /// <summary>
    /// Ordered from best to worst, because Fetch compares the values: notes that Failed and audio
    /// with NoSpace are reported as NoSpace.
    /// </summary>
    public enum Outcome { Saved, Failed, NoSpace }

    public void Start(bool isDirect)
    {
        var service = QVNHelper.Instance;
        if (isDirect) FromFileStore();
        else if (_needsNotes)
            service.DownloadLevelData(song.qvnID, service.CurrentLevelDataContentId, FallBack, static _ => { }, _ => AudioFromService());
        else AudioFromService();
    }

    private void AudioFromService()
    {
        var service = QVNHelper.Instance;
        if (_needsAudio)
            service.DownloadMp3(song.qvnID, service.CurrentBGMContentId, FallBack, static _ => { }, _ => report(Outcome.Saved));
        else report(Outcome.Saved);
    }

    private void FallBack(string error)
    {
        LogV2.LogError(error);
        FromFileStore();
    }

    private void FromFileStore()
    {
        // Set before the first request, so that a transfer ending at once could not bring the
        // count to zero early. After a fallback, notes that the service already delivered are
        // fetched again.
        _pending = _needsNotes && _needsAudio ? 2 : 1;
        if (_needsNotes) Fetch(song.ChartUrl, SaveNotes);
        if (_needsAudio) Fetch(song.urlAudioFile, SaveAudio);
    }

    /// <param name="save">Gets null when the file has not come after all retries.</param>
    private void Fetch(string url, Func<byte[]?, Outcome> save) => DownloadFileUtil.Instance.OnDownloadFile2<byte[]>(url, (transfer, _) =>
    {
        var outcome = save(transfer is { error: null } ? transfer.bytes : null);
        if (outcome > _worst) _worst = outcome;
        if (--_pending == 0) report(_worst);
    }, null, StallSeconds, Retries);

    private Outcome SaveNotes(byte[]? bytes)
    {
        if (bytes == null) QVNAnalyticsHelper.GetMIDIFail(song.songName, "fail_to_downloaded_from_server");
        return Save(bytes, song.GetNoteDataName());
    }

    /// <summary>
    /// The division drops the remainder: a file of 5.9 MiB counts as 5, so it is refused with 5
    /// megabytes free and saved with 6. A failed transfer skips the check and ends as Failed.
    /// </summary>
    private Outcome SaveAudio(byte[]? bytes) =>
        bytes != null && ConfigManager.Instance.configs.IS_CHECK_HARDDISK && bytes.Length / Mebibyte >= Device.FreeMegabytes()
            ? Outcome.NoSpace
            : Save(bytes, song.GetAudioFileName());

    private static Outcome Save(byte[]? bytes, string fileName)
    {
        if (bytes == null || FileUtilities.SaveFile(bytes, fileName) == null) return Outcome.Failed;
        LogV2.Log($"Download success: {fileName}");
        return Outcome.Saved;
    }
}
