namespace Starlume;

/// <summary>The tiles that begin a game, and the change of tiles with the theme.</summary>
public sealed partial class GamePlaySceneController
{
    private const int DefaultLane = 2;

    /// <summary>Puts the start tiles on their lanes.</summary>
    public void setLaneDefault() => startTile?.ShowAtLane(DefaultLane);

    public void ReloadTileSet() => _Cosmetic.GetTileSet().Apply(coreGamePlay).Node.Destroy();

    private void ShowThemeShop() { }
}
