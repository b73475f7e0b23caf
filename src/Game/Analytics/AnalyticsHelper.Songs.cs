/*
 * Reports the stages of a song's play, from click and preview through start, revive and result, as
 * analytics events. Nearly all of the methods only pick an event name and go through LogSong,
 * which attaches the song's id, name and mode and hands over to the counting sender. LogSongStart
 * also updates the session's song counters, and LogCounted keeps a stored tally of its own. The
 * fever event carries neither song nor count.
 */
using Starlume.Engine;

namespace Starlume;

public static partial class AnalyticsHelper
{
    public static void LogSongClick(ConfigSongDataItem song, string songMode = "normal") => LogSong("song_click", song, songMode);
    public static void LogSongPreview(ConfigSongDataItem song) => LogSong("song_preview", song, "normal");

    /// <summary>A game of the song is set up. A song that was never played counts as newly begun.</summary>
    public static void LogSongStart(ConfigSongDataItem song, string songMode)
    {
        LogSong("song_ap", song, songMode);
        var session = GlobalService.Instance;
        session.songStartEachSession++;
        session.GetSongStartTotal(addOne: true);
        // Read from the profile at this moment, so this must run before the song is recorded as
        // played, or a first game would pass for a replay.
        session.isPlayingANewSong = !PlayerDataService.Instance.GetPlayerData().SongPlayed(song.GetCorrectSongId());
        // A replay raises the session count and the total only; a new song also raises the unique
        // total and sends "song_unlock".
        if (!session.isPlayingANewSong) return;
        session.GetSongStartUnique(addOne: true);
        LogSong("song_unlock", song, songMode);
    }

    public static void LogSongTapStart(ConfigSongDataItem song, string songMode) => LogSong("song_start", song, songMode);
    /// <summary>
    /// Sends at each call without checking that the song is new; the caller decides that.
    /// </summary>
    public static void LogSongTapStartUnique(ConfigSongDataItem song, string songMode) => LogSong("unique_song_start", song, songMode);
    /// <summary>
    /// The time goes out as text rounded to one decimal, so 12.34 gives 12.3.
    /// </summary>
    public static void LogFeverEvent(float start) => LogNormalAnalytic("fever_mode", "time_start", $"{start:0.0}");
    public static void LogSongEnd3Stars(ConfigSongDataItem song, string songMode) => LogSong("song_end", song, songMode);
    public static void LogSongEndUnique3Starts(ConfigSongDataItem song, string songMode) => LogSong("unique_song_end", song, songMode);
    public static void LogSongResult(ConfigSongDataItem song, string songMode) => LogSong("song_result", song, songMode);
    public static void LogSongFail(ConfigSongDataItem song, bool ableToRevive, string obstacleType, string songMode) => LogSong("song_fail", song, songMode);
    public static void LogEventSongRevive(ConfigSongDataItem song, int revives, string songMode) => LogSong("song_revive", song, songMode);
    public static void LogEventSongReviveSafetyNet(ConfigSongDataItem song, int revives, string songMode) => LogSong("song_revive_free", song, songMode);
    public static void LogEventSongReviveImpression(ConfigSongDataItem song, string songMode) => LogSong("song_revive_impression", song, songMode);
    public static void LogEventSongReviveImpressionSafetyNet(ConfigSongDataItem song, string songMode) => LogSong("song_revive_impression_free", song, songMode);

    /// <summary>Fifteen seconds of a game have been played.</summary>
    public static void Log_Me_Start(ConfigSongDataItem song, string songMode) => LogCounted("me_start", song, songMode);

    public static void Log_Me_Result(ConfigSongDataItem song, int score, float percent, int coins, string songMode) => LogCounted("me_result", song, songMode);

    /// <summary>
    /// Keeps a plain tally under the bare event name, apart from the prefixed count that LogSong
    /// advances. After the first call the tally is 1, the event has carried 1, and the prefixed
    /// count stands at 2.
    /// </summary>
    private static void LogCounted(string name, ConfigSongDataItem song, string songMode)
    {
        Prefs.SetInt(name, Prefs.GetInt(name) + 1);
        LogSong(name, song, songMode);
    }

    /// <summary>
    /// The count belongs to the event name, not the song: clicks on three different songs carry 1,
    /// 2 and 3. Each call needs its own dictionary, because the senders write the count and ids
    /// into it.
    /// </summary>
    private static void LogSong(string name, ConfigSongDataItem song, string songMode) => LogEventWithAccummulatedUpdate(name, new Dictionary<string, object>
    {
        ["song_id"] = song.GetCorrectSongId(),
        ["song_name"] = song.songName,
        ["song_mode"] = songMode,
    });
}
