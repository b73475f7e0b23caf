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

    /// <summary>Starts everything else, once the configuration and the player's data are loaded, and reports how the last run ended.</summary>
    public static void Run()
    {
        OpenChannels();
        AnalyticsHelper.InitializeTapStream();
        AnalyticsHelper.Initialize();
        AnalyticsHelper.InitFirebaseSegment();
        AnalyticsHelper.LogSongForceClose();
        AnalyticsHelper.LogSceneForceClose();
        IntroAnalytics.Instance.LogEventSplashScreenInfo();
    }
}
