using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

/// <summary>
/// Plays by fingers or by the lane keys alone: it looks at the board, and when the middle of a tile is where it wants it to be,
/// it presses; long tiles it holds, slides it follows, big tiles it taps as often as they ask.
/// </summary>
internal sealed class ScriptedPlayer(Headless host, GamePlayCore core, bool usesKeys = false)
{
    private const int KeyFrames = 3;
    private const int BigTileFrames = 6;
    private readonly List<Hand> hands = [];
    private readonly Dictionary<int, float> distances = [];
    private readonly HashSet<int> pressed = [];
    private int fingers;

    public ScriptedPlayer(BoardGame game, bool usesKeys = false) : this(game.Host, game.Core, usesKeys) { }

    /// <summary>How far past the line the middle of a tile may be when it is pressed, in world units.</summary>
    public float Late { get; set; }

    /// <summary>Tiles that the player lets go by.</summary>
    public Func<TileBase, bool> Skips { get; set; } = static _ => false;

    /// <summary>Real times at which the middle of each tile crossed the line; big tiles do so amid their taps.</summary>
    public List<double> Crossings { get; } = [];

    /// <summary>No finger is on the screen.</summary>
    public bool IsResting => !hands.Exists(hand => hand.IsDown);

    private float Line => core.perfectLine.WorldPosition.Y;

    /// <summary>Plays until the condition holds.</summary>
    public void PlayUntil(Func<bool> isOver, double seconds = 400)
    {
        for (var frame = 0; !isOver(); frame++)
        {
            if (frame * host.FrameSeconds > seconds) throw new TimeoutException($"The game is not over at {core.elapsedTime:0.0} s of loop {core.currentLoop}.");
            foreach (var hand in hands.ToArray()) Go(hand);
            foreach (var tile in core.activeTiles.ToArray()) Look(tile);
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

    private void Look(TileBase tile)
    {
        var distance = tile.MiddleY - Line;
        if (tile is not BigTile && distances.TryGetValue(tile.globalIndex, out var before) && before > 0 && distance <= 0)
            Crossings.Add(Clock.RealTime - host.FrameSeconds * distance / (distance - before));
        distances[tile.globalIndex] = distance;
        if (core.isPlaying && distance <= -Late && !tile.IsRed && !Skips(tile) && pressed.Add(tile.globalIndex)) Press(tile);
    }

    private void Press(TileBase tile)
    {
        var hand = new Hand(tile, 10 + fingers++ % 50) { Lane = tile.lane, Place = core.cam.WorldToScreen(new Vector2(core.LaneX(tile.lane), tile.MiddleY)) };
        hands.Add(hand);
        Down(hand);
    }

    private void Go(Hand hand)
    {
        hand.Frames++;
        switch (hand.Tile)
        {
            case TileLong { IsHeld: true }:
                return;
            case SlideTile { HeldBy: not null } slide:
                Follow(hand, slide);
                return;
            case BigTile when hand.Frames < KeyFrames:
                return;
            case BigTile big when hand.Taps < big.noteData.numberOfTap:
                if (hand.IsDown) Up(hand);
                if (hand.Frames < BigTileFrames) return;
                Down(hand);
                return;
            case TileShort when usesKeys && hand.Frames < KeyFrames:
            case TileLong or SlideTile when hand.Frames < 2:
                return;
        }

        if (hand.IsDown) Up(hand);
        hands.Remove(hand);
    }

    private void Follow(Hand hand, SlideTile slide)
    {
        if (usesKeys)
        {
            var lane = Math.Clamp((int)MathF.Round((slide.GetPosXByY(Line) - core.LaneX(0)) / core.tileSizeX), 0, 3);
            if (lane == hand.Lane) return;
            Keys.Press(LaneKeys.Chosen[lane]);
            Keys.Release(LaneKeys.Chosen[hand.Lane]);
            hand.Lane = lane;
            return;
        }

        var height = core.cam.ScreenToWorld(hand.Place).Y;
        hand.Place = core.cam.WorldToScreen(new Vector2(slide.GetPosXByY(height), height));
        Touches.Move(hand.Finger, hand.Place);
    }

    private void Down(Hand hand)
    {
        (hand.IsDown, hand.Frames) = (true, 0);
        hand.Taps++;
        if (usesKeys) Keys.Press(LaneKeys.Chosen[hand.Lane]);
        else Touches.Begin(hand.Finger, hand.Place);
    }

    private void Up(Hand hand)
    {
        hand.IsDown = false;
        if (usesKeys) Keys.Release(LaneKeys.Chosen[hand.Lane]);
        else Touches.End(hand.Finger, hand.Place);
    }

    private sealed class Hand(TileBase tile, int finger)
    {
        public TileBase Tile => tile;
        public int Finger => finger;
        public int Lane { get; set; }
        public Vector2 Place { get; set; }
        public bool IsDown { get; set; }
        public int Frames { get; set; }
        public int Taps { get; set; }
    }
}
