/*
 * Plans and runs a shower of bonus tiles after the last note. CheckAndInitBonusTiles decides the
 * size of each row and fills the pool, StartBonusTime sets the start height and deals the lanes,
 * and OnFrame places rows from the pool as the top of the view nears them. Each tile reports back
 * through its events: a hit is counted, and one that leaves the screen returns to the pool. The
 * bonus ends when the tile numbered totalTiles leaves, so the rows must add up to exactly that
 * number. The test settings and numCoin are static and outlive the component.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The shower of coins after the last note of a song that the player finishes for the first time: plans the rows, places them as
/// they come into view, and counts what is tapped. <see cref="GamePlayCore"/> starts it.
/// </summary>
public sealed class EndLoopBonusControl : Component
{
    private const string Coin = "coin";
    private const string Diamond = "diamond";

    /// <summary>From the end of the last note to the first row.</summary>
    private const float PauseSeconds = 2;

    /// <summary>
    /// Marks the option as not read yet. Any other result, a negative one included, ends the
    /// reading, and one from 0 up switches the test on.
    /// </summary>
    private const int Unread = -2;

    private static int _bonusTileOption = Unread;

    public BonusTile bonusTilePrefab = null!;
    /// <summary>
    /// The size to which the idle pool is filled, not a limit: GetBonusTile makes more when it runs
    /// dry.
    /// </summary>
    public int poolCount = 30;

    /// <summary>The counter, which jumps at every coin.</summary>
    public Node uiCoinEndGame = null!;
    public UiNumber TxtCoin = null!;
    public Pop jump = null!;
    public UiStates counterType = null!;

    /// <summary>Fly from a tapped tile.</summary>
    public Particles sparks = null!;

    private readonly Stack<BonusTile> _poolTiles = [];
    private readonly List<BonusTile> _activeTiles = [];
    /// <summary>
    /// For each row, the four lanes in shuffled order. A row uses as many from the front as it has
    /// tiles.
    /// </summary>
    private readonly List<int[]> _tileLanePosition = [];
    private Vector2 _start;
    /// <summary>
    /// The row placed last, or -1 before the first.
    /// </summary>
    private int _lastLine;
    private int _tileCount;

    /// <summary>
    /// Null until IsActiveABBonus is first asked, which reads the settings.
    /// </summary>
    public static EndLoopBonusConfig? abBonusConfig { get; private set; }

    /// <summary>Tiles collected in this bonus.</summary>
    public static int numCoin { get; private set; }

    /// <summary>Tapped tiles count as their kind, and are reported. The settings are read once a run.</summary>
    public static bool IsActiveABBonus
    {
        get
        {
            if (_bonusTileOption == Unread) ReadSettings();
            return _bonusTileOption >= 0 || abBonusConfig is { enable: true };
        }
    }

    /// <summary>Finished songs are rewarded with coins.</summary>
    public static bool IsCoinProgression => ConfigManager.Instance.configsFrb.song_reward_progression is { enable: true, type: Coin };

    /// <summary>How many tiles each row has.</summary>
    public List<int> tilePosition { get; } = [];
    public IReadOnlyList<BonusTile> activeTiles => _activeTiles;
    public int totalTiles { get; private set; }
    public bool IsActiveBonusTime { get; private set; }

    private static GamePlayCore Game => GamePlayCore.Instance;
    /// <summary>
    /// IsActiveABBonus has to be asked first, because asking it fills abBonusConfig.
    /// </summary>
    private static string BonusType => IsActiveABBonus && abBonusConfig is { bonus_type: Diamond } ? Diamond : Coin;

    public override void OnCreate() => Game._endLoopBonusControl = this;

    public override void OnEnable() => this.Listen(MessageBusType.AddCoin, HandleAddCoin);

    public override void OnStart() => CheckAndInitBonusTiles();

    /// <summary>Plans rows of one to four tiles, no two neighbours alike, and fills the pool.</summary>
    public void CheckAndInitBonusTiles()
    {
        // Cleared before the early returns: an empty plan is what keeps StartBonusTime from
        // starting.
        tilePosition.Clear();
        if (!IsCoinProgression) return;
        totalTiles = ConfigManager.Instance.configsFrb.song_reward_progression.coin_per_song;
        if (totalTiles < 1) return;
        for (int sum = 0, previous = 0; sum < totalTiles; sum += previous)
        {
            var size = Rand.Range(1, GamePlayCore.MAX_LANE);
            // A repeated size is shifted, with four lanes from 1 to 3, 2 to 4, 3 to 1 and 4 to 2.
            if (size == previous) size = (previous + 1) % GamePlayCore.MAX_LANE + 1;
            // The last row takes just what is left, so that the sum meets the total: of 10 tiles,
            // after rows of 4 and 3, a size of 4 becomes 3.
            previous = Math.Min(size, totalTiles - sum);
            tilePosition.Add(previous);
        }

        while (_poolTiles.Count > poolCount) _poolTiles.Pop().Node.Destroy();
        while (_poolTiles.Count < poolCount) _poolTiles.Push(CreateBonusTile());
    }

    public void StartBonusTime()
    {
        if (IsActiveBonusTime) return;
        // Reset ahead of the checks, so a game without a bonus does not keep the count of the one
        // before.
        numCoin = 0;
        var isRewarded = GlobalService.Instance.PlayMode is GAME_PLAY_MODE.NORMAL or GAME_PLAY_MODE.DAILY_QUEST;
        if (!isRewarded || tilePosition.Count == 0 || Game.noteDatas.Count == 0) return;
        TxtCoin.Value = 0;
        uiCoinEndGame.Active = true;
        counterType.Set(BonusType, animated: false);
        var distance = (float)Game.Speeds.Distance(Game.elapsedTime, Game.EndOfLastNote + PauseSeconds);
        var first = Game.syncLine.WorldPosition.Y - Game.tileSizeY / 2 + distance;
        // Rows never start inside the view. With the line at 0, a tile height of 2 and the top at
        // 8, a distance of 12 gives 11, while a distance of 6 gives 5 and is raised to 8.
        IsActiveBonusTime = SetupBonusTiles(Game.LaneX(0), Math.Max(first, Game.top.WorldPosition.Y));
    }

    /// <summary>Deals the lanes of every row; false without a board.</summary>
    public bool SetupBonusTiles(float startX, float startY)
    {
        if (!GamePlayCore.IsInstanceValid()) return false;
        _start = new Vector2(startX, startY);
        _lastLine = -1;
        _tileCount = 0;
        _tileLanePosition.Clear();
        foreach (var _ in tilePosition)
        {
            int[] lanes = [0, 1, 2, 3];
            Rand.Shuffle(lanes);
            _tileLanePosition.Add(lanes);
        }

        return true;
    }

    /// <summary>
    /// Adds to the stored sum and leaves numCoin as it is, so a second call for the same bonus
    /// would add it again.
    /// </summary>
    public void SaveTotalCoin() => Prefs.SetInt(GameConsts.COUNT_COIN_SONG, Prefs.GetInt(GameConsts.COUNT_COIN_SONG) + numCoin);

    public void HideUiCoinEndGame() => uiCoinEndGame.Active = false;

    public override void OnFrame()
    {
        if (!IsActiveBonusTime) return;
        // A row is due once it is within one tile height above the top. With a start of 11 and a
        // height of 2, a top of 8 gives -0.5, which Floor makes -1, so no row is due; a bare cast
        // would give 0 and place the first row early. A top of 9 gives row 0.
        var due = (int)MathF.Floor((Game.top.WorldPosition.Y + Game.tileSizeY - _start.Y) / Game.tileSizeY);
        // A slow frame may bring several rows. None is skipped: the bonus ends with its last tile.
        while (_lastLine < Math.Min(due, tilePosition.Count - 1)) PlaceRow(++_lastLine);
    }

    private static void ReadSettings()
    {
        var tests = AbtestController.Instance;
        abBonusConfig = ConfigManager.Instance.configsFrb.defaultConfig.endLoopBonusConfig;
        _bonusTileOption = tests.GetOptionAb(ABName.AB_COIN_FEELING);
        var data = tests.GetDataOptionAb(ABName.AB_COIN_FEELING);
        // Data of the test replaces the default settings only if it can be read; otherwise the
        // defaults stay.
        if (data.Length > 0 && JsonMapper.Plain.TryRead<EndLoopBonusConfig>(data, out var own, out _)) abBonusConfig = own;
    }

    private void PlaceRow(int row)
    {
        for (var i = 0; i < tilePosition[row]; i++)
        {
            var tile = GetBonusTile();
            tile.Node.Active = true;
            _activeTiles.Add(tile);
            // Numbers run from 1 across all rows. The first tile reports the start of the bonus
            // and the last one its end.
            tile.Setup(_start.X + Game.tileSizeX * _tileLanePosition[row][i], _start.Y + Game.tileSizeY * row, ++_tileCount, BonusType);
        }
    }

    private BonusTile GetBonusTile() => _poolTiles.TryPop(out var tile) ? tile : CreateBonusTile();

    private BonusTile CreateBonusTile()
    {
        // Handlers are attached here, once in the life of a tile. Attaching them again on reuse
        // would make every event count twice.
        var tile = bonusTilePrefab.Node.Copy(Node).Need<BonusTile>();
        tile.OnTileHit_Completed = OnTileBonusHit;
        tile.OnVisibleChanged += OnVisibleChanged;
        tile.OnReachSyncLine += OnReachSyncLine;
        tile.OnOutOfScreen += OnOutOfScreen;
        return tile;
    }

    private void ReturnToPool(BonusTile tile)
    {
        tile.Node.Active = false;
        _activeTiles.Remove(tile);
        _poolTiles.Push(tile);
    }

    private void HandleAddCoin()
    {
        numCoin++;
        TxtCoin.Value = numCoin;
        Counter.coin_collected = numCoin;
        jump.Restart();
    }

    private void OnTileBonusHit(TileBase tile)
    {
        sparks.Node.WorldPosition = new Vector2(tile.Node.WorldPosition.X, tile.MiddleY);
        sparks.Emit(10);
        if (!IsActiveBonusTime || !IsActiveABBonus || abBonusConfig == null) return;
        // The increment yields the count from before this tile, so only a count that stood at 0 is
        // reported.
        var before = BonusType == Diamond ? Counter.diamond_collected++ : Counter.coin_collected++;
        if (before == 0) AnalyticsHelper.LogNormalAnalytic("freezy_collect_bonustile");
    }

    private static void OnVisibleChanged(BonusTile tile, bool visible)
    {
        if (visible && tile.globalIndex == 1) AnalyticsHelper.LogNormalAnalytic("freezy_start");
    }

    private static void OnReachSyncLine(BonusTile tile)
    {
        if (Game.isAutoplay) tile.Hit(Game.syncLine.WorldPosition);
    }

    private void OnOutOfScreen(BonusTile tile)
    {
        // Comes before the checks, so tiles that leave after the bonus has ended are still
        // returned. The number of a pooled tile stays valid until its next Setup.
        ReturnToPool(tile);
        if (!IsActiveBonusTime || tile.globalIndex < totalTiles) return;
        IsActiveBonusTime = false;
        AnalyticsHelper.LogNormalAnalytic("freezy_end");
    }
}
