/*
 * Checks the store below the shop screens: the product table, the delivery of goods, the order of
 * announcements and the price texts. Purchases go straight to IAPManager, and the tests then read
 * the player's data, the stored income or the messages that were sent. Many of them restart with
 * kill right after buying, so only what was saved at once can pass. Plans are compared by the
 * number held in currentVipSubscription, where a higher one replaces a lower one.
 */
using Starlume.Engine;
using static Starlume.StorePackage;

namespace Starlume.Game.Tests.Shop;

public sealed class StoreTests
{
    private static IAPManager Store => IAPManager.Instance;
    private static PlayerDataService Player => PlayerDataService.Instance;

    [Fact]
    public void The_shipped_table_keeps_the_rules_that_the_delivery_relies_on()
    {
        using var game = new GameDriver();
        var config = ConfigManager.Instance;
        var rows = Store.iapItems;
        // The delivery looks a row up by this id, so two rows with the same id would be ambiguous.
        Assert.Equal(rows.Count, rows.DistinctBy(row => row.googleStoreSpecificId).Count());
        // Compares both ways: a subscription without a plan fails, and so does a plan on a row of
        // another type.
        Assert.All(rows, row => Assert.Equal(row.productType == "Subscription", StorePackages.PlanOf(row.googleStoreSpecificId) != 0));
        Assert.All(rows, row => Assert.Equal((decimal)row.priceDefault, row.countryPriceFloat));
        // Names of sale products are first turned into the regular name, under which the pack is
        // configured.
        Assert.All(rows.Where(row => row.productDefinitionId.Contains("songpack")),
            row => Assert.NotNull(config.configSongPack!.GetPackByPrice(IAPManager.tranlateionPacsafe(row.productDefinitionId))));
        // The reverse check: a pack for money without a row in the table could not be sold.
        Assert.All(config.configSongPack!.records.Where(pack => pack.TypeP == TypesPack.CASH),
            pack => Assert.NotNull(Store.GetItemIAPModel(pack.priceIAP)));
        // Each sale product must cost less than its regular one, or the percentage shown would be
        // zero or negative.
        Assert.All(config.configsFrb!.listIAPSale.Concat(config.configsFrb.ListIAPSale_filterd), name =>
            Assert.True(
                Store.GetItemIAPModel(name)!.priceDefault < Store.GetItemIAPModel(IAPManager.tranlateionPacsafe(name))!.priceDefault));
    }

    [Fact]
    public void Packages_give_their_goods_once_and_a_kill_in_the_same_frame_loses_nothing()
    {
        using var game = new GameDriver();
        var (diamonds, keys) = (Player.GetRuby(), Player.GetGachaKey());
        foreach (var package in new[] { tier1DiamondPackage, tier2DiamondPackage_sale, GACHA_KEY_BIG, songpack_popular_pack2_sale })
        {
            Store.BuyPackage(package.ToString());
            // The repeat comes in the same frame and must be ignored.
            Store.BuyPackage(package.ToString());
        }

        game.Restart(kill: true);
        Assert.Equal((diamonds + 50 + 120, keys + 15), (Player.GetRuby(), Player.GetGachaKey()));
        // The totals count diamonds, not purchases: 50 from the first pack, 120 from the second,
        // 170 together.
        Assert.Equal((170, 50, 120), (Player.GetPlayerData().TotalIAP, Player.GetPlayerData().IAPPack1, Player.GetPlayerData().IAPPack2));
        Assert.True(Player.IsBoughtPack(2) && !Player.IsBoughtPack(1));
        Assert.True(SongOffer.Of(GameDriver.Song(130)).IsOpen, "The pack holds a members' song.");
        Assert.True(Player.GetRemoveAds() && Player.GetUnLockAllFreeSongs() && Player.GetUnlimitlifeNoLimmit());
        Assert.False(Player.GetVipPass());
        // One price for each package: 1.99 + 3.99 + 2.99 + 2.99 = 11.96. The repeats would double
        // it.
        Assert.Equal(1.99f + 3.99f + 2.99f + 2.99f, Prefs.GetFloat("INC_PRICE"), 0.001);

        Store.BuySmallDiamondPackage(RubyReceiveType.From_IAP);
        // Enough time for the same product to count as a new purchase and not as a repeat.
        game.Run(0.6);
        Store.BuySmallDiamondPackage(RubyReceiveType.From_IAP);
        // 170 from before plus two small packs of 50 make 270.
        Assert.Equal(diamonds + 270, Player.GetRuby());
        game.Run(0.1);
        var bought = new SQLiteService().ExecuteQuery("SELECT COUNT(*) FROM IAPHistory WHERE productId = ?1", ["tier1DiamondPackage"]);
        // One purchase from the first loop and two from here; the ignored repeat leaves no row in
        // the history.
        Assert.Equal(3, bought.GetIntValueInRow(0, 0));
        Store.BuyVipPass();
        game.Restart(kill: true);
        // The pass is permanent and must not be taken for a subscription.
        Assert.True(Player.GetVipPassNoLimmit() && !Player.IsVipSubcriptionPurchase);
    }

