/*
 * Checks the paywall itself: every way out of it, what it reports, when it is offered unasked, and
 * what members, the result screen and the intro show of it. The game's wall clock reads _now, so
 * Advance can jump whole days, while Run lets frames and short delays pass. Configuration is
 * changed through Remote before the screen is opened. Most tests open the main offer with Offer or
 * AsMember from PaywallSamples and compare the outcome as one tuple or list, so that order and
 * repetition count as well.
 */
using System.Numerics;
using Starlume.Engine;
using static Starlume.Game.Tests.Shop.PaywallSamples;

namespace Starlume.Game.Tests.Shop;

public sealed class PaywallTests : IDisposable
{
    private readonly GameDriver _game;
    /// <summary>
    /// Noon keeps a test that runs for a few seconds far from midnight, so the day changes only
    /// through Advance.
    /// </summary>
    private DateTime _now = new(2026, 3, 4, 12, 0, 0, DateTimeKind.Local);

    /// <summary>
    /// Built here and not in a field initializer, which could not refer to _now. The lambda reads
    /// the field on each call, so a later Advance takes effect without telling the game.
    /// </summary>
    public PaywallTests() => _game = new(framesPerSecond: 20, prepare: _ => Clock.WallClock = () => _now.ToUniversalTime());

    /// <summary>
    /// Looked up on each use, so it also gives the current instance after a restart.
    /// </summary>
    private static PlayerDataService Player => PlayerDataService.Instance;
    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb!;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Each case lists its steps separated by spaces. Plan 0 means that no membership was bought,
    /// which also holds for removing ads. Example: AllPlans Year Back Buy Explore picks the year,
    /// leaves the list without buying and then buys on the main page, so the plan is 36 and not 37.
    /// At the revive placement a purchase closes the paywall at once, hence no Explore or Ok there.
    /// </summary>
    [Theory]
    [InlineData("main", "home", "Close", 0)]
    [InlineData("main", "home", "AllPlans Escape Escape", 0)]
    [InlineData("main", "home", "all", 0)]
    [InlineData("main", "home", "Buy Explore", 36)]
    [InlineData("main", "home", "Buy Escape", 36)]
    [InlineData("main", "home", "Buy wait", 36)]
    [InlineData("main", "revive", "Buy", 36)]
    [InlineData("main", "home", "AllPlans Year BuyPlan Explore", 37)]
    [InlineData("main", "home", "AllPlans Week Week Explore", 35)]
    [InlineData("main", "home", "AllPlans Year Back Buy Explore", 36)]
    [InlineData("main", "home", "RemoveAdsToday Ok", 0)]
    [InlineData("main", "revive", "RemoveAdsToday", 0)]
    [InlineData("main", "home", "KidModeInfo Escape Close", 0)]
    [InlineData("main", "home", "KidModeInfo Buy", 69)]
    [InlineData("main", "home", "KidModeInfo all", 0)]
    [InlineData("main", "session", "Escape", 0)]
    [InlineData("main", "session", "wait Close", 0)]
    [InlineData("plans", "home", "Buy Explore", 35)]
    [InlineData("plans", "home", "AllPlans NoAds Back Close", 0)]
    [InlineData("all_plans", "home", "Back", 0)]
    [InlineData("all_plans", "revive", "Month", 36)]
    public void Every_way_out_runs_the_close_action_once_and_gives_the_chosen_plan(string body, string placement, string steps, int plan)
    {
        Remote.vipPaywallBody = body;
        // So that the session's offer begins with the greeting.
        if (placement == "session") Prefs.Delete(InAppSurvey.DONE_SURVEY);
        var closed = 0;
        Offer(_game, placement, onClose: () => closed++);
        foreach (var step in steps.Split())
        {
            // Checked before every step, so a close action that runs too early fails at the step
            // after it, not just in the final count.
            Assert.Equal(0, closed);
            // The words wait and all are no buttons: one lets five seconds pass, in which the
            // welcome closes by itself, the other closes all popups from outside.
            if (step == "wait") _game.Run(5);
            else if (step == "all") ViewFramework.CloseAll();
            else if (step == Keys.Back) _game.Press(step);
            else _game.Tap(step);
            _game.Run(0.4);
        }

        Assert.Equal((1, plan, false), (closed, Player.currentVipSubscription, ViewFramework.HasPopup));
        // The paywall must also leave nothing behind: not its analytics location, not the
        // greeting's mark, not the placement.
        Assert.NotEqual(SceneLocationForAnalytics.sub_offer, SceneManager.Instance.SceneLocation);
        Assert.False(Prefs.Has(InAppSurvey.SHOWN_WELCOME));
        Assert.Null(VipSubcriptionPopUp.currentPlacement);
    }

