/*
 * Reports screens, search, tutorials and battles, largely by handing an event name and its values
 * to Send. A search builds its parameters itself, because the first results bring their own keys.
 * The battle steps share one time mark: LogTimeBeginBattle sets it, and LogBattleStep reports the
 * time since then and sets it again. The steps must therefore be called in the order in which they
 * happen, after LogTimeBeginBattle.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Events of navigation, search, tutorials and battles. Their keys are in <see cref="EventCatalogue"/>.</summary>
public sealed partial class AnalyticsHelper
{
    /// <summary>Upper limits of the time bands of a battle's steps, in seconds; the last band is open.</summary>
    private static readonly int[] TimeBands = [3, 5, 10, 15, 20, 30, 40, 50, 60];

    /// <summary>Real time of the last step towards a battle.</summary>
    private static double _battleMark;

    // Screens and navigation
    public static void LogOpenScene(string name)
    {
        Send("Open scene", name);
        var allocated = GC.GetTotalMemory(forceFullCollection: false);
        // The committed size dates from the last garbage collection and can lie below the current
        // allocation. Taking the larger keeps the unused share from going negative: 80 allocated
        // and 60 committed give 80 reserved and 0 unused.
        var reserved = Math.Max(allocated, GC.GetGCMemoryInfo().TotalCommittedBytes);
        SetCrashlyticsKey("current_screen", name);
        SetCrashlyticsKey("reserved_memory", EventText.Of(reserved));
        SetCrashlyticsKey("allocated_memory", EventText.Of(allocated));
        SetCrashlyticsKey("unused_reserved_memory", EventText.Of(reserved - allocated));
        SetCrashlyticsKey("playing_time", EventText.Of((float)Clock.RealTime));
    }

    public static void LogScreenView(string screen) => Send("screen_view", screen);
    public static void LogBottomClickWithAccum(string placement) => Send("bottom_click", placement);
    public static void LogProfileImpression() => Send("profile_impression");
    public static void LogLeaderboardImpression() => Send("leaderboard_impression");
    public static void LogRankingEnter() => Send("ranking_enter");
    public static void LogBattleImpression() => Send("battle_impression");

    /// <summary>Reports a page on which the player stays for a moment. The page runs it, so leaving the page ends it.</summary>
    public static IEnumerator WhenStaying(Action report)
    {
        // Nothing runs until the iterator is stepped. If it is stopped within these three seconds,
        // the report is never called.
        yield return Wait.Seconds(3);
        report();
    }

    public static void LogProfileEngagement() => Send("profile_engagement");
    public static void LogLeaderboardEngagement() => Send("leaderboard_engagement");
    public static void LogBattleEngagement() => Send("battle_engagement");
    public static void LogSearchImpression() => Send("search_impression");
    public static void LogSearchEngagement() => Send("search_engagement");
    public static void LogSearchEnter(string text) => Send("search", text);
    /// <summary>
    /// The page number becomes part of a text, so page 2 is sent as "cata2".
    /// </summary>
    public static void LogEventSubCataShow(int page, float time) => Send("sub_cata_show", "cata" + page, time);
    public static void LogSubIntroButtonClick(string button) => Send("button_click", button);
    public static void LogArtistSelected(string artist, string artistId) => Send("artist_select", artist, artistId);
    public static void LogGenreSelected(string genre) => Send("genre_select", genre);
    public static void LogArtistDone(int total) => Send("artist_select_done", total);
    public static void LogGenreDone(int total) => Send("genre_select_done", total);

    /// <summary>A search has ended. The maps hold the first results under their own parameter keys.</summary>
    public static void LogSongSearch(
        string keyword, SearchFinishAction action, int results, Dictionary<string, string> topNames, Dictionary<string, string> topIds)
    {
        // A blank keyword returns before the store below, so the last real keyword is kept.
        if (string.IsNullOrWhiteSpace(keyword)) return;
        Prefs.SetString("song_search_last_keyword", keyword);
        var mode = ABTestManager.Instance.IsInKidMode ? "kid" : "normal";
        // The values are matched by position, so their order must agree with the keys that
        // EventCatalogue holds for this event.
        var data = EventCatalogue.Build("song_search", action.ToString(), keyword, results, mode)!;
        // The indexer overwrites, so a key in both maps ends with the name, and either map can
        // replace a value built above.
        foreach (var (key, value) in topIds.Concat(topNames)) data[key] = value;
        LogNormalAnalyticMultipleKeyValue("song_search", data);
    }

    // Tutorials and onboarding
    public static void LogTutorialPopupShown(FeatureScreen feature) => Send("tutorial_popup_shown", feature.ToString());
    public static void LogTutorialButtonClick(FeatureScreen feature) => Send("tutorial_button_click", feature.ToString());
    public static void LogTutorialExitClick(FeatureScreen feature) => Send("tutorial_exit_click", feature.ToString());
    public static void LogVipTutorialBenefitClick(BenefitScreen benefit) => Send("VIP_tutorial_benefit_click", benefit.ToString());
    public static void LogOnBoarding(string step) => Send("Onboarding", step);

    /// <summary>
    /// Any mode other than CHALLENGE_BEGINNER counts as skilled, so call this for challenges only.
    /// </summary>
    public static void LogEventChallenge(GAME_PLAY_MODE mode) =>
        Send(mode == GAME_PLAY_MODE.CHALLENGE_BEGINNER ? "Challenge beginer" : "Challenge skilled");

    // Battle
    public static void LogTimeBeginBattle() => _battleMark = Clock.RealTime;
    public static void LogTimeBeginToMovetoGP() => LogBattleStep("MP Step1  Begin To Moveto");
    public static void LogTimeMoveToGPToReadySong() => LogBattleStep("MP Step2 Moveto To ReadySong");
    public static void LogTimeReadySongToBattleReady() => LogBattleStep("MP Step3 ReadySong To BattleStart");
    public static void LogEmoSent(string emotion) => Send("emo_sent", emotion);
    public static void LogSpectatorModeSwitch() => Send("spectator_mode_switch");
    public static void LogSpectatorModeClick() => Send("spectator_mode_click");

    /// <summary>
    /// Returns the first limit that is not below the time: 5 seconds give 5, and 5.1 give 10.
    /// Beyond the last limit the default applies, so 75 seconds give 60, the same as 55.
    /// </summary>
    public static int GetRangeTime(float seconds) => TimeBands.FirstOrDefault(limit => seconds <= limit, TimeBands[^1]);

    /// <summary>Reports by how many levels the room's song is above the player.</summary>
    public static void LogBattlePlayerInfo(int userLevel, int songId)
    {
        // Without a loaded song list, or with an id that is not in it, nothing is sent and the
        // purchase data stays as it is.
        if (ConfigManager.Instance.configSongData?.GetSongDataItemById(songId) is not { } song) return;
        // LogSongFail copies this dictionary into its tutorial event, so emptying it here also
        // changes what that event carries.
        _lastPurchase = [];
        // A song at level 12 is 4 above a player at level 8; for a player at level 15 the
        // difference is raised to 0.
        Send("MP Room Range Song", Math.Max(0, song.levelUnlock - userLevel));
    }

    public static void LogBattlePointRange(int score, int songId)
    {
        // Only an existing instance with the setting off blocks the event; with no instance yet it
        // is still sent.
        if (_instance is { useUnityAnalytics: false }) return;
        // The arms are tried from the top, so each limit belongs to the band below it: 100 gives
        // "50-100" and 101 gives "100-200".
        Send("MP Player Score Range", score switch
        {
            <= 50 => "<50",
            <= 100 => "50-100",
            <= 200 => "100-200",
            <= 500 => "200-500",
            <= 1000 => "500-1000",
            <= 2000 => "1000-2000",
            <= 3000 => "2000-3000",
            _ => "3000+",
        });
    }

    public static void LogFinish(int finishTime)
    {
        Send("MP Battle Finish", finishTime);
        // A new user's battle sends this second event in addition to the finish time.
        if (PlayerDataService.Instance.IsNewUser()) Send("MP Player New User");
    }

    public static void LogBattleModeFinish(bool won)
    {
        // Each battle sends the common event and then one for its outcome, so wins and losses add
        // up to the finishes.
        Send("Battle Mode finish");
        Send(won ? "Battle Mode Win" : "Battle Mode Lose");
        LogAFAnalyticNotDic("Battle_Mode_Finish");
    }

    private static void LogBattleStep(string name)
    {
        // The mark may be moved only after this line, or every step would measure about 0 and fall
        // into the first band. With the mark at 100, a step at 104 reports 5; the next at 112
        // measures 8 seconds and reports 10.
        Send(name, GetRangeTime((float)(Clock.RealTime - _battleMark)));
        LogTimeBeginBattle();
    }
}
