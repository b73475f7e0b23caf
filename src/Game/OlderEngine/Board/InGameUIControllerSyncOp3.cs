using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The board of the older engine: the notes stand in <see cref="lineRoot"/>, and the view climbs along them. It takes the touches
/// itself, loses the game at the first miss or wrong press, and moves the notes towards where the player taps. Heights are
/// board units: a short note is 480 high.
/// </summary>
public partial class InGameUIControllerSyncOp3 : Component
{
    /// <summary>Width over height of the screen that the board was made for.</summary>
    private const float screenRatioDefault = 0.5625f;

    /// <summary>Themes whose lanes are a little narrower.</summary>
    private static readonly string[] NarrowThemes = ["BLUESKY", "WORLDCUP", "SUMMER", "POPULAR_FADED", "VALLEY", "ROCKCONCERT"];

    // The scene
    public Camera noteCamera = null!;

    /// <summary>Holds the notes on the board; its units are the board's.</summary>
    public Node lineRoot = null!;

    /// <summary>Holds the notes that are not in use.</summary>
    public Node poolRoot = null!;
    public RovevazaZoundControlSyncOp3? audio1;

    /// <summary>Moves with the view; holds the picture of the perfect line.</summary>
    public Node? perfectRoot;

    /// <summary>Replaced by the theme's own, if it has one.</summary>
    public Node? perfectImage;
    public NoteStartSyncOp3? startObj;

    /// <summary>Template of the light under a finger that holds a note.</summary>
    public NoteTouchEffect? touchEffect;
    public BuyPackInMainGame? packUI;
    public ProgessFriendPoint? friendPoint;
    public EventBoxInGameController? eventBox;

    /// <summary>Flashes on the perfect line at every tap.</summary>
    public PerfectControl? judgement;

    private bool isSetupperfectImg;

    /// <summary>The player is asked whether to leave; the game stands still.</summary>
    private bool isAsking;

    /// <summary>Seconds from mixing a sound to hearing it.</summary>
    private float _soundDelay;

    public static InGameUIControllerSyncOp3 Instance { get; private set; } = null!;

    /// <param name="mode">The grade.</param>
    public delegate void OnTappedNote(int mode);

    public delegate void OnMiss();

    /// <summary>A note was pressed.</summary>
    public static event OnTappedNote? onTappedNote;

    /// <summary>The game was lost.</summary>
    public static event OnMiss? onMiss;

    /// <summary>
    /// How much narrower the screen is than the one that the board was made for. The notes are as much larger, and the view as much
    /// faster.
    /// </summary>
    public static float scale { get; private set; } = 1;

    /// <summary>Of one lane.</summary>
    public static float tileWidth => NarrowThemes.Contains(GlobalService.Instance.actionPhaseThemes) ? 270 : 272;

    /// <summary>Board units in a second of the current song.</summary>
    internal static float DistanceBySecond => GlobalService.Instance.CurrentSongPlay?.beginDistanceBySecond ?? 0;

    public DororIduduzizuGamePlaySyncOp3 gameplay { get; private set; } = null!;

    /// <summary>The screen has handed the board to the player.</summary>
    public bool gameStarted { get; set; }

    /// <summary>Touches count. Off from a loss until the game goes on; nothing is heard then of fingers that leave a long note.</summary>
    public bool canTouch
    {
        get;
        set
        {
            field = value;
            if (!value) EndHolds();
        }
    }

    private static GameConfigModel Config => ConfigManager.Instance.configs;
    private static StarlumeGameplayData Data => StarlumeGameplayData.Instance;
    private static bool IsOnline => GlobalService.Instance.PlayMode == GAME_PLAY_MODE.ONLINE;

    /// <summary>Notes press themselves.</summary>
    private bool IsAutomatic => GameConsts.isPlayAuto || gameplay.isListenThisSong;

