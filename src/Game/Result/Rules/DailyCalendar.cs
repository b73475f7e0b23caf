namespace Starlume;

/// <summary>The daily rewards as the calendar shows and claims them.</summary>
public static class DailyCalendar
{
    public static List<ConfigDailyRewardModel> Days => ConfigManager.Instance.Config_daily_reward?.GetTotalReward() ?? [];
    public static bool IsComplete => Player.GetUserDailyReward().loop;
    public static int ClaimedDays => IsComplete ? Days.Count : Player.GetUserDailyReward().currentClaimed;
    public static bool CanClaim => Player.CanShowDailyRewardNormalPopUp() && NextDay != null;

    private static PlayerDataService Player => PlayerDataService.Instance;
    private static ConfigDailyRewardModel? NextDay => ConfigManager.Instance.Config_daily_reward?.GetDailyRewardWithDay(ClaimedDays + 1);

    /// <summary>Gives today's reward and returns its row, or null if there is none to claim.</summary>
    public static ConfigDailyRewardModel? Claim()
    {
        if (!CanClaim || NextDay is not { } day) return null;
        Player.ResetDailyRewardState();
        Player.UpdateDayClaimDailyReward(day.day);
        if (day is { coin: < 1, isDiamond: true }) LogActionService.Instance.logRubyReceive(day.diamond, RubyReceiveType.From_Daily_Reward);
        // The catalogue sets no songs aside for the calendar, so a song day draws from those of the other rewards.
        if (day is { coin: < 1, diamond: < 1, continue_item: < 1, isSong: true }) RewardSongs.Win(1, REWARD_FOR.MISSION, "daily_reward");
        // A table shorter than four weeks ends too.
        if (NextDay == null) Player.SetLoopForDailyReward();
        Player.ForceSave(true);
        return day;
    }
}
