using Starlume.Engine;

namespace Starlume;

/// <summary>Songs that are won by collecting the bonus coins, or the stars, of new songs. The steps are claimed in their order.</summary>
public static class ProgressionSongReward
{
    /// <summary>The reward's popup is open.</summary>
    public static bool enablePopupReward { get; set; }

    public static bool IsEnabled => Config.enable && Steps.Count > 0 && !ABTestManager.Instance.IsInKidMode;
    public static bool CountsStars => Config.type == "star";
    public static List<RewardStep> Steps => RewardStep.Pair(Config.target, Config.song_amount);
    public static int Progress => Prefs.GetInt(CounterKey);

    /// <summary>The number of steps that were claimed.</summary>
    public static int Claimed => Math.Max(0, RewardSongs.Claims.claimedSteps.GetValueOrDefault(Config.type ?? ""));

    /// <summary>The first unclaimed step; null after the last.</summary>
    public static RewardStep? Next => Claimed < Steps.Count ? Steps[Claimed] : null;

    public static bool CanClaim => IsEnabled && Progress >= Next?.Target;

    private static SongProgressModel Config => ConfigManager.Instance.configsFrb.song_reward_progression;
    private static string CounterKey => CountsStars ? GameConsts.COUNT_STAR_SONG : GameConsts.COUNT_COIN_SONG;

    /// <summary>
    /// Takes the count from a profile that is ahead of this device, now and whenever the cloud's copy replaces the profile.
    /// </summary>
    public static void Start()
    {
        MergeProgress();
        MessageBus.Instance.Subscribe(MessageBusType.PlayerDataSyncFinished, static _ => MergeProgress());
    }

    /// <summary>Gives the preference and the profile the higher of their counts; the caller saves.</summary>
    public static void MergeProgress()
    {
        var counters = RewardSongs.Claims.counters;
        var progress = Math.Max(Progress, counters.GetValueOrDefault(CounterKey));
        if (progress == 0) return;
        counters[CounterKey] = progress;
        Prefs.SetInt(CounterKey, progress);
    }

    /// <summary>Opens the list of steps, with the one of this target in view.</summary>
    public static void ShowPopup(int targetProgress, string place)
    {
        if (IsEnabled && !enablePopupReward) SceneManager.Instance.OpenPopup(Scenes.RewardSongList, (targetProgress, place));
    }

    /// <summary>Gives and shows the songs of the next step, if it is reached.</summary>
    public static void Claim(string place)
    {
        if (!CanClaim) return;
        var songs = Next!.Value.Songs;
        RewardSongs.Claims.claimedSteps[Config.type ?? ""] = Claimed + 1;
        RewardSongs.ReportUnlocked(RewardSongs.Win(songs, REWARD_FOR.MISSION, place), "song_reward_progression", place, Claimed);
        PlayerDataService.Instance.ForceSave(true);
    }
}