    [Fact]
    public void A_showing_and_a_purchase_are_reported_once()
    {
        var log = EventLog.Listen();
        // A day pass with an hour left is running, and the offer still opens; its screen is
        // reported as song_vp instead of plain song.
        Player.GetPlayerData().VipPassByDayData.expiryDay = Clock.Now.AddHours(1);
        Offer(_game, "song", tap: "Buy");
        // Comparing the whole filtered list makes a repeated event fail as surely as a missing
        // one.
        Assert.Equal(["sub_offer_show", "sub_offer_click", "vipsubpopup_purchased"],
            log.Names.Where(name => name.Contains("sub_") || name.Contains("vipsub")));
        Assert.Equal(("song_vp", "VIP_subscription_1month"),
            (log.Last("sub_offer_show")["screen"], log.Last("sub_offer_show")["productId"]));
    }

    [Fact]
    public void By_configuration_the_kid_paywall_comes_first_once_unless_the_kid_button_opened_it()
    {
        Remote.kidPaywallFirst = true;
        // Opening the kid paywall from its own button must not use up its turn to come first,
        // which the loop below checks.
        _game.Open(Scenes.KidModeSubscriptionPopup, new DataOnLoad("", "") { placement = "kid_home" });
        Assert.Equal("$5.99/month", GameDriver.TextOf("KidModeSubscriptionPopup/price"));
        // Removing ads from outside must not close this paywall or count as a membership; Close is
        // still there to tap.
        IAPManager.Instance.BuyPackage(StorePackageString.REMOVE_ADS);
        _game.Run(0.4);
        _game.Tap("Close");
        var shown = new List<string>();
        var closed = 0;
        // The first opening is diverted to the kid paywall and the second shows the usual one.
        // Either way the caller's close action runs, so the count ends at 2.
        for (var i = 0; i < 2; i++)
        {
            VipSubcriptionCtrl.OpenVipSubPopup("song", "menu", onClose: () => closed++);
            shown.Add(ViewFramework.CurrentScreen);
            _game.Press(Keys.Back);
        }

        Assert.Equal(["KidModeSubscriptionPopup", "VipSubPopup5"], shown);
        Assert.Equal((2, false), (closed, Player.GetVipPass()));
    }

    [Fact]
    public void The_home_offers_the_membership_from_the_third_song_on_once_a_day()
    {
        UnaskedOffers.IsOn = true;
        Prefs.Delete(VipSubPopup5.OpenSubscriptionPopupTimeKey);
        // One song counts as started already. The first round is thus the second song and brings
        // no offer, the second round is the third song and does, and the next falls on the same
        // day and does not.
        Prefs.SetInt("song_start_total", 1);
        bool IsOfferedAfterSong()
        {
            _game.PlaySong();
            _game.OpenScene(Scenes.MergeSceneUI_3);
            _game.Run(0.5);
            var isOffered = ViewFramework.CurrentScreen.Length > 0;
            // Clears the offer, so the next round cannot mistake it for a new one.
            ViewFramework.CloseAll();
            return isOffered;
        }

        // The order matters: C# evaluates the tuple from left to right, and each call plays
        // another song.
        Assert.Equal((false, true, false), (IsOfferedAfterSong(), IsOfferedAfterSong(), IsOfferedAfterSong()));
        Advance(TimeSpan.FromDays(1));
        Assert.True(IsOfferedAfterSong());
    }

