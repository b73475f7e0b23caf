/*
 * Ends the start-up chain and hands over to the game. FinalStep compares the build with the
 * configured minimum and either demands an update, which stops the chain, or lets it go on.
 * AccessGame then fills the rest of the bar, dismisses the splash, closes the loading logs and the
 * trace, and sets accessGame, on which a repeated call returns early. Last comes the consent form
 * or the opening ad.
 */
using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

// Steps 14 and 15: the forced update, and entering the game.
public sealed partial class GameInitializer
{
    public void FinalStep()
    {
        LaunchCounters.IncreaseGameSessionCount();
        BeginStep("FN_loading_step14");
        FPSTracker.Init();
        // No limit of our own: the frames follow the display that the window is on.
        Screen.FrameRateLimit = 0;
        // A build number that does not parse leaves 0 here, so a minimum above 0 then demands the
        // update.
        _ = long.TryParse(GameConsts.BUILD_NUMBER, CultureInfo.InvariantCulture, out var build);
        if (build < ConfigManager.Instance.configsFrb.versionCodeForceUpdate)
        {
            DemandUpdate();
            // This only raises a flag that the chain reads before its next step; the logging below
            // still runs.
            Stop();
        }
        else
        {
            UpdateStepProgress();
            PlayerStart.StorePushToken();
        }

        if (Device.IsOnline) AnalyticsHelper.LogNormalAnalytic(Device.Reach == Reach.Local ? "Wifi_User" : "Cecullar_User");
        LaunchCounters.LogNextDayReturn();
        CheckAndLogRetention();
    }

    public IEnumerator AccessGame()
    {
        BeginStep("FN_loading_step15");
        if (accessGame) yield break;
        Prefs.SetString(GameConsts.LAST_GAME_VERSION, GameConsts.BUILD_NUMBER);
        if (Device.IsOnline && PlayerDataService.Instance.isTutorialDone) yield return GlobalService.Instance.CheckSongOfTheDay();
        yield return FillProgress();

        CheckAndLogFN("FN_loading_step_enterGame", isFinalStep: true);
        // Pausing the app no longer reports a stuck start once this state is set.
        loadingState = FinishedState;
        splashScreen.EnterGame();
        AnalyticsHelper.InitFirebaseSegment();
        LogV2.Log(LogV2Type.LOG_CONFIG, "Total Loading Time:: " + SecondsSinceStart, verbose: true);
        LogV2.LogEnd(LogType.Log, LogV2Type.LOADING_TIME, verbose: false);
        LogLoadingResult("success");
        accessGame = true;
        _loadingActivity?.FinishSpan();

        var remote = ConfigManager.Instance.configsFrb;
        QVNHelper.Instance.UpdateObservability(remote.ObserveConfig);
        remote.ObserveConfig = null;
        // The two exclude each other here: when the form is requested, this method shows no ad.
        if (remote.showCMPPopup && !CMPWrapper.Instance.ConsentCheckPassed) CMPWrapper.Instance.TryLoadConsentForm();
        else ShowAppOpenAdsWhenLaunch();
    }

    public static void ShowAppOpenAdsWhenLaunch()
    {
        if (ConfigManager.Instance.configsFrb.open_app_ad.IsCanShowWhenLaunch) AdsHelperV2.ShowAppOpenAds(true);
    }

    /// <summary>The notice stays open, since nothing else is left to do on the splash.</summary>
    private static void DemandUpdate() => SceneManager.Instance.OpenPopup(Scenes.MessageInviteFriends, new MessageBoxDataModel
    {
        message = Localization.Get("239"),
        OnYesButtonClicked = () => Device.OpenUrl(ConfigManager.Instance.configsFrb.linkUpdateGame),
        keyBack = SceneManager.Instance.QuitGame,
    });

    private IEnumerator FillProgress()
    {
        var due = 0f;
        while (dataStep < totalSteps)
        {
            // The remainder carries over between frames, so the speed is the same on every
            // display. At 60 frames a second due grows by 1, one step per frame; at 30 by 2, two
            // steps; at 120 by 0.5, which gives a step, leaves -0.5, and so skips the next frame.
            for (due += Clock.Delta * FramesPerSecond; due >= 0.5f && dataStep < totalSteps; due--) UpdateStepProgress();
            yield return null;
        }
    }
}
