/*
 * Sends the analytics of a started game and keeps the counts that go with it. OnPress calls
 * ReportStart only once StartGame has returned true, so a refused tap reports nothing. A start at
 * a checkpoint comes through TellBegins and reaches LogEventSongPlayed alone, leaving the counts
 * and the first-start mark as they were.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>What is counted when a game begins.</summary>
public partial class TileStart
{
    /// <summary>Which events tell of a start is the configuration's choice: 0, 1, or both with 2.</summary>
    protected static void LogEventSongPlayed(bool isNormal)
    {
        var option = ConfigManager.Instance.configsFrb.AnalyticOption;
        // Any value other than 0 and 1 passes both tests, so 2 sends both events.
        if (option != 1) AnalyticsHelper.LogNormalAnalytic("song_played", "from", isNormal ? "normal" : "checkpoint");
        if (option != 0 && GlobalService.Instance.CurrentSongPlay is { } song) AnalyticsHelper.LogSongTapStart(song, "normal");
        if (isNormal) Game.session?.Start();
    }

    private static void ReportStart()
    {
        ReportTutorial();
        var player = PlayerDataService.Instance;
        // The mark is kept per pair of id and qvnID, so a replay skips the unique event.
        if (GlobalService.Instance.CurrentSongPlay is { } song && !player.IsTapStarted(song.id, song.qvnID))
        {
            player.SetTapStarted(song.id, song.qvnID);
            AnalyticsHelper.LogSongTapStartUnique(song, "normal");
        }

        LogEventSongPlayed(isNormal: true);
        CountStart();
        FPSTracker.EnableTracker(FPSTracker.GAMECONTEXT_ACTION_PHASE);
    }

    private static void ReportTutorial()
    {
        if (PlayerDataService.Instance.isTutorialDone) return;
        // False as well when TutorialFlow is null.
        var hasPhases = ConfigManager.Instance.configsFrb.TutorialFlow is { phases: true };
        if (GlobalService.Instance.IsNewUser)
        {
            AnalyticsHelper.LogNormalAnalytic("FN Tutorial_tap_successfully");
            if (!hasPhases)
            {
                AnalyticsHelper.LogNormalAnalytic("FN Song Start Tutorial", "From", "Origin");
                AnalyticsHelper.LogNormalAnalytic("FN Song Start All", "From", "Tutorial");
            }
        }

        // Sent for returning players too, while their tutorial is not done.
        if (hasPhases) AnalyticsHelper.LogNormalAnalytic("phases_start");
    }

    private static void CountStart()
    {
        const string hunted = "WordHunt_SongStartCount";
        const int firstSongs = 2;
        var session = GlobalService.Instance;
        session.CountSongStart++;
        // The total must exceed 2, so 3 is the first that raises the stored count.
        if (session.PlayMode == GAME_PLAY_MODE.NORMAL && ABTestManager.Instance.ABTestWordHunt.enabled
            && session.GetSongStartTotal(addOne: false) > firstSongs)
            Prefs.SetInt(hunted, Prefs.GetInt(hunted) + 1);
        Prefs.SaveSoon();
    }
}
