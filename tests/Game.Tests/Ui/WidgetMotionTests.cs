/*
 * Tests the widgets that change with time by running them for exact spans of game time and reading
 * their state in between. Unlike a class with one shared host, the tests here create a Headless of
 * their own, since the motion test needs two frame rates. Widgets are built after the host exists,
 * and the checks often sit just before and just after a moment at which something must happen.
 */
using System.Numerics;
using Starlume.Engine;
using static Starlume.Game.Tests.Ui.WidgetBench;

namespace Starlume.Game.Tests.Ui;

public class WidgetMotionTests
{
    /// <summary>
    /// The text is too wide for the bench's 200 units and therefore scrolls, while "Spring" fits
    /// and rests.
    /// </summary>
    private const string Marquee = """<MoveTextBox /><Node><UiText Align="Left" Text="In the Hall of the Mountain King" /></Node>""";

    [Theory]
    [InlineData(Marquee, 10)]
    [InlineData("""<ScrollImage sprite="emblems/star" speed="0.7" delayTime="0.45" />""", 5.5)]
    [InlineData("""<Node><RotateEffect rotateSpeed="70" /></Node>""", 4.5)]
    [InlineData("""<Node><starEffect /></Node>""", 3.5)]
    [InlineData("""<Node><Rotate /></Node>""", 1)]
    [InlineData("""<Node id="a"><UiImage /><FlashAnimationButton itemScale="#a" /></Node>""", 3.2)]
    [InlineData("""<UiScroll Content="#a" /><AutoScroll scrollView="#root" scrollSpeed="-0.01" /><Node id="a" top="0" height="900" />""", 2)]
    public void Motion_is_the_same_at_any_frame_rate(string xml, double seconds)
    {
        var slow = PoseAfter(30);
        var fast = PoseAfter(240);
        // The scale was multiplied by 100, so the tolerance of 0.5 allows a difference of 0.005 in
        // scale.
        Assert.All(slow.Zip(fast), pair => Assert.Equal(pair.First, pair.Second, 0.5f));

        float[] PoseAfter(int rate)
        {
            using var host = new Headless(rate);
            // Both runs need the same random numbers, or effects that draw some would differ for
            // reasons other than the frame rate.
            Rand.Seed(1);
            // Root is the canvas, its child the bench node, and the child of that is the moving
            // part. ScrollImage has no child in its markup and must have made one itself.
            var node = Build<Component>(xml).Node.Root.Children[0].Children[0];
            float[] Pose() => [node.X, node.Y, node.Angle, node.Scale.X * 100];
            var first = Pose();
            host.Run(seconds);
            // Two poses that never moved would also be equal, so motion has to be proved first.
            Assert.NotEqual(first, Pose());
            return Pose();
        }
    }

    [Fact]
    public void A_marquee_moves_only_a_long_text_and_starts_over_only_for_another()
    {
        using var host = new Headless();
        var box = Build<MoveTextBox>(Marquee);
        float Offset() => box.textA!.Rect.AnchoredPosition.X;
        host.Run(2);
        // Setting the same text again must not restart the run: after 2 seconds at 50 units a
        // second the offset is still -100.
        box.text = "In the Hall of the Mountain King";
        Assert.Equal(-100, Offset(), 1f);
        // The second label follows the first at the width of the text plus a gap of 50.
        Assert.Equal(Offset() + box.withText + 50, box.textB!.Rect.AnchoredPosition.X, 0.01f);

        // The text is written to the label, not to the box, which must notice it, copy it to textB
        // and come to rest at 0.
        box.textA!.Text = "Spring";
        host.Run(1);
        Assert.Equal(("Spring", "Spring", 0, false), (box.text, box.textB.Text, Offset(), box.textB.Node.Active));
        // With a width of 30 even "Spring" is too long, and one second moves it by 50.
        box.Node.Rect!.Width = 30;
        host.Run(1);
        Assert.Equal(-50, Offset(), 1f);
    }

    [Fact]
    public void Partners_restart_together_two_seconds_after_the_later_one_stopped()
    {
        using var host = new Headless();
        var title = Build<MoveTextBox>(Marquee);
        var artist = Build<MoveTextBox>(Marquee);
        title.partner = artist;
        artist.partner = title;
        // The artist's longer text makes it stop after the title, which must then wait for it.
        artist.text = "Edvard Hagerup Grieg and friends, live in Bergen";
        // The second pass shows that the pair stays in step after a restart.
        for (var pass = 0; pass < 2; pass++)
        {
            host.Step();
            host.Until(() => !title.isRun, 30);
            Assert.True(artist.isRun);
            host.Until(() => !artist.isRun, 30);
            // The checks at 1.9 and 2.1 seconds after the later stop enclose the pause of two
            // seconds.
            host.Run(1.9);
            Assert.False(title.isRun || artist.isRun);
            host.Run(0.2);
            Assert.True(title.isRun && artist.isRun);
        }

        // An inactive partner never finishes, so the title must start again without it.
        artist.Node.Active = false;
        host.Until(() => !title.isRun, 30);
        host.Until(() => title.isRun, 3);
    }

