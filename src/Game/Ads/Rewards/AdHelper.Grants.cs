/*
 * Pays out a finished rewarded video according to typeReward. RewardFinishVideoAd first runs
 * Grant, which adds currencies or stores state, then announces the message that MessageOfReward
 * picks, if any, and last VideoAdsRewarded with the kind. The fields these methods read, such as
 * rewardVideoPlacementId and idSongForUnlock, therefore have to keep the values of this video
 * until it has paid.
 */
using System.Globalization;
using Starlume.Engine;
using static Starlume.TypeReward;
using Bus = Starlume.MessageBusType;

namespace Starlume;

/// <summary>What each kind of video pays. Currencies are granted here; the rest is announced to the screen that asked.</summary>
public sealed partial class AdHelper
{
    /// <summary>The "reward" of the analytics.</summary>
    private static string RewardTextOf(TypeReward type) => type switch
    {
        Life or GachaKey => "item",
        Ruby or SpecialGiftRuby or RubyOnceTime => "currency",
        UnlockSong or UnlockSpecialSong => "song_unlock",
        ContinueGame => "revive",
        DubbleCoin => "currency_x2",
        DoubleExp => "exp_x2",
        TypeReward.DailyReward => "daily_reward",
        AbLevelReward => "level_reward",
        AbTrialSong => "ab_trial_song",
        SongPlayCheckPoint => "play_checkpoint",
        TypeReward.WatchRewardAdsToPlayEndless => "play_endless",
        X2GiftBox => "gift_x2",
        UnlockSelectionThemeV2 => "theme_unlock",
        VipPassByDay => "vip_pass_by_day",
        RoomPasswordDay => "bm_room_password",
        SongChangeDay => "bm_song_search",
        ShopItem_Tile => "tile",
        ShopItem_Background => "background",
        _ => type.ToString(),
    };

    /// <summary>The diamonds that a video of a placement pays.</summary>
    public static int DiamondsFor(string placement)
    {
        // No placement uses the remote amount, or 10 where that is 0; a named one uses the general
        // configuration, or 5. So "diamond_songlist" with a configured 0 pays 5.
        var (amount, fallback) = placement.Length == 0 ? (Remote.videoAdsRewardRuby, 10)
            : (ConfigManager.Instance.configs.videoAdsRewardRuby, 5);
        return amount == 0 ? fallback : amount;
    }

    /// <summary>
    /// Adds and logs the diamonds together, so that the log of received diamonds matches what
    /// videos paid.
    /// </summary>
    private static void AddVideoDiamonds(int amount)
    {
        PlayerDataService.Instance.AddRuby(amount, isDelay: false);
        LogActionService.Instance.logRubyReceive(amount, RubyReceiveType.From_Video_Rewarded);
    }

    private void RewardFinishVideoAd()
    {
        Grant(PlayerDataService.Instance, ConfigManager.Instance.configs);
        if (MessageOfReward() is { } message) MessageBus.Annouce(message);
        // Sent for each kind, even one without a message of its own. MyOfferWall relies on it to
        // mark the one-time diamonds as claimed.
        Announce(Bus.VideoAdsRewarded, typeReward);
    }

    private void Grant(PlayerDataService player, GameConfigModel game)
    {
        switch (typeReward)
        {
            case Ruby:
                AddVideoDiamonds(DiamondsFor(rewardVideoPlacementId));
                // The diamonds are already paid at this point; the result only decides whether the
                // changed count is announced.
                if (DiamondVideoLimit.UseOne()) Announce(Bus.RewardRubyCount);
                break;
            case SpecialGiftRuby:
                AddVideoDiamonds(Remote.videoAdsSpecialGiftRuby);
                SpecialGift.MarkTaken();
                break;
            // Pays without marking the claim. MyOfferWall does that when VideoAdsRewarded arrives,
            // and adds no diamonds of its own on that path.
            case RubyOnceTime:
                AddVideoDiamonds(game.videoAdsRewardRubyLimitTime);
                break;
            case DubbleCoin:
                // The product is cut to a whole number before 1 is added: 25 tiles at 0.5 give
                // 12.5, then 12, and pay 13. With no tiles the player still gets 1.
                player.AddCoin((int)(Remote.coinPerTile * (Counter.pefect + Counter.good + Counter.bad)) + 1);
                break;
            case DoubleExp:
                AnalyticsHelper.LogNormalAnalytic("1st_VideoAdspopup_show");
                var now = GlobalService.Instance.GetCurrentUTCTime();
                // Stores the UTC moment of the grant as ticks, in invariant text so that it reads
                // the same under any locale.
                Prefs.SetString(GameConsts.DoubleExpKey, now.Ticks.ToString(CultureInfo.InvariantCulture));
                Prefs.Save();
                break;
            case TypeReward.DailyReward:
                player.UpdateStateDailyRewardAds(true);
                // The list holds diamonds first, then coins; an entry that is missing counts as 0
                // instead of throwing.
                player.AddRuby(Remote.DailyAdOfferReward.ElementAtOrDefault(0), isDelay: false);
                player.AddCoin(Remote.DailyAdOfferReward.ElementAtOrDefault(1));
                break;
        }
    }

    /// <summary>
    /// Null means there is nothing more to announce, as for the currencies that Grant has paid. A
    /// song that is already purchased fails its condition and ends there too, so it is not unlocked
    /// a second time.
    /// </summary>
    private Message? MessageOfReward() => typeReward switch
    {
        UnlockSong when !PlayerDataService.Instance.IsSongPurchased(idSongForUnlock.ToString(CultureInfo.InvariantCulture)) =>
            new(Bus.UnlockSongWithVideo, idSongForUnlock),
        ContinueGame => new(Bus.RewardForContinueGame),
        AbLevelReward => new(Bus.ClaimLevelReward),
        AbTrialSong => new(Bus.TrialSong, idSongForTrial),
        TypeReward.WatchRewardAdsToPlayEndless => new(Bus.WatchRewardAdsToPlayEndless, idSongPlayEndlessMode),
        X2GiftBox => new(Bus.X2GiftBox),
        UnlockSelectionThemeV2 => new(Bus.UnlockSelectionThemeV2, nameTheme),
        VipPassByDay => new(Bus.VipPassByDay),
        RoomPasswordDay => new(Bus.RoomPasswordDay),
        SongChangeDay => new(Bus.SongChangeDay),
        ShopItem_Tile or ShopItem_Background => new(Bus.ShopItem),
        unlock_theme => new(Bus.UnlockTheme),
        avatar_unlock => new(Bus.UnlockAvatar),
        _ => null,
    };
}
