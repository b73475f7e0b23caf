using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

// The end of the splash: the session is counted and the player is sent to the first screen.
public partial class SplashSceneUGUI
{
    private const string SessionTimeKey = "sessionTime";
    private const double ForcedUpdateSeconds = 1.5;

    protected static bool IsNewUser => GlobalService.Instance.IsNewUser;

    /// <summary>The chain is complete.</summary>
    public virtual void EnterGame() => SplashScreenFinished();

    public virtual void SplashScreenFinished()
    {
        if (IsNewUser)
        {
            Prefs.SetInt("song_start_total", 0);
            Prefs.Save();
        }

        if (AdsHelperV2.enableBanner) MessageBus.Annouce(new Message(MessageBusType.SplashSceneClose));
        CheckSession();
        splashFinishOK();
    }

    /// <summary>A session is counted from its start, not from the last activity.</summary>
    public static void CheckSession()
    {
        var now = (long)TimeHelper.DateTimeToUnixTimeStamp(Clock.Now);
        if (long.TryParse(Prefs.GetString(SessionTimeKey), CultureInfo.InvariantCulture, out var start) && start >= 1
            && now - start < ConfigManager.Instance.configs.sessionTime * 60L)
            return;
        Prefs.SetString(SessionTimeKey, now.ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
        AnalyticsHelper.LogNormalAnalytic("game started");
    }

    public virtual void splashFinishOK()
    {
        if (IsNewUser)
        {
            AnalyticsHelper.LogNormalAnalytic("FN New User");
            AnalyticsHelper.LogNormalAnalytic("FN Loading End");
            StartRoutine(LogGameStartLater());
        }

        if (ConfigManager.Instance.configs.USING_CODE_ONOFF_MULTITOUCH) Touches.IsMultiTouchOn = false;
        SceneManager.Instance.LoadMenuFirst();
        // A demanded update opens over the splash, and following a link would close it.
        var staysHere = RequireUpdatePopupHandler.Instance.IsForceUpdate();
        // Before the cover comes up, which would show for a moment between the splash and the first screen.
        if (!staysHere) canvasLayer.Depth = AboveTheCover;
        CheckShowIntro();
        if (!staysHere) NotificationDeepLink.Activate();
    }

    public void CheckShowIntro()
    {
        var player = PlayerDataService.Instance;
        // A profile with a score has been played, even if its preferences are gone.
        if (IsNewUser && player.GetPlayerData().SongData.Values.Any(static record => record.score > 0))
        {
            FirstRun.PassSurvey();
            FirstRun.Finish();
        }

        // The first launch may have ended before the welcome, which passes the survey.
        if (FirstRun.IsBasicsLessonDue && !IsNewUser) FirstRun.PassSurvey();
        if (IsNewUser)
        {
            VipSubcriptionCtrl.hasShownFirstSession = true;
            var showsVipIntro = VipSubcriptionCtrl.CanShowIntro() && !player.IsVipSubcriptionPurchase;
            SceneManager.Instance.OpenScene(showsVipIntro ? Scenes.AB_Intro4 : Scenes.OnBoarding);
            return;
        }

        // A player from before the rearranged tutorial goes through it too, unless they have played already.
        if (ConfigManager.Instance.configsFrb.TutorialFlow is { NeedRearrange: true } && Prefs.GetInt(GameConsts.IS_NEW_USER) <= 1)
        {
            if (player.GetPlayerData().SongData.Count <= 1)
            {
                VipSubcriptionCtrl.hasShownFirstSession = true;
                player.GetPlayerData().ClearPlayerSongs();
                player.ForceSave(true);
                SceneManager.Instance.OpenScene(Scenes.OnBoarding);
                return;
            }

            player.isTutorialDone = true;
        }

        StartRoutine(C_GotoGame());
    }

    public IEnumerator C_GotoGame()
    {
        var updates = RequireUpdatePopupHandler.Instance;
        if (updates.IsForceUpdate())
        {
            updates.LogForceUpdateShown(ConfigManager.Instance.configsFrb.requireUpdateConfig?.forceVersion, GameConsts.VERSION);
            updates.ShowRequireUpdatePopup(isForce: true, onClose: null);
            yield return Wait.Seconds(ForcedUpdateSeconds);
            Node.Destroy();
            yield break;
        }

        var mayFollowLink = !updates.IsOptionalUpdate();
        if (mayFollowLink && (NotificationDeepLink.CheckPlaySong() || NotificationDeepLink.CheckStartupScene())) yield break;
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3, MergeSceneType.HOME);
        if (mayFollowLink && NotificationDeepLink.HasDeepLinkAction) NotificationDeepLink.RunAndClearDeeplinkAction();
    }

    /// <summary>Starts a song of the table; returns false when there is no such song.</summary>
    public static bool CheckPlaySong(int songId)
    {
        if (songId == -1 || ConfigManager.Instance.configSongData is not { } songs) return false;
        if (songs.GetSongDataItemById(songId) is not { } song)
        {
            LogV2.Log($"-----> songData is null: {songId} ---> Continue go to game!");
            return false;
        }

        new SongStart(song) { From = "notisong", Theme = "StageNew" }.Choose();
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
        return true;
    }

    public virtual void ShowTutorial()
    {
        LogV2.LogError("Are you here' ShowTutorial;");
        ChooseFirstSong();
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
    }

    protected static void ChooseFirstSong()
    {
        new SongStart(ConfigManager.Instance.configSongData!.records[0]).Choose();
    }

    private static IEnumerator LogGameStartLater()
    {
        yield return null;
        AnalyticsHelper.LogNormalAnalytic("FN Game Start");
    }
}
