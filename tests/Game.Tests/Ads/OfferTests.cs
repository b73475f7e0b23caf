/*
 * Drives the diamond offer rows, the prompt to a player who cannot pay, the offer wall and the
 * cross promotions through a running game. Each test but the last starts its own GameDriver,
 * brings a row into view with ScrollTo and then taps it or calls its click handler. ScrollTo gives
 * null when the list has no such row, and the tests use that to prove a row's absence. Results are
 * read as differences in the diamond balance, popups, opened links and logged event names.
 */
using Starlume.Engine;
using static Starlume.Game.Tests.Ads.AdPlaceSamples;

namespace Starlume.Game.Tests.Ads;

public sealed class OfferTests
{
    /// <summary>
    /// Reads the balance anew at each access, so a condition passed to Until sees a payment as soon
    /// as it lands.
    /// </summary>
    private static int Diamonds => PlayerDataService.Instance.GetRuby();
    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb!;

    [Fact]
    public void The_rows_pay_for_a_video_and_the_one_time_row_never_returns()
    {
        using var game = new GameDriver(20);
        var before = Diamonds;
        ScrollTo<OfferItemSonglist>(game);
        game.Tap("OfferItemSonglist/WatchOffer");
        // The balance alone is not enough: the card must be gone too, or the next scroll and tap
        // would happen while it still covers the list.
        game.Until(() => Diamonds == before + 5 && !AdCard.IsOpen);

        Assert.NotNull(ScrollTo<OfferItemSonglistOncetime>(game));
        game.Tap("OfferItemSonglistOncetime/WatchOffer");
        // The plain row paid 5 and this one pays 50, hence 55. The restart that follows proves
        // that both the balance and the row's removal were stored.
        game.Until(() => Diamonds == before + 55 && SceneTree.Find<OfferItemSonglistOncetime>() == null);
        game.Restart();
        Assert.Null(ScrollTo<OfferItemSonglistOncetime>(game));
        Assert.Equal(before + 55, Diamonds);
    }

    [Fact]
    public void The_one_time_row_goes_even_if_it_is_scrolled_away_while_it_fades()
    {
        using var game = new GameDriver(20);
        var row = ScrollTo<OfferItemSonglistOncetime>(game)!;
        row.ShowOfferwallButtonClicked();
        // A canvas that no longer reacts marks the start of the fade. Scrolling away at that
        // moment takes the row out of view before the fade can end, and the row must still be gone
        // for good.
        game.Until(() => !row.fadeCanvas.Interactable);
        ScrollTo<OfferItemSonglist>(game);
        game.Run(1.5);
        Assert.Null(ScrollTo<OfferItemSonglistOncetime>(game));
    }

    [Fact]
    public void A_member_collects_each_offer_once()
    {
        using var game = new GameDriver(20);
        PlayerDataService.Instance.SetVipPass(1);
        MessageBus.Annouce(new Message(MessageBusType.OnRefreshSonglist));
        var before = Diamonds;
        ClickTwice(ScrollTo<OfferItemSonglist>(game)!);
        Assert.Equal((before + 5, "Collected"), (Diamonds, GameDriver.Find<OfferItemSonglist>().collectVS.Current));
        ClickTwice(ScrollTo<OfferItemSonglistOncetime>(game)!);
        Assert.Equal((before + 55, false), (Diamonds, AdCard.IsOpen));

        // Both calls come with no time between them, so the second arrives before any animation or
        // refresh could disable the button. A handler that relied on those would pay twice, 10
        // instead of 5 for the first row.
        void ClickTwice(DiamondOfferRow row)
        {
            row.ShowOfferwallButtonClicked();
            row.ShowOfferwallButtonClicked();
            game.Run(0.3);
        }
    }

    [Fact]
    public void A_row_in_view_follows_a_day_pass_from_its_start_to_its_end()
    {
        using var game = new GameDriver(20);
        var now = Clock.UtcNow;
        // The clock returns the captured variable, so it stands still until the test assigns a new
        // time. Between Collect and Video the row is never scrolled or rebuilt by the test; it has
        // to notice the end of the pass by itself.
        Clock.WallClock = () => now;
        var row = ScrollTo<OfferItemSonglist>(game)!;
        PlayerDataService.Instance.GetPlayerData().ActiveVipPassByDay(1);
        game.Run(0.2);
        Assert.Equal("Collect", row.collectVS.Current);
        row.ShowOfferwallButtonClicked();
        now = now.AddHours(2);
        game.Run(0.2);
        Assert.Equal("Video", row.collectVS.Current);
    }

    /// <summary>
    /// A price of 500 is out of reach in every row. Without a threshold nobody is prompted; with
    /// 50, a balance of 30 is prompted at attempts 2, 5 and 8, and a balance of exactly 50 is not,
    /// because the comparison is strict.
    /// </summary>
    [Theory]
    [InlineData(null, 30, "")]
    [InlineData(50, 30, "2 5 8")]
    [InlineData(50, 50, "")]
    public void Every_third_attempt_to_buy_prompts_a_poor_player_unless_shipped_off(int? threshold, int diamonds, string prompted)
    {
        using var game = new GameDriver(20);
        Remote.useOfferWall = true;
        if (threshold is { } value) ConfigManager.Instance.configs!.rubyLessThanToshowOffser = value;
        // Adding the difference to the current balance lands on the wanted number whatever the
        // game starts with.
        PlayerDataService.Instance.AddRuby(diamonds - Diamonds, false);
        // The query is lazy: the eight attempts happen only when Join walks through it below. The
        // counter must therefore be read after that, and a second walk would make eight more
        // attempts.
        var attempts = Enumerable.Range(1, 8).Where(_ =>
        {
            SongPurchase.Ask(GameDriver.Song(101), new SongOffer(SongAccess.Diamonds, 500));
            var isPrompted = SceneTree.Find<MessageBoxPopupNew>() != null;
            // A prompt left open would be found again at the next attempt and counted twice.
            ViewFramework.CloseAll();
            game.Run(0.4);
            return isPrompted;
        });
        Assert.Equal(prompted, string.Join(' ', attempts));
        // The counter rises at each attempt, prompted or not.
        Assert.Equal(8, Prefs.GetInt(GameConsts.COUNT_BUY_PREMIUMSONGS));
    }

