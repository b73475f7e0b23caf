/*
 * Checks when passes, discounts, banners, promotion videos and the first-week offer appear, when
 * they end and what they answer. Time is under the tests' control: the constructor puts a clock in
 * place that runs ahead by a shared offset, and Pass enlarges that offset. The number of song
 * starts is the other trigger, and small helpers set it and report whether an offer came up. They
 * close or settle what they opened where the next check depends on a clear screen.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Shop;

public sealed class PassTests : IDisposable
{
    private readonly GameDriver _game = new(20);
    private readonly EventLog _log = EventLog.Listen();
    /// <summary>
    /// The clock reads this field at each call, so raising it moves the time for the whole game at
    /// once.
    /// </summary>
    private TimeSpan _ahead;

    public PassTests()
    {
        // Field initializers run before the constructor body, so this wraps the clock that is in
        // place once the game exists.
        var clock = Clock.WallClock;
        Clock.WallClock = () => clock() + _ahead;
        UnaskedOffers.IsOn = true;
    }

    private static PlayerDataService Player => PlayerDataService.Instance;
    /// <summary>
    /// Asked anew at each use, because the access of song 122 changes between Vip and Play with the
    /// pass.
    /// </summary>
    private static SongAccess MembersSong => SongOffer.Of(GameDriver.Song(122)).Access;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_free_day_is_offered_once_a_day_ends_on_time_and_comes_again_much_later()
    {
        Assert.False(IsOffered(songStarts: 6), "Not on the day of the install.");
        Pass(TimeSpan.FromDays(1));
        // One day after the install 5 song starts are too few and 6 are enough. Declining then
        // blocks the offer until the next day.
        Assert.False(IsOffered(songStarts: 5));
        Assert.True(IsOffered(songStarts: 6));
        _game.Press(Keys.Back);
        Assert.False(IsOffered(songStarts: 7), "Declined today.");
        Pass(TimeSpan.FromDays(1));
        Assert.True(IsOffered(songStarts: 8));

        var popup = GameDriver.Find<VipPassByDayActivePopup>();
        // Accepting twice must start a single pass: the log has one activation and the time left
        // begins just below 24 hours, not 48.
        popup.OnBtnYes();
        popup.OnBtnYes();
        _game.Settle();
        _game.Press(Keys.Back);
        Assert.Equal(SongAccess.Play, MembersSong);
        Assert.Matches(@"VIP: 23:59:\d\d left", GameDriver.TextOf("PassTime"));
        Assert.Single(_log.Names, "VIP_activate");

        var endings = 0;
        VipPassController.OnUpdateStatusVipPass += () => endings++;
        // The steps add up to 23.9 and then 24.1 hours, so the pass is checked shortly before and
        // shortly after its end, and the status event may come once.
        Pass(TimeSpan.FromHours(23.9));
        Assert.True(Player.GetVipPass());
        Pass(TimeSpan.FromHours(0.2));
        Assert.Equal((1, SongAccess.Vip, false), (endings, MembersSong, GameDriver.CanReach("PassRunning")));
        Assert.True(GameDriver.CanReach("VipOffer"), "The top bar offers the membership again.");

        // After the pass has ended, 10 and 40 song starts are not enough. At 41 the benefits popup
        // is due, and at 42 the free day is offered again.
        Assert.False(IsOffered(songStarts: 10));
        Assert.False(IsOffered(songStarts: 40));
        Prefs.SetInt("song_start_total", 41);
        Assert.True(VipPassController.isShowBenefitsPopup);
        Assert.True(IsOffered(songStarts: 42));
    }

    [Fact]
    public void Claimed_hours_add_up_and_outlast_a_kill()
    {
        // A gift of 0 hours adds nothing and leaves no overlay open after the claim. The other two
        // make 48 hours, which the kill must not shorten.
        foreach (var hours in new[] { 24, 0, 24 })
        {
            _game.Open(Scenes.VipPassByDayActivePopup, hours);
            _game.Tap("Claim");
            Assert.Equal(hours > 0, Overlays.Any);
            ViewFramework.CloseAll();
        }

        _game.Restart(kill: true);
        Assert.Matches(@"47:59:\d\d", GameDriver.TextOf("PassTime"));
    }

    [Fact]
    public void The_discount_opens_on_the_third_day_counts_down_and_never_returns()
    {
        List<int> counts = [];
        MessageBus.Instance.Subscribe(MessageBusType.TimeDiscountVippassCountDown, message => counts.Add((int)message.data!));
        // The hours add up to 0, 24, 47 and 48, so the discount opens when two full days have
        // passed. ToList runs the steps in this order.
        Assert.Equal([false, false, false, true], new[] { 0, 24, 23, 1 }.Select(OpenAfter).ToList());
        // The countdown starts at one day, 86400 seconds, less the moment that has gone by since
        // it opened.
        Assert.InRange(counts[^1], 86398, 86400);
        Pass(TimeSpan.FromDays(1));
        _game.Run(2);
        // Zero is announced exactly once, although the game runs on for 2 seconds after the end.
        Assert.Single(counts, 0);
        Assert.False(OpenAfter(48));

        bool OpenAfter(int hours)
        {
            // Removes the previous discount, so that the answer is about the new one. A discount
            // that is not due is gone after a second, and IsSafe tells whether it is still there.
            SceneTree.Find<VippassDiscount>()?.Node.Destroy();
            Pass(TimeSpan.FromHours(hours));
            var discount = new Node("Discount").Add<VippassDiscount>();
            discount.InitVippassDiscount();
            _game.Run(1);
            return discount.IsSafe();
        }
    }

    [Fact]
    public void Banners_keep_their_interval_close_by_themselves_and_give_way_to_an_ad()
    {
        Assert.False(ShowsBar("result"), "The first waits for a whole interval.");
        // The result waits 4 seconds between banners and the home not at all, so two home banners
        // can follow each other below.
        var config = ConfigManager.Instance.configsFrb!.vipBarConfig;
        (config.resultInterval, config.homeInterval, config.showBannerTime) = (4, 0, 0.2f);
        _game.Run(4);
        VipBarHelper.HasRevived = true;
        Assert.True(ShowsBar("result"));
        Assert.Equal("banner3", _log.Last("vip_banner_show")["id"]);
        var sound = GameDriver.Find<VipBarPopup>().audioSource;
        _game.Until(() => sound.IsPlaying);
        // The display time of 0.2 is long over by now, so the playing sound is what keeps the
        // banner open.
        _game.Run(0.7);
        Assert.True(Overlays.Any, "It stays while its sound plays.");
        _game.Until(() => !Overlays.Any);
        Assert.False(ShowsBar("result"));

        // A longer display time keeps the banner on the screen until it is tapped.
        config.showBannerTime = 5;
        Assert.True(ShowsBar("home"));
        _game.Run(0.4);
        _game.Tap("VipBar");
        Assert.Equal("banner1", _log.Last("vip_banner_click")["id"]);
        ViewFramework.CloseAll();
        Assert.True(ShowsBar("home"));
        GameDriver.ChooseSong(GameDriver.Song(101));
        _game.Run(0.2);
        Assert.False(Overlays.Any, "It does not follow into a game.");

        Player.GetPlayerData().ActiveVipPassByDay(1);
        Assert.False(ShowsBar("home"));

        static bool ShowsBar(string place)
        {
            VipBarHelper.CheckAndShowBanner(place);
            // Reports whether anything lies over the screen, so an earlier overlay has to be
            // closed before the next call.
            return Overlays.Any;
        }
    }

    [Fact]
    public void The_video_answers_once_its_paywall_has_closed_and_never_for_a_member()
    {
        List<bool> answers = [];
        var shown = 0;
        MessageBus.Instance.Subscribe(MessageBusType.InhouseVideoAdsShown, _ => shown++);
        Assert.False(PromoteVIPVideoHelper.CheckAndShowPromoteVIPVideo("rw", "", answers.Add), "Not while offline.");
        Device.IsForcedOffline = false;
        Device.HasNetwork = static () => true;
        PromoteVIPVideoHelper.PromoteAdsConfig!.rewardTime = 2;
        Assert.False(PromoteVIPVideoHelper.CheckAndShowPromoteVIPVideo("is", "result", answers.Add), "Shipped without a chance.");
        Assert.True(PromoteVIPVideoHelper.CheckAndShowPromoteVIPVideo("rw", "reborn", answers.Add));
        // The second request finds a video already running. It returns true, but its callback gets
        // no answer and the logged placement remains "reborn".
        Assert.True(PromoteVIPVideoHelper.CheckAndShowPromoteVIPVideo("rw", "second", answers.Add));
        // Back does not stop a running video; it has to play to its end.
        _game.Press(Keys.Back);
        Assert.True(PromoteVIPVideoHelper.isShowing);
        _game.Until(() => !PromoteVIPVideoHelper.isShowing);
        ViewFramework.CloseAll();
        _game.Run(0.5);
        Assert.Equal("reborn", _log.Last("VideoAds_Show_promote01")["placement"]);

        // Closing this video before its end makes the answer false, and the message that a video
        // was shown is not sent a second time.
        PromoteVIPVideoHelper.ShowPromotionVideo("is", "cut", answers.Add);
        ViewFramework.CloseAll();
        _game.Run(0.5);
        Assert.Equal([true, false], answers);
        Assert.Equal(1, shown);
        Player.GetPlayerData().ActiveVipPassByDay(1);
        Assert.False(PromoteVIPVideoHelper.CheckAndShowPromoteVIPVideo("rw", "", answers.Add));
    }

    [Fact]
    public void The_first_week_is_offered_on_the_result_by_days_and_songs_and_is_bought_once()
    {
        Prefs.SetInt("song_start_total", 10);
        // Forces the day count to 7, so that being away from the result screen is the one reason
        // left for a refusal. The -1 below lifts it again.
        Prefs.SetInt("gm_force_offer_daydiff", 7);
        Assert.False(PayAsYouGoHelper.CheckAndShowOfferPopup(), "Only on the result screen.");
        Prefs.SetInt("gm_force_offer_daydiff", -1);
        _game.OpenScene(Scenes.ResultUI);
        _game.Run(3);
        Pass(TimeSpan.FromDays(4));
        Assert.False(ShowsAt(10));
        Pass(TimeSpan.FromDays(1));
        // On the fifth day the offer comes at 10, 35 and 60 song starts, 25 apart. At 85 a fourth
        // would be next, but three are the limit.
        Assert.Equal([false, true, false, true, true, false], new[] { 9, 10, 34, 35, 60, 85 }.Select(ShowsAt).ToList());
        Assert.Single(_log.Names, "paygoffer_show_1st");

        PayAsYouGoHelper.ShowOfferFromNotification();
        _game.Settle();
        Assert.Equal(("$1.99", "$0.99"), (GameDriver.Find("UsualPrice").Need<UiText>().ShownText, GameDriver.TextOf("OfferPrice")));
        _game.Tap("CloseButton");
        // Closing the offer raises a question first, and "No" returns to the offer, so Buy can
        // still be tapped.
        GameDriver.Find<MessagePopup>().OnNoBtnClicked();
        _game.Settle();
        _game.Tap("Buy");
        Assert.Equal((int)VIPSUBCRIPTION_TYPE.WEEK, Player.currentVipSubscription);
        Assert.Single(_log.Names, "paygoffer_purchased");
        Assert.False(Overlays.Any || PayAsYouGoHelper.IsActive);

        bool ShowsAt(int songStarts)
        {
            Prefs.SetInt("song_start_total", songStarts);
            var isShown = PayAsYouGoHelper.CheckAndShowOfferPopup();
            ViewFramework.CloseAll();
            _game.Run(0.3);
            return isShown;
        }
    }

    [Fact]
    public void The_rows_show_the_price_that_is_paid_and_follow_the_delivery()
    {
        // Joining the price test has to come before the rows are built, since they fix their price
        // and product when they are set up.
        AbtestController.Instance.listAllAbtestModel.Add(new AbTestModel { abName = nameof(ABName.AB_VIP_SUBCRIPTION) });
        var rows = PassSamples.Stack(_game, "Shop/Offers/VipPassItemController", "Home/Rows/VipPassItemControllerUGUI")
            .ConvertAll(row => row.Need<VipPassRow>());
        Assert.Equal(["$39.99", "Unlock"], rows.Select(row => row.lbPrice!.Text));
        _game.Tap(rows[0].btnPuschase);
        Assert.Equal("AB_VIP_10", _log.Last("user_purchase")["product_id"]);
        // The purchase was made in the first row, but the second must follow it as well.
        Assert.Equal((true, "VIP active"), (rows[0].puschasedObj!.Active, rows[1].lbPrice!.Text));
        Assert.Single(_log.Names, "menu_VIP_imp");
    }

    private void Pass(TimeSpan time)
    {
        // Calls add up through the shared offset. The install day is then worked out again, and a
        // short run lets timers and screens catch up.
        _ahead += time;
        Player.CalculateInstallDay0h(0);
        _game.Run(0.2);
    }

    private bool IsOffered(int songStarts)
    {
        Prefs.SetInt("song_start_total", songStarts);
        var isShown = ResultOffers.ShowFirstDue();
        _game.Settle();
        // ShowFirstDue is also true when some other offer comes up, so the name of the open popup
        // decides.
        return isShown && ViewFramework.CurrentPopup == nameof(VipPassByDayActivePopup);
    }
}
