/*
 * Reports a song's way from the click through start, play, failure and revival to its result.
 * LogSong sends an event in the forms that the configuration chooses, whereas LogStart always
 * sends the standardized one and keeps its parameters and time for LogFeverEvent. Several methods
 * also advance stored counters or set fields of GlobalService that later events read, so they are
 * more than reports. Milestones compare a count with one exact number, which makes the order of
 * counting and checking matter.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The events of one song, from its choice to its result.</summary>
public sealed partial class AnalyticsHelper
{
    /// <summary>
    /// The last start that gets a numbered attribution event.
    /// </summary>
    private const int NumberedSongStarts = 10;

    /// <summary>Parameters and real time of the last song start; the fever event reuses them.</summary>
    private static Dictionary<string, object>? _startParameters;
    /// <summary>
    /// Set together with the parameters in LogStart; the fever times are counted from it.
    /// </summary>
    private static float _startTime;

    private static int InstallDay => PlayerDataService.Instance.install_day_0h;

    // Choosing a song
    public static void LogSongClick(ConfigSongDataItem song, string songMode = NormalMode)
    {
        if (MegaChestController.isEnable) MegaChestController.blockPopupTimeOut = true;
        LogSong("song_click", song, songMode);
        // Checked after the send, because the standardized form advances the count and this click
        // is to be included. The milestone is reached only up to install day 1.
        if (HasHappened("song_click", times: 5) && InstallDay <= 1) LogMilestone("setup", "SETUP");
    }

    /// <summary>
    /// There is no old form, so with option 0 nothing is sent.
    /// </summary>
    public static void LogSongImpression(ConfigSongDataItem song, string detailedLocation, string songMode = NormalMode) =>
        LogStandardizedEvent("song_impression", null, name => SendSong(name, song, songMode, detailedLocation));

    /// <summary>
    /// The position is null unless GetModeLog gives the normal or the recommended mode.
    /// </summary>
    public static void LogSongPreview(ConfigSongDataItem song) => Send("song_preview", song.id, ListPosition(song));

    /// <summary>
    /// The progress is always sent as 1; the number required comes from the song itself.
    /// </summary>
    public static void LogMultiAdsProgress(ConfigSongDataItem song) =>
        LogSong("multi_ads_progress", song, NormalMode, ("unlock_progress", 1));

    public static void LogMultiAdsContinue(ConfigSongDataItem song) =>
        LogSong("multi_ads_continue", song, NormalMode, ("unlock_progress", 1));

    public static void LogReward3SongsFree1Hour() => Send("reward_3songs_free1h");

    public static void LogSongReplay3StarsMM(ConfigSongDataItem song) => LogReplayOf3Stars("Song_replay_3stars_songlist_normal", song);
    public static void LogSongReplay3StarsResult(ConfigSongDataItem song) => LogReplayOf3Stars("Song_replay_3stars_result_normal", song);

    public static void LogSongReplayMM(bool isNormal, int index, ConfigSongDataItem song) =>
        LogReplay("Song_replay_songlist_", isNormal, index, song);

    public static void LogSongReplayResult(bool isNormal, int index, ConfigSongDataItem song) =>
        LogReplay("Song_replay_result_", isNormal, index, song);

    /// <summary>
    /// The list alternates keys and values, so entries must be added or removed in pairs.
    /// </summary>
    public static void LogSongNextOnboarding(ConfigSongDataItem song) => LogNormalAnalyticMultipleKeyValue("FN_next_song_after_tutorial",
    [
        "song_id", song.id, "song_qvn_id", song.qvnID, "song_name", song.songName, "song_mode", NormalMode, "song_unlock_type", "default",
        "song_play_type", "tutorial", "connection", OnlineStatus(), "location", "gameplay", "detailed_song_location", "tutorial.0",
        "audiodevice_info", GetAudioDeviceInfo(), "theme", "default", "new_theme_loading", "success", "genre", NullIfEmpty(song.genre),
    ]);

    // Starting it

    /// <summary>A game of the song is set up. This also advances the counters of song starts on which the game's rules rely.</summary>
    public static void LogSongStart(ConfigSongDataItem song, string songMode)
    {
        // Checked before the song_ap below advances the count, so it looks at the earlier events
        // and not at this one.
        if (HasHappened("song_ap", times: 6)) AttributionSdk.SendEvent("Song_ap_min_6", []);
        LogSong("song_ap", song, songMode);
        LogCountSongStart();
        if (IsSecondAttributionEnabled) SecondAttributionSdk.FireEvent(EVENT_SONG_START);
        var run = GlobalService.Instance;
        run.songStartEachSession++;
        run.GetSongStartTotal(addOne: true);
        run.lastAP_SongPlayType = run.CurrentSongPlayType;
        // Sets isPlayingANewSong, from which the old me_start and me_result derive their
        // play_type, so it has to run before those events.
        LogSongStartUnique(song, songMode);
        if (song.IsSongRecommend) LogSongStartUniqueRecommend(song);
    }

    /// <summary>The first ten song starts are attribution events with their number in the name.</summary>
    public static void LogCountSongStart()
    {
        const string counter = "pref_song_start_counter";
        // The stored number is that of the coming start. The first start finds no entry, sends
        // number 1 and stores 2; the tenth sends 10 and stores 11. After that only the counter
        // goes on.
        var number = Prefs.GetInt(counter, 1);
        if (number <= NumberedSongStarts) LogAFAnalytic($"{EVENT_SONG_START}_{number}", "", "");
        Store(counter, number + 1);
    }

    /// <summary>Reports a song that the player has never played.</summary>
    public static void LogSongStartUnique(ConfigSongDataItem? song, string songMode)
    {
        if (song == null) return;
        var run = GlobalService.Instance;
        // Must be asked before this game enters the profile, or no song would count as new.
        run.isPlayingANewSong = !Profile.SongPlayed(song.GetCorrectSongId());
        // The count of unique starts advances only inside this condition, so replays leave it
        // alone.
        if (run.isPlayingANewSong) LogSong("song_unlock", song, songMode, ("quantity", run.GetSongStartUnique(addOne: true)));
    }

    /// <summary>Reports the play of a reward song; a normal one is not reported.</summary>
    public static void LogSongStartUnique(bool isNormal, ConfigSongDataItem? song)
    {
        if (isNormal || song == null) return;
        var quantity = GlobalService.Instance.GetSongStartUniqueSpecial();
        // During the tutorial the song is reported even if it already has a record.
        if (!PlayerDataService.Instance.isTutorialDone || SongParameters.RecordOf(song) == null)
            Send("Song_start_unique_special", quantity);
    }

    public static void LogSongStartUniqueRecommend(ConfigSongDataItem? song)
    {
        // After the tutorial only a song not yet played gets through; during it each call is
        // reported and counted.
        if (song == null || (PlayerDataService.Instance.isTutorialDone && Profile.SongPlayed(song.GetCorrectSongId()))) return;
        Send("Song_start_unique_recommend", GlobalService.Instance.GetSongStartUniqueRecommend(addOne: true));
    }

    public static int CountTotalSongRecommendPlayed() => CountUp("PREF_TOTAL_SONG_RECOMMEND");

    public static void LogSongTapStart(ConfigSongDataItem song, string songMode) => LogStart(EVENT_SONG_START, song, songMode);
    public static void LogSongTapStartUnique(ConfigSongDataItem song, string songMode) => LogStart("unique_song_start", song, songMode);

    // Playing it

    /// <summary>Fifteen seconds of a game have been played.</summary>
    public static void Log_Me_Start(ConfigSongDataItem song, string songMode)
    {
        // Counted outside the chosen forms, so the milestones do not depend on the option. They
        // need the exact count in time: a fourth game on install day 2 gives no "aha", and neither
        // does a fifth.
        var games = CountUp("me_start");
        if (games == 4 && InstallDay <= 1) LogMilestone("aha", "AHA");
        if (games == 7 && InstallDay <= 6) LogMilestone("habit", "HABIT");
        LogStandardizedEvent("me_start",
            _ => SendOldForm("me_start", song,
                ("current_count", GlobalService.Instance.GetSongPlayedCount_ID(song.id, isResultScreen: false))),
            name => SendSong(name, song, songMode, ""));
    }

    /// <summary>A fever has ended that began at the given real time.</summary>
    public static void LogFeverEvent(float start)
    {
        // Without a song start since the program began there are no parameters to reuse.
        if (_startParameters is not { } data) return;
        data.Remove(PLACEMENT);
        data.Remove("detailed_song_location");
        // The dictionary is changed in place. At a second fever in the same game the old key is
        // gone, so the renamed count from the first stays, and only the two times are overwritten.
        if (data.Remove(ACCUMULATED_COUNT, out var count)) data["song_accumulated_count"] = count;
        // Both times are seconds since the song start: a start at 100 with a fever from 112 to 118
        // gives 12 and 18.
        data["time_start"] = start - _startTime;
        data["time_end"] = (float)Clock.RealTime - _startTime;
        LogNormalAnalyticMultipleKeyValue("fever_mode", data);
    }

    public static void LogSongEnd3Stars(ConfigSongDataItem song, string songMode)
    {
        CountUp("song_end_normal");
        LogSong("song_end", song, songMode);
    }

    /// <summary>The third star, when the player has never had it in this song.</summary>
    public static void LogSongEndUnique3Starts(ConfigSongDataItem song, string songMode)
    {
        // Call this before the new stars enter the song's record; afterwards the third star looks
        // like an old one and nothing is sent.
        if (IsPlayed3Stars(song)) return;
        CountUp("song_end_unique");
        LogSong("unique_song_end", song, songMode);
    }

    public static void LogSongFail(ConfigSongDataItem song, bool ableToRevive, string obstacleType, string songMode)
    {
        LogSong("song_fail", song, songMode, ("obstacle_type", obstacleType), ("able_to_revive", ableToRevive ? "yes" : "no"));
        // A copy is sent, so entries added to the event do not end up in _lastPurchase.
        if (!PlayerDataService.Instance.isTutorialDone)
            LogNormalAnalyticMultipleKeyValue("song_fail_tutorial", new Dictionary<string, object>(_lastPurchase));
    }

    /// <summary>
    /// The caller passes the revives before this one, so 0 is sent as count 1.
    /// </summary>
    public static void LogEventSongRevive(ConfigSongDataItem song, int revives, string songMode) =>
        LogSong("song_revive", song, songMode, ("count", revives + 1));

    public static void LogEventSongReviveSafetyNet(ConfigSongDataItem song, int revives, string songMode) =>
        LogSong("song_revive_free", song, songMode, ("count", revives + 1), ("by", "diamond"));

    public static void LogEventSongReviveImpression(ConfigSongDataItem song, string songMode)
    {
        // Comes before the event below, so the current impression is not yet in the count.
        if (HasHappened("song_revive_impression", times: 7)) AttributionSdk.SendEvent("song_revive_impression_min_7", []);
        LogSong("song_revive_impression", song, songMode);
    }

    public static void LogEventSongReviveImpressionSafetyNet(ConfigSongDataItem song, string songMode) =>
        LogSong("song_revive_impression_free", song, songMode);

    // Its result
    public static void Log_Me_Result(ConfigSongDataItem song, int score, float percent, int coins, string songMode)
    {
        // Score, percent and coins reach only the old form; the standardized one reads the game's
        // counters itself.
        CountUp("me_result");
        LogStandardizedEvent("me_result", _ => SendOldMeResult(song, score, percent, coins),
            name => SendSong(name, song, songMode, ""));
    }

    /// <summary>Sets <see cref="Counter.coin_collected"/> to 0 when it reports the coins, so pay them first.</summary>
    public static void LogSongResult(ConfigSongDataItem song, string songMode)
    {
        var run = GlobalService.Instance;
        // The tutorial event goes out only while a new user is in the tutorial; a new user's
        // result outside it clears isInChartList instead.
        if (run.IsNewUser && run.IsInTutorialForNewUser) Send("fn_song_end_tutorial_v2");
        else if (run.IsNewUser) run.isInChartList = false;
        CountUp("song_result");
        LogStandardizedEvent("song_result",
            _ => SendOldForm("song_result", song, ("score", Counter.score)),
            name => LogNormalAnalyticMultipleKeyValue(name, GetSongResultParams(song, songMode)));
        if (song.IsSongRecommend) Send("Song_end_recommend", EventText.Of(Counter.time_played));
        // The game now has its report. If the parameters stored at a pause stayed, the next start
        // would also report the song as killed. LogStandardizedEvent catches failures, so this is
        // reached even when sending throws.
        Forget(ForceClosedSongKey);
    }

    /// <summary>Sends the forms of a song event that the configuration chooses.</summary>
    private static void LogSong(string name, ConfigSongDataItem song, string songMode, params (string Key, object Value)[] given) =>
        LogStandardizedEvent(name, OldKeys.ContainsKey(name) ? _ => SendOldForm(name, song, given) : null,
            _ => SendSong(name, song, songMode, "", given));

    /// <summary>
    /// Bypasses the choice of forms, so the event goes out under any option and an exception
    /// reaches the caller. Each start replaces the kept parameters, including a unique start that
    /// follows a normal one.
    /// </summary>
    private static void LogStart(string name, ConfigSongDataItem song, string songMode)
    {
        _startParameters = SendSong(name, song, songMode, "");
        _startTime = (float)Clock.RealTime;
    }

    /// <summary>
    /// Tests for equality, so it holds at one value of the count only: with times 5, when the next
    /// number is 6. A count that has passed this value does not make it true again.
    /// </summary>
    private static bool HasHappened(string name, int times) => GetAccumulatedCount(name, 1) == times + 1;

    private static void LogMilestone(string name, string flag)
    {
        // The flag is stored before the event is sent; it is not consulted here, so the callers'
        // conditions decide how often this runs.
        Store(flag, 1);
        LogNormal(name);
    }

    private static void LogReplayOf3Stars(string name, ConfigSongDataItem song)
    {
        // Replays of songs with fewer stars, or without a record, are left out.
        if (IsPlayed3Stars(song)) Send(name, song.id, song.indexSong);
    }

    private static void LogReplay(string prefix, bool isNormal, int index, ConfigSongDataItem song)
    {
        // A song without a record is no replay. The ending completes the event name, for example
        // "Song_replay_result_special".
        if (SongParameters.RecordOf(song) != null) Send(prefix + (isNormal ? "normal" : "special"), index, song.id);
    }
}
