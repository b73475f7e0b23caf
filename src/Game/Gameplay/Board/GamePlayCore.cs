using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Runs one game of falling tiles. The lanes stand still in the world and the view climbs along them, so that a tile, once it
/// is placed, moves only if the line does: its height is where the line will be when its note sounds. A song is prepared by
/// <see cref="Setup"/>, a loop of it begins with <see cref="StartGame"/>, and the frames do the rest. The other files of this
/// class hold the loops, the taps, the sound and the events.
/// </summary>
[PartOfScene]
public sealed partial class GamePlayCore : SingletonMono<GamePlayCore>
{
    public const int MAX_LANE = 4;
    private const float TileHeight = AMidiParser.SIZE_Y_TILE;

    // The scene
    public Camera cam = null!;
    public ITileProvider tileProvider = null!;

    /// <summary>Where the middle of a tile stands when its note sounds. It moves with the camera.</summary>
    public Node syncLine = null!;

    /// <summary>Where taps are judged.</summary>
    public Node perfectLine = null!;
    public Node left = null!;
    public Node right = null!;
    public Node top = null!;
    public Node bottom = null!;

    /// <summary>Plays the song, unless the song player does.</summary>
    public AudioSource source = null!;

    private readonly List<TileBase> gone = [];
    private TilePlacer placer = null!;

    public float tileSizeX { get; private set; }
    public float tileSizeY => TileHeight;

    /// <summary>What is played.</summary>
    public Level Level { get; private set; } = new(new ConfigSongDataItem(), new Chart([], [], 0, 0), null);

    /// <summary>The notes of the song.</summary>
    public List<NoteData> noteDatas => Level.Chart.Notes;

    /// <summary>The tiles on the board, in the order of their notes.</summary>
    public List<TileBase> activeTiles { get; } = [];

    /// <summary>How many steps of placing the board is ahead; a pair of tiles is one step.</summary>
    public int MaxActiveTiles { get; set; } = 18;

    /// <summary>Running, and not lost or stopped.</summary>
    public bool isPlaying { get; private set; }
    public bool isEnded { get; private set; }

    /// <summary>The first loop after <see cref="Setup"/> has begun.</summary>
    public bool HasBegun { get; private set; }

    /// <summary>Every tile is hit when it reaches the line.</summary>
    public bool isAutoplay { get; set; }

    /// <summary>Touches reach no tile.</summary>
    public bool lockTap { get; set; }

    /// <summary>0 for the song, 1 and more for its faster repetitions.</summary>
    public int currentLoop { get; private set; }

    /// <summary>How fast the song plays.</summary>
    public float CurrentScale
    {
        get;
        set
        {
            field = value;
            OnChangeCurrentScale?.Invoke(value);
        }
    } = 1;

    /// <summary>For testers: how far above their places the tiles are put.</summary>
    public float modSizeY { get; private set; }

    internal BoardSpeed Speeds { get; } = new(TileHeight);
    internal HitBoxes HitBoxes { get; } = new();
    internal LaneChooser Lanes { get; private set; } = null!;

    public override void OnCreate()
    {
        Lanes = new LaneChooser(this);
        placer = new TilePlacer(this);
        TileBase.CurrentCamera = cam;
        viewHeight = cam.Node.Y;
        isAutoplay = GameConsts.isPlayAuto;
    }

    public override void OnStart()
    {
        CheckShieldGameplay();
        this.Listen(MessageBusType.ProductPurchased, CheckShieldsBeforeStart, Until.Destroyed);
        DayPass.Follow(this, CheckShieldsBeforeStart, Until.Destroyed);
        if (HitBoxOutlines.IsWanted) Node.Add<HitBoxOutlines>();
    }

    public override void OnEnable()
    {
        AlignTiles();
        ListenToWordHunt();
        // Gifts that wait for their time are not offered during a game.
        if (PlayerDataService.Instance.isTutorialDone) MessageBus.Annouce(new Message(MessageBusType.ActiveGiftTimeBased, false));
    }

    public override void OnDisable() => Stop();

