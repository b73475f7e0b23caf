using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Shows how a game was lost: marks a wrong tap, and brings the missed tile back to the line, where it can be tapped anew.
/// </summary>
public sealed class GamePlayLoseLogic : SingletonMono<GamePlayLoseLogic>
{
    private const float MoveSeconds = 0.5f;
    private const float MarkSeconds = 0.5f;

    /// <summary>How long the mark stays once the tile is back at the line.</summary>
    private const float MarkStaysSeconds = 2;

    /// <summary>Covers the place of a wrong tap.</summary>
    public SpriteRenderer spriteLose = null!;

    /// <summary>The board has come to rest after a loss.</summary>
    public static event Action? OnGameLose;

    private static GamePlayCore Game => GamePlayCore.Instance;

    public override void OnCreate()
    {
        Game.OnGameEndTileGoOutOfScreen += OnMissed;
        Game.OnGameEndClickWrong += OnWrongTap;
        Game.OnGameStart += HideMark;
        HideMark(0);
    }

    public void SetSpriteLose(SpriteRenderer sprite)
    {
        if (spriteLose != sprite) spriteLose.IfAlive()?.Node.Destroy();
        spriteLose = sprite;
        sprite.Node.SetParent(Node);
        HideMark(0);
    }

    /// <summary>The tile that has to be hit next; none when only red ones are left.</summary>
    public TileBase? GetLowestTile()
    {
        foreach (var tile in Game.activeTiles)
            if (IsDue(tile)) return tile;
        return null;
    }

    /// <summary>The same with its partner, if it has one.</summary>
    public List<TileBase>? GetDualLowestTile() =>
        GetLowestTile() is { } lowest ? Game.activeTiles.FindAll(tile => IsDue(tile) && tile.Node.Y == lowest.Node.Y) : null;

    private static bool IsDue(TileBase tile) => !tile.isHit && !tile.isShieldHit && !tile.IsRed;

    private void OnMissed(TileBase tile) => BringBack(delay: 0);

    private void OnWrongTap(TileBase tile, Vector2 position)
    {
        var lane = Math.Clamp((int)((position.X - Game.left.WorldPosition.X) / Game.tileSizeX), 0, GamePlayCore.MAX_LANE - 1);
        spriteLose.Node.Active = true;
        spriteLose.Size = new Vector2(Game.tileSizeX, tile.ContentSize.Y);
        spriteLose.Node.WorldPosition = new Vector2(Game.LaneX(lane), tile.Node.WorldPosition.Y);
        spriteLose.Alpha = 0;
        spriteLose.FadeTo(1, 0.1f).Loop(5, yoyo: true);
        BringBack(MarkSeconds);
        Tween.Kill(spriteLose.Node);
        Tween.Call(spriteLose.Node, MarkSeconds + MoveSeconds + MarkStaysSeconds, () => HideMark(0)).RealTime();
    }

    private void HideMark(int loop) => spriteLose.Node.Active = false;

    private void BringBack(float delay)
    {
        if (GamePlaySceneController.reasonGameLose != "red_tile_note" && GlobalService.Instance.PlayMode != GAME_PLAY_MODE.ONLINE)
            AudioEffectManager.Instance.PlayMissNote();
        if (GetLowestTile() is not { } tile)
        {
            TellLoss();
            return;
        }

        var from = Game.cam.Node.Y;
        var to = from + (float)Game.Speeds.Distance(Game.elapsedTime, Game.TimeOf(tile.noteData));
        Tween.Between(this, from, to, MoveSeconds, height => Game.GoTo(height, tile)).Delay(delay).OnDone(TellLoss);
    }

    private static void TellLoss()
    {
        if (GlobalService.Instance.PlayMode == GAME_PLAY_MODE.ONLINE && !OnlineHandleManager.isWinning) Game.StartSpectatorMode();
        OnGameLose?.Invoke();
    }
}
