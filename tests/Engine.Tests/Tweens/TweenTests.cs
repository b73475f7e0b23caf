/*
 * Checks how tweens and sequences move a node over time, by stepping a Headless world at ten
 * frames a second and reading the node's X through At. Callbacks write to _heard, which shows
 * whether and how often they ran.
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

public sealed class TweenTests : IDisposable
{
    private readonly Headless _world = new(framesPerSecond: 10);
    private readonly Node _node = new("node");
    private readonly List<string> _heard = [];

    public void Dispose() => _world.Dispose();

    private float At(int frames)
    {
        _world.Step(frames);
        return MathF.Round(_node.X, 3);
    }

    [Fact]
    public void A_move_starts_from_where_the_node_stands_after_the_delay()
    {
        _node.MoveXTo(10, 1).Ease(Ease.Linear).Delay(0.5f).OnDone(() => _heard.Add("done"));
        _world.Step(4);
        // Moved during the delay, so the start must be read when the delay ends. After six frames
        // a tenth of the way from 20 to 10 is done, giving 19.
        _node.X = 20;
        Assert.Equal([19f, 10f], [At(2), At(9)]);
        Assert.Equal(["done"], _heard);
    }

    [Fact]
    public void Loops_run_back_and_forth_or_start_again()
    {
        var tween = _node.MoveXTo(10, 1).Ease(Ease.Linear).Loop(-1, yoyo: true);
        // The readings fall at 0.7, 1.3, 1.7 and 2.7 seconds: forth, twice on the way back, and
        // forth again.
        Assert.Equal([7f, 7f, 3f, 7f], [At(7), At(6), At(4), At(10)]);
        tween.Kill();
        Assert.Equal(7f, At(3));
    }

    [Fact]
    public void Killing_by_target_completes_only_when_asked()
    {
        _node.MoveXTo(10, 1).OnDone(() => _heard.Add("x"));
        Tween.Kill(_node);
        Assert.Equal(0, At(1));
        _node.MoveXTo(10, 1).OnDone(() => _heard.Add("y"));
        Tween.Kill(_node, complete: true);
        Assert.Equal(10, At(0));
        Assert.Equal(["y"], _heard);
    }

    [Fact]
    public void A_dead_target_ends_its_tweens_silently()
    {
        _node.MoveXTo(10, 1).OnDone(() => _heard.Add("done"));
        _node.DestroyNow();
        _world.Run(2);
        Assert.Empty(_heard);
    }

    [Fact]
    public void A_sequence_runs_its_parts_in_time_and_again_in_each_pass()
    {
        // One pass lasts 0.5 + 0.3 + 0.2 = 1 second, as Join runs beside the first move and adds
        // nothing. The call falls at 0.8, when X is still 10.
        new TweenSequence(_node)
            .Append(_node.MoveXTo(10, 0.5f).Ease(Ease.Linear))
            .Join(_node.ScaleTo(2, 0.2f))
            .Interval(0.3f)
            .Then(() => _heard.Add($"call at {_node.X}"))
            .Append(_node.MoveXTo(0, 0.2f).Ease(Ease.Linear))
            .Loop(2);
        Assert.Equal([4f, 10f, 10f], [At(2), At(3), At(2)]);
        Assert.Equal(new Vector2(2), _node.Scale);
        Assert.Equal([0f, 4f, 0f], [At(3), At(2), At(9)]);
        Assert.Equal(["call at 10", "call at 10"], _heard);
    }
}
