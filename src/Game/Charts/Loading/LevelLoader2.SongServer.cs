using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Songs from the song server. Their files stay on the machine, but only after they have proved good: a download that cannot
/// be read is not kept, and a kept file that cannot be read any more is fetched anew.
/// </summary>
public partial class LevelLoader2
{
    /// <summary>Files that this load has fetched anew already.</summary>
    private readonly HashSet<string> renewed = [];

    /// <summary>The song that was loaded last, by whichever loader. Its transfers go on when the player leaves it.</summary>
    private static ConfigSongDataItem? transferred;
    private static CancellationTokenSource transfers = new();

    /// <summary>Begins to open the sound of a chosen song that is on the machine, while its screen is still on the way.</summary>
    public static void OpenAhead(ConfigSongDataItem song)
    {
        // An own song is decoded for its notes, and then played from there.
        if (!useSuperpowered || song.typeData == ItemSongType.LOCAL_SONG || (song.qvnID.Length > 0 && song.forceLinkS3 == 0)) return;
        var url = song.urlAudioFile;
        GlobalService.Instance.CheckCachedData(song.GetAudioFileName(), (int)song.versionAudioFile, ref url, out var isLocal);
        if (isLocal) StarlumeNativeAudio.Instance.OpenAudio(PathOf(url));
    }

    private void PrepareLevelData()
    {
        LogV2.Log("PrepareLevelData");
        LogFirstSteps();
        BeginStep("141");
        LogLoading("get_midi_start", "s3");
        var url = song.ChartUrl;
        var isCrypto = IsCrypto(url);
        isBlueprint = url.Contains("zelbp4") && AbtestController.Instance.GetOptionAb(ABName.AB_STAGE_MILL) >= 0;
        GlobalService.Instance.CheckCachedData(song.GetNoteDataName(), (int)song.versionNoteData, ref url, out var isLocal);
        if (IsFirstSong) LogOnboarding("FN Tutorial Decypt Data");
        if (!isLocal && !Device.IsOnline)
        {
            LogLoading("get_midi_fail_s3", Origin(isLocal), seconds: 0);
            Fail("140");
            return;
        }

        Download(url, isLocal ? null : song.GetNoteDataName(), giveUpSeconds: 5, retries: 2, bytes =>
        {
            LogLoading(bytes == null ? "get_midi_fail_s3" : "get_midi_success_s3", Origin(isLocal));
            if (bytes != null)
            {
                PrepareNoteData(bytes, isLocal, isCrypto);
                return;
            }
            QVNAnalyticsHelper.GetMIDIFail(song.songName, "fail_to_downloaded_from_server");
            Fail("142");
        });
    }

    private void PrepareNoteData(byte[] data, bool isLocal, bool isCrypto)
    {
        if (!ReadNotes(data, isCrypto, "s3", Origin(isLocal)))
        {
            if (isLocal && CanRenew(song.GetNoteDataName(), song.ChartUrl, song.versionNoteData)) PrepareLevelData();
            else Fail("143");
            return;
        }

        if (!isLocal) FileUtilities.SaveFile(data, song.GetNoteDataName());
        if (!isBlueprint) OnMidiParsed?.Invoke(chart);
        PrepareSoundTrack();
    }

    private void PrepareSoundTrack()
    {
        LogV2.Log("PrepareSoundTrack");
        if (IsFirstSong) LogOnboarding("FN Tutorial Loaded Midi");
        LogLoading("get_mp3_start", "s3");
        BeginStep("144");
        var url = song.urlAudioFile;
        GlobalService.Instance.CheckCachedData(song.GetAudioFileName(), (int)song.versionAudioFile, ref url, out var isLocal);
        if (isLocal)
        {
            OpenSongFile(PathOf(url), isLocal);
            return;
        }
        if (!Device.IsOnline)
        {
            QVNAnalyticsHelper.GetMp3Fail(song.songName, "connection_status_is_disconnected");
            LogLoading("get_mp3_fail_s3", Origin(isLocal));
            Fail("140");
            return;
        }

        Download(url, song.GetAudioFileName(), giveUpSeconds: 10, retries: 3, bytes =>
        {
            if (bytes == null)
            {
                LogLoading("get_mp3_fail_s3", Origin(isLocal));
                Fail("145");
            }
            else if (!FullDisk.HasRoomFor(bytes))
            {
                QVNAnalyticsHelper.GetMp3Fail(song.songName, "over_load_hard_disk");
                // Behind the notice the player can try again or leave.
                Fail("145");
            }
            else
            {
                FileUtilities.SaveFile(bytes, song.GetAudioFileName());
                OpenSongFile(song.GetLocalAudioFilePath(), isLocal);
            }
        });
    }