    [Fact]
    public void An_interrupted_selection_bar_ends_under_its_target_at_its_own_width()
    {
        using var host = new Headless();
        var bar = Build<ScaleAnimBar>("""<Node size="40 8"><ScaleAnimBar /></Node>""");
        bar.PlayAnim(new Vector2(200, 0));
        host.Run(0.1);
        // The bar is stretched at this moment. The second animation has to return to the original
        // 40, not to the width it finds when it interrupts the first.
        Assert.True(bar.Node.Rect!.Width > 100);
        bar.PlayAnim(new Vector2(-80, 0));
        host.Run(0.35);
        Assert.Equal(-80, bar.Node.X, 0.01f);
        Assert.Equal(40, bar.Node.Rect.Width, 0.01f);
    }

    [Fact]
    public void The_timer_rounds_up_and_completes_once_a_run()
    {
        using var host = new Headless();
        var timer = Build<UITimer>("""<UiText /><UITimer countText="#root" />""");
        var events = "";
        timer.OnStart.Add(() => events += "start ");
        timer.OnComplete.Add(() => events += "end ");
        timer.Init(3, run: false);
        // Without Run the time stands still, and neither event may fire.
        host.Run(1.5);
        Assert.Equal(("3s", ""), (timer.countText!.Text, events));
        timer.Run();
        host.Run(1.2);
        // 1.8 of the 3 seconds are left, which is shown as 2.
        Assert.Equal("2s", timer.countText.Text);
        // The run is over 1.2 seconds before this ends, which would expose a second completion.
        host.Run(3);
        Assert.Equal(("0s", "start end "), (timer.countText.Text, events));
    }

    /// <summary>
    /// Steps of 2 from 5 give 5, 3, 1 and -1. The countdown ends with the first number at or below
    /// zero, so it takes three steps of 2 seconds, 6 in all rather than 5.
    /// </summary>
    [Theory]
    [InlineData(3, 1, "3 2 1 0", 3)]
    [InlineData(5, 2, "5 3 1 -1", 6)]
    public void The_countdown_shows_every_step_and_a_replaced_one_never_completes(float duration, float step, string shown, float seconds)
    {
        using var host = new Headless();
        var view = Build<CountdownView>("""<Include template="Ui/Countdown" />""");
        var ends = new List<float>();
        var start = Clock.Time;
        // This countdown is replaced at once. Were it to complete, ends would hold a second entry
        // and Assert.Single would fail.
        view.DoCountdown(1, 1, () => ends.Add(0));
        view.DoCountdown(duration, step, () => ends.Add(Clock.Time - start));
        var numbers = new List<string>();
        for (var frame = 0; frame < 400; frame++)
        {
            host.Step();
            numbers.Add(view.lbCountdown.Text);
        }

        // Distinct keeps the first occurrence of each text in order, which turns the frames into
        // the sequence of numbers shown.
        Assert.Equal((shown, 1f), (string.Join(' ', numbers.Distinct()), view.spriteCountdown.FillAmount));
        Assert.Equal(seconds, Assert.Single(ends), 0.04f);
    }

    [Fact]
    public void A_group_stops_touches_at_once_and_a_new_fade_replaces_the_old()
    {
        using var host = new Headless();
        var panel = Build<CanvasGroupController>("<CanvasGroupController />");
        panel.ToggleFadeOnOff(false, affectGameObj: true);
        host.Run(0.2);
        // The group counts as off from the start of the fade, although it can still be seen.
        Assert.Equal((false, true), (panel.isON(), panel.isVisible()));
        panel.ToggleOnOff(true);
        // The wait is longer than the 0.6 seconds in which a fade ends below, so an old fade still
        // at work would have switched the node off.
        host.Run(1);
        Assert.Equal((true, 1f), (panel.Node.Active, panel.Get<UiGroup>()!.Alpha));
        panel.ToggleFadeOnOff(false, affectGameObj: true);
        host.Run(0.6);
        Assert.False(panel.Node.Active);
    }
}
