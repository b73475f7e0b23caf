/*
 * Loads a song's chart and then its audio from the content service, by download or from files
 * already on the machine. Either way the chart step goes on to OnQVNLevelDataSuccess, which reads
 * the notes and starts the audio step; that one goes on to OnQVNSoundTrackSuccess, which opens the
 * audio and hands over to LoadGame. The offline steps use the paths that IsQvnDataCached stored,
 * so it has to run first for the same song. A failure in either step goes through OnQVNFail back
 * to PrepareLevelData.
 */
using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Songs from the content service, also from its files when there is no connection. What fails here is loaded from the song server.
/// </summary>
public partial class LevelLoader2
{
    /// <summary>Share of the chart in the progress; the audio has the rest.</summary>
    private const float percentLoadMidi = 0.5f;

    private bool isFailQVNDownload;
    private string pathLocalMidiQVN = "";
    private string pathLocalMp3QVN = "";

    /// <summary>Whether the song's audio was on the machine when a file of the service failed.</summary>
    private string FailedFrom
    {
        get
        {
            var content = QVNHelper.Instance;
            var name = content.GetCacheSongData.GetLocalFileNameBySongIdAndSlotId(song.qvnID, content.CurrentBGMSlotId, "");
            return name.Length > 0 ? "local" : "online";
        }
    }

    /// <summary>
    /// Looks both files up under the service's current slot and content ids, and stores their paths
    /// even when the answer is false. True needs the chart and the audio: with one of them missing
    /// the song does not count as cached.
    /// </summary>
    private bool IsQvnDataCached(string qvnId)
    {
        var content = QVNHelper.Instance;
        pathLocalMidiQVN = PathOf(content.CurrentLevelDataSlotId, content.CurrentLevelDataContentId);
        pathLocalMp3QVN = PathOf(content.CurrentBGMSlotId, content.CurrentBGMContentId);
        return FileUtilities.IsFileExist(pathLocalMidiQVN, true) && FileUtilities.IsFileExist(pathLocalMp3QVN, true);

        string PathOf(string slotId, string contentId) =>
            content.GetCacheSongData.GetLocalFileNameBySongIdAndSlotId(qvnId, slotId, contentId) is { Length: > 0 } name
                ? FileUtilities.GetWritablePath(name) : "";
    }

    private void PrepareQVNLevelData()
    {
        LogV2.Log("PrepareLevelData QVN");
        BeginQvnChart();
        var content = QVNHelper.Instance;
        content.DownloadLevelData(
            song.qvnID, content.CurrentLevelDataContentId, Awaited<string>(OnQVNLevelDataFail),
            Awaited<float>(percent => ReportProgress(percentLoadMidi * percent)),
            Awaited<DownloadInfo>(info => OnQVNLevelDataSuccess(info, PrepareQVNSoundTrack)), transfers.Token);
    }

    private void PrepareQVNLevelDataOffline()
    {
        LogV2.Log("PrepareLevelData QVN offline");
        BeginQvnChart();
        if (FileUtilities.LoadFile(pathLocalMidiQVN, true) is not { } bytes)
        {
            OnQVNLevelDataFail("The local chart cannot be read.");
            return;
        }
        // Hides the field of the same name, which holds the parsed chart. No download time is
        // given, and the success report says "online" only for a time above zero.
        var chart = new DownloadInfo { localPath = pathLocalMidiQVN, bytes = bytes };
        GuardOffline(() => OnQVNLevelDataSuccess(chart, PrepareQVNSoundTrackOffline), OnQVNLevelDataFail);
    }

    private void PrepareQVNSoundTrackOffline()
    {
        LogV2.Log("PrepareQVNSoundTrackOffline");
        BeginQvnAudio();
        // The audio is opened in a routine, so the hand-over can run after the guard around the
        // chart step has returned. It has a guard of its own, or an exception from LoadGame would
        // not reach OnQVNSoundTrackFail.
        OnQVNSoundTrackSuccess(new DownloadInfo { localPath = pathLocalMp3QVN }, () => GuardOffline(LoadGame, OnQVNSoundTrackFail));
    }

