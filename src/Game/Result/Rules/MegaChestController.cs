using Starlume.Engine;

namespace Starlume;

/// <summary>What the mega chest can give, named as in <see cref="MegaReward.reward_type"/>.</summary>
public enum MegaRewardKind { revive, song, free_song_hour }

/// <summary>A chest that watched ads fill. A full one gives free continues, songs or free hours, and starts again.</summary>
public static class MegaChestController
{
    private const string FreeRevivesKey = "free_revive_count";
    private const string AdsKey = "mega_ads_count";
    private const string SongsKey = "mega_unlocked_songs";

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

    public static bool isInrewardTime => UnlockSongToFreePlayController.IsFreePlayAllSong;

    /// <summary>Null when no song of the reward was clicked.</summary>
    public static int? idSongClickedInReward { get; set; }

    public static int AdsNeeded => Ads.ad_count;
    public static int AdsCount => Math.Min(Prefs.GetInt(AdsKey), AdsNeeded);
    public static bool IsFull => isEnable && AdsCount >= AdsNeeded;

    /// <summary>The rewards that the configuration names, separated by commas, and gives an amount. The player takes one.</summary>
    public static List<MegaRewardKind> Choices => [.. Enum.GetValues<MegaRewardKind>().Where(
        kind => AmountOf(kind) > 0 && (Reward.reward_type ?? "").Split(',', StringSplitOptions.TrimEntries).Contains(kind.ToString()))];

    private static AdMegaReward Ads => ConfigManager.Instance.configsFrb?.ad_mega_reward ?? new();
    private static MegaReward Reward => ConfigManager.Instance.configsFrb?.mega_reward ?? new();

    /// <summary>Continues, songs or minutes.</summary>
    public static int AmountOf(MegaRewardKind kind) => kind switch
    {
        MegaRewardKind.revive => Reward.revive,
        MegaRewardKind.song => Reward.song,
        _ => (int)MathF.Round(Reward.free_song_hour * 60),
    };

    public static bool isMegaUnlocked(int songId) => Prefs.GetString(SongsKey).Contains($"[{songId}]", StringComparison.Ordinal);

    /// <summary>An interstitial has been shown.</summary>
    public static void HandleEventAdsFS() => CountAd("fs");

    /// <summary>A rewarded video has been watched.</summary>
    public static void HandleEventAdsRW() => CountAd("rw");

    /// <summary>Empties a full chest for one of its rewards; returns false if it is not full.</summary>
    public static bool Claim(MegaRewardKind kind)
    {
        if (!IsFull || !Choices.Contains(kind)) return false;
        if (kind == MegaRewardKind.revive) freeReviveCount = Math.Max(0, freeReviveCount) + Reward.revive;
        else if (kind == MegaRewardKind.song) GiveSongs();
        else UnlockSongToFreePlayController.Grant(TimeSpan.FromMinutes(AmountOf(kind)));
        SetCount(0);
        return true;
    }

    private static void GiveSongs()
    {
        var won = RewardSongs.Win(Reward.song, REWARD_FOR.INTERSTITIAL_ADS_REWARD_SONG4, "mega_reward");
        PlayerDataService.Instance.ForceSave(true);
        Prefs.SetString(SongsKey, Prefs.GetString(SongsKey) + string.Concat(won.Songs.Select(song => $"[{song.id}]")));
    }

    private static void CountAd(string type)
    {
        if (isEnable && !IsFull && (Ads.ad_type == "both" || Ads.ad_type == type)) SetCount(AdsCount + 1);
    }

    private static void SetCount(int count)
    {
        Prefs.SetInt(AdsKey, count);
        Prefs.Save();
        MessageBus.Annouce(new Message(MessageBusType.Mega_ChangeAdsCount, count));
    }
}
