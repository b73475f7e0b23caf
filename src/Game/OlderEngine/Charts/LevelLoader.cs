/*
 * Turns the session's current song into a playable level in two steps that run one after the
 * other, chart first and audio second. DownLoadAndCacheSongData starts the chain: the chart is
 * read from the player's folder or downloaded, parsed into notes, and only then is the audio
 * fetched and opened, after which LoadGame announces success. Each step starts the next from its
 * callback, so the fields for the current song, chart name and step carry the state between them.
 * A failure ends the chain through ShowUIInfo, which raises the error event and leaves the song
 * marked as not ready.
 */
using System.Collections;
using System.Security.Cryptography;
using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz;

/// <summary>
/// The level loader of the older engine. It fetches the current song's chart and audio from the song server or the machine, puts
/// the notes into <see cref="StarlumeGameplayData"/>, and opens the audio in the song player. <see cref="LevelLoader2"/> serves the
/// current engine.
/// </summary>
public sealed class LevelLoader : Component
{
    /// <summary>
    /// The two steps are told apart so that progress of a download is passed on only while its own
    /// step is current.
    /// </summary>
    private const int ChartStep = 1;
    private const int AudioStep = 2;

    private const float FadeSeconds = 1;

    /// <summary>What the loader is doing.</summary>
    public UiText? lblMessage;

    /// <summary>Covers the screen until the game starts.</summary>
    public UiGroup? BG;

    /// <summary>Shown while a chart is downloaded.</summary>
    public Node? progressbar;

    private readonly FullDisk fullDisk = new();
    /// <summary>
    /// Set once at the start of a load and read again by the later steps, so chart and audio come
    /// from the same item.
    /// </summary>
    private ConfigSongDataItem currentItemSongPlay = new();

    private string chartUrl = "";

    /// <summary>Of the chart in the player's folder.</summary>
    private string chartName = "";
    private int currentStep;
    /// <summary>
    /// False from the start of a load until LoadGame; a load that fails leaves it false.
    /// </summary>
    private bool songpased;

    public event Action<string>? OnDownloadSongError;

    /// <summary>0 to 1, for the chart and then for the audio.</summary>
    public event Action<float>? OnDownloadSongProgress;

    /// <summary>The notes and the audio are ready.</summary>
    public event Action<bool>? OnSongParsed;

    /// <summary>The song being loaded has everything that a game needs.</summary>
    public bool CheckSongpased() => songpased;

    public override void OnEnable()
    {
        fullDisk.Watch(this);
        // FadeAway leaves the cover at 0, so it has to be made opaque again when the loader is
        // switched back on.
        if (BG.Alive()) BG.Alpha = 1;
    }

    /// <summary>Loads the session's current song, whatever item it was asked for.</summary>
    public void DownLoadAndCacheSongData(ConfigSongDataItem song)
    {
        LogV2.Log("DownLoadAndCacheSongData: " + song.songName);
        songpased = false;
        if (GlobalService.Instance.CurrentSongPlay is not { } current)
        {
            ShowUIInfo(false, Localization.Get("142"));
            return;
        }

        // Must be set before the chart is prepared, because the note generator reads the
        // difficulty from the level data.
        StarlumeGameplayData.Instance.difficult = current.difficult;
        PrepareLevelData();
    }

    /// <summary>Fades away and switches itself off.</summary>
    public void Hide()
    {
        if (Node.ActiveInHierarchy) StartRoutine(FadeAway());
    }

    /// <summary>
    /// Progress text goes to the label. With isProcessing false the label is emptied and the text
    /// goes to the error event instead, which makes such a call the failure exit of a step; callers
    /// return right after it.
    /// </summary>
    public void ShowUIInfo(bool isProcessing, string textInfo)
    {
        LogV2.Log($"ShowUIInfo: isProcessing: {isProcessing}\ttextInfo: {textInfo}");
        if (lblMessage.Alive()) lblMessage.Text = isProcessing ? textInfo : "";
        if (!isProcessing) OnError(textInfo);
    }

    public void OnError(string text) => OnDownloadSongError?.Invoke(text);

    public void OnProgressChanged(float progress) => OnDownloadSongProgress?.Invoke(progress);

