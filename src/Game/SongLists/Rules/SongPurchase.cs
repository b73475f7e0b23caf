using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>Gives songs to the player: for coins and diamonds, after a question, and for videos.</summary>
public static class SongPurchase
{
    public static void Ask(ConfigSongDataItem song, SongOffer offer)
    {
        if (!CanPay(offer))
        {
            ToastMessage.Instance.ShowText(Localization.Get(offer.Access == SongAccess.Coins ? "ui.not_enough_coins" : "ui.not_enough_diamonds"), 0.5f);
            return;
        }

        ViewFramework.OpenPopup("BuySongPopup", (song, offer));
    }

    /// <summary>Takes the price and gives the song; both are saved together.</summary>
    public static bool Buy(ConfigSongDataItem song, SongOffer offer)
    {
        var player = PlayerDataService.Instance;
        if (!CanPay(offer) || !player.BuySong(song.GetCorrectSongId())) return false;
        if (offer.Access == SongAccess.Coins)
        {
            player.AddCoin(-offer.Amount);
        }
        else
        {
            player.AddRuby(-offer.Amount, false);
            LogActionService.Instance.logRubySpent(offer.Amount, RubySpendType.To_Purchase_Song);
            LogActionService.Instance.LogUserAddPremiumSong(song.songName);
        }

        AnalyticsHelper.LogNormalSongPurchase(song.songName, isDiscount: false, "home", byDiamonds: offer.Access != SongAccess.Coins);
        player.ForceSave(true);
        Notify(song);
        return true;
    }

    public static bool CanPay(SongOffer offer) =>
        offer.Amount <= (offer.Access == SongAccess.Coins ? PlayerDataService.Instance.GetCoin() : PlayerDataService.Instance.GetRuby());

    /// <summary>A video for a song has been watched; the player may be on any screen by now.</summary>
    public static void OnUnlockSongWithVideo(Message message)
    {
        if (message.data is not int id || ConfigManager.Instance.ConfigSongDataSummary.GetSongDataItem(id) is not { } song) return;
        PlayerDataService.Instance.GetPlayerData().SetUnlockMethod(song, UNLOCK_METHOD.REWARD_AD, song.types_Str ?? "");
        PlayerDataService.Instance.UnlockSong(song);
        Notify(song);
    }

    private static void Notify(ConfigSongDataItem song)
    {
        AudioEffectManager.Instance.PlaySoundUnlockSong();
        ToastMessage.Instance.ShowText($"{song.songName}\n{Localization.Get("song.unlocked")}", 0.5f);
        MessageBus.Annouce(new Message(MessageBusType.OnBuySong, song.id));
    }
}
