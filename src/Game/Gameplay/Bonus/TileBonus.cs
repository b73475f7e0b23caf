using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>An event box. It stands two lanes from a tile, at the same height; a press on it is counted but not judged.</summary>
public sealed class TileBonus : Component, IPressTarget
{
    private const float TakenAlpha = 0.2f;

    public SpriteRenderer sprite = null!;

    /// <summary>The prize.</summary>
    public SpriteRenderer bonusSprite = null!;
    public BoxCollider hit_box = null!;

    private int _tileIndex;

    /// <summary>The tile that the box belongs to, until it is pressed.</summary>
    public TileBase? tileFocus { get; private set; }
    public bool isSetup => tileFocus.Alive();

    private static GamePlayCore Game => GamePlayCore.Instance;

    public static int GetLane(int tileLane) => tileLane is >= 0 and < GamePlayCore.MAX_LANE ? LaneChooser.Partner(tileLane) : 0;

    public void Setup(TileBase tileBase)
    {
        tileFocus = tileBase;
        _tileIndex = tileBase.globalIndex;
        sprite.Size = new Vector2(Game.tileSizeX, Game.tileSizeY);
        sprite.Alpha = 1;
        bonusSprite.Alpha = 1;
        // As forgiving as its tile: a press beside both loses the game.
        var (size, offset) = Game.HitBoxes.Short;
        hit_box.Size = size;
        hit_box.Offset = new Vector2(0, offset);
        SetLane();
        Node.Active = true;
    }

    public void SetLane()
    {
        if (tileFocus.Alive()) Node.WorldPosition = new Vector2(Game.LaneX(GetLane(tileFocus.lane)), tileFocus.Node.WorldPosition.Y);
    }

    public void OnPress(Press press)
    {
        if (!isSetup) return;
        AnalyticsHelper.LogNormalAnalytic("EventBox_Click");
        sprite.Alpha = TakenAlpha;
        bonusSprite.Alpha = TakenAlpha;
        BonusTileManager.TellHit(this);
        ResetTile();
    }

    public void CheckMeForChangeFos(TileBase tileCheck)
    {
        if (BelongsTo(tileCheck)) SetLane();
    }

    public void CheckMeRemove(TileBase tileCheck)
    {
        if (BelongsTo(tileCheck)) Hide();
    }

    public void ResetTile() => tileFocus = null;

    public override void OnFrame()
    {
        // A tile changes its lane without a word when one after it must keep its own.
        if (tileFocus.Alive() && BelongsTo(tileFocus) && Game.activeTiles.Contains(tileFocus)) SetLane();
        if (Game.bottom.WorldPosition.Y - Node.WorldPosition.Y > Game.tileSizeY) Hide();
    }

    private bool BelongsTo(TileBase tile) => isSetup && tile.globalIndex == _tileIndex;

    private void Hide()
    {
        ResetTile();
        Node.Active = false;
    }
}