    public override void OnCreate()
    {
        Instance = this;
        scale = screenRatioDefault / (Screen.Width / Screen.Height);
        ReadSmoothPlay();
    }

    public override void OnStart()
    {
        overlapValue = Config.overlapValue;
        MakeTouchEffects();
    }

    public override void OnEnable()
    {
        if (Config.USING_CODE_ONOFF_MULTITOUCH) Touches.IsMultiTouchOn = true;
        MakeTouchEffects();
        var session = GlobalService.Instance;
        session.isGamePlay = true;
        MyUserType.CountPlay(IsOnline, session.IsChallengeMode);
        this.Listen(MessageBusType.ChangeTilesThems, OnChangeTilesThems);
        Data.ActiveBonusBoxEvent += ActiveBonusBoxEvent;
        UntilDisabled(() => Data.ActiveBonusBoxEvent -= ActiveBonusBoxEvent);
    }

    public override void OnDisable()
    {
        if (GlobalService.Instance is not { } session) return;
        session.isGamePlay = false;
        session.IsInTutorialForNewUser = false;
    }

    public override void OnAppPause(bool paused) => ForceStopSound();

    /// <summary>From the game, in its first frame.</summary>
    public void Setup(DororIduduzizuGamePlaySyncOp3 _gameplay)
    {
        if (!gameplay.Alive()) gameplay = _gameplay;
        CenterLanes();
        CreateTilesInStart();
        LogV2.Log("MODE: " + GlobalService.Instance.PlayMode);
        if (!startObj.Alive()) return;
        const float height = -240;
        startObj.Node.SetParent(lineRoot);
        startObj.Node.Scale = Vector2.One;
        startObj.Node.Position = new Vector2(tileWidth * Rand.Range(0, DororIduduzizuGamePlaySyncOp3.TILE_COLUMN), height);
        startObj.Node.Active = !IsOnline;
    }

    public void ResetForNewGame()
    {
        friendPoint.IfAlive()?.Init();
        SetupInGameData();
        noteCamera.Node.Position = Vector2.Zero;
        lineRoot.Active = true;
        startObj.IfAlive()?.ResetForNewGame();
        foreach (var note in listNoteActive) PushToPool(note);
        listNoteActive.Clear();
        foreach (var box in listBonusTiles)
            if (box.Alive()) box.Node.Destroy();
        listBonusTiles.Clear();
        globalIndexNote = -1;
        ResetSync();
        LProgressNoteEvent.Clear();
        dicTouchCover.Clear();
        dicTouch.Clear();
        MakeTouchEffects();
        noteTouchEffect?.OnGameReset();
    }

    /// <summary>Puts the song, the theme's line and the data of the play back to the beginning.</summary>
    public void SetupInGameData()
    {
        audio1.IfAlive()?.Setup();
        _soundDelay = Headset.Delay;
        TakeOverPerfectLine();
        Data.ResetNewGame();
        PlacePerfectLine();
        audio1.IfAlive()?.ResetOnStart();
    }

    /// <summary>A frame of play.</summary>
    public void ProcessUpdate()
    {
        var delta = Clock.SmoothDelta;
        Data.timeInGamePlay += delta;
        CheckTrial();
        if (!gameplay.IsRunning) return;
        audio1.IfAlive()?.ProcessUpdate(delta);
        if (!noteCamera.Alive())
        {
            LogV2.LogWarning("noteCamera null ??");
            return;
        }

        MoveCamera(delta);
        var bottom = GetBottomPosition();
        if (CheckGameOver(bottom)) return;
        CheckNoteFinished(bottom);
        OnlineProgress();
    }

    /// <summary>Asks whether to leave the game. In a trial that is over, the offer of its pack leads back to the songs.</summary>
    public void KeyBackInGame()
    {
        if (packUI.IfAlive() is { isShowed: true } offer) offer.ReturnSongList();
        else if (canTouch && !isAsking) AskToQuit();
    }

