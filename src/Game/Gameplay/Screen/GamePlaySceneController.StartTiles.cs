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

    private void ShowCheckpointTile(int lane)
    {
        startTileCheckPoint ??= CreateCheckpointTile();
        startTileCheckPoint.SetCam(cam);
        startTileCheckPoint.ShowAtLane(lane);
    }

    /// <summary>The theme's own tile, or the default one.</summary>
    private TileStartCheckPoint CreateCheckpointTile()
    {
        var own = _Cosmetic.GetTileSet().tileStartCheckPoint;
        var node = own.Alive() ? own.Node.Copy(coreGamePlay.Node) : Template.Find(CheckpointTile).Build(coreGamePlay.Node);
        return node.Need<TileStartCheckPoint>();
    }
}
