using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

/// <summary>
/// Plays by fingers or by the lane keys alone: it looks at the board, and when the middle of a tile is where it wants it to be,
/// it presses; long tiles it holds, slides it follows, big tiles it taps as often as they ask.
/// </summary>
public class ScriptedHands(GamePlayCore core, bool usesKeys = false)
{
    private const int KeyFrames = 3;
    private const int BigTileFrames = 6;
    private readonly List<Hand> hands = [];
    private readonly HashSet<int> pressed = [];
    private int fingers;

    /// <summary>How far past the line the middle of a tile may be when it is pressed, in world units.</summary>
    public float Late { get; set; }

    /// <summary>Tiles that the player lets go by.</summary>
    public Func<TileBase, bool> Skips { get; set; } = static _ => false;

    /// <summary>No finger is on the screen.</summary>
    public bool IsResting => !hands.Exists(hand => hand.IsDown);

    protected GamePlayCore Core => core;

    private float Line => core.perfectLine.WorldPosition.Y;

    /// <summary>Does what the next frame is to see.</summary>
    public void PlayFrame()
    {
        foreach (var hand in hands.ToArray()) Go(hand);
        foreach (var tile in core.activeTiles.ToArray())
        {
            var distance = tile.MiddleY - Line;
            Watch(tile, distance);
            if (core.isPlaying && distance <= -Late && !tile.IsRed && !Skips(tile) && pressed.Add(tile.globalIndex)) Press(tile);
        }
    }

    /// <summary>Called for each tile in each frame, with its height above the line.</summary>
    protected virtual void Watch(TileBase tile, float distance) { }

    private void Press(TileBase tile)
    {
        var hand =
            new Hand(tile, 10 + fingers++ % 50)
            {
                Lane = tile.lane,
                Place = core.cam.WorldToScreen(new Vector2(core.LaneX(tile.lane), tile.MiddleY)),
            };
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
