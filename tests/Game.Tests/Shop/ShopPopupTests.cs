using Starlume.Engine;
using static Starlume.Game.Tests.GameDriver;
using static Starlume.Game.Tests.Shop.ShopScreenSamples;

namespace Starlume.Game.Tests.Shop;

public sealed class ShopPopupTests
{
    private static PlayerDataService Player => PlayerDataService.Instance;
    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb!;
    private static ShopPopup Shop => Find<ShopPopup>();

    [Fact]
    public void Coins_are_exchanged_once_and_too_few_diamonds_lead_to_the_packages_of_the_same_popup()
    {
        using var game = new GameDriver();
        Player.AddRuby(109 - Player.GetRuby(), false);
        var coins = Player.GetCoin();
        game.Tap("Coins");
        game.Tap("toCurrencies");
        game.Run(0.6);
        Assert.Equal(("x1100", "x100"), (TextOf("SomeCoins/Title"), TextOf("SomeCoins/Buy/label")));
        game.Tap("FewCoins/Buy");
        Find<CoinShopController>().OnBuyCoin(0);
        game.Run(1.1);
        Assert.Equal((coins + 100L, 99L), (Shop.txtCoin.Value, Shop.txtRuby.Value));

        game.Tap("SomeCoins/Buy");
        game.Run(0.6);
        Assert.Single(Overlays.All);
        Assert.Equal((TabShopType.Packages, "Not enough diamonds"), (Shop.CurTabShopType, TextOf("ShopPopup/Notice")));
        game.Tap("LargePack/Buy");
        game.Restart(kill: true);
        Assert.Equal((coins + 100, 99 + 120), (Player.GetCoin(), Player.GetRuby()));
    }

    [Fact]
    public void Tabs_chosen_in_the_middle_of_slides_leave_one_tab_with_its_rows_in_place()
    {
        using var game = new GameDriver();
        StartSale(game).Open(Scenes.ShopPopup, OpenShopData.Create(ShopItemType.Coin, "Notice"));
        var random = new Random(3);
        for (var round = 0; round < 12; round++)
        {
            for (var i = 0; i < 4; i++)
            {
                Shop.setShowTab((TabShopType)random.Next(1, 5), isForce: random.Next(5) == 0);
                game.Run(random.Next(4) * 0.08);
            }

            game.Run(0.7);
            var shown = Assert.Single(Shop.tabs, tab => tab.Node.Active);
            Assert.Equal(Shop.CurTabShopType, shown.type);
            Assert.All(shown.itemsMove.Where(row => row.Active), row => Assert.Equal(Screen.Width / 2, row.ScreenBounds().Center.X, 0.5));
        }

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
        game.WaitFor(Scenes.MessageInviteFriends);
        game.Press("Escape");
        Assert.Equal("Purchased", TextOf("NoAds/Buy/label"));

        game.Tap("Month/Buy");
        game.Run(0.6);
        Assert.False(IsOpen(Scenes.MessageInviteFriends));
        Assert.Equal(36, Player.currentVipSubscription);
        Assert.Equal([false, false, true], Find<TabPackagesShop>().shopVipPasseAb.Select(row => row.btnIap.Node.Need<UiButton>().Interactable));
        Assert.Equal("Then $29.99 a year", TextOf("Year/Period"));
        var click = log.Last("sub_offer_click");
        Assert.Equal(("diamond", "VIP_subscription_1month", "1"), (click["screen"], click["productId"], click["accumulated_count"]));
    }

    [Fact]
    public void Outside_the_test_of_plans_the_pass_is_sold_at_the_price_that_it_shows()
    {
        using var game = new GameDriver();
        AbtestController.Instance.listAllAbtestModel.RemoveAll(test => test.abName == nameof(ABName.AB_VIP_SUBCRIPTION));
        game.Open(Scenes.ShopPopup, ShopItemType.VipPass);
        Assert.False(CanReach("Month/Buy"));
        MessageBus.Annouce(new Message(MessageBusType.TimeDiscountVippassCountDown, 90061));
        game.Run(0.1);
        Assert.Equal(("$39.99", "Offer ends in 1.01:01:01"), (TextOf("VipPass/Buy/label"), TextOf("VipPass/Detail")));
        game.Tap("VipPass/Buy");
        Assert.True(Player.GetVipPassNoLimmit());
        Assert.Equal(39.99f, Prefs.GetFloat("INC_PRICE"));
    }

