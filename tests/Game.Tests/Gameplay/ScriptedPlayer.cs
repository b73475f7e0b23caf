using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

/// <summary>
/// Plays by touches alone: it looks at the board, and when the middle of the next tile is where it wants it to be, it puts a
/// finger on the tile.
/// </summary>
internal sealed class ScriptedPlayer(BoardGame game)
{
    private int nextFinger = 10;

    /// <summary>How far past the line the middle of a tile may be when it is pressed, in world units.</summary>
    public float Late { get; set; }

    /// <summary>Tiles that the player lets go by.</summary>
    public Func<TileBase, bool> Skips { get; set; } = static _ => false;

    /// <summary>Real times at which the middle of each tile crossed the line.</summary>
    public List<double> Crossings { get; } = [];

    /// <summary>Plays until the condition holds.</summary>
    public void PlayUntil(Func<bool> isOver, double seconds = 300)
    {
        var core = game.Core;
        var distances = new Dictionary<int, float>();
        for (var frame = 0; !isOver(); frame++)
        {
            if (frame * game.Host.FrameSeconds > seconds) throw new TimeoutException($"The game is not over at {core.elapsedTime:0.0} s of loop {core.currentLoop}.");
            foreach (var tile in core.activeTiles.ToArray())
            {
                var distance = tile.Node.WorldPosition.Y + core.tileSizeY / 2 - core.perfectLine.WorldPosition.Y;
                if (distances.TryGetValue(tile.globalIndex, out var before) && before > 0 && distance <= 0)
                    Crossings.Add(Clock.RealTime - game.Host.FrameSeconds * distance / (distance - before));
                distances[tile.globalIndex] = distance;
                if (core.isPlaying && !tile.isHit && !Skips(tile) && distance <= -Late) Press(tile);
            }

            game.Host.Step();
        }
    }

    /// <summary>Each tile was at the line within 10 ms of its click.</summary>
    public void AssertInTime()
    {
        foreach (var crossing in Crossings) Assert.Equal(crossing, game.HeardClicks.MinBy(click => Math.Abs(click - crossing)), 0.01);
    }

    private void Press(TileBase tile)
    {
        var at = game.Core.cam.WorldToScreen(tile.Node.WorldPosition + new Vector2(0, game.Core.tileSizeY / 2));
        var finger = nextFinger = nextFinger % 90 + 10;
        Touches.Begin(finger, at);
        Touches.End(finger, at);
    }
}
