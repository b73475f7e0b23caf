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
    public static int Progress => Prefs.GetInt(CountsStars ? GameConsts.COUNT_STAR_SONG : GameConsts.COUNT_COIN_SONG);

    /// <summary>The number of steps that were claimed.</summary>
    public static int Claimed => Prefs.GetInt(ClaimedKey);

    /// <summary>The first unclaimed step; null after the last.</summary>
    public static RewardStep? Next => Claimed < Steps.Count ? Steps[Claimed] : null;

    public static bool CanClaim => IsEnabled && Progress >= Next?.Target;

    private static SongProgressModel Config => ConfigManager.Instance.configsFrb?.song_reward_progression ?? new() { enable = false };
    private static string ClaimedKey => "song_reward_claimed_" + Config.type;

    /// <summary>Opens the list of steps, with the one of this target in view.</summary>
    public static void ShowPopup(int targetProgress, string place)
    {
        if (IsEnabled && !enablePopupReward) SceneManager.Instance.OpenPopup(Scenes.RewardSongList, (targetProgress, place));
    }

    /// <summary>Gives and shows the songs of the next step, if it is reached.</summary>
    public static void Claim(string place)
    {
        if (!CanClaim) return;
        RewardSongs.Win(Next!.Value.Songs, REWARD_FOR.MISSION, place);
        PlayerDataService.Instance.ForceSave(true);
        Prefs.SetInt(ClaimedKey, Claimed + 1);
        Prefs.Save();
    }
}
