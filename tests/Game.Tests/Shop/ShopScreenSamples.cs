/*
 * Lists the shop screens by name, each with the steps that bring a running game to that screen.
 * The static helpers below do the repeated work of starting a sale, opening a tab or choosing a
 * cosmetic, and ShopPopupTests uses several of them too. Samples that load themed art connect the
 * local services in Prepare, before the game is there to load anything.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Themes;

namespace Starlume.Game.Tests.Shop;

internal sealed class ShopScreenSamples : ISamples
{
    public Sample[] All =>
    [
        new("ShopScreens/packages", game => Open(game, "toPackages", OpenShopData.Create(ShopItemType.Diamond, Localization.Get("609")))),
        new("ShopScreens/packages-member", game =>
        {
            // The purchase has to settle first, so that its own messages do not cover the shop.
            IAPManager.Instance.BuyPackage(nameof(StorePackage.VIP_subscription_1month));
            game.Settle();
            Open(game, "toPackages");
        }),
        new("ShopScreens/currencies", game => Open(StartSale(game), "toCurrencies")),
        new("ShopScreens/songs", game => Open(game, "toItems")),
        new("ShopScreens/offers", game => Open(StartSale(game), "toOffers")),
        new("ShopScreens/weekend", game =>
        {
            // The art must be loaded before the sale popup is built from it.
            ThemedGame.Load(game, "scenes/iapsale");
            OpenSale(game);
        }) { Prepare = _ => LocalServices.Connect() },
        new("ShopScreens/seasonal", game =>
        {
            StartSale(game);
            WeekendSale.OpenSeasonal();
            game.Until(() => Overlays.Any);
            game.Settle();
        }),
        new("ShopScreens/tiles", game => Choose(game, "TilesTab", "Item103")),
        new("ShopScreens/themes", game =>
        {
            ThemedGame.Load(game, "themes/girl");
            Choose(game, "BackgroundTab", "Item202");
        }) { Prepare = _ => LocalServices.Connect() },
        new("ShopScreens/owned", game =>
        {
            // With the pass the items count as owned, which changes what their buttons offer.
            PlayerDataService.Instance.SetVipPass(1);
            Choose(game, "TilesTab", "Item106");
            game.Tap("BackgroundTab");
        }),
        new("ShopScreens/equipped", game =>
        {
            PlayerDataService.Instance.SetVipPass(1);
            // The tile is set before the song starts, because the play scene takes it from the
            // saved data.
            PlayerDataService.Instance.GetPlayerData().ShopData.currentTileId = 105;
            GameDriver.Song(101).ActionPhase = "DEFAULT";
            game.PlaySong().isAutoplay = true;
            game.Run(3);
        }),
        new("ShopScreens/present", game => game.Open(Scenes.RewardCosmeticShop, ConfigManager.Instance.CosmeticsShop.GetCosmeticById(102))),
    ];

    /// <summary>
    /// Forces the sale whatever the date, and returns the same driver so that calls can be chained.
    /// It works on popups opened afterwards.
    /// </summary>
    public static GameDriver StartSale(GameDriver game)
    {
        ConfigManager.Instance.configsFrb!.testingWeeklySale_Christmas = true;
        return game;
    }

    /// <summary>The popup opens only when the request for its pictures has ended.</summary>
    public static void OpenSale(GameDriver game)
    {
        StartSale(game).Open(Scenes.IAPsale);
        game.WaitFor(Scenes.IAPsale);
    }

    /// <summary>
    /// The data decides how the popup opens; the tap then moves to the wanted tab, and the run lets
    /// the rows slide in.
    /// </summary>
    public static void Open(GameDriver game, string tab, object? data = null)
    {
        game.Open(Scenes.ShopPopup, data);
        game.Tap("ShopPopup/" + tab);
        game.Run(0.9);
    }

    /// <summary>Goes to the cosmetic shop, if need be, and taps an item.</summary>
    public static void Choose(GameDriver game, string tab, string item)
    {
        if (!GameDriver.CanReach("UGUI_Shop/TilesTab")) game.Tap("ShopTab");
        foreach (var target in new[] { tab, item })
        {
            // Waits before each tap as well as after the last one, so that no tap meets a preview
            // that is still loading.
            AwaitPreview(game);
            game.Tap("UGUI_Shop/" + target);
        }

        AwaitPreview(game);
    }

    public static void AwaitPreview(GameDriver game)
    {
        // Gives the loading sign a moment to appear. Without it the wait could end before the
        // loading had begun.
        game.Run(0.1);
        game.Until(() => !GameDriver.Find<UGUI_Shop>().loadingObj.Active);
    }
}
