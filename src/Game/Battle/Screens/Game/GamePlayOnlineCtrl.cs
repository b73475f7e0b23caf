using Mutiplayer;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The screen of a battle. It loads the room's song and the theme side by side and sets the board up;
/// <see cref="OnlineHandleManager"/> then plays the battle on it.
/// </summary>
public sealed class GamePlayOnlineCtrl : SSController
{
    /// <summary>The song's share of the percentage; the theme has the rest.</summary>
    public const float _loadSongWeight = 0.7f;

    // The scene
    public Camera cam = null!;
    public GamePlayCore coreGamePlay = null!;
    public LevelLoader2 levelLoader = null!;
    public CosmeticController _Cosmetic = null!;
    public StarCrownManager starManager = null!;
    public OnlineHandleManager olnManager = null!;
    public BannerLayout? bannerLayout;

    // The cover while it loads
    public UiGroup canvasGroup = null!;
    public UiText textLoading = null!;
    public UiText textPercent = null!;
    public UiText hint = null!;
    public UiImage barPercent = null!;
    public Node containerPercent = null!;

    /// <summary>Retry and home, after a load that failed.</summary>
    public Node panelButtons = null!;

    /// <summary>Names the player who is being watched.</summary>
    public Node fakeLoadingObj = null!;
    public UiText fakeLoadingText = null!;

    private LoadingState songLdState;
    private int songRetryLoadCount;
    private float _songProgress;
    private bool _isSetUp;
    private List<NoteData> notesData = [];
    private AudioClip? clip;
    private ConfigSongDataItem? songItem;
    private SliceAnim? sliceAnim;

    private bool IsCustom => olnManager.GetRoomType() == ROOM_TYPE.NORMAL;

    public override void OnCreate()
    {
        base.OnCreate();
        IsCache = false;
    }

    public override void OnEnable()
    {
        SceneManager.Instance.SceneLocation = SceneLocationForAnalytics.gameplay;
        base.OnEnable();
        RegisterEvents();
        Init();
    }

    public override void OnDisable()
    {
        base.OnDisable();
        if (!World.IsRunning) return;
        GlobalService.Instance.isGamePlay = false;
        AudioEffectManager.Instance.PlayBGwithCache(null, 0.1f);
    }

    public override void OnSet(object? data)
    {
        LogV2.Log($"[GamePlaySceneController] [OnSet] {data}");
        SmoothSwichScene.Instance.Show(false, 0.2f);
        SSSceneManager.Instance?.DestroyInactiveScenes([Scenes.GamePlay.GetName()]);
    }

    public override void OnKeyBack()
    {
        if (panelButtons.ActiveInHierarchy) OnClick_Home();
        else olnManager.OnKeyBack();
    }

    public override void OnAppPause(bool paused)
    {
        if (!paused && !coreGamePlay.isEnded && coreGamePlay.IsPausedByInterupt()) coreGamePlay.Continue();
    }

    /// <summary>How long the song sounds, in seconds.</summary>
    public float GetCurrentAudioDuration() => coreGamePlay.GetAudioLength();

