/*
 * Lists the screens of the song shop by name, each with the steps that lead to it. Discount and
 * OpenShop prepare a known discounted song, so the screens do not depend on a daily choice;
 * SongShopTests uses both as well.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Shop;

internal sealed class SongShopSamples : ISamples
{
    public Sample[] All =>
    [
        new("SongShop/songs", game => OpenShop(game, 0)) { MayCut = ["name", "author"] },
        new("SongShop/packages", game => OpenShop(game, 1)),
        new("SongShop/member", game =>
        {
            IAPManager.Instance.BuyVipPass();
            OpenShop(game, 0);
        }),
        new("SongShop/daily-offer", game =>
        {
            Discount(124);
            DailyDiscountSongPopUp.Open();
            game.Settle();
        }),
        new("SongShop/play-now", game =>
        {
            BuySongPopUpInShop.Open(GameDriver.Song(110));
            game.Settle();
        }),
        new("SongShop/later", game =>
        {
            OpenShop(game, 0);
            BuySongPopUpInShop.Open(GameDriver.Song(110));
            game.Settle();
            // Called directly instead of tapping, then run for only a moment to catch the screen
            // soon after the popup is put off.
            GameDriver.Find<BuySongPopUpInShop>().LaterPlay();
            game.Run(0.5);
        }),
        new("SongShop/purchased", game => game.Open(Scenes.SongPurchasedPopup, GameDriver.Song(124))),
        new("SongShop/affordable", game => game.Open(Scenes.MessageBuyNewSongPopup, 0)),
        new("SongShop/new-songs", game => game.Open(Scenes.MessageBuyNewSongPopup, 3)),
    ];

    public static void Discount(int song)
    {
        // Stored as the choice for the next day; InitSongsPremium then takes it up, so the order
        // matters.
        Prefs.SetInt(DiscountSongsService.KEY_LOCAL_SAVE_SONG_ID_DISCOUNT_FOR_NEXT_DAY, song);
        DiscountSongsService.Instance.InitSongsPremium();
    }

    public static void OpenShop(GameDriver game, int tab)
    {
        // The same song each time, so its row always shows the reduced price.
        Discount(110);
        ShopTabController.Open(tab);
        game.Settle();
    }
}
