/*
 * Checks how iterators run as routines on a component: when their steps come, what they can wait
 * for, and how they end. Most tests start Count on _host, step the world and compare the labels
 * gathered in _steps. The world runs at ten frames a second, so one step is 0.1 s. StartRoutine
 * runs the first part at once, before any step of the world.
 */
using System.Collections;

namespace Starlume.Engine.Tests;

public sealed class RoutineTests : IDisposable
{
    private readonly Headless _world = new(framesPerSecond: 10);
    private readonly List<string> _steps = [];
    private readonly Host _host = new Node("host").Add<Host>();

    public void Dispose() => _world.Dispose();

    private sealed class Host : Component;

    /// <summary>
    /// Notes the name with a number, then yields "between" each time; null waits for the next
    /// frame. Count("a", 2) leaves a0, a1 and aend.
    /// </summary>
    private IEnumerator Count(string name, int frames, object? between = null)
    {
        for (var i = 0; i < frames; i++)
        {
            _steps.Add(name + i);
            yield return between;
        }

        _steps.Add(name + "end");
    }

    [Fact]
    public void The_first_step_runs_at_once_and_the_others_frame_by_frame()
    {
        var routine = _host.StartRoutine(Count("a", 2));
        Assert.Equal(["a0"], _steps);
        _world.Step();
        Assert.Equal(["a0", "a1"], _steps);
        _world.Step();
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void Waiting_for_seconds_follows_the_clock_that_was_asked_for()
    {
        // With the scale at 0 the game clock stands still while real time goes on. 0.3 s are three
        // steps, so "real" ends on the third and "game" needs three more after the scale is back
        // at 1.
        Clock.Scale = 0;
        var game = _host.StartRoutine(Count("game", 1, Wait.Seconds(0.3)));
        var real = _host.StartRoutine(Count("real", 1, Wait.RealSeconds(0.3)));
        _world.Step(2);
        Assert.False(real.IsDone);
        _world.Step();
        Assert.True(real.IsDone);
        Assert.False(game.IsDone);
        Clock.Scale = 1;
        _world.Step(3);
        Assert.True(game.IsDone);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_routine_that_is_stopped_or_throws_runs_its_finally_blocks_from_the_inside(bool isStopped)
    {
        _world.Expect("broken");
        // The start already runs down to the yield in Fail, so both guards are inside their try
        // blocks when the routine is stopped or the next step throws.
        var routine = _host.StartRoutine(Guard("out", Guard("in", Fail())));
        if (isStopped) routine.Stop();
        else _world.Step();
        Assert.Equal(["in", "out"], _steps);

        IEnumerator Guard(string name, IEnumerator inner)
        {
            try
            {
                yield return inner;
            }
            finally
            {
                _steps.Add(name);
            }
        }

        IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException("broken");
        }
    }

    [Fact]
    public void Nested_iterators_run_within_the_step_and_other_routines_are_waited_for()
    {
        IEnumerator Outer()
        {
            // A nested iterator costs no frame of its own: in0 comes at the start, and inend and
            // other0 both in the first step. The outer routine goes on only when the started one
            // is done.
            yield return Count("in", 1);
            yield return _host.StartRoutine(Count("other", 2));
            _steps.Add("out");
        }

        _host.StartRoutine(Outer());
        _world.Step(5);
        Assert.Equal(["in0", "inend", "other0", "other1", "otherend", "out"], _steps);
    }

    [Fact]
    public void A_routine_that_stops_all_finishes_its_step()
    {
        IEnumerator Self()
        {
            // Stops "a" and this routine too. An iterator cannot be cut off between two yields, so
            // "after" is still noted, but it is never resumed.
            _host.StopAllRoutines();
            _steps.Add("after");
            yield return null;
            _steps.Add("never");
        }

        _host.StartRoutine(Count("a", 5));
        _host.StartRoutine(Self());
        _world.Step(3);
        Assert.Equal(["a0", "after"], _steps);
    }

    [Fact]
    public void Routines_end_by_name_and_with_their_node()
    {
        _host.StartRoutine(Count("a", 9));
        // The name is that of the iterator method, not the label "a" passed to it.
        _host.StopRoutine(nameof(Count));
        _world.Step();
        Assert.Equal(["a0"], _steps);
        _host.StartRoutine(Count("b", 9));
        // Switching the node off ends its routines, and switching it on again does not bring them
        // back.
        _host.Node.Active = false;
        _host.Node.Active = true;
        _world.Step();
        Assert.Equal(["a0", "b0"], _steps);
    }

    [Fact]
    public void The_end_of_the_frame_comes_after_everybodys_frame()
    {
        // Started first, yet it ends last: the wait lasts until the other routine has had its turn
        // in the same step.
        _host.StartRoutine(Count("end", 1, Wait.EndOfFrame));
        _host.StartRoutine(Count("next", 1));
        _world.Step();
        Assert.Equal(["end0", "next0", "nextend", "endend"], _steps);
    }
}
