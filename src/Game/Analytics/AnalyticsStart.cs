using Starlume.Engine;

namespace Starlume;

/// <summary>What the start of the game does for the analytics.</summary>
public static class AnalyticsStart
{
    /// <summary>Call this early: the channels need a few frames, and the SDK channel drops events until it is ready.</summary>
    public static void OpenChannels()
    {
        if (SceneTree.Find<AnalyticsHelper>().Alive()) return;
        new Node(nameof(AnalyticsHelper)).Add<AnalyticsHelper>();
        _ = MyFireBaseAnalytic.Instance;
        AppsFlyerHelper.Instance.Init();
    }

    /// <summary>Looks after the local database. Neither job opens it unless it has something to do.</summary>
    public static void MaintainDatabase()
    {
        SQLiteDBCleaner.CheckCleanDB();
        SQLiteEventMigration.Instance.MigrateEvents();
    }

    /// <summary>
    /// Starts the other channels, once the configuration and the player's data are loaded, and reports how the last run ended.
    /// </summary>
    public static void Run()
    {
        OpenChannels();
        AnalyticsHelper.Initialize();
        if (AnalyticsHelper.userAppsFlyer) AnalyticsHelper.InitAppsFlyer();
        AnalyticsHelper.LogSongForceClose();
        AnalyticsHelper.LogSceneForceClose();
        IntroAnalytics.Instance.LogEventSplashScreenInfo();
    }

    /// <summary>Reports once where the installation came from, if the installer has stored that.</summary>
    public static void LogReferrer()
    {
        const string loggedKey = "SL_REFERER_LOGED_EVENT";
        if (Prefs.GetInt(loggedKey) != 0 || Prefs.GetString(GameConsts.RefererKey) is not { Length: > 0 } source) return;
        AnalyticsHelper.LogNormalAnalytic("ReferrerSource", "ReferrerSource", source);
        Prefs.SetInt(loggedKey, 1);
    }
}
