using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The tiles that begin a game: the theme's own, and beside it one for the player's checkpoint. Whatever replaces, locks or hides
/// them goes through here.
/// </summary>
public sealed class StartTiles(GamePlayCore game, CosmeticController theme)
{
    private const string CheckpointTemplate = "Gameplay/CheckpointTile";
    public const int DefaultLane = 2;

    // Beside each other
    private const int LaneOfStart = 1;
    private const int LaneOfCheckpoint = 3;

    private TileStart? _start;
    private TileStartCheckPoint? _checkpoint;
    private int _checkpointLane = LaneOfCheckpoint;

    /// <summary>The start tile belongs to a tile set, which may be chosen again.</summary>
    private bool _isOfTileSet;
    private bool _isHidden;
    private bool _usesBooster;

    /// <summary>The theme that is looked at has to be unlocked first.</summary>
    public bool IsLocked { get; private set; }

    public TileStart? Start => _start.IfAlive();

    /// <summary>Null where the song has no place for one.</summary>
    public TileStartCheckPoint? Checkpoint => _checkpoint.IfAlive();

    private static int LaneAtFirst => GamePlaySceneController.IsShowCheckpoint ? LaneOfStart : DefaultLane;

    /// <summary>A lesson hides the tiles while it is shown.</summary>
    public void SetVisible(bool isVisible)
    {
        _isHidden = !isVisible;
        Arrange();
    }

    /// <summary>While a theme is locked, the start tile unlocks it, and the checkpoint's would begin a game.</summary>
    public void SetLocked(bool isLocked)
    {
        IsLocked = isLocked;
        Arrange();
    }

    /// <summary>A chosen booster pays for the checkpoint, whose tile becomes the only way in.</summary>
    public void UseBooster(bool isOn)
    {
        if (!Checkpoint.Alive()) return;
        (_usesBooster, _checkpointLane) = (isOn, LaneOfCheckpoint);
        Arrange();
    }

    /// <summary>Puts the tiles on their usual lanes, at the height of the line.</summary>
    public void Place()
    {
        Start?.ShowAtLane(LaneAtFirst);
        _checkpointLane = LaneOfCheckpoint;
        if (GamePlaySceneController.IsShowCheckpoint && !Checkpoint.Alive()) _checkpoint = MakeCheckpoint();
        Arrange();
    }

    /// <summary>The tiles of a set take the lanes of the present ones.</summary>
    public void Take(TileSet set)
    {
        var lane = Start?.lane ?? LaneAtFirst;
        if (GamePlaySceneController.IsShowCheckpoint && set.tileStartCheckPoint.Alive())
        {
            Checkpoint?.Withdraw();
            _checkpoint = set.tileStartCheckPoint;
            _checkpoint.SetCam(game.cam);
        }

        Replace(set.tileStart, lane);
        _isOfTileSet = true;
    }

    /// <param name="lane">The usual one where a theme has no lane beside it.</param>
    public void Replace(TileStart tile, int lane = DefaultLane)
    {
        Start?.Withdraw();
        if (!_isOfTileSet) Start?.Node.Destroy();
        (_start, _isOfTileSet) = (tile, false);
        tile.SetCam(game.cam);
        tile.ShowAtLane(lane);
        Arrange();
    }

    /// <summary>The game has begun at a checkpoint.</summary>
    public void Hide()
    {
        Start?.Hide();
        Checkpoint?.Hide();
    }

    /// <summary>What is shown: the checkpoint's tile with its booster, else the start tile with the checkpoint's beside it.</summary>
    private void Arrange()
    {
        Start?.Node.Active = !_isHidden && (IsLocked || !_usesBooster);
        if (Checkpoint is not { } checkpoint) return;
        checkpoint.freeForBoost = _usesBooster;
        if (_isHidden || IsLocked) checkpoint.Withdraw();
        else checkpoint.ShowAtLane(_usesBooster ? LaneOfStart : _checkpointLane);
    }

    /// <summary>The theme's own tile, or the default one.</summary>
    private TileStartCheckPoint MakeCheckpoint()
    {
        var own = theme.GetTileSet().tileStartCheckPoint;
        var node = own.Alive() ? own.Node.Copy(game.Node) : Template.Find(CheckpointTemplate).Build(game.Node);
        var tile = node.Need<TileStartCheckPoint>();
        tile.SetCam(game.cam);
        return tile;
    }
}
