using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The screen of a battle. It loads the room's song and sets the board up; <see cref="OnlineHandleManager"/> then plays the
/// battle on it.
/// </summary>
public sealed class GamePlayOnlineCtrl : SongScreen
{
    /// <summary>The song's share of the percentage; the theme has the rest.</summary>
    public const float _loadSongWeight = 0.7f;

    public StarCrownManager starManager = null!;
    public OnlineHandleManager olnManager = null!;
    public Node containerPercent = null!;

    /// <summary>Retry and home, after a load that failed.</summary>
    public Node panelButtons = null!;

    /// <summary>Names the player who is being watched.</summary>
    public Node fakeLoadingObj = null!;
    public UiText fakeLoadingText = null!;

    private bool _isSetUp;

    protected override float LoadedShare => _loadSongWeight * _songProgress + (1 - _loadSongWeight) * _Cosmetic.themeProgress;

    private bool IsCustom => olnManager.GetRoomType() == ROOM_TYPE.NORMAL;

    public override void OnEnable()
    {
        base.OnEnable();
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
        SSSceneManager.Instance?.DestroyInactiveScenes([Scenes.GamePlay.GetName(), Scenes.GamePlayOnline.GetName()]);
    }

    public override void OnKeyBack()
    {
        if (panelButtons.ActiveInHierarchy) OnClick_Home();
        else olnManager.OnKeyBack();
    }

    /// <summary>How long the song sounds, in seconds.</summary>
    public float GetCurrentAudioDuration() => coreGamePlay.GetAudioLength();

    [Bindable]
    public void OnClick_Home()
    {
        textLoading.Text = "";
        ShowError(false);
        olnManager.CloseConnection();
        BattleNotice.GoHome();
    }

    public override void UpdateComplete()
    {
        if (_isSetUp || songLdState != LoadingState.Loaded || !_Cosmetic.IsThemesReady()) return;
        _isSetUp = true;
        SetupGame();
    }

    protected override void LogLoadingResult(bool isLoaded) => OnlineAnalyticHelper.LogEventOnlineWithResult(
        IsCustom ? OnlineAnalyticHelper.ONLINEMODE_CM_LOADINGSONG : OnlineAnalyticHelper.ONLINEMODE_QM_LOADINGSONG,
        isLoaded ? OnlineAnalyticHelper.STATE_EVENT.successful : OnlineAnalyticHelper.STATE_EVENT.fail);

    protected override void ShowError(bool isError)
    {
        base.ShowError(isError);
        panelButtons.Active = isError;
        // The card of the hint has the place of the buttons.
        containerPercent.Active = hint.Node.Parent!.Active = !isError;
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        this.Listen<bool>(MessageBusType.HideOnlineResult, isHidden => olnManager.ShowResult(!isHidden));
        this.Listen<string>(MessageBusType.FakeLoadingSpectator, OnFakeLoading);
        this.Listen(MessageBusType.ReleaseGameplayCore, OnReleaseGameplay);
    }

    private void Init()
    {
        (_songProgress, songLdState, songRetryLoadCount) = (0, LoadingState.Idle, 0);
        panelButtons.Active = false;
        GamePlaySceneController.ShowNextHint(hint);
        GlobalService.Instance.isGamePlay = true;
        OnlineAnalyticHelper.location = OnlineAnalyticHelper.LOCATION.loading_song;
        OnlineAnalyticHelper.LogChangeScene();
        if (ConfigManager.Instance.configs.USING_CODE_ONOFF_MULTITOUCH) Touches.IsMultiTouchOn = true;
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
        coreGamePlay.Setup(level!);
        HideLevelLoaderUI();
        starManager.OnGameSetUp(level!.Chart.Notes, song, GetCurrentAudioDuration());
        olnManager.OnSongParsed();
        if (GlobalService.Instance.IsNewUser) AnalyticsHelper.LogNormalAnalytic("FN Song Start All", "From", "Online");
        AnalyticsHelper.LogSongStart(song, "battle_mode");
        AnalyticsHelper.LogSongTapStart(song, "battle_mode");
        sliceAnim.IfAlive()?.Init();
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
