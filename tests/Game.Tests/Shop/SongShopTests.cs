/*
 * Checks the shop of single songs: prices, previews, the daily discount and the notices that
 * advertise songs. The tests set exact balances, act through rows or popups, and compare what was
 * charged with what was shown. Time is moved by replacing the wall clock and restarting or
 * returning home, since the discount is chosen again at those points. An IdSongDiscount of -1
 * means that there is no discount.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Shop;

public sealed class SongShopTests
{
    private static PlayerDataService Player => PlayerDataService.Instance;
    private static DiscountSongsService Discounts => DiscountSongsService.Instance;

    [Fact]
    public void A_row_charges_what_it_shows_once_and_the_song_survives_a_kill()
    {
        using var game = new GameDriver();
        // Must be set before the shop opens, as the row shows the price after the offer.
        GameDriver.Song(114).offer = 0.5f;
        // Exactly enough for the three songs: 30 + 120 diamonds and 300 coins. A single double
        // charge would leave a later song unpaid.
        SetBalance(diamonds: 150, coins: 300);
        SongShopSamples.OpenShop(game, 0);
        Assert.Equal(["x300", "x30", "x120"], new[] { 107, 110, 114 }.Select(id => Row(id).lbPrice.Text));
        Assert.Equal(["microphone", "piano"], new[] { 107, 114 }.Select(id => Row(id).uiSpriteCategory.Icon));
        game.Tap(Row(110).Node);
        game.Until(() => Row(110).uiSpritePreview.Icon == "stop");
        // Only one preview plays at a time, so another row keeps its play sign.
        Assert.Equal("play", Row(107).uiSpritePreview.Icon);

        var flights = 0;
        GameDriver.Find<EffectMoveInSonglist>().anim!.Ended.Add(_ => flights++);
        foreach (var id in new[] { 107, 110, 114 })
        {
            // The place is kept before the first tap, since the row leaves the list once its song
            // is bought.
            var button = game.PlaceOf(Row(id).lbPrice.Node.Parent!.Parent!);
            game.Host.Tap(button);
            // No time passes between the two taps, so the second one meets the purchase still in
            // progress.
            game.Host.Tap(button);
            game.Settle();
            // Puts off the offer to play, so that the next row can be reached. After the last song
            // it may stay open.
            if (id != 114 && GameDriver.CanReach("Later")) game.Tap("Later");
        }

        Assert.DoesNotContain(GameDriver.Find<SongControllerInShop>().datasong!, song => song.id is 107 or 110 or 114);
        game.Until(() => flights > 0);
        game.Restart(kill: true);
        Assert.Equal((0, 0), (Player.GetRuby(), Player.GetCoin()));
        Assert.Equal(["107", "110", "114"], Player.GetPlayerData().song_buy.Keys.Order());
        // Song 110 held the discount, and buying it ends the discount.
        Assert.Equal(-1, Discounts.IdSongDiscount);
    }

    [Fact]
    public void A_preview_shows_how_far_it_has_loaded_and_ends_with_the_shop()
    {
        using var game = new GameDriver();
        SongShopSamples.OpenShop(game, 0);
        game.Tap(Row(110).Node);
        var preview = AudioEffectManager.Instance.Node.Components.OfType<AudioSource>().Last();
        game.Until(() => preview.IsPlaying);
        // A song of the package is there at once, so the loading is only told.
        MessageBus.Annouce(new Message(MessageBusType.OnProgressPreview, new PreviewTypeCallBack { id = 110, progress = 0.25f }));
        game.Host.Step(2);
        // The fill shows the part still missing: 1 - 0.25 = 0.75.
        Assert.Equal((true, 0.75f), (Row(110).uiSpriteProgress.Node.Active, Row(110).uiSpriteProgress.FillAmount));
        game.Press(Keys.Back);
        Assert.False(preview.IsPlaying || PlaySongPreviewManager.Instance.IsSongPlaying(110, null));
    }

    [Fact]
    public void A_short_balance_buys_nothing_and_a_pack_is_paid_once()
    {
        using var game = new GameDriver();
        var pack = ConfigManager.Instance.configSongPack!.GetPackById(4)!;
        // One diamond less than pack 4 costs.
        SetBalance(diamonds: 29, coins: 0);
        SongShopSamples.OpenShop(game, 0);
        Row(114).BuySongInShop();
        Assert.False(PackPurchase.BuyWithDiamonds(pack));
        Assert.Equal((29, 0), (Player.GetRuby(), Player.GetPlayerData().song_buy.Count));

        SetBalance(diamonds: 70, coins: 0);
        // The calls run from left to right. The balance of 70 would pay for the pack twice, so the
        // second refusal comes from owning it, not from a lack of diamonds.
        Assert.Equal((true, false), (PackPurchase.BuyWithDiamonds(pack), PackPurchase.BuyWithDiamonds(pack)));
        game.Restart(kill: true);
        Assert.True(Player.GetRuby() == 40 && Player.IsBoughtPack(4) && Player.CheckSongPackBought(pack));
    }

    [Fact]
    public void The_discount_begins_on_the_second_day_lasts_a_day_and_ends_with_a_membership()
    {
        var now = new DateTime(2031, 3, 3, 12, 0, 0, DateTimeKind.Utc);
        // The lambda reads the variable, so each later change of now moves the game's clock. It is
        // set before the start, because the first day is counted from there.
        using var game = new GameDriver(prepare: _ => Clock.WallClock = () => now);
        Assert.Equal(-1, Discounts.IdSongDiscount);
        Assert.Equal(-1, After(hours: 23));
        // 23 + 2 = 25 hours after the first start, so the second day has begun.
        var today = After(hours: 2);
        // The song of the following day is already chosen, which lets the test predict the change.
        var next = DiscountSongsService.GetCacheSongIDForDisCount();
        var song = GameDriver.Song(today);
        Assert.Equal(new SongOffer(SongAccess.Diamonds, song.priceRuby / 2), SongOffer.Of(song));
        Assert.All(Discounts.ListSongPremium!, candidate => Assert.True(candidate.priceRuby > 0));
        Assert.Equal(today, After(hours: 23));
        // 23 + 1 = 24 hours after the discount began, so the next song takes over.
        Assert.Equal(next, After(hours: 1));
        next = DiscountSongsService.GetCacheSongIDForDisCount();
        now = now.AddHours(25);
        // Leaves and re-enters the home without a restart, to show that the discount also changes
        // in a game that stays open.
        game.OpenScene(Scenes.Empty);
        game.OpenScene(Scenes.MergeSceneUI_3);
        Assert.Equal(next, Discounts.IdSongDiscount);

        IAPManager.Instance.BuyPackage(nameof(StorePackage.VIP_subscription_1month));
        game.Run(0.1);
        Assert.Equal(-1, Discounts.IdSongDiscount);
        Assert.Equal(-1, After(hours: 48));
        // Half the price is rounded up: 25 gives 13 and 3 gives 2.
        Assert.Equal((13, 2), (DiscountSongsService.SafeSong(25), DiscountSongsService.SafeSong(3)));

        int After(int hours)
        {
            now = now.AddHours(hours);
            game.Restart();
            return Discounts.IdSongDiscount;
        }
    }

    [Fact]
    public void The_sign_in_of_a_later_start_keeps_the_discount_unless_the_song_is_owned()
    {
        using var game = new GameDriver();
        SongShopSamples.Discount(124);
        game.Restart();
        // The first pass expects the discount to survive the sign-in. It ends by buying the song,
        // so the second pass expects none.
        foreach (var discounted in new[] { 124, -1 })
        {
            MessageBus.Annouce(new Message(MessageBusType.LogedintoServer));
            game.Run(0.1);
            Assert.Equal(discounted, Discounts.IdSongDiscount);
            Player.BuySong("124");
        }
    }

    [Fact]
    public void The_daily_offer_opens_once_a_day_sells_its_song_and_leads_into_it()
    {
        using var game = new GameDriver();
        SongShopSamples.Discount(124);
        SetBalance(diamonds: 100, coins: 0);
        UnaskedOffers.IsOn = true;
        Assert.True(HomePopup.ShowNext());
        game.Tap("Remind");
        game.Press(Keys.Back);
        // The default of 1 differs from the expected 0, so a missing entry would fail.
        Assert.Equal(0, Prefs.GetInt("CACHE_TOGGLE_PUSH_NOTIFY_SONG_DISCOUNT", 1));
        Prefs.Delete("CACHE_TOGGLE_PUSH_NOTIFY_SONG_DISCOUNT");
        Assert.False(HomePopup.ShowNext());

        DailyDiscountSongPopUp.Open();
        // The membership begins after the popup was asked for but before it has settled, and it
        // must still keep the popup away.
        Player.SetVipPass(1);
        game.Settle();
        Assert.False(Overlays.Any, "A member has the song already.");
        Player.SetVipPass(0);
        // The membership ended the discount, so it is set up again for the purchase below.
        SongShopSamples.Discount(124);

        ShopTabController.Open();
        game.Tap("DailyOffer");
        game.Tap("BuyDiscount");
        // The reduced price is exactly 100. Buying uses up both the balance and the discount.
        Assert.Equal((0, -1), (Player.GetRuby(), Discounts.IdSongDiscount));
        Assert.Contains("Symphony No. 5", GameDriver.Find<SongpurchasedPopup>().lbl1.ShownText);
        game.Tap("PlayNow");
        game.WaitFor(Scenes.GamePlay);
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void The_notice_of_an_affordable_song_comes_once()
    {
        using var game = new GameDriver();
        // The cheapest song costs 60, so 59 is one short. At 90 the notice stays away only because
        // it has been shown already.
        foreach (var (diamonds, opens) in new[] { (59, false), (60, true), (90, false) })
        {
            SetBalance(diamonds, coins: 0);
            MessageBuyNewSongPopup.ShowIfAffordable();
            game.Settle();
            Assert.Equal(opens, Overlays.Any);
            if (opens) game.Tap("ToSongs");
        }
    }

    /// <summary>
    /// Finds the row through the song's index in the shop's list. It works only while the song is
    /// listed, so call it before the purchase.
    /// </summary>
    private static SongItemShop Row(int id)
    {
        var shop = GameDriver.Find<SongControllerInShop>();
        return shop.wrap.RowAt(shop.datasong!.FindIndex(song => song.id == id))!.Need<SongItemShop>();
    }

    /// <summary>
    /// Adds the differences, which may be negative, so both balances end at the given amounts.
    /// </summary>
    private static void SetBalance(int diamonds, int coins)
    {
        Player.AddRuby(diamonds - Player.GetRuby(), false);
        Player.AddCoin(coins - Player.GetCoin());
    }
}