    public void LoadSong()
    {
        if (songLdState == LoadingState.Loading)
        {
            LogV2.LogWarning("Invalid song loading state!");
            return;
        }

        (_songProgress, songLdState) = (0, LoadingState.Loading);
        if (GlobalService.Instance.CurrentSongPlay is { } song) levelLoader.DownLoadAndCacheSongData(song, songRetryLoadCount);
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

    [Bindable]
    public void OnClick_Home()
    {
        textLoading.Text = "";
        ShowError(false);
        olnManager.CloseConnection();
        BattleNotice.GoHome();
    }

    public void UpdateProgress()
    {
        var share = _loadSongWeight * _songProgress + (1 - _loadSongWeight) * _Cosmetic.themeProgress;
        textPercent.Text = $"{Math.Round(share * 100, 2):0}%";
        barPercent.FillAmount = share;
    }

    public void UpdateError(string? error)
    {
        textLoading.Text = error ?? "";
        ShowError(true);
    }

    /// <summary>Sets the game up, once, when song and theme are there.</summary>
    public void UpdateComplete()
    {
        if (_isSetUp || songLdState != LoadingState.Loaded || !_Cosmetic.IsThemesReady()) return;
        _isSetUp = true;
        SetupGame();
    }

    public void SetAnimSlice(SliceAnim background)
    {
        sliceAnim = background;
        background.Node.Active = _Cosmetic.CurrentThemeId == ThemeIds.Default;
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

    private void Init()
    {
        (_songProgress, songLdState, songRetryLoadCount) = (0, LoadingState.Idle, 0);
        panelButtons.Active = false;
        GamePlaySceneController.ShowNextHint(hint);
        GlobalService.Instance.isGamePlay = true;
        OnlineAnalyticHelper.location = OnlineAnalyticHelper.LOCATION.loading_song;
        OnlineAnalyticHelper.LogChangeScene();
        if (ConfigManager.Instance.configs is { USING_CODE_ONOFF_MULTITOUCH: true }) Touches.IsMultiTouchOn = true;
        LoadSong();
        _Cosmetic.StartLoadCosmetic();
    }

    private void SetupGame()
    {
        var song = songItem!;
        ShowError(false);
        _Cosmetic.ApplyThemes();
        // All start together, so there is no tile that starts the song.
        _Cosmetic.GetTileSet().GiveTiles(coreGamePlay);
        LogV2.Log("OnFinished_PrepareData");
        GamePlaySceneController.CheckBannerAds(bannerLayout, coreGamePlay);
        coreGamePlay.Setup(song.str_SongClip, song.str_SongSpeed, song.isChangePitch, notesData, clip, song.beginDistanceBySecond, song.gameSpeedBegin);
        HideLevelLoaderUI();
        starManager.OnGameSetUp(notesData, song, GetCurrentAudioDuration());
        olnManager.OnSongParsed();
        if (GlobalService.Instance.IsNewUser) AnalyticsHelper.LogNormalAnalytic("FN Song Start All", "From", "Online");
        AnalyticsHelper.LogSongStart(song, "battle_mode");
        AnalyticsHelper.LogSongTapStart(song, "battle_mode");
        sliceAnim.IfAlive()?.Init();
    }

    private void LoadSong_OnComplete(List<NoteData> notes, ConfigSongDataItem song, AudioClip? audio)
    {
        (notesData, songItem, clip) = (notes, song, audio);
        (songLdState, _songProgress) = (LoadingState.Loaded, 1);
        UpdateProgress();
        UpdateComplete();
        LogLoading(OnlineAnalyticHelper.STATE_EVENT.successful);
    }

    private void LoadSong_OnError(string error)
    {
        (songLdState, _songProgress) = (LoadingState.Error, 0);
        UpdateError(error);
        LogLoading(OnlineAnalyticHelper.STATE_EVENT.fail);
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

    private void LogLoading(OnlineAnalyticHelper.STATE_EVENT state) => OnlineAnalyticHelper.LogEventOnlineWithResult(
        IsCustom ? OnlineAnalyticHelper.ONLINEMODE_CM_LOADINGSONG : OnlineAnalyticHelper.ONLINEMODE_QM_LOADINGSONG, state);

    private void ShowError(bool isError)
    {
        panelButtons.Active = isError;
        containerPercent.Active = !isError;
        textLoading.Color = isError ? Look.Ink : Look.Mute;
    }

    private void RegisterEvents()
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
        this.Listen<bool>(MessageBusType.HideOnlineResult, isHidden => olnManager.ShowResult(!isHidden));
        this.Listen<string>(MessageBusType.FakeLoadingSpectator, OnFakeLoading);
        this.Listen(MessageBusType.ReleaseGameplayCore, OnReleaseGameplay);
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

    /// <param name="name">Of the player to whom the board changes; empty once it has.</param>
    private void OnFakeLoading(string name)
    {
        fakeLoadingObj.Active = name.Length > 0;
        if (name.Length > 0) fakeLoadingText.SetKey("1138", name);
    }

    private void OnReleaseGameplay()
    {
        olnManager.CloseConnection();
        coreGamePlay.Node.DestroyNow();
    }
}
