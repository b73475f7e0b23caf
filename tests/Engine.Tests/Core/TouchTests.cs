/*
 * Checks how touch events that arrive between frames are turned into one phase per finger and
 * frame. Tests feed Touches by hand, and the local Step advances one frame and prints the touches
 * as "id:phase".
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

public sealed class TouchTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    private string Step()
    {
        _world.Step();
        return string.Join(" ", Touches.All.Select(touch => $"{touch.Id}:{touch.Phase}"));
    }

    [Fact]
    public void Two_taps_of_one_finger_between_two_frames_are_both_seen()
    {
        for (var i = 0; i < 2; i++)
        {
            Touches.Begin(1, new Vector2(i));
            Touches.End(1, new Vector2(i));
        }

        // Four events came before the first frame, but a frame shows one phase per finger, so they
        // are spread over four frames. The fifth has no touch left.
        Assert.Equal(["1:Began", "1:Ended", "1:Began", "1:Ended", ""], Enumerable.Range(0, 5).Select(_ => Step()));
    }

    [Fact]
    public void Two_fingers_that_go_down_in_the_same_frame_are_two_touches_in_that_frame()
    {
        Touches.Begin(1, Vector2.Zero);
        Touches.Begin(2, Vector2.One);
        Assert.Equal("1:Began 2:Began", Step());
        Touches.Move(2, new Vector2(5));
        Assert.Equal("1:Stationary 2:Moved", Step());
        // From (1, 1) to (5, 5) is a delta of 4 on both axes.
        Assert.Equal(new Vector2(4), Touches.Get(2)!.Delta);
    }

    [Fact]
    public void A_press_whose_end_was_lost_while_the_window_was_hidden_does_not_swallow_the_next_one()
    {
        Touches.Begin(0, Vector2.Zero);
        Assert.Equal("0:Began", Step());
        // The end of touch 0 never arrives, so pausing has to cancel it. The new press has the
        // same id and waits one frame behind the cancellation.
        World.SetPaused(true);
        World.SetPaused(false);
        Touches.Begin(0, Vector2.One);
        Assert.Equal(["0:Cancelled", "0:Began"], new[] { Step(), Step() });
    }
}
