using Starlume.Engine;

namespace Starlume;

/// <summary>Counts the day's interstitials towards the songs of <c>fs_progression</c>, and videos towards the mega chest.</summary>
public static class AdRewards
{
    public static List<RewardStep> Steps =>
        ConfigManager.Instance.configsFrb.fs_progression is { } config && !ABTestManager.Instance.IsInKidMode
        ? RewardStep.Pair(config.fs, config.songAmount)
        : [];

    /// <summary>Interstitials seen today.</summary>
    public static int Watched => Today.CurrentWatched;

    /// <summary>Today's first step that is not earned; null after the last.</summary>
    public static RewardStep? Next => Today.CurrentDailyClaim < Steps.Count ? Steps[Today.CurrentDailyClaim] : null;

    /// <summary>Only a later date starts a new day, so that setting the clock back does not.</summary>
    private static RewardSongData Today
    {
        get
        {
            var (record, today) = (PlayerDataService.Instance.GetPlayerData().SyncLocalData.RewardSongData, Clock.Today);
            var tomorrow = today.AddDays(1);
            // A later day comes from a clock that was ahead, and would keep the count until then.
            if ((record.Year, record.DayOfYear).CompareTo((tomorrow.Year, tomorrow.DayOfYear)) > 0)
                (record.Year, record.DayOfYear) = (today.Year, today.DayOfYear);
            if ((today.Year, today.DayOfYear).CompareTo((record.Year, record.DayOfYear)) <= 0) return record;
            (record.Year, record.DayOfYear) = (today.Year, today.DayOfYear);
            (record.CurrentWatched, record.CurrentDailyClaim) = (0, 0);
            return record;
        }
    }

    public static void Start()
    {
        AdsV2.eventHook += static ad =>
        {
            if (ad.type == AdsEventType.INTER_SHOW_SUCCESS) CountInterstitial();
        };
        MessageBus.Instance.Subscribe(MessageBusType.VideoAdsRewarded, static _ => MegaChestController.HandleEventAdsRW());
    }

    private static void CountInterstitial()
    {
        if (Next is not { } step) return;
        if (++Today.CurrentWatched < step.Target)
        {
            PlayerDataService.Instance.ForceSave(true);
            return;
        }

        Today.CurrentDailyClaim++;
        RewardSongs.Waiting += step.Songs;
        AnalyticsHelper.LogRewardSongReceived("", Today.CurrentDailyClaim, Today.CurrentWatched);
    }
}
