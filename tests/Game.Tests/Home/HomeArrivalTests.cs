using System.Numerics;
using Starlume.Engine;
using Starlume.Game.Tests.Shop;

namespace Starlume.Game.Tests.Home;

/// <summary>What the home does besides its tabs: popups on arrival, banners, the tournament panel and the menu frame.</summary>
public sealed class HomeArrivalTests : IDisposable
{
    private readonly GameDriver _game = new(prepare: HomePages.ProvideFive);

    public void Dispose() => _game.Dispose();

    private static void Send(MessageBusType type, object? data = null) => MessageBus.Annouce(new Message(type, data));

    /// <summary>Runs the flow of a new home.</summary>
    private void Arrive()
    {
        // Popups left from the arrival before are closed first, so that whatever is open
        // afterwards was opened by this one. The final run gives the new controller time to act.
        ViewFramework.CloseAll();
        _game.Settle();
        GameDriver.Find<MergeSceneUI_3>().Node.Add<PopupSessionController>();
        _game.Run(1.2);
    }

    [Fact]
    public void The_cover_stays_until_the_homes_pages_are_there_even_if_a_popup_has_to_close_first()
    {
        // Destroying the home's scene forces the next opening to build its pages again, which is
        // the time the cover has to bridge.
        _game.OpenScene(Scenes.Empty);
        SSSceneManager.Instance!.DestroyScene(nameof(MergeSceneUI_3));
        // The popup is still open when the scene change is asked for, so it has to close before
        // the home can come.
        _game.Open(Scenes.RateMessagePopup);
        SceneManager.Instance.CloseScene();
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
        var cover = SmoothSwichScene.Instance.objBG!;
        _game.Until(() =>
        {
            // This runs at every poll, so a single moment without either finished pages or a fully
            // opaque cover fails the test.
            var isThere = SceneTree.Find<ContentSceneController>() is { isInit: true };
            Assert.True(isThere || cover is { Node.Active: true, Alpha: 1 });
            return isThere;
        });
        _game.Settle();
        Assert.False(cover.Node.Active);
    }

