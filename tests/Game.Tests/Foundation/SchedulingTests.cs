/*
 * Tests the two ways to run work later: MainThread, which takes actions from other threads, and
 * Async, which runs calls after a delay or a condition. Actions write a word to _heard through
 * Say, and the tests step the world and compare what was heard. No real time passes; only Step
 * moves the clock.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class SchedulingTests : IDisposable
{
    /// <summary>
    /// At ten frames a second one Step is 0.1 seconds; the delays and step counts below depend on
    /// it.
    /// </summary>
    private readonly Headless _world = new(framesPerSecond: 10);
    private readonly List<string> _heard = [];

    public void Dispose() => _world.Dispose();

    private void Say(string what) => _heard.Add(what);

    [Fact]
    public void Work_of_other_threads_runs_in_order_in_the_next_frame_and_a_failure_stops_nobody()
    {
        var other = new Thread(() =>
        {
            MainThread.Do(() => throw new InvalidOperationException("one fails"));
            // The inner Do is queued while the queue is being worked off, so it has to wait for
            // the following frame.
            MainThread.Do(() => MainThread.Do(() => Say("later")));
            MainThread.Do(() => Say("now"));
        });
        other.Start();
        // Join makes sure that all three actions are queued before the frame runs.
        other.Join();
        _world.Step();
        Assert.Equal(["now"], _heard);
        _world.Step();
        Assert.Equal(["now", "later"], _heard);
        Assert.Contains(_world.Log, line => line.Contains("MainThread.Process() - Execute error: ") && line.Contains("one fails"));
    }

    [Fact]
    public void A_call_comes_after_its_delay_and_the_same_id_replaces_it()
    {
        Async.Call(() => Say("first"), 0.3f, "id");
        Async.Call(() => Say("second"), 0.5f, "id");
        Async.Call(() => Say("killed"), 0.1f, "other");
        Async.Kill("other");
        // After 0.4 seconds the first call would have come if the second had not replaced it; 0.6
        // seconds are past the second one's 0.5.
        _world.Step(4);
        Assert.Empty(_heard);
        _world.Step(2);
        Assert.Equal(["second"], _heard);
    }

    [Fact]
    public void A_group_is_killed_together_and_an_id_can_pass_to_another_call()
    {
        Async.Call(() => Say("a"), 0.1f)!.SetGroup("group");
        Async.Call(() => Say("b"), 0.1f, "b")!.SetGroup("group");
        // SetId moves the call: "c" finds nothing any more and "d" finds it. It has no group, so
        // it alone survives KillGroup.
        Async.Call(() => Say("c"), 0.1f, "c")!.SetId("d");
        var stopped = Async.Call(() => Say("e"), 0.1f)!.Stop();
        Async.KillGroup("group");
        Assert.Equal((null, "d"), (Async.Api!.GetById("c"), Async.Api.GetById("d")?.id));
        // An empty id is logged as an error and kills nothing.
        Async.Kill("");
        _world.Step(4);
        Assert.Equal(["c"], _heard);
        Assert.True(stopped.isDie);
        Assert.Contains(_world.Log, line => line.Contains("Kill Error - id should not be null or empty"));
    }

    [Fact]
    public void A_condition_is_waited_for_and_then_forgotten()
    {
        var ready = false;
        Async.Wait(() => ready, () => Say("ready"))!.Repeat(1, 0.1f);
        _world.Step(5);
        Assert.Empty(_heard);
        ready = true;
        _world.Step();
        // The condition is false again, yet the one repeat still runs: it is checked only before
        // the first run.
        ready = false;
        _world.Step(3);
        Assert.Equal(["ready", "ready"], _heard);
    }

    [Fact]
    public void Repeats_follow_the_clock_and_can_make_up_for_missed_runs()
    {
        // Runs come at 0.1, 1.1 and 2.1 seconds, the first plus two repeats. So there are two
        // after 1.2 seconds and three after 2.4.
        Async.Call(() => Say("tick"), 0.1f)!.Repeat(2, 1);
        _world.Step(12);
        Assert.Equal(2, _heard.Count);
        _world.Step(12);
        Assert.Equal(3, _heard.Count);
        _heard.Clear();
        Async.Call(() => Say("fast"))!.Repeat(9, 0.01f).AllowSpeedUp(true);
        _world.Step(5);
        // The interval is a tenth of a frame, yet five frames give five runs, one for each frame.
        Assert.Equal(5, _heard.Count);
    }
}
