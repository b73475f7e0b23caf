using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>Buying a song pack, for every screen that offers one.</summary>
public static class PackPurchase
{
    /// <summary>
    /// Takes the diamonds and gives the songs, both in one write. If the diamonds are short or the pack is owned, the shop opens instead.
    /// </summary>
    public static bool BuyWithDiamonds(ConfigSongPackItem pack)
    {
        if (DoubleClick.FollowsPurchase) return false;
        var player = PlayerDataService.Instance;
        if (!player.BuySongPack(pack))
        {
            OpenShopData.OpenForDiamonds();
            return false;
        }

        DoubleClick.NotePurchase();
        player.ForceSave(true);
        GlobalService.Instance.ReadyForSync(true);
        Tell(pack);
        return true;
    }

    /// <summary>Tells the player, since the pack's row may go away at once, and the lists that show its songs.</summary>
    public static void Tell(ConfigSongPackItem pack)
    {
        AudioEffectManager.Instance.PlaySoundUnlockSong();
        ToastMessage.Instance.ShowText($"{pack.albumName}\n{Localization.Get("pack.yours")}", 0.5f);
        MessageBus.Annouce(new Message(MessageBusType.OnBuySong));
    }

    /// <summary>A message of <see cref="MessageBusType.ProductPurchased"/> is the delivery of this pack.</summary>
    public static bool IsDeliveryOf(ConfigSongPackItem pack, Message message) =>
        pack.priceIAP.Length > 0 && message.data?.ToString() is { } name && name.Contains("songpack") && name.Contains(pack.priceIAP);

    /// <summary>Logs the pack's own purchase event.</summary>
    /// <param name="from">The place of the purchase, like "shop_offer" or "freetrial".</param>
    public static void Log(ConfigSongPackItem pack, string from)
    {
        if (pack.eventName.Length == 0) return;
        AnalyticsHelper.LogNormalAnalytic(pack.eventName + (pack is { isSale: true, TypeP: TypesPack.CASH } ? "_sale" : ""), "from", from);
    }
}
