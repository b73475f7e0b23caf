using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The song and its theme load side by side; whichever comes last lets the game be set up.</summary>
public sealed partial class GamePlaySceneController
{
    /// <summary>Longest wait for a download of the song that began before the screen, in seconds.</summary>
    private const float WAIT_DOWNLOAD_TIMER = 15;

    /// <summary>Share of the song in the percentage; the theme has the rest.</summary>
    private const float _loadSongWeight = 0.4f;

    private LoadingState songLdState;
    private int songRetryLoadCount;
    private float _songProgress;
    private float waitTimer;
    private double startLoadingTime;
    private bool isSetUp;

    /// <summary>Loads the song of the session.</summary>
    public void LoadSong()
    {
        // Not through its instance: a player that is made now would stop the menu's music.
        SceneTree.Find<AutoSongPlayer>()?.CancelPreviousRoutine();
        if (songLdState == LoadingState.Loading)
        {
            LogV2.LogWarning("Invalid song loading state!");
            return;
        }

        (_songProgress, songLdState, startLoadingTime) = (0, LoadingState.Loading, Clock.RealTime);
        if (GlobalService.Instance.CurrentSongPlay is not { } song) LoadSong_OnError(Localization.Get("140"));
        else if (abtestPredownload && PreDownloadSongManager.Instance.IsDownloading(song.GetCorrectSongId())) StartRoutine(WaitForPredownload(song));
        else levelLoader.DownLoadAndCacheSongData(song, songRetryLoadCount);
    }

    [Bindable]
    public void OnClick_Retry()
    {
        textLoading.Text = "";
        ShowError(false);
        if (songLdState == LoadingState.Error)
        {
            songRetryLoadCount++;
            LoadSong();
        }

        _Cosmetic.StartLoadCosmetic();
        UpdateComplete();
    }

    [Bindable]
    public void OnClick_Home()
    {
        ShowError(false);
        LazyConfigLoader.Instance.AfterReload(BackToMainMenu);
    }

    /// <summary>Uncovers the board.</summary>
    public void HideLevelLoaderUI()
    {
        const float seconds = 1;
        LogV2.Log("Hide");
        if (!canvasGroup.Node.Active) return;
        LogV2.Log("waitHide");
        canvasGroup.TakesTouches = false;
        Tween.Between(canvasGroup, canvasGroup.Alpha, 0, seconds, alpha => canvasGroup.Alpha = alpha).OnDone(() => canvasGroup.Node.Active = false);
    }

    private static void BackToMainMenu() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);

    private void RegisterLoading()
    {
        levelLoader.OnSongParsed += LoadSong_OnComplete;
        levelLoader.OnDownloadSongError += LoadSong_OnError;
        levelLoader.OnUpdateStatus += LoadSong_UpdateStatus;
        levelLoader.OnDownloadSongProgress += LoadSong_OnProgress;
        _Cosmetic.OnError += UpdateError;
        _Cosmetic.OnProgress += UpdateProgress;
        _Cosmetic.OnFinish += UpdateComplete;
        UntilDisabled(() =>
        {
            levelLoader.OnSongParsed -= LoadSong_OnComplete;
            levelLoader.OnDownloadSongError -= LoadSong_OnError;
            levelLoader.OnUpdateStatus -= LoadSong_UpdateStatus;
            levelLoader.OnDownloadSongProgress -= LoadSong_OnProgress;
            _Cosmetic.OnError -= UpdateError;
            _Cosmetic.OnProgress -= UpdateProgress;
            _Cosmetic.OnFinish -= UpdateComplete;
        });
    }

    private void LoadSong_OnComplete(List<NoteData> notes, ConfigSongDataItem song, AudioClip? audio)
    {
        if (song.IsHaveStartEndTime)
            foreach (var note in notes) note.timeAppear -= song.startTime;
        (notesData, songItem, clip) = (notes, song, audio);
        (songLdState, _songProgress) = (LoadingState.Loaded, 1);
        UpdateProgress();
        LoadTutorialSong();
        UpdateComplete();
        LogLoadingResult("success");
    }

    private void LoadSong_OnError(string error)
    {
        (songLdState, _songProgress) = (LoadingState.Error, 0);
        UpdateError(error);
        LogLoadingResult("fail");
    }

    private void LoadSong_UpdateStatus(bool isProcessing, string info)
    {
        if (isProcessing) textLoading.Text = info;
    }

    private void LoadSong_OnProgress(float progress)
    {
        _songProgress = progress;
        UpdateProgress();
    }

    private void UpdateError(string? error)
    {
        textLoading.Text = string.IsNullOrEmpty(error) ? "Unknown error!" : error;
        ShowError(true);
    }

    private void ShowError(bool isError)
    {
        buttonsGroup.Active = isError;
        textLoading.Color = isError ? Look.Ink : Look.Mute;
        hintGroup.Active = progressGroup.Active = !isError;
    }

    private void UpdateProgress()
    {
        var theme = _Cosmetic.themeProgress;
        var share = ConfigABThemeSelection.RunSelectionThemeTiles || ConfigABThemeSelection.RunSelectionTheme
            ? 0.5f * _songProgress + 0.3f * theme + 0.2f * _Cosmetic.themeSelectionProgress
            : _loadSongWeight * _songProgress + (1 - _loadSongWeight) * theme;
        textPercent.Text = $"{share * 100:0}%";
        barPercent.FillAmount = share;
    }

    /// <summary>Sets the game up, once, when song and theme are there.</summary>
    private void UpdateComplete()
    {
        // Also outside the test, so that the card stops offering the download.
        if (songItem != null) PreDownloadSongManager.Instance.UpdateSongState(songItem, PreDownloadState.DONE);
        if (isSetUp || _isLoadingTutorial || songLdState != LoadingState.Loaded || !_Cosmetic.IsThemesReady()) return;
        isSetUp = true;
        isSetUp = Attempt(ApplyTheme, errorKey: "647") && Attempt(SetupGame, errorKey: "loading.setup_failed");
    }

    /// <summary>A theme or a song from elsewhere may be broken; the player must not be left before a full bar.</summary>
    private bool Attempt(Action step, string errorKey)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, this);
            startTile.IfAlive()?.Node.Destroy();
            UpdateError(Localization.Get(errorKey));
            return false;
        }
    }

    private IEnumerator WaitForPredownload(ConfigSongDataItem song)
    {
        for (waitTimer = 0; waitTimer < WAIT_DOWNLOAD_TIMER; waitTimer += Clock.RealDelta)
        {
            LoadSong_OnProgress(waitTimer / WAIT_DOWNLOAD_TIMER);
            yield return null;
        }

        levelLoader.DownLoadAndCacheSongData(song, songRetryLoadCount);
    }

    private void OnPredownloadDone(Message message)
    {
        if (message.data is object[] { Length: > 0 } data && data[0].Equals(GlobalService.Instance.CurrentSongPlay?.GetCorrectSongId())) waitTimer = WAIT_DOWNLOAD_TIMER;
    }

    private void LogLoadingResult(string result)
    {
        if (GlobalService.Instance.CurrentSongPlay is not { } song) return;
        var seconds = (float)(Clock.RealTime - startLoadingTime);
        AnalyticsHelper.LogLoadingResult(LoadingType.song_select_loading, song.id.ToString(), song.songName, seconds, result);
    }
}
