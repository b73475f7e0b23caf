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

    /// <summary>Setting the clock back by a day starts no new one. A date beyond that comes from a clock that was far ahead.</summary>
    private static RewardSongData Today
    {
        get
        {
            var (record, today) = (PlayerDataService.Instance.GetPlayerData().SyncLocalData.RewardSongData, Clock.Today);
            var (stored, tomorrow) = ((record.Year, record.DayOfYear), today.AddDays(1));
            if (stored.CompareTo((today.Year, today.DayOfYear)) >= 0 && stored.CompareTo((tomorrow.Year, tomorrow.DayOfYear)) <= 0)
                return record;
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
