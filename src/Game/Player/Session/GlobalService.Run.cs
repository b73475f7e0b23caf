using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>The course of one run: its beginning, pauses, and the time that the player spends in the game.</summary>
public partial class GlobalService
{
    private const string FirstSessionKey = "UserFirstSessionTimeOfDay";
    internal const string LastDayKey = "PREF_LAST_SESSSION_DAYDIFF";

    /// <summary>Seconds between two writes of the total time.</summary>
    private const float TimeFlush = 10f;

    private bool isInitial;
    private float updateTimeInGame;

    /// <summary>Seconds that the game has been running.</summary>
    public float TimeInGame { get; private set; }

    /// <summary>Called once, when the profile and the tables stand.</summary>
    public void Initial()
    {
        if (isInitial)
            return;
        isInitial = true;
        JsonSaveSystemForAdRewardSong.Migrate();
        StoreUserFirstSessionTimeOfDay();
        // The clock must hear of midnight in every scene.
        TimeManager.Instance.Node.Keep();
        TimeManager.Instance.OnNewDay += TimeManager_OnNewDay;
    }

    public override void OnFrame()
    {
        TimeInGame += Clock.RealDelta;
        updateTimeInGame += Clock.RealDelta;
        if (updateTimeInGame <= TimeFlush || isGamePlay)
            return;
        var total = Prefs.GetFloat(GameConsts.TimeInGameKey, 1f) + updateTimeInGame;
        updateTimeInGame = 0f;
        Prefs.SetFloat(GameConsts.TimeInGameKey, total);
        AnalyticsHelper.AddFirebaseUserProperties("TotalTime", total.ToString(CultureInfo.InvariantCulture));
        if (HasSlept)
            AutoSyncTime();
    }

    /// <summary>The ad after a lost game is due again.</summary>
    public bool isShowFSAdsEndGameMode() =>
        ConfigManager.Instance.configsFrb.ad_song_fail is { isFSAdType: true } ad
        && (Clock.Now - lastTimeShowedFSRevive).TotalSeconds > ad.interval_end;

    public override void OnAppPause(bool paused)
    {
        if (paused)
        {
            lastAutoSyncTime = Clock.RealTime;
            Async.Kill(RefreshId);
        }
        else if (isInitial)
        {
            AutoSyncTime();
            ScheduleSOTD();
        }
    }

    public override void OnAppQuit() => Prefs.SetInt(LastDayKey, PlayerDataService.Instance.install_day_0h);

    /// <summary>Keeps the time of the day's first session.</summary>
    public void StoreUserFirstSessionTimeOfDay()
    {
        var now = TimeManager.Instance.GameTime;
        if (Prefs.GetString(FirstSessionKey).Length == 0 || (now.Date - GetUserFirstSessionTimeOfDay().Date).Days >= 1)
            Prefs.SetString(FirstSessionKey, now.ToString(CultureInfo.InvariantCulture));
    }

    public DateTime GetUserFirstSessionTimeOfDay()
    {
        var stored = Prefs.GetString(FirstSessionKey);
        if (stored.Length == 0)
            return TimeManager.Instance.GameTime;
        return DateTime.TryParse(stored, CultureInfo.InvariantCulture, out var time) ? time : Clock.Now;
    }

    public static BuildSetting? settingData { get; set; }
}
