/*
 * Follows a member's tour of the battles from the carousel to the password room, tapping nothing
 * but the highlighted holes. Begin sets up the membership, turns the carousel to the benefit and
 * starts the tour; the test then waits for each of four highlights in turn.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Shop;

namespace Starlume.Game.Tests.Onboarding;

/// <summary>A member tries a benefit from the carousel, led by highlights alone.</summary>
public sealed class TourTests
{
    [Fact]
    public void The_tour_of_the_battles_leads_to_a_room_with_a_password()
    {
        using var game = LocalServices.StartGame();
        var log = EventLog.Listen();
        Begin(game, "battle_mode");
        for (var step = 0; step < 4; step++)
        {
            // Waits in real time, because the steps in between depend on the local services and
            // not just on game frames.
            game.Host.UntilReal(() => OnboardingManager.Instance.IsShowing, "The next highlight");
            game.Settle();
            var (tooltip, hole) = (GameDriver.Find("Tooltip").ScreenBounds(), GameDriver.Find("Hole").ScreenBounds());
            Assert.True(tooltip.Min.Y > hole.Max.Y || tooltip.Max.Y < hole.Min.Y, $"The tooltip of step {step} covers its target.");
            game.Tap("Hole");
        }

        Assert.True(GameDriver.CanReach("Go"));
        Assert.False(GlobalService.Instance.isPrivateRoomOnboarding);
        // The logged features prove the order of the four steps, not merely their number.
        Assert.Equal(["battle_tab", "custom_match", "create_room", "password_room"],
            log.Events.Where(one => one.Name == "tutorial_button_click").Select(one => one["feature"]));
    }

    private static void Begin(GameDriver game, string benefit)
    {
        PaywallSamples.AsMember(game, StorePackage.VIP_subscription_1year);
        PaywallSamples.TurnTourTo(game, benefit);
        game.Tap(benefit + "/TryNow");
    }
}
