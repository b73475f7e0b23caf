using Starlume.Engine;

namespace Starlume;

/// <summary>The tiles that begin a game.</summary>
public sealed partial class GamePlaySceneController
{
    private const string CheckpointTile = "Gameplay/CheckpointTile";
    private const int DefaultLane = 2;

    // Beside each other
    private const int LaneOfStart = 1;
    private const int LaneOfCheckpoint = 3;

    /// <summary>Puts the start tiles on their lanes: those of a tile set, or the present ones.</summary>
    public void setLaneDefault(TileSet? tileSet = null)
    {
        if (tileSet.Alive()) SetTileStart(tileSet);
        startTile.IfAlive()?.SetCam(cam);
        startTile.IfAlive()?.ShowAtLane(IsShowCheckpoint ? LaneOfStart : DefaultLane);
        if (IsShowCheckpoint) ShowCheckpointTile(LaneOfCheckpoint);
        KeepCheckpointBooster();
    }

    /// <summary>With its booster it takes the start tile's place. It is hidden while the theme is locked, since it would begin a game.</summary>
    private void ShowCheckpointTile(int lane)
    {
        startTileCheckPoint ??= CreateCheckpointTile();
        startTileCheckPoint.SetCam(cam);
        startTileCheckPoint.freeForBoost = _usesCheckpointBooster;
        startTile.IfAlive()?.Node.Active = _isThemeLocked || !_usesCheckpointBooster;
        if (_isThemeLocked) startTileCheckPoint.Withdraw();
        else startTileCheckPoint.ShowAtLane(_usesCheckpointBooster ? LaneOfStart : lane);
    }

    /// <summary>The theme's own tile, or the default one.</summary>
    private TileStartCheckPoint CreateCheckpointTile()
    {
        var own = _Cosmetic.GetTileSet().tileStartCheckPoint;
        var node = own.Alive() ? own.Node.Copy(coreGamePlay.Node) : Template.Find(CheckpointTile).Build(coreGamePlay.Node);
        return node.Need<TileStartCheckPoint>();
    }
}
