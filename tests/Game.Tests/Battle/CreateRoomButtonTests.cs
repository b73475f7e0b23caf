/*
 * Builds a small menu around a CreateRoomButton and follows it over its first two seconds, once as
 * a plain visit and once for a member who was sent to it. The touch blocker is read from the
 * button, the highlight from the logged tutorial events.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Battle;

public sealed class CreateRoomButtonTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void It_blocks_touches_at_first_and_is_highlighted_for_a_member_who_was_sent_to_it(bool wasSent)
    {
        using var game = new GameDriver();
        var events = EventLog.Listen();
        BoardGame.Join("AB_ONBOARDING", "");
        GlobalService.Instance.isPrivateRoomOnboarding = wasSent;
        var button = Template.Parse("Menu", """
            <Node>
              <UiCanvas />
              <CreateRoomButton btnRect="#create" blockScreen="#block" />
              <Include template="Ui/MainButton" id="create" size="280 64" Key="ui.ok" />
              <Node id="block" active="false"><UiTouchArea /></Node>
            </Node>
            """).Build().Need<CreateRoomButton>();
        game.Run(0.4);
        // The template starts the blocker inactive, so the button itself has switched it on. It is
        // up at 0.4 and gone by 1.9.
        Assert.True(button.blockScreen.Active);
        game.Run(1.5);
        Assert.False(button.blockScreen.Active);
        // Back leaves the highlight and logs the exit; without a highlight there is nothing to
        // leave.
        if (wasSent) game.Press(Keys.Back);
        string[] expected = wasSent ? ["tutorial_popup_shown", "tutorial_exit_click"] : [];
        Assert.Equal(expected,
            events.Events.Where(one => one.Name.StartsWith("tutorial_") && one["feature"] == "create_room").Select(one => one.Name));
        // The flag is used up by the visit, so a later menu does not highlight the button again.
        Assert.False(GlobalService.Instance.isPrivateRoomOnboarding);
    }
}
