using Starlume.Engine;

namespace Starlume;

/// <summary>The ways in which a new player can be received. Each but the first two is the template "Onboarding/NAME".</summary>
public enum FirstRunVariant
{
    /// <summary>The song list where the configuration asks for it, else the welcome.</summary>
    Configured,

    /// <summary>Straight to the home, as a player who knows every kind of tile.</summary>
    None,
    Welcome,
    SongList,
    AnimatedWelcome,
    Scene,
    Greeting,
}

/// <summary>The steps that all variants of the first run share, from the press of play to the first result.</summary>
public static class FirstRun
{
    /// <summary>The leading space is part of the stored name.</summary>
    private const string StartedKey = " onboading";

    private const string BasicsDueKey = "basics_lesson_due";

    /// <summary>
    /// The player has yet to read the lesson on taps and holds. The tutorial counts as done from the second launch on, so one who
    /// quit the first launch early gets that lesson before the next song.
    /// </summary>
    public static bool IsBasicsLessonDue
    {
        get => Prefs.Has(BasicsDueKey);
        set
        {
            if (value) Prefs.SetInt(BasicsDueKey, 1);
            else Prefs.Delete(BasicsDueKey);
        }
    }

    /// <summary>Shown unless the data of the first screen names another; only tests change it.</summary>
    public static FirstRunVariant Variant { get; set; }

    /// <summary>A tester's choice for this run: the first game begins with the practice of a single tap.</summary>
    public static bool HasTapPractice { get; set; }

    public static TutorialFlowConfig Flow => ConfigManager.Instance.configsFrb.TutorialFlow ?? new();

    public static List<ConfigSongDataItem> MainSongs => ConfigManager.Instance.configSongData?.records ?? [];

    /// <summary>A copy of the tutorial's song table, without the practice song of id -1.</summary>
    public static List<ConfigSongDataItem> TutorialSongs =>
        ConfigManager.Instance.ConfigTutorialSongData?.records.FindAll(static song => song.id != -1) ?? [];

    public static void Log(string name, string from = "onboarding") => AnalyticsHelper.LogNormalAnalytic(name, "from", from);

    public static void LogIfNew(string name)
    {
        if (GlobalService.Instance.IsNewUser) Log(name);
    }

    public static void MarkAllTaught() =>
        Prefs.SetInt(GameConsts.LessonsKey, (int)(TileLessons.Slider | TileLessons.Companion | TileLessons.BigTile));

    /// <summary>The first run asks no questions, and the home's hints, music and offers wait until the survey counts as done.</summary>
    public static void PassSurvey()
    {
        Prefs.SetInt(SurveyController.DoneKey, 1);
        Prefs.Delete(GameConsts.WelcomeShownKey);
        Prefs.SaveSoon();
    }

    public static void MarkStarted()
    {
        AnalyticsHelper.LogOnBoarding("Play Song");
        Prefs.SetInt(StartedKey, 1);
        Prefs.Save();
    }

    public static void ChooseSong(ConfigSongDataItem song, string theme)
    {
        var session = GlobalService.Instance;
        session.IsInTutorialForNewUser = session.IsNewUser;
        // The welcome has set the place.
        new SongStart(song) { Place = session.detailedSongLocation, Theme = theme }.Choose();
    }

    public static void OpenGame(ConfigSongDataItem song, string theme)
    {
        MarkStarted();
        ChooseSong(song, theme);
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
    }

    /// <summary>Starts the first song and records it as that.</summary>
    public static void Play(ConfigSongDataItem song)
    {
        GlobalService.Instance.CurrentSongPlayType = "tutorial";
        LogIfNew("FN Permission End");
        OpenGame(song, song.ActionPhase);
        GlobalService.Instance.onBoardingStep = true;
        LogIfNew("FN Tutorial Call Move GP");
        AnalyticsHelper.LogSongStartUnique(isNormal: true, song);
        AnalyticsHelper.LogSongClick(song, "normal");
        RecordFirstSong(song);
    }

    public static void RecordFirstSong(ConfigSongDataItem song)
    {
        var listed = ConfigManager.Instance.configSongData?.GetSongDataItemById(song.id) ?? song;
        PlayerDataService.Instance.GetPlayerData().SyncLocalData.songFirstPlayed = [listed.qvnID];
        PlayerDataService.Instance.ForceSave(true);
    }

    /// <summary>Ends the tutorial if it runs. The result screen calls this once it has reported the game.</summary>
    public static void Finish()
    {
        var session = GlobalService.Instance;
        var player = PlayerDataService.Instance;
        session.cacheIsTutorialDone = player.isTutorialDone;
        session.onBoardingStep = false;
        session.IsInTutorialForNewUser = false;
        if (session.cacheIsTutorialDone) return;
        IsBasicsLessonDue = false;
        player.isTutorialDone = true;
        Prefs.SetInt(OnboardingManager.PREF_ONBOARDING_HOME, 1);
        session.isNextSongAfterTutorial = true;
        Prefs.Save();
        session.RefreshSOTD();
    }

    /// <summary>Reports the chosen song if it is the first one after the tutorial.</summary>
    public static void ReportNextSong(ConfigSongDataItem song)
    {
        var session = GlobalService.Instance;
        if (!session.isNextSongAfterTutorial) return;
        session.isNextSongAfterTutorial = false;
        AnalyticsHelper.LogSongNextOnboarding(song);
    }
}