    [Fact]
    public void After_a_free_day_the_home_offers_the_monthly_plan_once_more_and_then_the_weekly_one()
    {
        UnaskedOffers.IsOn = true;
        Prefs.SetInt("song_start_total", 9);
        Prefs.SetInt(InAppSurvey.DONE_SURVEY, 1);
        // Hands out a pass for 24 hours. The jumps of two days below put both offers after its
        // end.
        _game.Open(Scenes.VipPassByDayActivePopup, 24);
        _game.Tap("Claim");
        ViewFramework.CloseAll();
        List<string> offers = [];
        for (var i = 0; i < 2; i++)
        {
            Advance(TimeSpan.FromDays(2));
            Assert.True(PopupSessionController.CheckShowVipsubPopup3());
            _game.Settle();
            offers.Add($"{VipSubcriptionPopUp.currentPlacement} {GameDriver.Find<VipSubcriptionPopUp>().textPrice.ShownText}");
            _game.Press(Keys.Back);
        }

        // The first offer after the pass is the monthly one under its own placement; the next is
        // back to the weekly plan.
        Assert.Equal(["session_maintain $4.99/month", "session $1.99/week"], offers);
    }

    [Fact]
    public void The_discount_on_removing_ads_ends_after_a_day_also_while_it_is_shown()
    {
        Assert.True(VipSubPopup5.IsInDay0());
        // Stops four seconds short of the full day. Offer uses up half a second, so the countdown
        // has a single digit of seconds left, and the four seconds run below carry it past the end
        // with the paywall still open.
        Advance(TimeSpan.FromDays(1) - TimeSpan.FromSeconds(4));
        Offer(_game);
        Assert.True(GameDriver.CanReach("RemoveAdsToday"));
        Assert.StartsWith("Ends in 00:00:0", GameDriver.Find<IAPDiscountCountDown>().countdownText.ShownText);
        _game.Run(4);
        Assert.False(GameDriver.CanReach("RemoveAdsToday"));
        // The discounted button has made way for the regular one, and the purchase is recorded at
        // 2.99.
        _game.Tap("RemoveAds");
        Assert.Equal((true, 2.99f), (Player.GetRemoveAds(), Prefs.GetFloat("INC_PRICE")));
    }

    [Fact]
    public void A_member_gets_diamonds_once_a_day_for_as_long_as_the_pass_runs()
    {
        Player.GetPlayerData().VipPassByDayData.expiryDay = Clock.Now.AddHours(36);
        // The restart kills the game, so the pass and the deleted claim have to be saved first or
        // they could be lost.
        Player.ForceSave(true);
        Prefs.Delete(VipDailyDiamonds.ClaimKey);
        Prefs.Save();
        var gains = new List<int>();
        // The days add up: the starts fall at 0, 0, 24 and 48 hours. The second finds the gift
        // already taken, the third is a new day within the 36 hours, and the fourth comes after
        // the pass has ended.
        foreach (var days in new[] { 0, 0, 1, 1 })
        {
            Advance(TimeSpan.FromDays(days));
            _game.Restart(kill: true);
            _game.Run(0.5);
            var before = Player.GetRuby();
            // Leaving the popup with Back still credits the diamonds, since the gain is measured
            // around this press.
            if (ViewFramework.CurrentPopup == nameof(VipDailyFreeDiamondPopup)) _game.Press(Keys.Back);
            gains.Add(Player.GetRuby() - before);
        }

        Assert.Equal([150, 0, 150, 0], gains);
    }

    /// <summary>
    /// A week leaves Month and Year to offer, a month just Year, and the kid plan nothing.
    /// </summary>
    [Theory]
    [InlineData(StorePackage.VIP_subscription_1week, true, "Month Year")]
    [InlineData(StorePackage.VIP_subscription_1month, false, "Year")]
    [InlineData(StorePackage.VIP_subscription_kidmode, true, "")]
    public void A_member_is_offered_only_higher_plans(StorePackage plan, bool hasTour, string offered)
    {
        if (!hasTour) SwitchTourOff();
        AsMember(_game, plan);
        // The names are tried in a fixed order, so the joined text can be compared directly with
        // the expected one.
        Assert.Equal(offered, string.Join(' ', "Week Month Year".Split().Where(name => GameDriver.CanReach("Upgrade" + name))));
        Assert.Equal((hasTour, false), (GameDriver.CanReach("Carousel"), GameDriver.CanReach("Buy")));
        // Without an upgrade button there is nothing left to tap.
        if (offered.Length == 0) return;
        _game.Tap("UpgradeYear");
        _game.Tap("Explore");
        Assert.Equal(37, Player.currentVipSubscription);
    }

