using Starlume.Engine;

namespace Starlume;

/// <summary>The tiles that begin a game, and the change of tiles with the theme.</summary>
public sealed partial class GamePlaySceneController
{
    private const string CheckpointTile = "Gameplay/CheckpointTile";
    private const int DefaultLane = 2;

    // Beside each other
    private const int LaneOfStart = 1;
    private const int LaneOfCheckpoint = 3;

    /// <summary>Puts the start tiles on their lanes.</summary>
    public void setLaneDefault()
    {
        startTile.IfAlive()?.ShowAtLane(IsShowCheckpoint ? LaneOfStart : DefaultLane);
        if (!IsShowCheckpoint) return;
        startTileCheckPoint ??= CreateCheckpointTile();
        startTileCheckPoint.SetCam(cam);
        startTileCheckPoint.ShowAtLane(LaneOfCheckpoint);
    }

    /// <summary>The theme's own tile, or the default one.</summary>
    private TileStartCheckPoint CreateCheckpointTile()
    {
        var own = _Cosmetic.GetTileSet().tileStartCheckPoint;
        var node = own.Alive() ? own.Node.Copy(coreGamePlay.Node) : Template.Find(CheckpointTile).Build(coreGamePlay.Node);
        return node.Need<TileStartCheckPoint>();
    }

    /// <summary>The board plays with the tiles of the theme that was chosen just now; in the themes' shop the start tile changes, too.</summary>
    public void ReloadTileSet()
    {
        var start = _Cosmetic.GetTileSet().Apply(coreGamePlay);
        if (ConfigManager.Instance.configsFrb is not { themeShopConfig.themeShopEnable: true })
        {
            start.Node.Destroy();
            return;
        }

        startTile.IfAlive()?.Node.Destroy();
        startTile = start;
        startTile.ShowAtLane(DefaultLane);
    }
}
