using Starlume.Engine;

namespace Starlume;

/// <summary>What the mega chest can give, named as in <see cref="MegaReward.reward_type"/>.</summary>
public enum MegaRewardKind { revive, song, free_song_hour }

/// <summary>A chest that watched ads fill. A full one gives free continues, songs or free hours, and starts again.</summary>
public static class MegaChestController
{
    private const string FreeRevivesKey = "free_revive_count";
    private const string PaidKey = "mega_paid_claim";

    /// <summary>The chest gave a shield, which the next tap brings out.</summary>
    public static bool waitShowShield { get; set; }

    public static int freeReviveCount
    {
        get => Prefs.GetInt(FreeRevivesKey, -1);
        set => Prefs.SetInt(FreeRevivesKey, Math.Max(0, value));
    }

    public static string getReviveType => freeReviveCount >= 1 ? "mega_reward" : "default";

    public static bool isEnable => Ads is { enable: true, ad_count: > 0 } && Choices.Count > 0 && !ABTestManager.Instance.IsInKidMode;

    /// <summary>The chest's popup must not open by itself, because a song was chosen.</summary>
    public static bool blockPopupTimeOut { get; set; }

    /// <summary>The chest has been emptied, and its reward is not paid yet.</summary>
    public static bool isInrewardTime => Claims.owedChestReward != null;

    /// <summary>Null when no song of the reward was clicked.</summary>
    public static int? idSongClickedInReward { get; set; }

    public static int AdsNeeded => Ads.ad_count;
    public static int AdsCount => Math.Min(Claims.chestAds, AdsNeeded);
    public static bool IsFull => isEnable && AdsCount >= AdsNeeded;

    /// <summary>The rewards that the configuration names, separated by commas, and gives an amount. The player takes one.</summary>
    public static List<MegaRewardKind> Choices => [.. Enum.GetValues<MegaRewardKind>().Where(
        kind => AmountOf(kind) > 0 && (Reward.reward_type ?? "").Split(',', StringSplitOptions.TrimEntries).Contains(kind.ToString()))];

    private static RewardClaims Claims => RewardSongs.Claims;
    private static AdMegaReward Ads => ConfigManager.Instance.configsFrb.ad_mega_reward;
    private static MegaReward Reward => ConfigManager.Instance.configsFrb.mega_reward;

    /// <summary>Continues, songs or minutes.</summary>
    public static int AmountOf(MegaRewardKind kind) => kind switch
    {
        MegaRewardKind.revive => Reward.revive,
        MegaRewardKind.song => Reward.song,
        _ => (int)MathF.Round(Reward.free_song_hour * 60),
    };

    public static bool isMegaUnlocked(int songId) => Claims.chestSongs.Contains(songId);

    /// <summary>An interstitial has been shown.</summary>
    public static void HandleEventAdsFS() => CountAd("fs");

    /// <summary>A rewarded video has been watched.</summary>
    public static void HandleEventAdsRW() => CountAd("rw");

    /// <summary>Empties a full chest for one of its rewards; returns false if it is not full.</summary>
    public static bool Claim(MegaRewardKind kind)
    {
        if (!IsFull || !Choices.Contains(kind)) return false;
        Claims.chestAds = 0;
        if (kind == MegaRewardKind.song)
        {
            var won = RewardSongs.Grant(Reward.song, REWARD_FOR.INTERSTITIAL_ADS_REWARD_SONG4);
            Claims.chestSongs.AddRange(won.Songs.Select(song => song.id));
            RewardSongs.Show(won, REWARD_FOR.INTERSTITIAL_ADS_REWARD_SONG4, "mega_reward");
        }
        else
        {
            Claims.owedChestReward = kind.ToString();
            Claims.owedChestId = Guid.NewGuid().ToString("N");
        }

        SaveCount();
        PayOwedReward();
        GlobalService.Instance.SyncLocalData();
        return true;
    }

    /// <summary>
    /// Continues and hours are preferences, a second file. The profile therefore records them as owed first, and a start after a crash
    /// finishes the payment.
    /// </summary>
    public static void PayOwedReward()
    {
        if (!Enum.TryParse(Claims.owedChestReward, out MegaRewardKind kind)) return;
        if (Prefs.GetString(PaidKey) != Claims.owedChestId)
        {
            Prefs.SetString(PaidKey, Claims.owedChestId);
            if (kind == MegaRewardKind.revive) freeReviveCount = Math.Max(0, freeReviveCount) + Reward.revive;
            else UnlockSongToFreePlayController.Grant(TimeSpan.FromMinutes(AmountOf(kind)));
            Prefs.Save();
        }

        Claims.owedChestReward = null;
        Claims.owedChestId = null;
        PlayerDataService.Instance.Save();
    }

    private static void CountAd(string type)
    {
        if (!isEnable || IsFull || (Ads.ad_type != "both" && Ads.ad_type != type)) return;
        Claims.chestAds++;
        SaveCount();
    }

    private static void SaveCount()
    {
        PlayerDataService.Instance.ForceSave(true);
        MessageBus.Annouce(new Message(MessageBusType.Mega_ChangeAdsCount, AdsCount));
    }
}
