using System.Collections;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>Gives songs to the player: for coins and diamonds, after a question, and for videos.</summary>
public static class SongPurchase
{
    public static void Ask(ConfigSongDataItem song, SongOffer offer)
    {
        if (CheckBalance(offer)) ViewFramework.OpenPopup("BuySongPopup", (song, offer));
        else CountAttempt(offer);
    }

    /// <summary>The purchase from a song card.</summary>
    public static bool Buy(ConfigSongDataItem song, SongOffer offer)
    {
        var isDiscount = DiscountSongsService.Instance.IsDiscounted(song);
        if (!Pay(song, offer)) return false;
        Report(song, offer, isDiscount, "home");
        if (offer.Access == SongAccess.Diamonds) LogActionService.Instance.LogUserAddPremiumSong(song.songName);
        ShowUnlocked(song);
        CountAttempt(offer);
        return true;
    }

    /// <summary>Returns whether the player can pay; if not, the shop opens.</summary>
    public static bool CheckBalance(SongOffer offer)
    {
        if (CanPay(offer)) return true;
        if (offer.Access == SongAccess.Coins) OpenShopData.OpenForCoins();
        else OpenShopData.OpenForDiamonds();
        return false;
    }

    /// <summary>
    /// Takes the price and gives the song, both in one write. Returns false if the song is owned or the balance is short.
    /// </summary>
    public static bool Pay(ConfigSongDataItem song, SongOffer offer)
    {
        var player = PlayerDataService.Instance;
        if (!CanPay(offer) || !player.BuySong(song.GetCorrectSongId())) return false;
        if (offer.Access == SongAccess.Coins) player.AddCoin(-offer.Amount);
        else player.AddRuby(-offer.Amount, false);
        player.ForceSave(true);
        DiscountSongsService.Instance.CheckSongBuyWithSongDiscount(song.id);
        Announce(song);
        return true;
    }

    /// <summary>Logs a purchase. The spending counters take the full price, whatever was paid.</summary>
    public static void Report(ConfigSongDataItem song, SongOffer offer, bool isDiscount, string from)
    {
        var byDiamonds = offer.Access != SongAccess.Coins;
        AnalyticsHelper.LogNormalSongPurchase(song.songName, isDiscount, from, byDiamonds);
        if (byDiamonds) LogActionService.Instance.logRubySpent(song.priceRuby, RubySpendType.To_Purchase_Song);
    }

    public static bool CanPay(SongOffer offer) =>
        offer.Amount <= (offer.Access == SongAccess.Coins ? PlayerDataService.Instance.GetCoin() : PlayerDataService.Instance.GetRuby());

    /// <summary>A video for a song has been watched; the player may be on any screen by now.</summary>
    public static void OnUnlockSongWithVideo(Message message)
    {
        // A song that only a search has found may have no number, just its content id.
        var asked = AdHelper.Instance.songIdToUnlock;
        if (message.data is not int id
            || GlobalService.Instance.GetSongDataItemFromId(asked.Id == id ? asked.QvnId : "", id) is not { } song) return;
        // A battle takes a video for songs that are sold, too. It opens them there and nowhere else.
        if (SongOffer.WithoutPasses(song).Access != SongAccess.Video) return;
        if (PlayerDataService.Instance.GetPlayerData().sync_local_data.CountVideoAdsSongUnlock.SetVideoWatched(id,
            song.qvnID) < song.totalVideoUnlock)
        {
            PlayerDataService.Instance.ForceSave(true);
            // For a battle one video is enough.
            if (ViewFramework.CurrentPopup != nameof(Scenes.OnlineSelectSongPopup)) AdHelper.Instance.StartRoutine(OfferNextVideo(song));
            return;
        }

        PlayerDataService.Instance.GetPlayerData().SetUnlockMethod(song, UNLOCK_METHOD.REWARD_AD, song.types_Str ?? "");
        PlayerDataService.Instance.UnlockSong(song);
        IDFAHelper.CountUnlockRWSong();
        ShowUnlocked(song);
        Announce(song);
    }

    private static IEnumerator OfferNextVideo(ConfigSongDataItem song)
    {
        var placement = AdHelper.Instance.rewardVideoPlacementId;
        yield return ProgressAdsPopup.Show(song);
        if (ProgressAdsPopup.progressAdsFinished) AdHelper.Instance.UnlockSongsWithVideo(song, "HomeScene", placement);
    }

    private static void CountAttempt(SongOffer offer)
    {
        if (offer.Access == SongAccess.Diamonds) MyOfferWall.Instance.CheckShowOfferWall();
    }

    private static void ShowUnlocked(ConfigSongDataItem song) =>
        ToastMessage.Instance.ShowText($"{song.songName}\n{Localization.Get("song.unlocked")}", 0.5f);

    private static void Announce(ConfigSongDataItem song)
    {
        AudioEffectManager.Instance.PlaySoundUnlockSong();
        MessageBus.Annouce(new Message(MessageBusType.OnBuySong, song.id));
    }
}
