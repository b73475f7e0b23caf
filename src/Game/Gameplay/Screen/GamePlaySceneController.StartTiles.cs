using Starlume.Engine;

namespace Starlume;

/// <summary>What others ask of the tiles that begin a game.</summary>
public sealed partial class GamePlaySceneController
{
    private StartTiles StartTiles => field ??= new StartTiles(coreGamePlay, _Cosmetic);

    /// <summary>The checkpoint's start tile on the screen that is open; null when it has none.</summary>
    public static TileStartCheckPoint? tileStartCheckpoint => SceneTree.Find<GamePlaySceneController>()?.StartTiles.Checkpoint;

    /// <summary>Puts the start tiles on their lanes: those of a tile set, or the present ones.</summary>
    public void setLaneDefault(TileSet? tileSet = null)
    {
        if (tileSet.Alive()) StartTiles.Take(tileSet);
        StartTiles.Place();
    }

    /// <summary>Hides the start tiles while a lesson is shown.</summary>
    public void SetVisibleStartTile(bool visible) => StartTiles.SetVisible(visible);

    public void UseCheckpointBooster(bool isOn) => StartTiles.UseBooster(isOn);

    /// <summary>Returns the start tile for the shop, which previews a theme.</summary>
    /// <param name="isLocked">The player has not unlocked it.</param>
    public TileStart PrepareStartTile(bool isLocked)
    {
        StartTiles.SetLocked(isLocked);
        var tile = StartTiles.Start!;
        if (isLocked && !UsesShopStartTile) tile.SetLane(StartTiles.DefaultLane);
        return tile;
    }
}
