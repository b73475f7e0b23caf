/*
 * Sets up the states of a song purchase as named samples, three with the dialog open and one after
 * a purchase without it. Each entry receives a running game, changes the player in it and lets it
 * settle before returning.
 */
namespace Starlume.Game.Tests.SongLists;

internal sealed class SongPurchaseSamples : ISamples
{
    private const int ForCoins = 107;
    private const int ForDiamonds = 110;

    public Sample[] All =>
    [
        new("SongPurchase/coins", game => Ask(game, ForCoins, wealth: 1000)),
        new("SongPurchase/diamonds", game => Ask(game, ForDiamonds, wealth: 1000)),
        new("SongPurchase/too-poor", game => Ask(game, ForDiamonds, wealth: 0)),
        new("SongPurchase/bought", Buy),
    ];

    /// <summary>
    /// The same number is added to both currencies, so one argument serves coin and diamond songs;
    /// 0 leaves the player's balance as it was.
    /// </summary>
    private static void Ask(GameDriver game, int id, int wealth)
    {
        PlayerDataService.Instance.AddCoin(wealth);
        PlayerDataService.Instance.AddRuby(wealth, isDelay: false);
        SongPurchase.Ask(GameDriver.Song(id), SongOffer.Of(GameDriver.Song(id)));
        game.Settle();
    }

    private static void Buy(GameDriver game)
    {
        PlayerDataService.Instance.AddCoin(1000);
        SongPurchase.Buy(GameDriver.Song(ForCoins), SongOffer.Of(GameDriver.Song(ForCoins)));
        game.Settle();
    }
}