    /// <summary>
    /// Needs a current song in the session; DownLoadAndCacheSongData checks that before it calls.
    /// </summary>
    public void PrepareLevelData()
    {
        LogV2.Log("PrepareLevelData");
        LogFirstSong("load MP3", "", "");
        LogFirstSong("FN Tutorial In Gameplay");
        currentItemSongPlay = GlobalService.Instance.CurrentSongPlay!;
        var song = currentItemSongPlay;
        BeginStep(ChartStep, "141");
        chartUrl = ChartOf(song);
        chartName = song.NoteDataNameOf(chartUrl);
        var path = FileUtilities.GetWritablePath(chartName);
        // The name alone decides whether the chart is decrypted, and the match is case-sensitive.
        var isCrypto = chartName.Contains("encrypted");
        if (song.IsLocalFile) LogV2.Log("load in asset stream " + path);
        else LogV2.Log("pathNoteFile: " + path);
        LogFirstSong("FN Tutorial Decypt Data");

        if (!song.IsLocalFile)
        {
            // Comes before the folder is read, so that a shipped chart can be found there like a
            // kept one. chartUrl itself is not changed by the call.
            CopyShipped(chartName, song.versionNoteData, chartUrl);
            if (FileUtilities.LoadFile(path, isAbsolutePath: true) is { } known)
            {
                // A kept chart skips the download, so being offline matters only when none is
                // found.
                PrepareNoteData(known, isLocal: true, isCrypto);
                return;
            }
            if (!Device.IsOnline)
            {
                ShowUIInfo(false, Localization.Get("140"));
                return;
            }
            if (progressbar.Alive()) progressbar.Active = true;
        }

        // A song that is a local file takes the same way through a file address, and its bytes
        // count as local, so they are not saved again.
        Download(song.IsLocalFile ? "file://" + path : chartUrl, giveUpSeconds: 5, retries: 2, "142",
            bytes => PrepareNoteData(bytes, song.IsLocalFile, isCrypto));
    }

    public void PrepareNoteData(byte[] data, bool isLocal, bool isCrypto)
    {
        LogV2.Log($"PrepareNoteData: isLocal: {isLocal}\tisCrypto: {isCrypto}");
        var song = currentItemSongPlay;
        var level = StarlumeGameplayData.Instance;
        var chart = data;
        try
        {
            if (isCrypto) chart = CryptoHelper.DeCryptMidiFile(data);
            new MidiNoteGenerator().GenerateNotes(chart, (int)level.difficult, (progress, _) => OnProgressChanged(progress), Take, Refuse);
        }
        catch (CryptographicException exception)
        {
            LogV2.LogError("Loi khi decrypt file mini: " + exception.Message);
            Refuse("error while decrypt midi file, " + exception.Message);
        }
        catch (InvalidDataException exception)
        {
            Refuse(exception.Message);
        }

        void Take(List<NoteData> notes)
        {
            LogV2.Log($"Notes count: {notes.Count} difficult: {level.difficult}");
            LevelLoader2.AddLatency(notes);
            level.notesData = notes;
            // Saved only once the notes could be read, so a broken download is not kept. The bytes
            // are written as they arrived, still encrypted if they were, because the next load
            // decrypts by the file's name again.
            if (!isLocal) FileUtilities.SaveFile(data, chartName);
            PrepareSoundTrack();
        }

        // A kept chart that cannot be read would fail for ever: the next try fetches it anew.
        void Refuse(string error)
        {
            LogV2.LogWarning(error);
            if (isLocal && !song.IsLocalFile) FileUtilities.DeleteFile(chartName);
            ShowUIInfo(false, Localization.Get("143") + "\n" + error);
        }
    }