    public override void OnDestroy()
    {
        base.OnDestroy();
        if (TileBase.CurrentCamera == cam) TileBase.CurrentCamera = null!;
    }

    /// <summary>Prepares a game. The first loop begins when the start tile calls <see cref="StartGame"/>.</summary>
    /// <param name="practice">What a first game with phases begins with. Without a clip it is played to the song's own.</param>
    public void Setup(Level level, Level? practice = null)
    {
        var session = GlobalService.Instance;
        var song = session.CurrentSongPlay;
        MultiplierSystem.Instance.Prepare();
        VipBarHelper.HasRevived = false;
        // The last game may have been left before the tap that uses it.
        MegaChestController.waitShowShield = false;
        screen = SceneTree.Find<IGamePlayScreen>();
        Use(level);
        currentLoop = 0;
        indexTile = -1;
        HasBegun = false;
        HitBoxes.Read(tileSizeY);
        CheckCoinExtend(song);
        OnGameSetUp?.Invoke();
        GMGameplay.Setup(this);
        CreateSession(song);
        SetupTutorial(practice);
        // A battle reports its start itself.
        if (song != null && session.PlayMode != GAME_PLAY_MODE.ONLINE) AnalyticsHelper.LogSongStart(song, "normal");
    }

    private void Use(Level level)
    {
        var song = level.Song;
        LogV2.Log(
            $"Setup: trackDuration: {song.str_SongClip} trackScale: {song.str_SongSpeed} speed: {song.beginDistanceBySecond} speedBegin: {song.gameSpeedBegin}");
        Level = level;
        placer.DropsOverlaps = level.Chart.MayOverlap;
        Sound = new SongSound(level.Clip, source) { ChangesPitch = song.isChangePitch };
        Speeds.SetSong(song, song.beginDistanceBySecond * tileSizeY * MAX_LANE / ReferenceSpeed);
        CurrentScale = song.gameSpeedBegin;
        Speeds.Begin(CurrentScale, noteDatas);
        var perfect = ConfigManager.Instance.configs.SCORE_PERFECT;
        FlawlessScore = noteDatas.Sum(note => perfect + BonusScoreInLongTile.BonusOf(IsHeld(note) ? LengthOf(note) : 0, tileSizeY));
    }

    /// <summary>Takes the edges of the lanes from what the camera sees.</summary>
    public void AlignTiles()
    {
        var view = cam.WorldBounds;
        left.WorldPosition = new Vector2(view.Min.X, view.Center.Y);
        right.WorldPosition = new Vector2(view.Max.X, view.Center.Y);
        top.WorldPosition = new Vector2(view.Center.X, view.Max.Y);
        bottom.WorldPosition = new Vector2(view.Center.X, view.Min.Y);
        tileSizeX = view.Size.X / MAX_LANE;
    }

    /// <param name="value">Of the testers' slider, 0 to 1; the middle shifts nothing.</param>
    public void OnSliderChange(float value) => modSizeY = tileSizeY * (2 * value - 1);

    /// <summary>The middle of a lane.</summary>
    public float LaneX(int lane) => left.WorldPosition.X + tileSizeX * (lane + 0.5f);

    public void ReuseTile(TileBase tile)
    {
        tileProvider.ReuseTile(tile);
        activeTiles.Remove(tile);
    }

    public void CleanUpTiles()
    {
        foreach (var tile in activeTiles) tileProvider.ReuseTile(tile);
        activeTiles.Clear();
        Lanes.Reset();
    }

    /// <summary>Gives the tiles the look of the theme anew.</summary>
    public void ReloadTileSet() => screen?.ReloadTileSet();

    // How far from the line, in world units, a tap still counts as perfect, great and good
    public float getDistantPerfect => Distance(static config => config.FACTOR_PERFECT);
    public float getDistantGreat => Distance(static config => config.FACTOR_GREAT);
    public float getDistantGood => Distance(static config => config.FACTOR_GOOD);

    private float Distance(Func<GameConfigModel, float> factor) => tileSizeY * factor(ConfigManager.Instance.configs);
}
