/*
 * Checks how named queues, the routine host and tweens behave when several of them compete or are
 * ended early. The tests start work through CoroutineExtention, REradiv or a node, move time on by
 * hand with Host.Run and Host.Step, and then compare call traces, counters or node values. Time
 * stands still between those calls, so each assertion sees one known moment.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.ViewToolkit.Tests;

public sealed class RoutineTests : ToolkitTest
{
    [Theory]
    [InlineData(true, "A a B")]
    [InlineData(false, "A")]
    public void A_newcomer_waits_for_the_name_and_may_cut_the_holders_wait(bool stopPrev, string early)
    {
        var calls = new List<string>();
        foreach (var name in new[] { "A", "B" })
            CoroutineExtention.StartTimeProcessQueue(() => calls.Add(name), () => calls.Add(name.ToLower()), 1, "queue", stopPrev);
        Host.Run(0.5);
        // Each holder waits 1 second. With stopPrev, B ends A's wait at once and the trace is "A a
        // B"; without it B has not begun after 0.5 seconds.
        Assert.Equal(early, string.Join(' ', calls));
        Host.Run(2);
        Assert.Equal("A a B b", string.Join(' ', calls));
    }

    [Fact]
    public void A_holder_that_throws_or_is_stopped_frees_its_name()
    {
        var ends = 0;
        Host.Expect("broken");
        CoroutineExtention.StartTimeProcessQueue(() => throw new InvalidOperationException("broken"), () => ends++, 1, "queue");
        var stopped = new SmartRoutine().Add(100, canInterupt: false).Queue("queue");
        REradiv.StartCoroutine2(stopped);
        CoroutineExtention.StartTimeProcessQueue(() => { }, () => ends++, 0, "queue");
        Host.Run(1);
        Assert.Equal(0, ends);
        REradiv.StopCoroutine2(stopped);
        Host.Run(1);
        // The single end is that of the last routine: the one that threw gave up the name without
        // reaching its end callback.
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_fresh_world_has_no_host_and_starts_early_routines_when_it_gets_one()
    {
        Host.Restart();
        Assert.Empty(Statics.Unrenewed());
        var calls = "";
        REradiv.StartCoroutine2(new SmartRoutine().Add(() => { calls += "1"; }, false).Build());
        REradiv.StartCoroutine2(new SmartRoutine().Add(() => { calls += "2"; }, false).Build());
        Assert.Equal("", calls);
        REradiv.OnBeforeSceneLoad();
        Assert.Equal("12", calls);
        new Node("Second").Add<REradiv>();
        AssertLogged("Multiple REradiv instance exist!");
    }

    [Theory]
    [InlineData(30)]
    [InlineData(240)]
    public void Tweens_of_one_kind_replace_each_other_and_other_kinds_run_beside_them(int framesPerSecond)
    {
        Host.FrameSeconds = 1.0 / framesPerSecond;
        Host.Step();
        var image = Canvas.AddRect<UiImage>("Image");
        image.Node.Move(new Vector2(0, 900), 5);
        image.Node.Move(Vector2.Zero, new Vector2(100, 0), 1);
        image.Alpha(image, 0.25f, 0.2f);
        image.Color(image, Color.Black, 0.3f);
        image.Rotate(image.Node, 350, 1);
        // This makes 14 or 119 steps. The half-way values below hold because the starting frame
        // counts too: 15/30 or 120/240 of a second.
        Host.Step(framesPerSecond / 2 - 1);
        // Both tweens are over by now. The one to black changed no alpha, so the 0.25 of the other
        // stays.
        Assert.Equal(new Color(0, 0, 0, 0.25f), image.Color);
        // A turn to 350 takes the short way, 10 degrees backwards, and is half done at -5.
        Assert.Equal(-5, image.Node.Angle, 0.01);
        image.Node.KillTweens();
        Host.Run(1);
        Assert.Equal(50, image.Rect.AnchoredPosition.X, 0.01);
        Assert.Equal(0, image.Rect.AnchoredPosition.Y);
    }
}