    /// <summary>
    /// Plays the song for a note. It runs ahead by the delay of the output, so that the player hears the note that is pressed.
    /// </summary>
    public void PlaySound(NoteData noteData, float fromTime, float timeKeepSong, float speed) =>
        audio1.IfAlive()?.PlaySound(noteData, fromTime + Config.AUDIO_DELAY_PLAY + _soundDelay * noteData.speedBegin * speed, timeKeepSong,
            speed);

    public void FadeOutSound() => audio1.IfAlive()?.FadeOutMusic();
    public void PlaySoundStart() => audio1.IfAlive()?.ResetOnStart();
    public void ForceStopSound() => audio1.IfAlive()?.ForceStopSound();

    /// <summary>Lets the song play itself.</summary>
    public void PlayAutoGame()
    {
        gameplay.isListenThisSong = true;
        if (startObj.Alive()) startObj.Node.Active = false;
        gameplay.OnStartGame(isOnline: false);
    }

    internal float GetClipLength() => audio1.IfAlive()?.GetCurrentClipTime() ?? 0;

    /// <summary>A note was pressed, with this grade.</summary>
    internal void TellTapped(int mode)
    {
        onTappedNote?.Invoke(mode);
        if (!gameplay.isListenThisSong) judgement.IfAlive()?.ShowStatus(mode);
    }

    private void CenterLanes()
    {
        lineRoot.Scale = new Vector2(scale);
        lineRoot.X = -tileWidth * scale * DororIduduzizuGamePlaySyncOp3.TILE_COLUMN / 2;
    }

    private void MakeTouchEffects()
    {
        if (noteTouchEffect == null && noteCamera.Alive() && touchEffect.Alive()) noteTouchEffect = new(noteCamera, touchEffect);
    }

    private void AskToQuit()
    {
        var (wasRunning, hasLeft) = (gameplay.IsRunning, false);
        // A trial ends with the offer of its pack, and its score counts nowhere.
        var isTrial = GlobalService.Instance.PlayMode == GAME_PLAY_MODE.TRIALTHEMES;
        isAsking = true;
        if (wasRunning)
        {
            gameplay.PauseGame();
            ForceStopSound();
        }

        ViewFramework.OpenPopup(nameof(MessagePopup), new MessagePopupData
        {
            title = Localization.Get("325"),
            content = Localization.Get(isTrial ? "364" : "873"),
            OnYes = () =>
            {
                hasLeft = true;
                canTouch = false;
                if (isTrial) EffectStopTrialThemes();
                else SceneTree.Find<IOlderGameScreen>()?.EndGame();
            },
            OnClose = () =>
            {
                isAsking = false;
                if (wasRunning && !hasLeft) gameplay.ContinueGame(afterPausing: true);
            },
        });
    }

    /// <summary>Once for each board. A theme may be shown at a tenth of its size, its line never is.</summary>
    private void TakeOverPerfectLine()
    {
        if (isSetupperfectImg || !perfectRoot.Alive() || Data.currentThemes is not ActionPhaseBGMainGameController theme
            || !theme.perfectImg.Alive()) return;
        if (perfectImage.Alive()) perfectImage.Active = false;
        perfectImage = theme.perfectImg;
        perfectImage.SetParent(perfectRoot);
        perfectImage.Scale /= perfectRoot.WorldScale;
        perfectImage.X = 0;
        isSetupperfectImg = true;
    }

    private void PlacePerfectLine()
    {
        if (!perfectRoot.Alive()) return;
        var isGraded = Config.PERPECT_MODE && !offPerfect;
        if (isGraded) perfectRoot.Y = Config.PERPECT_LOCATION * scale;
        perfectRoot.Active = true;
        if (!perfectImage.Alive()) return;
        if (isGraded) perfectImage.Y = Config.PERPECT_LOCATION_Y_SPRITE * scale;
        perfectImage.Active = isGraded && Config.PERPECT_LINE;
    }
}
