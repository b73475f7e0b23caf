using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>While a game that was lost waits to go on, the tile that brings the song back glows.</summary>
public sealed class NextTapHint : Component
{
    private const float PulseSeconds = 0.9f;

    /// <summary>One for each tile of a pair.</summary>
    public SpriteRenderer[] glows = [];

    private GamePlayCore game = null!;
    private float age;

    public override void OnCreate() => game = GamePlayCore.Instance;

    public override void OnFrame()
    {
        var isWaiting = !game.isPlaying && !game.isEnded && !game.IsPausedByInterupt() && game.activeTiles.Count > 0;
        if (!isWaiting && glows[0].Alpha == 0) return;
        age += Clock.Delta;
        var strength = 0.35f + 0.3f * MathF.Cos(age / PulseSeconds * MathF.Tau);
        var tile = isWaiting ? GamePlayLoseLogic.Instance.GetLowestTile() : null;
        Show(glows[0], tile, strength);
        Show(glows[1], tile?.dual_tile is { isHit: false } other ? other : null, strength);
    }

    private static void Show(SpriteRenderer glow, TileBase? tile, float strength)
    {
        glow.Alpha = !tile.Alive() ? 0 : strength;
        if (!tile.Alive()) return;
        glow.Node.WorldPosition = new Vector2(tile.MiddleX, tile.Node.WorldPosition.Y);
        glow.Size = new Vector2(tile.tileSizeX, tile.tileSizeY);
    }
}