    /// <summary>What is still on its way for another song would only slow this one down.</summary>
    private static void StopTransfersExceptOf(ConfigSongDataItem song)
    {
        if (song == transferred) return;
        transferred = song;
        transfers.Cancel();
        transfers = new();
    }

    private static string PathOf(string fileUrl) => fileUrl["file://".Length..];

    private void OpenSongFile(string path, bool isLocal) => StartRoutine(OpenSong(path, isOpen =>
    {
        LogLoading(isOpen ? "get_mp3_success_s3" : "get_mp3_fail_s3", Origin(isLocal));
        if (isOpen)
        {
            if (isLocal) ReportProgress(useSuperpowered ? 0 : 1);
            LoadGame();
        }
        else if (isLocal && CanRenew(song.GetAudioFileName(), song.urlAudioFile, song.versionAudioFile))
        {
            PrepareSoundTrack();
        }
        else
        {
            if (!isLocal) FileUtilities.DeleteFile(song.GetAudioFileName());
            Fail("145");
        }
    }));

    /// <summary>Makes the song ready to play, in the song player or as a clip.</summary>
    private IEnumerator OpenSong(string path, Action<bool> onOpened)
    {
        clip?.Destroy();
        clip = null;
        if (useSuperpowered)
        {
            yield return OpenInSongPlayer(path, onOpened);
            yield break;
        }

        var opening = AudioClip.LoadAsync(path);
        yield return Wait.Until(() => opening.IsCompleted);
        if (opening.IsCompletedSuccessfully) clip = opening.Result;
        onOpened(clip.Alive());
    }

    internal static IEnumerator OpenInSongPlayer(string path, Action<bool> onOpened)
    {
        // Without a file the song player would keep the song before.
        if (!File.Exists(path))
        {
            onOpened(false);
            yield break;
        }

        StarlumeNativeAudio.Instance.OpenAudio(path);
        yield return Wait.While(static () => SP.isOpeningAudio);
        onOpened(SP.isReadyToPlay);
    }

    /// <summary>The answer is null when the file did not come.</summary>
    /// <param name="name">Under which the file is kept when it comes after the player has left.</param>
    private void Download(string url, string? name, float giveUpSeconds, int retries, Action<byte[]?> onResult)
    {
        var awaited = load;
        Action<byte[]?> onAwaited = bytes =>
        {
            timer = 0;
            if (bytes == null) LogV2.Log("Fail To downloaded from server : " + FileUtilities.WithoutQuery(url));
            else ReportProgress(1);
            onResult(bytes);
        };
        var routine = DownloadFileUtil.Instance.OnDownloadFile2<byte[]>(
            url, (transfer, _) =>
            {
                var bytes = transfer is { error: null } ? transfer.bytes : null;
                if (awaited == load) onAwaited(bytes);
                else if (bytes != null && name != null) FileUtilities.SaveFile(bytes, name);
            }, Awaited<float>(ReportProgress), giveUpSeconds, retries);
        transfers.Token.Register(routine.Stop);
    }

    /// <summary>Removes a kept file that cannot be read, once in a load, when there is a way to get it again.</summary>
    private bool CanRenew(string fileName, string url, float version)
    {
        if (!Device.IsOnline && GlobalService.Instance.ShippedFile(url, (int)version) == null || !renewed.Add(fileName)) return false;
        FileUtilities.DeleteFile(fileName);
        return true;
    }

    private string Origin(bool isLocal) => isFailQVNDownload ? "flow_qvn" : isLocal ? "local" : "online";

    /// <summary>Makers mark enciphered charts in the address.</summary>
    private static bool IsCrypto(string name) => name.Contains("encrypted") || name.Contains(".bin");
}
