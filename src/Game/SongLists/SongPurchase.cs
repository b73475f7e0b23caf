/*
 * Sells a song in two steps: Ask turns away a player who can't pay and otherwise opens a question,
 * whose yes button runs Buy to hand over the song and take the price.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>Buys songs with coins and diamonds, after a question.</summary>
public static class SongPurchase
{
    public static void Ask(ConfigSongDataItem song, SongOffer offer)
    {
        if (Balance(offer) < offer.Amount)
        {
            ToastMessage.Instance.ShowText(Localization.Get(offer.Access == SongAccess.Coins ? "ui.not_enough_coins" : "ui.not_enough_diamonds"), 0.5f);
            return;
        }

        SceneManager.Instance.OpenPopup(Scenes.MessageBoxPopupNew, new MessageBoxDataModel
        {
            title = Localization.Get("491"),
            message = $"{song.songName}\n{offer.Amount:N0} {Localization.Get(offer.Access == SongAccess.Coins ? "ui.coins" : "ui.diamonds")}",
            messageYes = Localization.Get("shop.buy"),
            messageNo = Localization.Get("ui.cancel"),
            OnYesButtonClicked = () => Buy(song, offer),
        });
    }

    /// <summary>Takes the price and gives the song; both are saved together.</summary>
    public static bool Buy(ConfigSongDataItem song, SongOffer offer)
    {
        var player = PlayerDataService.Instance;
        // The balance is tested again because it may have changed while the question was open.
        // BuySong comes last in the test, so a refusal by either leaves the balance as it was.
        if (Balance(offer) < offer.Amount || !player.BuySong(song.GetCorrectSongId())) return false;
        if (offer.Access == SongAccess.Coins)
        {
            player.AddCoin(-offer.Amount);
        }
        else
        {
            player.AddRuby(-offer.Amount, false);
            LogActionService.Instance.logRubySpent(offer.Amount, RubySpendType.To_Purchase_Song);
        }

        player.ForceSave(true);
        // Listeners hear of the purchase only after the song, the price and the save have been
        // dealt with.
        MessageBus.Annouce(new Message(MessageBusType.OnBuySong, song.id));
        return true;
    }

    /// <summary>
    /// An access other than Coins counts as diamonds, as it does in Buy.
    /// </summary>
    private static int Balance(SongOffer offer) =>
        offer.Access == SongAccess.Coins ? PlayerDataService.Instance.GetCoin() : PlayerDataService.Instance.GetRuby();
}
