using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Base of the screens on which a song is played. The song and its theme load side by side under a cover; whichever comes last
/// lets the game be set up.
/// </summary>
public abstract class SongScreen : SSController
{
    // The scene
    public Camera cam = null!;
    public GamePlayCore coreGamePlay = null!;
    public LevelLoader2 levelLoader = null!;
    public CosmeticController _Cosmetic = null!;
    public BannerLayout? bannerLayout;

    /// <summary>A background that changes with the stars; scenes without one leave that to the theme.</summary>
    public SliceAnim? sliceAnim;

    // The cover while it loads
    public UiGroup canvasGroup = null!;
    public UiText textLoading = null!;
    public UiText textPercent = null!;
    public UiImage barPercent = null!;
    public UiText hint = null!;

    protected LoadingState songLdState;
    protected int songRetryLoadCount;
    protected float _songProgress;

    /// <summary>What this screen plays; null while it loads.</summary>
    protected Level? level;

    /// <summary>What has been loaded of song and theme, from 0 to 1.</summary>
    protected abstract float LoadedShare { get; }

    public override void OnCreate()
    {
        base.OnCreate();
        IsCache = false;
    }

    public override void OnEnable()
    {
        SceneManager.Instance.SceneLocation = SceneLocationForAnalytics.gameplay;
        MyUserType.CountPlay(GlobalService.Instance.PlayMode == GAME_PLAY_MODE.ONLINE, GlobalService.Instance.IsChallengeMode);
        base.OnEnable();
        RegisterEvents();
    }

    public override void OnAppPause(bool paused)
    {
        if (!paused && !coreGamePlay.isEnded && coreGamePlay.IsPausedByInterupt()) coreGamePlay.Continue();
    }

    /// <summary>Loads the song of the session.</summary>
    public virtual void LoadSong()
    {
        if (songLdState == LoadingState.Loading)
        {
            LogV2.LogWarning("Invalid song loading state!");
            return;
        }

        (_songProgress, songLdState) = (0, LoadingState.Loading);
        if (GlobalService.Instance.CurrentSongPlay is { } song) Load(song);
        else LoadSong_OnError(Localization.Get("140"));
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

    public void UpdateProgress()
    {
        var share = LoadedShare;
        textPercent.Text = $"{Math.Round(share * 100, 2):0}%";
        barPercent.FillAmount = share;
    }

    public virtual void UpdateError(string? error)
    {
        textLoading.Text = error ?? "";
        ShowError(true);
    }

    /// <summary>Sets the game up, once, when song and theme are there.</summary>
    public abstract void UpdateComplete();

    public virtual void SetAnimSlice(SliceAnim background)
    {
        sliceAnim = background;
        background.Node.Active = _Cosmetic.CurrentThemeId == ThemeIds.Default;
    }

    /// <summary>Uncovers the board.</summary>
    public void HideLevelLoaderUI()
    {
        const float seconds = 1;
        const float contentSeconds = 0.2f;
        LogV2.Log("Hide");
        if (!canvasGroup.Node.Active) return;
        LogV2.Log("waitHide");
        canvasGroup.TakesTouches = false;
        // Its texts would mix with those of the board, so they are gone before the backdrop lets much through.
        foreach (var part in canvasGroup.Node.Children)
        {
            if (part.Get<UiImage>() is { IsBackdrop: true }) continue;
            var content = part.GetOrAdd<UiGroup>();
            Tween.Between(content, content.Alpha, 0, contentSeconds, alpha => content.Alpha = alpha);
        }

        Tween.Between(canvasGroup, canvasGroup.Alpha, 0, seconds, alpha => canvasGroup.Alpha = alpha).OnDone(
            () => canvasGroup.Node.Active = false);
    }

    protected virtual void Load(ConfigSongDataItem song) => levelLoader.DownLoadAndCacheSongData(song, songRetryLoadCount);

    /// <summary>Before the game is set up with it.</summary>
    protected virtual void OnSongLoaded() { }

    protected virtual void ShowError(bool isError) => textLoading.Color = isError ? Look.Ink : Look.Mute;

    protected abstract void LogLoadingResult(bool isLoaded);

    protected void LoadSong_OnProgress(float progress)
    {
        _songProgress = progress;
        UpdateProgress();
    }

    protected virtual void RegisterEvents()
    {
        levelLoader.OnSongParsed += LoadSong_OnComplete;
        levelLoader.OnDownloadSongError += LoadSong_OnError;
        levelLoader.OnUpdateStatus += LoadSong_UpdateStatus;
        levelLoader.OnDownloadSongProgress += LoadSong_OnProgress;
        levelLoader.OnMidiParsed += _Cosmetic.OnParsedMidiCompleted;
        _Cosmetic.OnError += UpdateError;
        _Cosmetic.OnProgress += UpdateProgress;
        _Cosmetic.OnFinish += UpdateComplete;
        _Cosmetic.OnLoadedSliceAnim += SetAnimSlice;
        UntilDisabled(UnRegisterEvents);
    }

    private void UnRegisterEvents()
    {
        levelLoader.OnSongParsed -= LoadSong_OnComplete;
        levelLoader.OnDownloadSongError -= LoadSong_OnError;
        levelLoader.OnUpdateStatus -= LoadSong_UpdateStatus;
        levelLoader.OnDownloadSongProgress -= LoadSong_OnProgress;
        levelLoader.OnMidiParsed -= _Cosmetic.OnParsedMidiCompleted;
        _Cosmetic.OnError -= UpdateError;
        _Cosmetic.OnProgress -= UpdateProgress;
        _Cosmetic.OnFinish -= UpdateComplete;
        _Cosmetic.OnLoadedSliceAnim -= SetAnimSlice;
    }

    protected ConfigSongDataItem? songItem => level?.Song;

    private void LoadSong_OnComplete(Level loaded)
    {
        level = loaded;
        level.Publish();
        (songLdState, _songProgress) = (LoadingState.Loaded, 1);
        UpdateProgress();
        OnSongLoaded();
        UpdateComplete();
        LogLoadingResult(isLoaded: true);
    }

    private void LoadSong_OnError(string error)
    {
        (songLdState, _songProgress) = (LoadingState.Error, 0);
        UpdateError(error);
        LogLoadingResult(isLoaded: false);
    }

    private void LoadSong_UpdateStatus(bool isProcessing, string info)
    {
        if (isProcessing) textLoading.Text = info;
    }
}