    public void PrepareSoundTrack()
    {
        LogV2.Log("PrepareSoundTrack");
        LogFirstSong("FN Tutorial Loaded Midi");
        var song = currentItemSongPlay;
        var path = song.GetLocalAudioFilePath();
        if (!song.IsLocalFile) CopyShipped(song.GetAudioFileName(), song.versionAudioFile, song.urlAudioFile);
        // Checked after the shipped audio had its chance to be copied; otherwise that audio would
        // be downloaded.
        var isLocal = song.IsLocalFile || FileUtilities.IsFileExist(path, isAbsolutePath: true);
        BeginStep(AudioStep, "144");
        if (!isLocal && !Device.IsOnline)
        {
            ShowUIInfo(false, Localization.Get("140"));
            return;
        }

        var url = isLocal ? "file://" + path : song.urlAudioFile;
        LogV2.LogWarning(FileUtilities.WithoutQuery(url));
        Download(url, giveUpSeconds: 10, retries: 3, "145", bytes =>
        {
            // The song player is given the path and not these bytes, so downloaded audio has to be
            // on the disk before it is opened.
            if (!isLocal)
            {
                if (!FullDisk.HasRoomFor(bytes))
                {
                    // Behind the notice the player can try again or leave.
                    ShowUIInfo(false, Localization.Get("145"));
                    return;
                }
                FileUtilities.SaveFile(bytes, song.GetAudioFileName());
            }

            StartRoutine(LevelLoader2.OpenInSongPlayer(path, isOpen =>
            {
                if (isOpen)
                {
                    // The song player has the audio open, so the level data carries no track.
                    StarlumeGameplayData.Instance.backgroundTrack = null;
                    LoadGame();
                    return;
                }
                // Without this the next load would find the same unreadable file and not download
                // it again. The file of a local song is left in place.
                if (!song.IsLocalFile) FileUtilities.DeleteFile(song.GetAudioFileName());
                ShowUIInfo(false, Localization.Get("145"));
            }));
        });
    }

    public void LoadGame()
    {
        LogV2.Log("LoadGame");
        // Set before the event, so that a handler that asks CheckSongpased gets true.
        songpased = true;
        OnSongParsed?.Invoke(true);
        LogFirstSong("FN Tutorial Loaded MP3");
    }

    /// <summary>The game ships charts with all difficulties beside those of the current engine, in which taps are too long.</summary>
    private static string ChartOf(ConfigSongDataItem song)
    {
        // For a chart address ending in "song.mid" this looks for "song.levels". The version is
        // cut to a whole number, 2.7 to 2, and without a shipped file the song's own address is
        // used.
        var levels = Path.ChangeExtension(song.urlNoteData, ".levels");
        return GlobalService.Instance.ShippedFile(levels, (int)song.versionNoteData) == null ? song.urlNoteData : levels;
    }

    /// <summary>What the game ships needs no server.</summary>
    private static void CopyShipped(string fileName, float version, string url) =>
        GlobalService.Instance.CheckCachedData(fileName, (int)version, ref url, out _);

    private static void LogFirstSong(string name, string key = "from", string value = "onboarding")
    {
        if (GlobalService.Instance.IsNewUser) AnalyticsHelper.LogNormalAnalytic(name, key, value);
    }

    private void BeginStep(int step, string textKey)
    {
        // Changed before progress returns to 0, so that late reports of the previous step are
        // dropped from here on.
        currentStep = step;
        OnProgressChanged(0);
        ShowUIInfo(true, Localization.Get(textKey));
    }

    private void Download(string url, float giveUpSeconds, int retries, string failureKey, Action<byte[]> onBytes)
    {
        // Remembers the step that asked. If a chart download (1) still reports 0.8 after the audio
        // step (2) has begun, 1 == 2 fails and the bar does not jump.
        var step = currentStep;
        DownloadFileUtil.Instance.OnDownloadFile(url, WhileEnabled<WebTransfer?>(transfer =>
        {
            if (transfer is { error: null, bytes: { } bytes })
            {
                // Has to precede onBytes, which may begin the next step and set progress to 0; the
                // other way round, the new step would start out as full.
                OnProgressChanged(1);
                ResourceLoaderManager.Instance.DisposeWWW(url, transfer);
                onBytes(bytes);
                return;
            }
            LogV2.Log("Fail To downloaded from server");
            ShowUIInfo(false, Localization.Get(failureKey));
        }), WhileEnabled<float>(progress => { if (step == currentStep) OnProgressChanged(progress); }), giveUpSeconds, retries);
    }

    private IEnumerator FadeAway()
    {
        yield return Wait.EndOfFrame;
        // The node stays active until the fade is done; without a cover it is switched off at
        // once.
        if (BG.Alive()) Tween.To(BG, () => BG.Alpha, value => BG.Alpha = value, 0, FadeSeconds).OnDone(SwitchOff);
        else SwitchOff();

        void SwitchOff() => Node.Active = false;
    }
}
