using Starlume.Engine;

namespace Starlume.Game.Tests.Discovery;

/// <summary>What other features put into the home's song list.</summary>
public sealed class SongListExtrasTests
{
    [Fact]
    public void A_feature_row_is_placed_once_its_template_exists_and_goes_when_it_is_no_longer_due()
    {
        using var game = new GameDriver(prepare: _ => Template.Provide("Home/Rows/VipPassItemControllerUGUI", "<Node top='0' height='90' />"));
        var list = GameDriver.Find<UGUI_Home>().list;
        list.ScrollTo(20);
        Assert.Equal("VipPassItemControllerUGUI", list.RowAt(20)?.Name);

        PlayerDataService.Instance.SetVipPass(1);
        MessageBus.Annouce(new Message(MessageBusType.OnRefreshSonglist));
        game.Settle();
        Assert.Equal("ItemSong4", list.RowAt(20)?.Name);
    }

    [Fact]
    public void The_checkpoint_tour_points_at_a_play_button_that_works()
    {
        using var game = new GameDriver();
        GlobalService.Instance.isSkipCheckPointOnboarding = true;
        GlobalService.Instance.CurrentSongPlayType = "home";
        MessageBus.Annouce(new Message(MessageBusType.SkipCheckPointOnboarding));
        game.Until(() => OnboardingManager.Instance.IsShowing);
        game.Tap("Play");
        game.WaitFor(Scenes.GamePlay);
        Assert.Equal((false, true), (OnboardingManager.Instance.IsShowing, GlobalService.Instance.isSkipCheckPointOnboarding));
    }
}