    [Fact]
    public void The_offer_wall_times_out_unless_it_is_reset()
    {
        using var game = new GameDriver(10);
        AdHelper.Instance.ShowOfferWall("test");
        game.Run(7);
        AdHelper.Instance.ResetOfferWall(isError: false);
        // The second wall is seven seconds old at the first check, but fourteen have passed since
        // the first wall. A timer that survived the reset would have fired by then; the new one
        // must fire before nine seconds.
        AdHelper.Instance.ShowOfferWall("test");
        game.Run(7);
        Assert.False(Overlays.Any);
        game.Run(2);
        Assert.Equal(("MessageBoxPopup", false), (ViewFramework.CurrentPopup, SceneManager.Instance.blockBackBtn));
    }

    [Fact]
    public void Only_a_tester_gets_promotions()
    {
        using var game = new GameDriver(20);
        Assert.Null(ScrollTo<ItemCrossPromotionSongList_UI>(game));
        Assert.Empty(GlobalService.Instance.crossPM.GetNewDataCross());
        Assert.Null(ConfigManager.Instance.configs!.crosspromotion);

        List<string> opened = [];
        // Takes the place of the system's link opener, so the test records the links and no
        // browser starts.
        Device.Opener = link =>
        {
            opened.Add(link.AbsoluteUri);
            return true;
        };
        // Running this entry of the tester's menu is what brings the promotions in: the row that
        // was missing at the start is found at the end.
        GMRow.All().OfType<GMCall>().Single(row => row.Label == "Native ad slot").Run();
        game.Settle();
        game.Tap("OpenNativeAd");
        game.Tap("OpenNativeAd");
        Assert.Equal([Deployment.FanPage, Deployment.MusicService], opened);
        Assert.NotNull(ScrollTo<ItemCrossPromotionSongList_UI>(game));
    }

    [Fact]
    public void A_promotion_logs_each_appearance_and_moves_on_after_a_click()
    {
        using var game = new GameDriver(20);
        List<string> opened = [];
        Device.Opener = link =>
        {
            opened.Add(link.Host);
            return true;
        };
        Remote.crossPromotionStore = ["##https://a.example##a_click#A#a_popup#a_list", "#",
            "##https://b.example##b_click#B#b_popup#b_list"];
        SamplePromotions.Load();
        var log = EventLog.Listen();
        var row = ScrollTo<ItemCrossPromotionSongList_UI>(game)!;
        game.Run(0.5);
        // The row has been in view for half a second, yet the appearance is logged once and not
        // with each frame.
        Assert.Single(log.Names, name => name.EndsWith("_list"));
        game.Tap(row.Node);
        game.Tap(row.Node);
        // Which promotion comes first is left to chance, so links and click events are sorted
        // before they are compared. Two taps on the same row must reach both promotions.
        Assert.Equal(["a.example", "b.example"], opened.Order());
        Assert.Equal(["a_click", "b_click"], log.Names.Where(name => name[1..] == "_click").Order());
        Assert.Equal(Remote.crossPromotionStore.Take(1), GlobalService.Instance.crossPM.GetNewDataCross());

        // Cut at each #, this text has five parts: two empty ones, the link, another empty one and
        // the click event. The row refuses it. The next text has seven parts and is accepted; only
        // the eighth, the event for the list, is missing and stays empty.
        const string fiveFields = "##file:///bin/sh##c_click";
        Assert.False(row.Init(fiveFields));
        Assert.True(row.Init("##https://d.example##d_click#D#d_popup"));
        Assert.Equal("", row.customEventImp);
        Remote.crossPromotionStore.Add(fiveFields);
        game.Open(Scenes.CrossPromotionPopup);
        var items = GameDriver.Find<CrossPromotionPopup>().Node.AllInChildren<ItemCrossPromotion>();
        // The store now holds four texts, but the popup shows three items. Only two of them log an
        // appearance, and a tap on the third opens no link.
        Assert.Equal(3, items.Count);
        Assert.Equal(["a_popup", "b_popup"], log.Names.Where(name => name[1..] == "_popup"));
        game.Tap(items[2].Node);
        Assert.Equal(2, opened.Count);
    }

    /// <summary>
    /// The record "seen" is ruled out by its preference and "other" because it is not enabled for
    /// the platform. That leaves a and b, once each in either order, and the default for the
    /// remaining two of the four draws.
    /// </summary>
    [Fact]
    public void The_native_slot_shows_each_record_once_and_then_the_default()
    {
        using var host = new Headless();
        Prefs.SetInt("seen", 1);
        var config =
            new NativeAdConfig
            {
                crossdefault = Record("default"),
                data = [Record("a"), Record("b"), Record("seen"), new() { crossname = "other" }],
            };
        var shown = Enumerable.Range(0, 4).Select(_ =>
        {
            // Each call changes the configuration's current record and what is left to show, so
            // the draws depend on one another and must run in sequence.
            config.ResetAndRandomNewCross();
            return config.currentcross!.crossname;
        });
        Assert.Matches("^(a b|b a) default default$", string.Join(' ', shown));

        static CrossPromotionModel Record(string name) => new() { crossname = name, enableinandroid = true };
    }
}