    [Fact]
    public void The_tour_turns_by_swipes_and_arrows_and_leads_to_a_feature()
    {
        var log = EventLog.Listen();
        AsMember(_game, StorePackage.VIP_subscription_1year);
        // Left, up or down, left, right. The vertical drag must not turn the page, so three turns
        // and the opening page make four reported pages.
        foreach (var swipe in new[] { new Vector2(-120, 0), new(0, 150), new(-120, 0), new(120, 0) })
        {
            _game.Drag("Carousel", swipe);
            _game.Run(0.5);
        }

        // The tour has a battle page just when the home has an online page, so the expected
        // sequence depends on it.
        var hasBattles = GameDriver.Find<ContentSceneController>().PageOf(MergeSceneType.ONLINE).Alive();
        Assert.Equal(hasBattles ? "playlist battle_mode download battle_mode" : "playlist download check_point download",
            string.Join(' ',
                log.Events.Where(logged => logged.Name == "VIP_onboarding_benefit_click").Select(logged => logged["benfit_screen"])));
        TurnTourTo(_game, "check_point");
        Assert.False(GameDriver.CanReach("check_point/TryNow"));

        // The checkpoint page cannot be tried until a song has a score. The paywall is already
        // open, so its button has to be refreshed by hand.
        Player.GetPlayerData().UpdateSongDataScore(101, 0, 3, 500, false, "101");
        GameDriver.Find<VipSubcriptionPopUp>().ActiveTryNowButton();
        _game.Tap("check_point/TryNow");
        Assert.True(GlobalService.Instance.isSkipCheckPointOnboarding);
        Assert.Equal("check_point", log.Last("sub_offer_close")["benfit_screen"]);
    }

    [Fact]
    public void The_result_carries_the_offer_as_often_as_the_session_allows_and_sells_the_plan()
    {
        // One session with two showings: the offer appears twice, stays away the third time and
        // returns the next day.
        Remote.globalConfig.offerResultConfig = new() { vipresult_session = 1, vipresult_timeeachsession = [2] };
        var canvas = UiCanvas.Create("Result", depth: 43).Node;
        bool IsShown()
        {
            // Each call stands for a new result screen, so the old one is removed. The copy keeps
            // the loop valid while children are being destroyed. State 1 is the visible offer.
            foreach (var old in canvas.Children.ToArray()) old.Destroy();
            return Template.Find("Vip/ResultOffer").Build<OfferSubscriptionResult>(canvas).offerState.Index == 1;
        }

        Assert.Equal((true, true, false), (IsShown(), IsShown(), IsShown()));
        Advance(TimeSpan.FromDays(1));
        Assert.True(IsShown());
        _game.Run(0.1);
        _game.Tap("BuyVip");
        _game.Run(0.2);
        // Once the plan is bought the button disappears, and a newly built result carries no offer
        // either.
        Assert.Equal((36, false, false), (Player.currentVipSubscription, GameDriver.CanReach("BuyVip"), IsShown()));
    }

