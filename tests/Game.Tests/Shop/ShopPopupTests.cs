/*
 * Plays the shop and sale popups through a simulated game, as a player would by taps and key
 * presses. Each test starts its own GameDriver, sets balances and remote settings on the shared
 * singletons before the popup opens, then taps nodes by name and runs game time before it reads
 * labels, balances or logged events. Where a double purchase must be refused, the second request
 * goes straight to the controller or to the same spot on the screen. A restart with kill shows
 * what had been saved by then.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;
using static Starlume.Game.Tests.GameDriver;
using static Starlume.Game.Tests.Shop.ShopScreenSamples;

namespace Starlume.Game.Tests.Shop;

public sealed class ShopPopupTests
{
    private static PlayerDataService Player => PlayerDataService.Instance;
    /// <summary>
    /// Settings changed through this property act on the live configuration, so most tests change
    /// them before the popup or tab that reads them is shown.
    /// </summary>
    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb!;
    /// <summary>
    /// Searched for at each use, so it works only while the popup is open.
    /// </summary>
    private static ShopPopup Shop => Find<ShopPopup>();

    [Fact]
    public void Coins_are_exchanged_once_and_too_few_diamonds_lead_to_the_packages_of_the_same_popup()
    {
        using var game = new GameDriver();
        // Adds the difference, which may be negative, so the balance is exactly 109 whatever a new
        // player starts with. One purchase of 10 then leaves 99, one less than the 100 that the
        // next offer costs.
        Player.AddRuby(109 - Player.GetRuby(), false);
        var coins = Player.GetCoin();
        game.Tap("Coins");
        Assert.True(CanReach("FewCoins/Buy"));
        game.Tap("toCurrencies");
        game.Run(0.6);
        Assert.Equal(("x1100", "x100"), (TextOf("SomeCoins/Title"), TextOf("SomeCoins/Buy/label")));
        game.Tap("FewCoins/Buy");
        // A second request for the same offer right after the tap. If it were accepted, the
        // balance would show 89 diamonds and 200 more coins.
        Find<CoinShopController>().OnBuyCoin(0);
        game.Run(1.1);
        // Reads the numbers on display rather than the stored balance, so the run before it has to
        // give the counters time to arrive.
        Assert.Equal((coins + 100L, 99L), (Shop.txtCoin.Value, Shop.txtRuby.Value));

        game.Tap("SomeCoins/Buy");
        game.Run(0.6);
        // One overlay proves that the popup changed its tab instead of opening a second shop on
        // top.
        Assert.Single(Overlays.All);
        Assert.Equal((TabShopType.Packages, "Not enough diamonds"), (Shop.CurTabShopType, TextOf("ShopPopup/Notice")));
        Assert.True(CanReach("FreeDiamonds/Collect"));
        game.Tap("LargePack/Buy");
        // Nothing runs between the tap and the kill, so the 120 diamonds must be saved as part of
        // the purchase. The coins prove that the refused offer gave nothing.
        game.Restart(kill: true);
        Assert.Equal((coins + 100, 99 + 120), (Player.GetCoin(), Player.GetRuby()));
    }

    [Fact]
    public void Tabs_chosen_in_the_middle_of_slides_leave_one_tab_with_its_rows_in_place()
    {
        using var game = new GameDriver();
        StartSale(game).Open(Scenes.ShopPopup, OpenShopData.Create(ShopItemType.Coin, "Notice"));
        // The fixed seed repeats the same choices in every run, so a failure can be reproduced.
        var random = new Random(3);
        for (var round = 0; round < 12; round++)
        {
            for (var i = 0; i < 4; i++)
            {
                // The upper bound is exclusive, so the tabs 1 to 4 are chosen. About one choice in
                // five is forced.
                Shop.setShowTab((TabShopType)random.Next(1, 5), isForce: random.Next(5) == 0);
                // Waits 0, 0.08, 0.16 or 0.24, so the next choice can arrive in the same frame or
                // while rows still move.
                game.Run(random.Next(4) * 0.08);
            }

            // Longer than the 0.6 that other tests grant a single tab change, so the last slide
            // has ended before positions are checked.
            game.Run(0.7);
            var shown = Assert.Single(Shop.tabs, tab => tab.Node.Active);
            Assert.Equal(Shop.CurTabShopType, shown.type);
            // Rows that an interrupted slide left off centre would fail here. Half a unit is
            // allowed for rounding.
            Assert.All(shown.itemsMove.Where(row => row.Active), row => Assert.Equal(Screen.Width / 2, row.ScreenBounds().Center.X, 0.5));
        }

        // The popup was opened with a notice, which must not outlast the tab changes.
        Assert.False(Shop.txtNotEnough.Node.Active);
    }

    [Fact]
    public void A_plan_marks_itself_and_the_shorter_ones_and_the_thanks_come_once()
    {
        using var game = new GameDriver();
        var log = EventLog.Listen();
        game.Open(Scenes.ShopPopup, ShopItemType.NoAds);
        Assert.Equal("per week", TextOf("Week/Period"));
        game.Tap("NoAds/Buy");
        // The first purchase brings the thanks, which must be closed before the rows below can be
        // tapped.
        game.WaitFor(Scenes.MessageInviteFriends);
        game.Press("Escape");
        Assert.Equal("Purchased", TextOf("NoAds/Buy/label"));

        game.Tap("Month/Buy");
        game.Run(0.6);
        // The second purchase in the same session must not bring the thanks again.
        Assert.False(IsOpen(Scenes.MessageInviteFriends));
        Assert.Equal(36, Player.currentVipSubscription);
        // The rows stand in the order week, month, year. Owning the month disables the week as
        // well, since it is shorter, while the year stays for sale.
        Assert.Equal([false, false, true],
            Find<TabPackagesShop>().shopVipPasseAb.Select(row => row.btnIap.Node.Need<UiButton>().Interactable));
        Assert.Equal("Then $29.99 a year", TextOf("Year/Period"));
        var click = log.Last("sub_offer_click");
        // The values of the event are strings, so the count is compared with "1" and not with a
        // number.
        Assert.Equal(("diamond", "VIP_subscription_1month", "1"), (click["screen"], click["productId"], click["accumulated_count"]));
    }

    [Fact]
    public void Outside_the_test_of_plans_the_pass_is_sold_at_the_price_that_it_shows()
    {
        using var game = new GameDriver();
        // Without this entry the popup sells the single pass instead of the plans, so it must go
        // before the popup opens.
        AbtestController.Instance.listAllAbtestModel.RemoveAll(test => test.abName == nameof(ABName.AB_VIP_SUBCRIPTION));
        game.Open(Scenes.ShopPopup, ShopItemType.VipPass);
        Assert.False(CanReach("Month/Buy"));
        // 90061 seconds are 86400 + 3600 + 60 + 1, which is shown as 1.01:01:01: one day, one
        // hour, one minute and one second.
        MessageBus.Annouce(new Message(MessageBusType.TimeDiscountVippassCountDown, 90061));
        game.Run(0.1);
        Assert.Equal(("$39.99", "Offer ends in 1.01:01:01"), (TextOf("VipPass/Buy/label"), TextOf("VipPass/Detail")));
        game.Tap("VipPass/Buy");
        Assert.True(Player.GetVipPassNoLimmit());
        // The amount booked as income must equal the price on the button.
        Assert.Equal(39.99f, Prefs.GetFloat("INC_PRICE"));
    }

    [Fact]
    public void Offers_are_counted_at_each_showing_and_a_bought_pack_leaves_every_tab()
    {
        using var game = new GameDriver();
        // Listening starts before the popup opens, because the first tab already logs its own
        // impressions.
        var log = EventLog.Listen();
        // Exactly the price of the pack that is bought with diamonds below, so the balance ends at
        // 0.
        Player.AddRuby(30 - Player.GetRuby(), false);
        Open(StartSale(game), "toOffers");
        // One impression for each of the three packs that the tab lists.
        Assert.Equal(3, Seen("shop_songpack_sale_imp"));
        // The diamonds stand on the first tab, too.
        Assert.Equal((2, 2, 1), (Seen("shop_removeads_sale_imp"), Seen("shop_diamond_sale_imp"), Seen("shop_diamond_imp")));
        Assert.Equal(["Dance Floor", "Grand Drama", "Fast Fingers"], Packs());
        Assert.True(CanReach("SaleDiamonds/Buy") && CanReach("OffersTab/NoAds/Buy"));

        Show("toItems");
        game.Tap("BuyWithDiamonds");
        // Pack 4 is the one that the toast below calls Quiet Night.
        Assert.Equal((0, true), (Player.GetRuby(), Player.IsBoughtPack(4)));
        Assert.StartsWith("Quiet Night", ToastMessage.Instance.text.Text);
        Show("toOffers");
        // Coming back to the tab counts its three packs again: 3 + 3 = 6.
        Assert.Equal(6, Seen("shop_songpack_sale_imp"));
        game.Tap("OffersTab/SongPack/Buy");
        game.WaitFor(Scenes.MessageInviteFriends);
        game.Press("Escape");
        Assert.Equal("songpack_popular_pack1_sale", log.Last("user_purchase")["package"]);
        Assert.StartsWith("Dance Floor", ToastMessage.Instance.text.Text);
        // Checked without changing the tab, so the bought row must leave the open list at once.
        Assert.Equal(["Grand Drama", "Fast Fingers"], Packs());
        Show("toItems");
        // This tab also lists a pack that is not on sale. Both bought packs are missing, though
        // one was bought on the other tab.
        Assert.Equal(["Grand Drama", "Fast Fingers", "Around the Campfire"], Packs());

        Remote.testingWeeklySale_Christmas = false;
        // Both switches are needed: the first ends the sale that StartSale forced, the second
        // turns the sale off. The tab reads them when it is shown again.
        Remote.offSale_Christmas = true;
        Show("toOffers");
        Assert.Equal(["noOffers"], Find<TabOffersShop>().tfContentSongPack.Children.Where(row => row.Active).Select(row => row.TemplateId));

        // Counts since the listening began, so later expectations include the earlier showings.
        int Seen(string impression) => log.Names.Count(name => name == impression);

        static IEnumerable<string> Packs() => Shop.Node.AllInChildren<SongPackOfferItem>().Select(row => row.title.Text);

        void Show(string tab)
        {
            game.Tap(tab);
            game.Run(0.6);
        }
    }

    /// <summary>
    /// The cases cover a pack for diamonds, a pack for money, the starter pack and the weekend
    /// sale. In each, removing the bought row can move another button under the pointer.
    /// </summary>
    [Theory]
    [InlineData("toItems", "BuyWithDiamonds")]
    [InlineData("toItems", "ItemsTab/SongPack/Buy")]
    [InlineData("toOffers", "StarterPack/Buy")]
    [InlineData("weekend", "")]
    public void A_double_click_does_not_buy_the_row_that_takes_the_place_of_the_bought_one(string tab, string button)
    {
        using var game = new GameDriver();
        var log = EventLog.Listen();
        Player.AddRuby(100 - Player.GetRuby(), false);
        Player.SetRemoveAds(1);
        if (tab == "weekend") OpenSale(game);
        else Open(StartSale(game), tab);
        // The place is taken once, before the first click. Looking the button up again would
        // follow the bought row instead of hitting whatever has moved there.
        var place = tab == "weekend" ? game.PlaceOf(Find<IAPSalePopUp>().gridContan.Children[1].Find("Buy")!) : game.PlaceOf(button);
        for (var click = 0; click < 2; click++)
        {
            // Taps a point on the screen, not a named button, so the second click may reach
            // another row or nothing.
            game.Host.Tap(place);
            game.Run(0.15);
        }

        var isStarter = tab == "toOffers";
        // The starter pack adds no song pack, so any entry there would come from a neighbouring
        // row. Elsewhere one entry is the purchase itself.
        Assert.Equal(isStarter ? 0 : 1, Player.GetPlayerData().songpack_buy.Count);
        // The pack for diamonds costs 30, so two purchases would leave 40 instead of 70.
        Assert.Equal(button == "BuyWithDiamonds" ? 70 : 100, Player.GetRuby());
        Assert.Equal(tab == "toItems" ? 1 : 0, log.Names.Count(name => name.StartsWith("songpack", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_member_collects_the_shop_s_diamonds_once_a_day_and_the_gift_once()
    {
        using var game = new GameDriver();
        var diamonds = Player.GetRuby();
        Open(game, "toCurrencies");
        // A pass that begins while the shop is open.
        Player.GetPlayerData().ActiveVipPassByDay(48);
        game.Run(0.2);
        game.Tap("FreeDiamonds/Collect");
        // Asks for the diamonds again behind the button. The gain must stay at 5.
        Find<RubyShopController>().ShowVideoAds();
        Assert.Equal((diamonds + 5, "taken"), (Player.GetRuby(), Find<RubyShopController>().freeRubyVS.Current));
        game.Press("Escape");

        // Worked out once, so the clock then stands still at a moment more than a day ahead.
        var tomorrow = Clock.UtcNow.AddHours(25);
        Clock.WallClock = () => tomorrow;
        Open(game, "toCurrencies");
        Assert.Equal("ready", Find<RubyShopController>().freeRubyVS.Current);
        game.Open(Scenes.GiftPopUp);
        // A member gets the gift without a video, so only the button that collects is offered.
        Assert.False(CanReach("GiftPopUp/Watch"));
        game.Tap("GiftPopUp/Collect");
        // A second collection of the same gift, which must add nothing.
        Find<GiftPopUp>().OnCollect();
        game.Restart(kill: true);
        // The free diamonds of the second day are ready but not collected, so the 5 count only
        // once.
        Assert.Equal(diamonds + 5 + Remote.videoAdsSpecialGiftRuby, Player.GetRuby());
    }

    [Fact]
    public void Without_money_or_without_currencies_the_shop_offers_nothing_for_them()
    {
        using var game = new GameDriver();
        string[] forMoney = ["Month/Buy", "NoAds/Buy", "LargePack/Buy", "toOffers"];
        Remote.defaultConfig.enableIAPChina = false;
        game.Open(Scenes.ShopPopup, ShopItemType.Diamond);
        // With purchases for money turned off, these buttons must be out of reach on the tab that
        // opens, along with the way to the offers.
        Assert.DoesNotContain(forMoney, CanReach);
        game.Tap("toCurrencies");
        game.Run(0.6);
        // Coins are paid with diamonds, so they stay on sale when packs for money do not.
        Assert.Equal((false, true), (CanReach("LargePack/Buy"), CanReach("FewCoins/Buy")));
        game.Press("Escape");

        Remote.defaultConfig.enableIAPChina = true;
        Remote.defaultConfig.removeAllCurrency = true;
        // Opened afresh, so that the new settings apply to the whole popup.
        game.Open(Scenes.ShopPopup, ShopItemType.Diamond);
        // Of the five names, the diamond pack and the way to the currencies drop out. The result
        // keeps the order of the candidates.
        Assert.Equal(["Month/Buy", "NoAds/Buy", "toOffers"], forMoney.Append("toCurrencies").Where(CanReach));
        game.Tap("toItems");
        game.Run(0.6);
        // Song packs for money remain, while single songs and packs for diamonds go, as they need
        // a currency.
        Assert.Equal((false, false, true), (CanReach("moreSongs"), CanReach("BuyWithDiamonds"), CanReach("SongPack/Buy")));
    }

    [Fact]
    public void The_way_back_from_the_single_songs_leads_to_the_shop_and_a_game_closes_both()
    {
        using var game = new GameDriver();
        Player.AddRuby(1000, false);
        Open(game, "toItems");
        game.Tap("moreSongs");
        game.Press("Escape");
        // This tap succeeds only if Escape led back to the shop with its button in reach.
        game.Tap("moreSongs");
        Find<SongControllerInShop>().wrap.RowAt(0)!.Need<SongItemShop>().BuySongInShop();
        game.Settle();
        game.Tap("PlayNow");
        game.WaitFor(Scenes.GamePlay);
        // The song shop was opened from the popup, so starting the game must close both of them.
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void In_december_the_offers_hold_the_seasonal_pack_and_a_pass_on_sale_is_sold_at_its_sale_price()
    {
        using var game = new GameDriver();
        var saturday = new DateTimeOffset(2031, 12, 6, 18, 0, 0, TimeSpan.Zero);
        // The server time alone starts the sale here; StartSale is not called.
        GlobalService.Instance.SaveCurrentTimeServer(saturday.ToUnixTimeMilliseconds());
        AbtestController.Instance.listAllAbtestModel.RemoveAll(test => test.abName == nameof(ABName.AB_VIP_SUBCRIPTION));
        Remote.listIAPSale_Christmas = ["AB_VIP_15_sale,41"];
        Open(game, "toOffers");
        // The seasonal pack is offered in place of the starter pack.
        Assert.False(CanReach("StarterPack/Buy"));
        game.Tap("SeasonalPack/Buy");
        game.Run(0.6);
        while (IsOpen(Scenes.MessageInviteFriends)) game.Press("Escape");
        Assert.Equal((true, false), (Player.CheckBuyPackage(StorePackage.pack_christmas), CanReach("SeasonalPack/Buy")));

        // Listening starts after the seasonal pack, so the last purchase in the log can only be
        // the pass.
        var log = EventLog.Listen();
        game.Tap("OffersTab/VipPass/Buy");
        // The log names the sale package, while the player receives the full pass.
        Assert.Equal(("AB_VIP_15_sale", true), (log.Last("user_purchase")["package"], Player.GetVipPassNoLimmit()));
    }

    [Fact]
    public void Keys_and_free_continues_are_sold_where_the_sale_lists_them()
    {
        using var game = new GameDriver();
        Remote.listIAPSale_Christmas = ["UNLIMITED_LIFE_sale,41", "GACHA_KEY_MEDIUM_sale,652", "GACHA_KEY_BIG_sale,652"];
        Open(StartSale(game), "toOffers");
        Assert.Equal(("$1.79", "-40%"), (TextOf("SaleRevives/Buy/sale"), TextOf("SaleRevives/Buy/tag/label")));
        game.Tap(
            Find<TabOffersShop>().tfContentSongPack.AllInChildren<SalePackageRow>().Single(row => row.title?.Text == "x15").btnIap.Node);
        game.Run(0.2);
        // Only the keys are bought, yet the row of continues reads Purchased, because they come
        // along with this pack.
        Assert.Equal((15, "Purchased"), (Player.GetGachaKey(), TextOf("SaleRevives/Buy/label")));
    }

    [Fact]
    public void Coming_home_on_a_december_weekend_shows_the_seasonal_sale_once()
    {
        using var game = new GameDriver();
        // Lets the game open popups by itself, which this test needs and which could cover the
        // screen in others.
        UnaskedOffers.IsOn = true;
        GlobalService.Instance.SaveCurrentTimeServer(new DateTimeOffset(2031, 12, 6, 18, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds());
        // A player with too few started songs is not shown offers.
        Prefs.SetInt("song_start_total", 3);
        var showings = 0;
        // Other popups come first, one for each arrival.
        for (var arrival = 0; arrival < 4; arrival++)
        {
            // Leaving for a song makes the next home scene count as a new arrival.
            game.LoadSong();
            game.OpenScene(Scenes.MergeSceneUI_3);
            game.Run(1);
            // The search may find nothing, so the result is tested with Alive before it counts.
            if (SceneTree.Find<ChristmasSalePopup>().Alive()) showings++;
            for (var i = 0; i < 3 && Overlays.Any; i++) game.Press("Escape");
        }

        Assert.Equal(1, showings);
    }

    [Fact]
    public void Diamonds_bought_over_a_lost_game_pay_for_its_continue()
    {
        using var game = new GameDriver();
        // Starts at 0, so the first tap on Diamonds cannot pay and leads to the shop.
        Player.AddRuby(-Player.GetRuby(), false);
        var core = game.PlaySong();
        game.WaitFor(Scenes.ContinuePopupABApr1);
        game.Tap("Diamonds");
        game.Tap("SmallPack/Buy");
        game.WaitFor(Scenes.MessageInviteFriends);
        game.Press("Escape");
        // A long stay in the shop must not let the offer to continue run out underneath.
        game.Run(10);
        game.Press("Escape");
        game.Tap("Diamonds");
        // The small pack gives 50 and the continue costs 5, so 45 remain. The song must go on from
        // the same core.
        Assert.Equal((45, false), (Player.GetRuby(), core.isEnded));
    }

    [Fact]
    public void A_sale_whose_art_comes_late_leaves_the_song_alone_and_waits_for_the_home()
    {
        using var game = LocalServices.StartGame();
        StartSale(game);
        // Counts three started songs, so the player is no longer new and the sale may appear.
        for (var i = 0; i < 3; i++) GlobalService.Instance.GetSongStartTotal(addOne: true);
        (LocalServices.Fault, LocalServices.FaultPath) = (ServiceFault.Slow, "iapsale");
        UnaskedOffers.IsOn = true;
        // Asks for the sale while its pictures are slow, then the song starts before they have
        // arrived.
        WeekendSale.Open();
        game.LoadSong();
        LocalServices.Fault = ServiceFault.None;
        game.Until(() => !Background.IsBusy);
        game.Run(1);
        // The request has ended by now, so a popup would have opened over the song if the sale did
        // not check where the player is.
        Assert.False(Overlays.Any);
        // The first arrival after the start brings no popups.
        for (var arrival = 0; arrival < 2; arrival++)
        {
            game.OpenScene(Scenes.MergeSceneUI_3);
            game.Run(2);
            if (arrival == 0) game.LoadSong();
        }

        game.Until(() => Overlays.Top?.Node.Name == nameof(Scenes.IAPsale));
    }

    [Fact]
    public void Both_sales_skip_what_is_owned_or_unknown_and_the_home_shows_the_sale_once_a_weekend()
    {
        using var game = new GameDriver();
        StartSale(game);
        // One name that the store does not know, which the sale has to skip without failing.
        Remote.listIAPSale.AddRange(["nonsense", "AB_VIP_15_sale"]);
        Remote.listIAPSale_Christmas.Add("tier1DiamondPackage_sale");
        UnaskedOffers.IsOn = true;
        Assert.False(HomePopup.ShowNext(), "A new player is left alone.");
        for (var i = 0; i < 3; i++) GlobalService.Instance.GetSongStartTotal(addOne: true);
        Assert.True(HomePopup.ShowNext());
        // ShowNext returns before the popup is visible, as the pictures are fetched first.
        game.WaitFor(Scenes.IAPsale);
        var grid = Find<IAPSalePopUp>().gridContan;
        Assert.Equal(5, grid.Children.Count);
        game.Tap(grid.Children[2].Find("Buy")!);
        game.Run(0.2);
        Assert.Equal(["120 diamonds", "Grand Drama", "Fast Fingers"],
            grid.AllInChildren<IAPPupUpSaleItem>().Select(item => item.lblTile.Text));
        game.Tap("SaleItem/Buy");
        // Buying has led on to the shop popup, so two presses of Escape follow, one for each
        // popup.
        Assert.Equal(nameof(Scenes.ShopPopup), ViewFramework.CurrentPopup);
        game.Press("Escape");
        game.Press("Escape");
        // The sale has been shown on this weekend and must not come again.
        Assert.False(HomePopup.ShowNext());

        // Opened directly, without asking HomePopup, so the limit of one showing does not apply.
        WeekendSale.OpenSeasonal();
        game.Until(() => Overlays.Any);
        game.Settle();
        var list = Find<ChristmasSalePopup>().container;
        game.Tap(list.Children[1].Find("End/Buy")!);
        game.Run(0.2);
        Assert.Equal(
            ["120 diamonds for less", "Song pack: Fast Fingers", "Offers: 50"],
            list.AllInChildren<ItemView>().Select(view => view.txtDescription!.Text));
    }
}