    [Fact]
    public void Offers_are_counted_at_each_showing_and_a_bought_pack_leaves_every_tab()
    {
        using var game = new GameDriver();
        var log = EventLog.Listen();
        Player.AddRuby(30 - Player.GetRuby(), false);
        Open(StartSale(game), "toOffers");
        Assert.Equal(3, log.Names.Count(name => name == "shop_songpack_sale_imp"));
        Assert.Equal(["Dance Floor", "Grand Drama", "Fast Fingers"], Packs());
        Assert.True(CanReach("SaleDiamonds/Buy") && CanReach("OffersTab/NoAds/Buy"));

        Show("toItems");
        game.Tap("BuyWithDiamonds");
        Assert.Equal((0, true), (Player.GetRuby(), Player.IsBoughtPack(4)));
        Show("toOffers");
        Assert.Equal(6, log.Names.Count(name => name == "shop_songpack_sale_imp"));
        game.Tap("OffersTab/SongPack/Buy");
        game.WaitFor(Scenes.MessageInviteFriends);
        game.Press("Escape");
        Assert.Equal("songpack_popular_pack1_sale", log.Last("user_purchase")["package"]);
        Assert.Equal(["Grand Drama", "Fast Fingers"], Packs());
        Show("toItems");
        Assert.Equal(["Grand Drama", "Fast Fingers", "Around the Campfire"], Packs());

        Remote.testingWeeklySale_Christmas = false;
        Remote.offSale_Christmas = true;
        Show("toOffers");
        Assert.Equal(["noOffers"], Find<TabOffersShop>().tfContentSongPack.Children.Where(row => row.Active).Select(row => row.TemplateId));

        static IEnumerable<string> Packs() => Shop.Node.AllInChildren<SongPackOfferItem>().Select(row => row.title.Text);

        void Show(string tab)
        {
            game.Tap(tab);
            game.Run(0.6);
        }
    }

    [Fact]
    public void Both_sales_skip_what_is_owned_or_unknown_and_the_home_shows_the_sale_once_a_weekend()
    {
        using var game = new GameDriver();
        StartSale(game);
        Remote.listIAPSale.AddRange(["nonsense", "AB_VIP_15_sale"]);
        Remote.listIAPSale_Christmas.Add("tier1DiamondPackage_sale");
        var scenes = SceneManager.Instance;
        WeekendSale.Queue();
        Assert.False(scenes.ShowPopUpWithFlow(), "A new player is left alone.");
        for (var i = 0; i < 3; i++) GlobalService.Instance.GetSongStartTotal(addOne: true);
        WeekendSale.Queue();
        Assert.True(scenes.ShowPopUpWithFlow());
        game.WaitFor(Scenes.IAPsale);
        var grid = Find<IAPSalePopUp>().gridContan;
        Assert.Equal(5, grid.Children.Count);
        game.Tap(grid.Children[2].Find("Buy")!);
        game.Run(0.2);
        Assert.Equal(["120 diamonds", "Grand Drama", "Fast Fingers"], grid.AllInChildren<IAPPupUpSaleItem>().Select(item => item.lblTile.Text));
        game.Tap("SaleItem/Buy");
        Assert.Equal(nameof(Scenes.ShopPopup), ViewFramework.CurrentPopup);
        game.Press("Escape");
        game.Press("Escape");
        WeekendSale.Queue();
        Assert.False(scenes.ShowPopUpWithFlow());

        WeekendSale.OpenSeasonal();
        game.Until(() => Overlays.Any);
        game.Settle();
        var list = Find<ChristmasSalePopup>().container;
        game.Tap(list.Children[1].Find("End/Buy")!);
        game.Run(0.2);
        Assert.Equal(
            ["More diamonds for less", "Song pack: Fast Fingers", "Offers"], list.AllInChildren<ItemView>().Select(view => view.txtDescription!.Text));
    }
}