    [Fact]
    public void A_plan_outlasts_a_kill_and_only_a_higher_one_replaces_it()
    {
        using var game = new GameDriver();
        Assert.Equal(SongAccess.Vip, SongOffer.Of(GameDriver.Song(122)).Access);
        (string Package, int Held)[] steps =
        [
            ("VIP_subscription_1week_template", 35), (StorePackageString.VIP_MONTHLY, 36), ("VIP_subscription_1week_9", 36),
            ("VIP_subscription_1year", 37), ("VIP_subscription_kidmode", 69), ("VIP_subscription_1year", 69),
        ];
        // A shorter plan after a longer one changes nothing: the week leaves 36 in place, and the
        // year leaves 69.
        foreach (var (package, held) in steps)
        {
            Store.BuyPackage(package);
            // Only the first step restarts, to show that the plan had been saved.
            if (held == 35) game.Restart(kill: true);
            Assert.Equal(held, Player.currentVipSubscription);
        }

        Prefs.SetInt("PREF_KID_MODE", 1);
        Store.BuyPackage("VIP_subscription_1month");
        Assert.True(ABTestManager.Instance.IsInKidMode);
        Prefs.SetInt("PREF_KID_MODE", 0);
        Assert.True(SongOffer.Of(GameDriver.Song(122)).IsOpen);

        // Fresh data from the server holds no plan, so the store must write the held one back into
        // it.
        Player.SetDataFromServer(PlayerDataModel.CreateNew());
        game.Run(0.1);
        Assert.Equal(69, Player.GetPlayerData().UserSubscriptionType);
    }

    [Fact]
    public void A_delivery_is_announced_in_order_and_an_unknown_package_delivers_nothing()
    {
        using var game = new GameDriver();
        List<object?> heard = [];
        // Records the data as sent, so the list below holds both strings and enum values, and
        // their types count in the comparison.
        MessageBus.Instance.Subscribe(MessageBusType.ProductPurchased, message => heard.Add(message.data));
        MessageBus.Instance.Subscribe(MessageBusType.VipPassProcessDone, _ => heard.Add("done"));
        Store.BuyProductID("nothing");
        // A refused purchase must also clear the busy flag, which could otherwise block the next
        // one.
        Assert.False(Store.isBuyItem || Player.GetRemoveAds());
        Store.BuyFreeReviveSongPackage();
        Store.BuyPackage(nameof(VIP_subscription_1month));
        game.Run(1);
        // Each purchase announces the removal of ads before its own product. For the plan, the
        // text id comes first, then the enum value, and the end of the process last.
        Assert.Equal([removeAds, "freerevive", removeAds, "vip_subscription_1month", VIP_subscription_1month, "done"], heard);
        Assert.False(SceneManager.Instance.GetIsLoadingShield());
    }

    [Fact]
    public void The_small_components_follow_the_table_and_the_purchases()
    {
        using var game = new GameDriver();
        var canvas = GameDriver.Find<UiCanvas>().Node;
        var note = Template.Find("Shop/NoCharge").Build(canvas);
        var percent = new WeeklySalePercentPriceUGUI { packOld = songpack_popular_pack1 };
        note.Add(percent);
        note.Add(new RemoveAdsButton());
        // Creates the label that SetTextValue fills, so it has to come first.
        percent.AddAuto();
        percent.SetTextValue();
        Assert.Equal(("-50%", true), (percent.lbPercent!.Text, note.Active));

        Store.BuyPackage(StorePackageString.VIP_WEEKLY);
        game.Run(0.1);
        // The plan removes the ads too, so the component hides the node that it sits on.
        Assert.Equal((35, false), (Player.currentVipSubscription, note.Active));
        Assert.False(Prefs.Has("cache_vip_sub_more_than_one_times"));
        // Hands the second plan to the handler directly. Only from then on is the player marked as
        // having subscribed more than once.
        Store.Node.Need<IAPPurchasedHandle>().NewItemIAPPurchased(Store.GetItemIAPModel(StorePackageString.VIP_MONTHLY)!);
        Assert.Equal((36, 1), (Player.currentVipSubscription, Prefs.GetInt("cache_vip_sub_more_than_one_times")));
    }

    [Fact]
    public void Prices_follow_the_table_and_the_configured_plans()
    {
        using var game = new GameDriver();
        Assert.Equal("$4.99", Store.GetCurrentPriceItem(VIP_subscription_1month));
        Assert.Equal("-40%", Store.GetPercentWeeklySale(VIP_subscription_1month, removeAds));
        // Equal prices give -0% and not an empty text.
        Assert.Equal("-0%", Store.GetPercentWeeklySale(piece_pack1, piece_pack2));
        Assert.Equal("12 USD", Store.getOldChirstmasPrice());
        // 4.99 / 30 * 7 is about 1.16, and 29.99 / 365 * 7 about 0.58.
        Assert.Equal(("$1.16", "$0.58"), (PriceText.PerWeek(VIP_subscription_1month), PriceText.PerWeek(VIP_subscription_1year)));
        // 4.99 * 1.3 is 6.487, shown as 6.49. A text without a number is passed through unchanged.
        Assert.Equal(("$6.49", "?"), (BtnIapUGUI.GetOriginalPriceText(1.3f), PriceText.Scale("?", 2, "N2")));
        // Announces the logged error before the call that causes it.
        game.Expect("can not find item IPA with name: nothing");
        Assert.Equal("?", Store.GetCurrentPriceItem("nothing"));

        // The configuration chooses which product stands behind the weekly plan, so both the price
        // shown and the amount booked follow it.
        ConfigManager.Instance.configsFrb!.defaultVipsubpackage.week = "VIP_subscription_1week_9";
        Assert.Equal("$0.99", Store.GetCurrentPriceItem(VIP_subscription_1week));
        Store.BuyPackage(nameof(VIP_subscription_1week));
        Assert.Equal(0.99f, Prefs.GetFloat("INC_PRICE"));
    }
}