    [Theory]
    [InlineData("1:ChooseArtist:Subscription", "Close")]
    [InlineData("1:ChooseArtist:KidModeSubscriptionPopup", "Close")]
    [InlineData("1:ChooseArtist:Subscription", "Trial")]
    [InlineData("1:ChooseArtist:Intro1", "Next")]
    public void The_intro_waits_for_a_pick_and_leads_on_from_any_last_page(string order, string exit)
    {
        Intro(_game, order);
        var intro = GameDriver.Find<IntroPopup>();
        // Neither the button nor a swipe may leave the artist page before a pick, so the index is
        // still 0 afterwards.
        _game.Tap("Next");
        _game.Drag("Pager", new Vector2(-200, 0));
        _game.Run(0.6);
        Assert.Equal(0, intro.currentScreen);
        _game.Tap("artist1");
        _game.Tap("Next");
        _game.Run(0.6);
        _game.Tap(exit);
        _game.Until(() => !intro.Alive());
        // Every exit closes the intro, but just the trial makes the player a subscriber.
        Assert.Equal(exit == "Trial", Player.IsVipSubcriptionPurchase);
    }

    [Theory]
    [InlineData("main")]
    [InlineData("plans")]
    public void The_second_half_of_a_double_click_buys_nothing(string body)
    {
        Remote.vipPaywallBody = body;
        Offer(_game);
        // The places are noted while the first offer is open, because the taps below hit a point
        // on the screen whatever lies there by then.
        var (buy, allPlans) = (_game.PlaceOf("Buy"), _game.PlaceOf("AllPlans"));
        _game.Tap("Close");
        VipSubcriptionCtrl.OpenVipSubPopup("song", "menu");
        // The offer is only 0.15 seconds old when the tap lands on its buy button, and that tap
        // must be ignored. The first tap on AllPlans comes later and opens the list; the second
        // follows after 0.1 seconds and must not buy what now lies under it.
        _game.Run(0.15);
        _game.Host.Tap(buy);
        _game.Run(0.5);
        _game.Host.Tap(allPlans);
        _game.Run(0.1);
        _game.Host.Tap(allPlans);
        Assert.Equal((true, false), (VipSubcriptionCtrl.IsShowAllPlans, Player.GetRemoveAds()));
    }

    [Fact]
    public void The_close_button_can_come_late_and_the_buy_buttons_can_carry_the_price()
    {
        var tests = AbtestController.Instance.listAllAbtestModel;
        tests.Add(new() { abName = "AB_PRICE_IN_BUTTON_VIP_SUB", focusOp = 0 });
        // Close may not be reached for the first two seconds, although the other buttons already
        // work.
        _game.Open(Scenes.VipSubPopup5, new DataOnLoad("diamond", "menu") { placement = "home", timeShowCloseBtn = 2 });
        Assert.False(GameDriver.CanReach("Close"));
        var body = GameDriver.Find<VipSubcriptionPopUp>();
        _game.Tap("AllPlans");
        _game.Tap("Week");
        // Choosing the week changes the label in the list, while the main page's button keeps the
        // monthly price.
        Assert.Equal(("$4.99/month", "Subscribe for $1.99 / week"), (body.textBtnVipSub.Text, body.textBtnVipSub2.Text));
        _game.Tap("Back");
        _game.Run(2);
        _game.Tap("Close");

        // With this test on, Close is missing altogether, so the Back key has to remain a way out.
        tests.Add(new() { abName = "AB_HIDE_CLOSE_BTN_VIP", focusOp = 0 });
        Offer(_game);
        Assert.False(GameDriver.CanReach("Close"));
        _game.Press(Keys.Back);
        Assert.False(ViewFramework.HasPopup);
    }

    [Fact]
    public void A_pager_can_advance_by_itself_and_stops_on_its_last_page()
    {
        AsMember(_game, StorePackage.VIP_subscription_1year);
        var carousel = GameDriver.Find<SnapScrollView>();
        (carousel.autoScroll, carousel.timeAutoScroll) = (true, 0.6f);
        // Four names give three pages, since the last one, download, sits at position 2. In 2.5
        // seconds there is time for four turns of 0.6, but the pager makes two and stops.
        carousel.Init(["playlist", "unknown", "ad", "download"]);
        _game.Run(2.5);
        Assert.Equal((2f, "download"), (carousel.progress, carousel.GetCurrentPageName()));
    }

    /// <summary>
    /// Moves the wall clock without running a frame; the game notices at the next step that reads
    /// the time.
    /// </summary>
    private void Advance(TimeSpan time) => _now += time;
}