    /// <summary>Runs a step on the service's local files. An exception, even one of an event handler, ends the attempt.</summary>
    private void GuardOffline(Action step, Action<string> onFail)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            LogV2.LogError("The local files of the content service cannot be used: " + exception.Message);
            // When a handler of OnMidiParsed throws, the step has already begun to open the audio.
            // Without this stop that routine could still hand the song over while onFail starts
            // another load.
            StopAllRoutines();
            isAwaited = true;
            onFail(exception.Message);
        }
    }

    private void BeginQvnChart()
    {
        LogFirstSteps();
        BeginStep("141");
        if (!PlayerDataService.Instance.isTutorialDone) LogOnboarding("FN Tutorial Decypt Data");
        LogLoading("get_midi_start", "qvn");
    }

    private void OnQVNLevelDataSuccess(DownloadInfo info, Action loadAudio)
    {
        timer = 0;
        ReportProgress(percentLoadMidi);
        var name = Path.GetFileName(info.localPath);
        // Settled before the report and before ReadNotes, since the one names the chart's type by
        // it and the other picks the parser by it.
        isBlueprint = name.Contains(".zelbp4") || name.Contains(".blueprint");
        // The download time comes in milliseconds: 2500 is reported as 2.5 seconds.
        LogLoading("get_midi_success_qvn", info.downloadedTime > 0 ? "online" : "local", seconds: info.downloadedTime / 1000f);
        if (!ReadNotes(info.bytes, name.Contains(".encrypted") || name.Contains(".bin"), "qvn", "qvn"))
        {
            QVNHelper.Discard(info.localPath);
            UpdateStatus(false, Localization.Get("143"));
            OnQVNFail();
            return;
        }
        // Comes before the event, so handlers of OnMidiParsed run with the audio step already
        // begun.
        loadAudio();
        OnMidiParsed?.Invoke(chart);
    }

    private void OnQVNLevelDataFail(string error)
    {
        LogLoading("get_midi_fail_qvn", FailedFrom, error);
        OnQVNFail();
    }

    private void PrepareQVNSoundTrack()
    {
        LogV2.Log("PrepareQVNSoundTrack");
        BeginQvnAudio();
        var content = QVNHelper.Instance;
        // The audio fills the second half of the progress: a download at 0.4 shows as 0.5 + 0.5 *
        // 0.4 = 0.7.
        content.DownloadMp3(
            song.qvnID, content.CurrentBGMContentId, Awaited<string>(OnQVNSoundTrackFail),
            Awaited<float>(percent => ReportProgress(percentLoadMidi + (1 - percentLoadMidi) * percent)),
            Awaited<DownloadInfo>(info => OnQVNSoundTrackSuccess(info, LoadGame)), transfers.Token);
    }

    private void BeginQvnAudio()
    {
        if (!PlayerDataService.Instance.isTutorialDone) LogOnboarding("FN Tutorial Loaded Midi");
        LogLoading("get_mp3_start", "qvn");
        BeginStep("144");
    }

    private void OnQVNSoundTrackSuccess(DownloadInfo info, Action handOver)
    {
        timer = 0;
        ReportProgress(1);
        StartRoutine(OpenSong(info.localPath, isOpen =>
        {
            // Success is logged only past this check, so audio that arrived but does not open is
            // discarded and counts as a failure.
            if (!isOpen)
            {
                QVNHelper.Discard(info.localPath);
                OnQVNSoundTrackFail("The audio cannot be opened.");
                return;
            }

            LogLoading("get_mp3_success_qvn", info.downloadedTime > 0 ? "online" : "local", seconds: info.downloadedTime / 1000f);
            if (useSuperpowered) ReportProgress(0);
            handOver();
        }));
    }

    private void OnQVNSoundTrackFail(string error)
    {
        LogLoading("get_mp3_fail_qvn", FailedFrom, error);
        OnQVNFail();
    }

    private void OnQVNFail()
    {
        // Set before the call below, which starts the load over from within this method.
        isFailQVNDownload = true;
        timer = 0;
        PrepareLevelData();
    }
}
