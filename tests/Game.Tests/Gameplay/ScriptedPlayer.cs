using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

/// <summary>Plays a game in the headless host and measures when the tiles cross the line.</summary>
internal sealed class ScriptedPlayer(Headless host, GamePlayCore core, bool usesKeys = false) : ScriptedHands(core, usesKeys)
{
    private readonly Dictionary<int, float> distances = [];

    public ScriptedPlayer(BoardGame game, bool usesKeys = false) : this(game.Host, game.Core, usesKeys) { }

    /// <summary>Real times at which the middle of each tile crossed the line; big tiles do so amid their taps.</summary>
    public List<double> Crossings { get; } = [];

    /// <summary>Plays until the condition holds.</summary>
    public void PlayUntil(Func<bool> isOver, double seconds = 400)
    {
        for (var frame = 0; !isOver(); frame++)
        {
            if (frame * host.FrameSeconds > seconds)
                throw new TimeoutException($"The game is not over at {Core.elapsedTime:0.0} s of loop {Core.currentLoop}.");
            PlayFrame();
            host.Step();
        }
    }

    /// <summary>Begins anew to watch the tiles, after the board has moved by itself.</summary>
    public void LookAgain()
    {
        Crossings.Clear();
        distances.Clear();
    }

    /// <summary>Each tile was at the line within 10 ms of its click.</summary>
    public void AssertInTime(IEnumerable<double> heardClicks)
    {
        foreach (var crossing in Crossings) Assert.Equal(crossing, heardClicks.MinBy(click => Math.Abs(click - crossing)), 0.01);
    }

    protected override void Watch(TileBase tile, float distance)
    {
        if (tile is not BigTile && distances.TryGetValue(tile.globalIndex, out var before) && before > 0 && distance <= 0)
            Crossings.Add(Clock.RealTime - host.FrameSeconds * distance / (distance - before));
        distances[tile.globalIndex] = distance;
    }
}
