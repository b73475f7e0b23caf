using Starlume.Engine;

namespace Starlume;

/// <summary>The tiles of a theme. They stand below a node that is switched off; the board plays with copies.</summary>
public sealed class TileSet : Component
{
    public string name = "DEFAULT";
    public Sprite? icon;

    /// <summary>One of each class.</summary>
    public TileBase[] tiles = [];
    public TileStart tileStart = null!;

    /// <summary>Without one the screen takes the default tile.</summary>
    public TileStartCheckPoint? tileStartCheckPoint;

    /// <summary>Marks the place of a wrong tap.</summary>
    public SpriteRenderer tileLose = null!;

    /// <summary>How the set can be had where themes are chosen before a game.</summary>
    public SelectionThemeV2Data? selectionThemeV2Data { get; set; }

    /// <summary>Lets the board play with these tiles and returns a start tile.</summary>
    public TileStart Apply(GamePlayCore game)
    {
        GiveTiles(game);
        return NewStartTile(game);
    }

    /// <summary>The board gets a copy of the lose mark, since it destroys the one that it had.</summary>
    public void GiveTiles(GamePlayCore game)
    {
        game.tileProvider.SetTilePrefabs(tiles);
        GamePlayLoseLogic.Instance.SetSpriteLose(tileLose.Node.Copy(game.Node).Need<SpriteRenderer>());
    }

    /// <summary>It is hidden until it is shown at a lane.</summary>
    public TileStart NewStartTile(GamePlayCore game)
    {
        var start = tileStart.Node.Copy(game.Node, static node => node.Active = false).Need<TileStart>();
        start.selectionThemeV2Data = selectionThemeV2Data;
        start.SetCam(game.cam);
        return start;
    }
}