    [Fact]
    public void Escape_opens_nothing_while_a_chosen_song_is_on_its_way()
    {
        GameDriver.ChooseSong(GameDriver.Song(101));
        // Stops in the gap after the choice and before the game scene, where the back key could
        // still reach the song list.
        _game.Until(static () => SceneManager.Instance.IsGameComing);
        _game.Host.PressKey("Escape");
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void The_queue_waits_for_the_second_arrival_and_then_shows_one_popup_each_time()
    {
        // Lets the home's own first arrival pass before anything is set up, so that it cannot use
        // up what the test prepares. Other tests here begin the same way.
        _game.Run(1.2);
        PopupSessionController.firstOpenSongList = false;
        SceneManager.Instance.RegisterPopupFlowShow(Scenes.SpecialThankPopup, StackPopUpShowFlow.DailyQuestPopup);
        SceneManager.Instance.RegisterPopupFlowShow(Scenes.ChooseLanguagePopUp, StackPopUpShowFlow.Test);
        // The first arrival shows nothing. After that the popup registered second comes first, so
        // the order follows the flow value and not the order of registration.
        foreach (var expected in new[] { "", "ChooseLanguagePopUp", "SpecialThankPopup" })
        {
            Arrive();
            Assert.Equal(expected, ViewFramework.CurrentPopup);
            Assert.InRange(Overlays.All.Count(), 0, 1);
        }
    }

    [Fact]
    public void An_optional_update_comes_first_and_holds_the_queue_until_it_is_closed()
    {
        _game.Run(1.2);
        // Each limit is 1, so the update may be shown this once.
        ConfigManager.Instance.configsFrb!.requireUpdateConfig =
            new() { optionalVersion = "9.0.0", maxShow = 1, showPerDay = 1, showPerSession = 1 };
        SceneManager.Instance.RegisterPopupFlowShow(Scenes.SpecialThankPopup, StackPopUpShowFlow.Test);
        Arrive();
        // The extra time would let the queued popup open as well if the update did not hold it
        // back. The count of 1 shows that it waits.
        _game.Run(2);
        Assert.Equal(("RequireUpdatePopup", 1), (ViewFramework.CurrentPopup, Overlays.All.Count()));
        _game.Press(Keys.Back);
        // There is no new arrival here: closing the update is enough to release the queue.
        _game.Run(1);
        Assert.Equal("SpecialThankPopup", ViewFramework.CurrentPopup);
    }

    /// <summary>Everything is due at once, with the switches of the offers on.</summary>
    [Fact]
    public void What_is_due_opens_one_by_one_in_its_order()
    {
        // The lines below make ten popups due together, each by its own condition: a waiting
        // reward, a configured notice, a deleted time stamp, a start count and so on. The array
        // further down gives the order in which they must appear.
        _game.Run(1.2);
        RewardSongs.Waiting = 1;
        GlobalService.Instance.tournamentReward = [QuestReward.Of(QuestRewardType.SHIELD, 1)];
        ConfigManager.Instance.configsFrb!.INGAME_POPUP = ["""{"id":"news","text":"News"}"""];
        IngamePopupSystem.Reserve();
        PopupSessionController.haveSeenMainSonglist = true;
        UnaskedOffers.IsOn = true;
        ShopScreenSamples.StartSale(_game);
        // The album promotion below lists song start 20, so the total has to be exactly 20 for it
        // to come due.
        Prefs.SetInt("song_start_total", 20);
        Prefs.Delete(VipSubPopup5.OpenSubscriptionPopupTimeKey);
        // An existing entry for this test is removed first, so that the settings joined on the
        // next line are the only ones found.
        AbtestController.Instance.listAllAbtestModel.RemoveAll(test => test.abName == nameof(ABName.AB_BATTLE_RANKING_PROMOTE));
        Gameplay.BoardGame.Join(nameof(ABName.AB_BATTLE_RANKING_PROMOTE), """{"enablePopup":true,"dayDiff":0,"numShow":1}""");
        ConfigManager.Instance.configsFrb.defaultConfig.promoteAlbumConfigList = [new() { enable = true, albumId = "6", songStart = [20] }];
        PromoteAlbumHelper.Init();
        SongShopSamples.Discount(124);
        GlobalService.Instance.CountSongStart = 15;
        RatingRequest.Check();
        SceneManager.Instance.RegisterPopupFlowShow(Scenes.GiftPopUp, StackPopUpShowFlow.SpecialGift);
        string[] order =
        [
            "RewardSongPopup2", "TournamentRewardPopup", "IngamePopup", "VipSubPopup5", "BattleRankingPromotePopup",
            "VIPAlbumPromotePopup", "IAPsale", "RateMessagePopup", "DailyDiscountSongPopUp", "GiftPopUp",
        ];
        // One arrival may bring one popup. The order array is therefore also the list of arrivals.
        foreach (var popup in order)
        {
            Arrive();
            // The sale's art comes late.
            _game.Until(() => Overlays.Any, 30, popup);
            _game.Settle();
            // The names of all open overlays are joined, so a second popup would show up as "A B"
            // and fail the comparison.
            Assert.Equal(popup, string.Join(' ', Overlays.All.Select(overlay => overlay.Node.Name)));
            _game.Press(Keys.Back);
            // Only the first turn needs the waiting reward. It is cleared so that the later
            // arrivals can reach what stands behind it.
            RewardSongs.Waiting = 0;
        }

        // An eleventh arrival brings nothing, so each popup was used up by being shown.
        Arrive();
        _game.Settle();
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void The_calendar_and_the_gift_wait_behind_their_tile()
    {
        // The network is turned on after the restart, and even then the arrival opens nothing by
        // itself.
        _game.Restart();
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
        _game.Run(1.2);
        Arrive();
        Assert.False(Overlays.Any);
        _game.Tap("DailyReward");
        // The gift is out of reach until the day's reward has been claimed, and again once it has
        // been collected.
        Assert.False(GameDriver.CanReach("Gift"));
        _game.Tap("Claim");
        _game.Tap("Gift");
        GameDriver.Find<GiftPopUp>().OnCollect();
        _game.Press(Keys.Back);
        Assert.False(GameDriver.CanReach("Gift"));
    }

    [Fact]
    public void The_last_tournaments_reward_and_the_next_ones_panel_come_one_after_the_other()
    {
        _game.Run(1.2);
        HomeTabSamples.AskToJoin(_game);
        GlobalService.Instance.tournamentReward = [QuestReward.Of(QuestRewardType.SHIELD, 1)];
        Arrive();
        // The reward is already due, yet the panel that was open before the arrival remains the
        // only overlay.
        Assert.Equal("JoinTournament", Assert.Single(Overlays.All).Node.Name);
        _game.Press(Keys.Back);

        // Now the panel is asked for again while the reward still waits. The reward opens first,
        // and the panel follows only when the back key has closed it.
        TournamentPopup.showTourPopup = true;
        GameDriver.Find<MergeSceneUI_3>().CheckTournamentPopup();
        Send(MessageBusType.UpdateHomeTournament);
        _game.Settle();
        foreach (var expected in new[] { "TournamentRewardPopup", "JoinTournament" })
        {
            Assert.Equal(expected, Assert.Single(Overlays.All).Node.Name);
            _game.Press(Keys.Back);
        }
    }

    [Fact]
    public void A_replayed_tutorial_leads_back_to_the_settings_and_to_nothing_else()
    {
        _game.Run(1.2);
        SceneManager.Instance.RegisterPopupFlowShow(Scenes.SpecialThankPopup, StackPopUpShowFlow.Test);
        // This marks the tutorial as being replayed. The arrival must clear the mark and open the
        // settings in place of the queued popup, which does not follow after the back key either.
        PlayerDataService.Instance.SetTutorialState(true);
        Arrive();
        Assert.Equal(("UserProfilerPopup", 1), (ViewFramework.CurrentPopup, Overlays.All.Count()));
        Assert.False(PlayerDataService.Instance.IsInForceTutorial());
        _game.Press(Keys.Back);
        Assert.False(Overlays.Any);
    }

    /// <summary>
    /// The target is compared with regard to case: "PROFILE" is a tab, "profile" is neither tab nor
    /// category and changes nothing, and "hard" selects a category while the home stays.
    /// </summary>
    [Theory]
    [InlineData("PROFILE", MergeSceneType.PROFILE, "all")]
    [InlineData("profile", MergeSceneType.HOME, "all")]
    [InlineData("hard", MergeSceneType.HOME, "hard")]
    public void The_banner_leads_to_a_tab_or_a_category(string target, MergeSceneType tab, string category)
    {
        ConfigManager.Instance.configsFrb!.banner_home = new() { enable = true, tabId = target, index = 1 };
        // The banner reads its configuration when the list is reset, so the message has to follow
        // the change.
        Send(MessageBusType.ResetSongsList);
        _game.Tap("SongBanner");
        Assert.Equal((tab, category), (HomePages.Area.CurrentSceneType, UGUI_Home.selectedSongTab));
    }

    [Fact]
    public void Scrolling_back_up_offers_the_way_to_the_top()
    {
        // A negative wheel step goes down the list and hides the button; moving back up, by drag
        // or wheel, brings it out.
        _game.Wheel("Songs", -20);
        Assert.False(GameDriver.CanReach("BackToTop"));
        _game.Drag("Songs", new Vector2(0, -100));
        Assert.True(GameDriver.CanReach("BackToTop"));
        _game.Wheel("Songs", -1);
        Assert.False(GameDriver.CanReach("BackToTop"));
        _game.Wheel("Songs", 1);
        _game.Tap("BackToTop");
        _game.Run(0.5);
        // A vertical position of 1 is the top of the list, not the bottom.
        Assert.Equal(1, GameDriver.Find<UGUI_Home>().list.Scroll.Position.Y, 0.001);
        Assert.False(GameDriver.CanReach("BackToTop"));
    }

    [Fact]
    public void The_tournament_panel_refuses_bad_names_and_outlasts_a_silent_service()
    {
        HomeTabSamples.AskToJoin(_game);
        var home = GameDriver.Find<MergeSceneUI_3>();
        // "Ada" has 3 characters and the second name 16, both outside 4 to 15. "Ada L" has a valid
        // length of 5 but contains a space, so it gets the other message.
        foreach (var (name, words) in new[] { ("Ada", "4-15"), (new string('a', 16), "4-15"), ("Ada L", "special") })
        {
            home.tourUserName.Text = name;
            _game.Tap("Join");
            Assert.Contains(words, GameDriver.Find<MessagePopup>().content.Text);
            _game.Press(Keys.Back);
        }

        // This name passes both checks, so the request goes out. After 5.5 seconds one press of
        // the back key must be enough to free the home again.
        home.tourUserName.Text = "Ada1815";
        _game.Tap("Join");
        _game.Run(5.5);
        _game.Press(Keys.Back);
        Assert.True(GameDriver.CanReach("Settings"));
    }

    [Fact]
    public void The_menu_frame_counts_diamonds_won_while_its_bars_were_hidden()
    {
        var menu = HomeTabSamples.ShowMenuFrame(_game);
        var before = PlayerDataService.Instance.GetRuby();
        // With the bars hidden the label must keep its old number, although the player already
        // owns the 30 diamonds. It catches up once the top bar is shown.
        menu.SetMenuState(MainMenuState.HideAll);
        PlayerDataService.Instance.AddRuby(30, isDelay: true);
        _game.Run(2);
        Assert.Equal(before, menu.lbDiamond.Value);
        Assert.False(GameDriver.CanReach("MenuDiamonds"));
        menu.SetMenuState(MainMenuState.ShowTopBar);
        _game.Run(2);
        Assert.Equal(before + 30, menu.lbDiamond.Value);
        // ShowTopBar brings back the upper bar alone, so the song button at the bottom stays out
        // of reach.
        Assert.True(GameDriver.CanReach("MenuDiamonds") && !GameDriver.CanReach("SongsButton"));

        menu.lbLife2.Text = "3";
        // 125 seconds are 2 minutes and 5 seconds. 3725 seconds would be 62:05, but the minutes
        // stop at 59 while the seconds are kept, which gives 59:05. Zero hides the countdown.
        foreach (var (seconds, shown) in new[] { (125, "02:05"), (3725, "59:05"), (0, null) })
        {
            Send(MessageBusType.TimeLifeCountDown, seconds);
            _game.Host.Step(2);
            Assert.Equal(shown, menu.goLifeCountdown2.Active ? menu.lbLifeCountdown2.Text : null);
        }
    }

    [Fact]
    public void A_menu_button_takes_no_second_click_for_a_quarter_of_a_second()
    {
        var timer = new Node("Button").Add<TimerSwichBtnMenu>();
        Assert.True(timer.StartTimer());
        // The click after 0.1 seconds is refused and the one at 0.3 accepted. Only 0.2 seconds lie
        // between those two, so a refused click must not start the wait again.
        _game.Run(0.1);
        Assert.False(timer.StartTimer());
        _game.Run(0.2);
        Assert.True(timer.StartTimer());
    }

    [Fact]
    public void A_page_that_goes_down_and_straight_back_returns_to_its_place()
    {
        var page = HomePages.SlideOf(MergeSceneType.HOME);
        var list = page.scrollView!.Node;
        // The place is noted before the slide. Turning back after 0.1 seconds catches the list
        // halfway, and it must return to this height and not to the one where it was caught.
        var place = list.Y;
        page.baseUpdown = [list];
        page.SwitchDown(true);
        _game.Run(0.1);
        page.SwitchDown(false);
        _game.Run(0.5);
        Assert.Equal((place, true, true), (list.Y, list.Active, page.scrollView.Enabled));
    }
}
