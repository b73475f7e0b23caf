using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>What this screen adds to the loading of a song: downloads that began earlier, the practice song, and theme offers.</summary>
public sealed partial class GamePlaySceneController
{
    /// <summary>Longest wait for a download of the song that began before the screen, in seconds.</summary>
    private const float WAIT_DOWNLOAD_TIMER = 15;

    /// <summary>Share of the song in the percentage; the theme has the rest.</summary>
    private const float _loadSongWeight = 0.4f;

    private float waitTimer;
    private double startLoadingTime;
    private bool isSetUp;

    protected override float LoadedShare => ConfigABThemeSelection.RunSelectionThemeTiles || ConfigABThemeSelection.RunSelectionTheme
        ? 0.5f * _songProgress + 0.3f * _Cosmetic.themeProgress + 0.2f * _Cosmetic.themeSelectionProgress
        : _loadSongWeight * _songProgress + (1 - _loadSongWeight) * _Cosmetic.themeProgress;

    public override void LoadSong()
    {
        // Not through its instance: a player that is made now would stop the menu's music.
        SceneTree.Find<AutoSongPlayer>()?.CancelPreviousRoutine();
        base.LoadSong();
    }

    [Bindable]
    public void OnClick_Home()
    {
        isOver = true;
        ShowError(false);
        LazyConfigLoader.Instance.AfterReload(BackToMainMenu);
    }

    public override void UpdateError(string? error) => base.UpdateError(string.IsNullOrEmpty(error) ? "Unknown error!" : error);

    public override void UpdateComplete()
    {
        // Also outside the test, so that the card stops offering the download.
        if (songItem != null) PreDownloadSongManager.Instance.UpdateSongState(songItem, PreDownloadState.DONE);
        if (isOver || isSetUp || _isLoadingTutorial || songLdState != LoadingState.Loaded || !_Cosmetic.IsThemesReady()) return;
        isSetUp = true;
        isSetUp = Attempt(ApplyTheme, errorKey: "647") && Attempt(SetupGame, errorKey: "loading.setup_failed");
    }

    protected override void Load(ConfigSongDataItem song)
    {
        startLoadingTime = Clock.RealTime;
        if (abtestPredownload && PreDownloadSongManager.Instance.IsDownloading(song.GetCorrectSongId()))
            StartRoutine(WaitForPredownload(song));
        else base.Load(song);
    }

    protected override void OnSongLoaded()
    {
        if (songItem!.IsHaveStartEndTime)
            foreach (var note in level!.Chart.Notes) note.timeAppear -= songItem.startTime;
        LoadTutorialSong();
    }

    protected override void ShowError(bool isError)
    {
        base.ShowError(isError);
        buttonsGroup.Active = isError;
        hintGroup.Active = !isError;
        // A song that takes long still shows how far it is.
        progressGroup.Active = !isError || levelLoader.IsLoading;
        warning.Active = !progressGroup.Active;
    }

    protected override void LogLoadingResult(bool isLoaded)
    {
        if (GlobalService.Instance.CurrentSongPlay is not { } song) return;
        var seconds = (float)(Clock.RealTime - startLoadingTime);
        AnalyticsHelper.LogLoadingResult(LoadingType.song_select_loading, song.id.ToString(), song.songName, seconds,
            isLoaded ? "success" : "fail");
    }

    private static void BackToMainMenu() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);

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
            StartTiles.Start?.Node.Destroy();
            UpdateError(Localization.Get(errorKey));
            return false;
        }
    }

    private IEnumerator WaitForPredownload(ConfigSongDataItem song)
    {
        levelLoader.gameLoadingSongInfo.IfAlive()?.UpdateSongData(song);
        for (waitTimer = 0; waitTimer < WAIT_DOWNLOAD_TIMER; waitTimer += Clock.RealDelta)
        {
            LoadSong_OnProgress(waitTimer / WAIT_DOWNLOAD_TIMER);
            yield return null;
        }

        levelLoader.DownLoadAndCacheSongData(song, songRetryLoadCount);
    }

    private void OnPredownloadDone(Message message)
    {
        if (message.data is object[] { Length: > 0 } data && data[0].Equals(GlobalService.Instance.CurrentSongPlay?.GetCorrectSongId()))
            waitTimer = WAIT_DOWNLOAD_TIMER;
    }
}
