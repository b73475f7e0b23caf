using Starlume.Engine;

namespace Starlume;

/// <summary>One attempt to fetch the missing files of a song. It reports exactly once, however many of its files fail.</summary>
internal sealed class SongDownload(ConfigSongDataItem song, PreDownloadState present, Action<SongDownload.Outcome> report)
{
    private const float StallSeconds = 5;
    private const int Retries = 2;
    private const int Mebibyte = 1024 * 1024;

    private bool _needsNotes = present != PreDownloadState.DOWNLOADED_MIDI;
    private bool _needsAudio = present != PreDownloadState.DOWNLOADED_SONG;
    private bool _hasReported;

    public enum Outcome { Saved, Failed, NoSpace }

    public void Start(bool isDirect)
    {
        var service = QVNHelper.Instance;
        if (isDirect) FromFileStore();
        else if (_needsNotes) service.DownloadLevelData(song.qvnID, service.CurrentLevelDataContentId, FallBack, static _ => { }, _ => AudioFromService());
        else AudioFromService();
    }

    private void AudioFromService()
    {
        var service = QVNHelper.Instance;
        if (_needsAudio) service.DownloadMp3(song.qvnID, service.CurrentBGMContentId, FallBack, static _ => { }, _ => Report(Outcome.Saved));
        else Report(Outcome.Saved);
    }

    private void FallBack(string error)
    {
        LogV2.LogError(error);
        FromFileStore();
    }

    private void FromFileStore()
    {
        if (_needsNotes) Fetch(song.ChartUrl, SaveNotes, LogChartFailure);
        if (_needsAudio) Fetch(song.urlAudioFile, SaveAudio);
    }

    private void Fetch(string url, Action<byte[]> save, Action? onFailure = null)
    {
        var hasFailed = false;
        DownloadFileUtil.Instance.OnDownloadFile2<byte[]>(url, (transfer, _) =>
        {
            if (transfer is { error: null } && !hasFailed) save(transfer.bytes);
            else Fail();
        }, null, StallSeconds, Retries, onDownloadError: (_, _) => Fail());

        void Fail()
        {
            if (!hasFailed) onFailure?.Invoke();
            hasFailed = true;
            Report(Outcome.Failed);
        }
    }

    private void LogChartFailure() => QVNAnalyticsHelper.GetMIDIFail(song.songName, "fail_to_downloaded_from_server");

    private void SaveNotes(byte[] bytes) => Save(bytes, song.GetNoteDataName(), "note", ref _needsNotes);

    private void SaveAudio(byte[] bytes)
    {
        if (ConfigManager.Instance.configs.IS_CHECK_HARDDISK && bytes.Length / Mebibyte >= Device.FreeMegabytes()) Report(Outcome.NoSpace);
        else Save(bytes, song.GetAudioFileName(), "mp3", ref _needsAudio);
    }

    private void Save(byte[] bytes, string fileName, string kind, ref bool isNeeded)
    {
        if (FileUtilities.SaveFile(bytes, fileName) == null)
        {
            Report(Outcome.Failed);
            return;
        }

        LogV2.Log($"Download success {kind}: {fileName}");
        isNeeded = false;
        if (!_needsNotes && !_needsAudio) Report(Outcome.Saved);
    }

    private void Report(Outcome outcome)
    {
        if (_hasReported) return;
        _hasReported = true;
        report(outcome);
    }
}
