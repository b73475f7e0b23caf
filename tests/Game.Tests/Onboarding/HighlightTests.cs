/*
 * Checks the queue of highlights that OnboardingManager shows over a control, and the hand that
 * hints at a tap. The tests append tasks through the shared Runner and follow them as they wait,
 * show and close, or are dropped. Control builds a fresh button on its own canvas, so a click or a
 * destroyed target can be observed in isolation.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Onboarding;

public sealed class HighlightTests
{
    private static OnboardingManager Runner => OnboardingManager.Instance;

    [Fact]
    public void Highlights_wait_for_popups_and_for_each_other_and_press_their_control_only_when_asked()
    {
        using var game = new GameDriver(20);
        var (button, presses) = (Control(), 0);
        button.Click.Add(() => presses++);
        game.Open(Scenes.ChooseLanguagePopUp);
        new OnboardingMissionBottom().Execute(button.Node);
        Runner.Append(button.Node, "second", (int)OnboardingManager.TOOLTIPPOS.RIGHT, lockBackgroundTouch: true);
        game.Run(1);
        Assert.False(Runner.IsShowing);
        game.Press("Escape");
        game.Tap("Hole");
        // The first highlight closes without passing the tap to its button, hence 0 presses; the
        // second one then starts from the queue.
        Assert.Equal((0, "second", false), (presses, GameDriver.TextOf("Tooltip"), Runner.IsTaskRunning()));
        game.Settle();
        Assert.Equal(Screen.Width - 20, GameDriver.Find("Tooltip").ScreenBounds().Max.X, 0.5f);
        game.Host.Tap(new(20, 20));
        // With the background locked, neither a tap outside nor Escape closes the highlight;
        // Return does, and presses the button too.
        game.Press("Escape");
        Assert.True(Runner.IsShowing);
        game.Press("Return");
        Assert.Equal((1, false), (presses, Runner.IsShowing));
    }

    [Fact]
    public void The_player_is_never_left_without_input()
    {
        using var game = new GameDriver(20);
        var (target, exits) = (Control().Node, 0);
        Runner.Append(target, "late", 4, delay: 5);
        game.Run(1);
        // Input is already off during the delay, so ClearAll must turn it on again even though
        // nothing was shown yet.
        Assert.False(Pointer.IsOn);
        Runner.ClearAll();
        Assert.True(Pointer.IsOn);

        game.Expect("broken task");
        // A task that throws must not stop the queue: the tour behind it still appears.
        Runner.Append(() => throw new InvalidOperationException("broken task"));
        Runner.AppendVip(target, null, "tour", 4, haveExit: true, onExit: () => exits++);
        Runner.Append(target, "dropped", 4);
        game.Tap("Highlight/Exit");
        // Exit calls onExit once and also discards the highlight still waiting in the queue.
        Assert.Equal((1, false, false), (exits, Runner.IsShowing, Runner.IsTaskRunning()));

        Runner.Append(target, "locked", 4, lockBackgroundTouch: true);
        game.Until(() => Runner.IsShowing);
        // The locked highlight has lost the control it points at, so it has to close by itself.
        target.Destroy();
        game.Until(() => !Runner.IsShowing, 1);

        Runner.SetCanShowOnboarding(false);
        Runner.Append(Control().Node, "paused", 4, onAppend: () => exits++);
        // The count is still 1, so onAppend was not run while onboarding is switched off.
        Assert.Equal((1, false), (exits, Runner.IsTaskRunning()));
    }

    [Fact]
    public void The_tap_hint_taps_only_once_it_has_faded_in()
    {
        using var game = new GameDriver(20);
        var hint = Template.Find("Onboarding/TapHint").Build(Control().Node).Need<OnboadingAnimation>();
        var hand = hint.Node.Children[0];
        hint.PlayAnimation();
        game.Until(() => hand.Scale.X < 1, 2);
        Assert.Equal(1, hint.alphaTween.Alpha);
    }

    private static UiButton Control() =>
        UiCanvas.Create("Test", 40).Node.AddRect<UiImage>("Control").At(new(0.5f), new(100, 0), new(120, 60)).Node.Add<UiButton>();
}
